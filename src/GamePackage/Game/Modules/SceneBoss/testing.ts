/*
 * Brings a test client to the bosses: unlocks the feature, walks to a boss and starts the fight.
 * `openBossFight` includes the walk, but unlocking is left to the caller.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** The first valley opens at the default `chapter`. */
export async function unlockSceneBoss(client: ClientDriver, chapter = 113) {
  await client.command("Chapters", chapter);
  await client.comeBack();
  await client.stopFighting();
  await client.goHome();
}

export async function walkToBoss(client: ClientDriver, bossIndex = 14) {
  await client.goHome();
  // The tens of the boss index are the valley: 14 is in valley 1, and 44 in valley 4.
  const map = await client.open("SceneBossPlayerView", [3, Math.floor(bossIndex / 10), bossIndex]);
  // Opening the map only starts the walk. The challenge button is for the selected boss, so
  // callers get the map back after the selection has changed.
  await client.until(() => map.selectBossId === bossIndex, "the player to reach the boss", 20);
  return map;
}

export async function openBossFight(client: ClientDriver, bossIndex?: number) {
  await walkToBoss(client, bossIndex);
  await client.tap("SceneBossPlayerView", "com3.btnChallenge");
  return client.screen("SceneBossBattleView");
}

export const sceneBossModel = () => ModelManager.SceneBossMainModel;
