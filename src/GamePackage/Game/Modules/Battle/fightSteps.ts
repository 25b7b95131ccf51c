/** Shortcuts through a fight in a window, for tests and examples. */
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import type { FightWindow } from "./FightWindow";

/** Seconds that any fight may take. */
export const LONGEST_FIGHT = 240;

export const sceneOf = (client: Visitor, window: FightWindow) =>
  client.until(() => window.battleObj, "the fight");

/** Kills whatever monster comes, until the window has closed or something else is so. */
export async function slay(client: Visitor, window: FightWindow, isDone = () => window._isClosing) {
  const { monsterQueue } = (await sceneOf(client, window)).battleUtil;
  const strike = () => {
    for (const monster of monsterQueue.getAllObj()) if (monster.getHp() !== "0") monster.onCrush();
    return isDone();
  };
  await client.until(strike, "the monsters to fall", LONGEST_FIGHT);
}

export async function fall(client: Visitor, window: FightWindow) {
  const { heroQueue } = (await sceneOf(client, window)).battleUtil;
  for (const hero of [...heroQueue.getAllObj()]) hero.onCrush();
  await client.until(() => window._isClosing, "the fight to end");
}
