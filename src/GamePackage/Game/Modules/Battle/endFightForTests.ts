/*
 * Ends a running fight for tests by crushing one side's fighters. Both functions wait for the
 * window's battle first and return once `isDone` holds, by default when the window is closing.
 */
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import type { FightWindow } from "./FightWindow";

export const FIGHT_TIMEOUT_SECONDS = 240;

export const battleSceneOf = (client: ClientDriver, window: FightWindow) =>
  client.until(() => window.battleObj, "the fight");

export async function killMonsters(
  client: ClientDriver,
  window: FightWindow,
  isDone = () => window._isClosing,
) {
  const { monsterQueue } = (await battleSceneOf(client, window)).battleUtil;
  const strike = () => {
    // Repeated at each check, so monsters of later waves fall too. Those already at "0" are
    // skipped.
    for (const monster of monsterQueue.getAllObj()) if (monster.getHp() !== "0") monster.onCrush();
    return isDone();
  };
  await client.until(strike, "the monsters to fall", FIGHT_TIMEOUT_SECONDS);
}

export async function killHeroes(
  client: ClientDriver,
  window: FightWindow,
  isDone = () => window._isClosing,
) {
  const { heroQueue } = (await battleSceneOf(client, window)).battleUtil;
  // Loops over a copy, so a hero that leaves the queue can't disturb the loop.
  for (const hero of [...heroQueue.getAllObj()]) hero.onCrush();
  await client.until(isDone, "the fight to end");
}
