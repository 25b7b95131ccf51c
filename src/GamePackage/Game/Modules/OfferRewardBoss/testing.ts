/** Ways to the offer boss, for tests and examples. */
import { ModelManager } from "#game";
import { type ClientDriver, DAY, HOUR } from "../../../../../tests/driver/ClientDriver";

/** Lets time pass until the next time that the server's clock shows so many seconds. */
export const skipToTimeOfDay = (client: ClientDriver, secondOfDay: number) =>
  client.skip((secondOfDay - ModelManager.ServerTimeModel.getTodaySeconds() + DAY) % DAY);

/** Makes the player one who has just won a chapter, usually the one that opens the hunt, at noon. */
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
