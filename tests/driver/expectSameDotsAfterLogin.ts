import { expect } from "vitest";
import { type RedKey, RedManager } from "#game";
import type { ClientDriver } from "./ClientDriver";

/** May differ after a new login: the red dots for news, such as a chat message, and those for hidden home buttons. */
const NEWS = /^(V_ACTIVITY_6$|V_CHAT_|M_CHAT$|M_PARKING_NEW_RECORD$|MainUI_Buttons_)/;

const visibleRedDots = () =>
  (Object.keys(RedManager._tipsValue) as RedKey[])
    .filter((key) => !NEWS.test(key) && RedManager.getTips(key))
    .sort();

/** If the login changes a red dot, the dot was wrong before. */
export async function expectSameDotsAfterLogin(client: ClientDriver) {
  await client.wait(5);
  const before = visibleRedDots();
  await client.comeBack();
  await client.wait(5);
  expect(before).toEqual(visibleRedDots());
}
