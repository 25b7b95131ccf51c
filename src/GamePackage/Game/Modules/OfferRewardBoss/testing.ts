/** Helpers to reach the bounty boss, for tests and examples. */
import { ModelManager } from "#game";
import { type ClientDriver, DAY, HOUR } from "../../../../../tests/driver/ClientDriver";

/** Skips to the next time at which the server's clock shows this second of the day. */
export const skipToTimeOfDay = (client: ClientDriver, secondOfDay: number) =>
  client.skip((secondOfDay - ModelManager.ServerTimeModel.getTodaySeconds() + DAY) % DAY);

/** Advances the player to a chapter, by default the one that unlocks the bounty boss, and the time to noon. */
export async function unlockOfferBoss(client: ClientDriver, chapter = 63) {
  await client.command("Chapters", chapter);
  await skipToTimeOfDay(client, 12 * HOUR);
  await client.comeBack();
  await client.stopFighting();
  await client.goHome();
}

export async function openOfferFight(client: ClientDriver) {
  await client.tap("OfferEnterView", "btn_challenge");
  return client.screen("OfferBattleView");
}
