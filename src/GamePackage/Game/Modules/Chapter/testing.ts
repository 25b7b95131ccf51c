/** Shortcuts through the chapter battle, for tests and examples. */
import { ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";

export async function chapterBattle(client: Visitor) {
  const home = await client.screen("MainUIView");
  return client.until(() => home.battleObj, "the chapter battle");
}

/** Kills the monsters until the boss stands on the field, or only until it is announced. */
export async function meetBoss(client: Visitor, until: "there" | "onTheWay" = "there") {
  const scene = await chapterBattle(client);
  await client.until(() => {
    if (scene.getBattleTime() > 0) return until === "onTheWay" || scene.battleUtil.getBossToMonster();
    for (const monster of scene.battleUtil.monsterQueue.getAllObj())
      if (monster.getHp() !== "0") monster.onCrush();
  }, "the boss");
  return scene;
}

export async function beatBoss(client: Visitor) {
  // The rules believe no win that has taken no time.
  await client.skip(60);
  const scene = await meetBoss(client);
  const { fightId } = ModelManager.ChapterModel;
  scene.battleUtil.getBossToMonster()?.onCrush();
  await client.until(() => ModelManager.ChapterModel.fightId !== fightId, "the next chapter");
}

export async function loseFight(client: Visitor) {
  const scene = await chapterBattle(client);
  scene.playerleader?.onCrush();
  await client.until(() => scene.battleUtil.isGameEnd, "the hero to fall");
}
