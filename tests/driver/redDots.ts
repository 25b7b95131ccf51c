import { expect } from "vitest";
import { type RedKey, RedManager } from "#game";
import type { ClientDriver } from "./ClientDriver";

/**
 * A gift, and what was said in the chat, is new until the next login. Who came to a yard is told when its owner looks.
 * Which doors are folded away begins anew.
 */
const NEWS = /^(V_ACTIVITY_6$|V_CHAT_|M_CHAT$|M_PARKING_NEW_RECORD$|MainUI_Buttons_)/;

const lit = () =>
  (Object.keys(RedManager._tipsValue) as RedKey[])
    .filter((key) => !NEWS.test(key) && RedManager.getTips(key))
    .sort();

/** Red dots that only a new login puts right have told something wrong. */
export async function expectSameDotsAfterLogin(client: ClientDriver) {
  await client.wait(5);
  const before = lit();
  await client.comeBack();
  await client.wait(5);
  expect(before).toEqual(lit());
}
