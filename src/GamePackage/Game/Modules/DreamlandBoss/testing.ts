/*
 * Brings a test client to successive stages of the guild boss: before the opening, signed up, in
 * the waiting room and in the fight. Each later step calls the one before it, so a caller needs
 * just the last one.
 */
import { ModelManager } from "#game";
import { type ClientDriver, DAY, HOUR, MINUTE } from "../../../../../tests/driver/ClientDriver";
import { skipToTimeOfDay } from "../OfferRewardBoss/testing";

/** On a later day, about an hour before the entrance opens. */
export async function enterBeforeOpening(client: ClientDriver) {
  await client.comeBack(DAY);
  await skipToTimeOfDay(client, 11 * HOUR + 20 * MINUTE);
  await client.open("GuildMainView");
}

export async function signUp(client: ClientDriver) {
  await enterBeforeOpening(client);
  await client.open("DreamlandEnterView");
  await client.tap("DreamlandEnterView", "btnjoin");
  // Later steps tap the same button to enter, so the sign-up must have reached the model first.
  await client.until(() => ModelManager.DreamlandBossModel.applyStatus);
}

/** `seconds`: until the fight begins. */
export async function enterWaitingRoom(client: ClientDriver, seconds = 150) {
  await signUp(client);
  // The 8 seconds are spare time for the steps up to the waiting room. With 150 seconds the clock
  // is set to 12:27:22, with 5 to 12:29:47.
  await skipToTimeOfDay(client, 12 * HOUR + 30 * MINUTE - seconds - 8);
  await client.tap("DreamlandEnterView", "btnjoin");
  return client.screen("DreamlandWaitView");
}

export async function fightDreamlandBoss(client: ClientDriver) {
  await enterWaitingRoom(client, 5);
  return client.screen("DreamlandFightView");
}
