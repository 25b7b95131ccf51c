// Prints the player's progress from time to time. `DIARY` names a file for a log of all actions. `STATES` names a
// folder for copies of the state file, which `npm run picture -- --state` can show.

import "../../tests/setup";
import { mkdirSync, utimesSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import {
  attackAt,
  DAILY_PLAY_MINUTES,
  FIRST_DAY_PLAY_MINUTES,
  MINUTES_A_DAY,
  TASKS_PER_CHAPTER,
  taskAfter,
} from "../../sandbox/balance";

// Before loading the client, which keeps references to these functions.
console.log = console.info = console.debug = console.warn = () => {};
const { MINUTE, startClient } = await import("../../tests/client");
const { SimulatedPlayer } = await import("../../tests/player/SimulatedPlayer");
const { FightAttrType, ModelManager } = await import("#game");

export interface ProgressSample {
  when: string;
  /** Since the player began the game, including breaks. */
  minutes: number;
  won: number;
  /** Won chapters whose main tasks aren't all claimed. */
  tasksBehind: number;
  unused: string[];
  note: string;
}

const DAYS = Number(process.argv[2]);

const client = await startClient();
const player = new SimulatedPlayer(client);
await player.begin("fresh");
const start = Date.now();
const minutes = () => (Date.now() - start) / 1000 / MINUTE;

async function playUntil(minute: number, when: string) {
  await player.play((minute - minutes()) * MINUTE);
  const { ChapterModel, EquipModel, MainTaskModel, PlayerModel, PlayerRoleModel } = ModelManager;
  const won = ChapterModel.ChapterMaxId - 1;
  const attack = Number(PlayerRoleModel.getAttrValue(FightAttrType.finalAttack)) / attackAt(won);
  const note = `task ${MainTaskModel.getCurMainTaskId()}, level ${PlayerModel.level}, furnace ${EquipModel.furnaceLevel.level}, attack ${attack.toFixed(2)} of the curve`;
  const tasksBehind = Math.ceil((taskAfter(won) - MainTaskModel.getCurMainTaskId()) / TASKS_PER_CHAPTER);
  const sample: ProgressSample = { when, minutes: minutes(), won, tasksBehind, unused: player.unused, note };
  process.stdout.write(`${JSON.stringify(sample)}\n`);
  if (process.env.DIARY) writeFileSync(process.env.DIARY, player.actionLog.join("\n"));
  if (process.env.STATES) saveState(process.env.STATES, when);
}

/** The file's modification date is the date in the simulated world. */
function saveState(folder: string, when: string) {
  const file = join(folder, `${when.replace(" ", "-")}.json`);
  mkdirSync(folder, { recursive: true });
  writeFileSync(file, JSON.stringify(client.sandbox.store.state));
  utimesSync(file, new Date(), new Date());
}

await playUntil(10, "10 minutes");
await playUntil(60, "1 hour");
await playUntil(FIRST_DAY_PLAY_MINUTES, "2 hours");
for (let day = 1; day <= DAYS; day++) {
  await player.comeBack((day * MINUTES_A_DAY - minutes()) * MINUTE);
  await playUntil(day * MINUTES_A_DAY + DAILY_PLAY_MINUTES, `day ${day}`);
}
process.stdout.write("", () => process.exit());
