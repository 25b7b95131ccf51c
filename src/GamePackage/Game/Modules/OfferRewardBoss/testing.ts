import { ModelManager } from "#game";
import { type ClientDriver, DAY, HOUR } from "../../../../../tests/driver/ClientDriver";

export const skipToTimeOfDay = (client: ClientDriver, secondOfDay: number) =>
  client.skip((secondOfDay - ModelManager.ServerTimeModel.getTodaySeconds() + DAY) % DAY);

/** `chapter`: by default the first with the boss. */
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
