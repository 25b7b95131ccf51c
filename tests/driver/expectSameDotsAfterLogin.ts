import { expect } from "vitest";
import { type RedKey, RedManager } from "#game";
import type { ClientDriver } from "./ClientDriver";

/** Red dots for news, such as a chat message, for hidden home buttons, and of the bag, whose tabs clear them. */
const MAY_DIFFER = /^(V_ACTIVITY_6$|V_CHAT_|M_CHAT$|M_PARKING_NEW_RECORD$|MainUI_Buttons_|V_BAG)/;

const visibleRedDots = () =>
  (Object.keys(RedManager._tipsValue) as RedKey[])
    .filter((key) => !MAY_DIFFER.test(key) && RedManager.getTips(key))
    .sort();

/** If the login changes a red dot, the dot was wrong before. */
export async function expectSameDotsAfterLogin(client: ClientDriver) {
  await client.wait(5);
  const before = visibleRedDots();
  await client.comeBack();
  await client.wait(5);
  expect(before).toEqual(visibleRedDots());
}
