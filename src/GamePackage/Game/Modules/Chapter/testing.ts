/*
 * Helpers that bring a client's chapter battle to a certain point. The others build on
 * `chapterBattle`, which waits for the battle on the home screen. They fell fighters with
 * `onCrush` instead of waiting for blows, then poll until the game has reacted.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

export async function chapterBattle(client: ClientDriver) {
  const home = await client.screen("MainUIView");
  return client.until(() => home.battleObj, "the chapter battle");
}

/** With "onTheWay", only until the boss is announced. */
export async function meetBoss(client: ClientDriver, until: "there" | "onTheWay" = "there") {
  const scene = await chapterBattle(client);
  await client.until(() => {
    // As long as the battle time is 0, each poll fells the monsters that still have HP and returns
    // nothing, so the polling goes on.
    if (scene.getBattleTime() > 0) return until === "onTheWay" || scene.battleUtil.getBossToMonster();
    for (const monster of scene.battleUtil.monsterQueue.getAllObj())
      if (monster.getHp() !== "0") monster.onCrush();
  }, "the boss");
  return scene;
}

export async function beatBoss(client: ClientDriver) {
  // The server rejects wins that took too little time.
  await client.skip(60);
  const scene = await meetBoss(client);
  // Read before the boss falls, because the win is recognized by this id changing.
  const { fightId } = ModelManager.ChapterModel;
  scene.battleUtil.getBossToMonster()?.onCrush();
  await client.until(() => ModelManager.ChapterModel.fightId !== fightId, "the next chapter");
}

export async function loseFight(client: ClientDriver) {
  const scene = await chapterBattle(client);
  scene.playerleader?.onCrush();
  await client.until(() => scene.battleUtil.isGameEnd, "the hero to fall");
}
