import { expect } from "vitest";
import { type RedKey, RedManager } from "#game";
import type { ClientDriver } from "./ClientDriver";

/**
 * Red dots that may differ after a new login. They mark news, such as chat messages, a gift or visitors in the parking
 * yard, or depend on which button groups are collapsed.
 */
const NEWS = /^(V_ACTIVITY_6$|V_CHAT_|M_CHAT$|M_PARKING_NEW_RECORD$|MainUI_Buttons_)/;

const lit = () =>
  (Object.keys(RedManager._tipsValue) as RedKey[])
    .filter((key) => !NEWS.test(key) && RedManager.getTips(key))
    .sort();

/** Fails if a new login changes any red dot: it was wrong before. */
export async function expectSameDotsAfterLogin(client: ClientDriver) {
  await client.wait(5);
  const before = lit();
  await client.comeBack();
  await client.wait(5);
  expect(before).toEqual(lit());
}
