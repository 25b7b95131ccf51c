/** Ways into the dream, for tests and examples. */
import { ModelManager } from "#game";
import { DAY, HOUR, MINUTE, type Visitor } from "../../../../../tests/visitor/Visitor";
import { skipTo } from "../OfferRewardBoss/testing";

/** On the next day, an hour before the doors open. */
export async function beforeDoors(client: Visitor) {
  await client.comeBack(DAY);
  await skipTo(client, 11 * HOUR + 20 * MINUTE);
  await client.open("GuildMainView");
}

export async function signUp(client: Visitor) {
  await beforeDoors(client);
  await client.open("DreamlandEnterView");
  await client.tap("DreamlandEnterView", "btnjoin");
  await client.until(() => ModelManager.DreamlandBossModel.applyStatus);
}

/** Into the waiting room, so many seconds before the period begins. */
export async function waitInCourt(client: Visitor, seconds = 150) {
  await signUp(client);
  await skipTo(client, 12 * HOUR + 30 * MINUTE - seconds - 8);
  await client.tap("DreamlandEnterView", "btnjoin");
  return client.screen("DreamlandWaitView");
}

export async function fightInDream(client: Visitor) {
  await waitInCourt(client, 5);
  return client.screen("DreamlandFightView");
}
