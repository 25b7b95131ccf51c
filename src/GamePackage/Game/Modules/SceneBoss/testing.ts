/** Helpers to reach the boss valleys, for tests and examples. */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** Advances the player to the chapter at which the first boss valley opens. */
export async function unlockSceneBoss(client: ClientDriver, chapter = 113) {
  await client.command("Chapters", chapter);
  await client.comeBack();
  await client.stopFighting();
  await client.goHome();
}

/** Enters the boss valley and walks to one of its bosses. */
export async function walkToBoss(client: ClientDriver, bossIndex = 14) {
  await client.goHome();
  const map = await client.open("SceneBossPlayerView", [3, Math.floor(bossIndex / 10), bossIndex]);
  await client.until(() => map.selectBossId === bossIndex, "the player to reach the boss", 20);
  return map;
}

export async function openBossFight(client: ClientDriver, bossIndex?: number) {
  await walkToBoss(client, bossIndex);
  await client.tap("SceneBossPlayerView", "com3.btnChallenge");
  return client.screen("SceneBossBattleView");
}

export const sceneBossModel = () => ModelManager.SceneBossMainModel;
