// The simulated player plays the first days, and prints where they stand from time to time. `DIARY` names a file for all
// that they did, `STATES` a folder for the worlds they stood in, which `npm run picture -- --state` shows.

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

// Before the client is loaded, whose logs keep hold of these.
console.log = console.info = console.debug = console.warn = () => {};
const { MINUTE, startClient } = await import("../../tests/client");
const { SimulatedPlayer } = await import("../../tests/player/SimulatedPlayer");
const { FightAttrType, ModelManager } = await import("#game");

/** Where the player is at a time. */
export interface Standing {
  when: string;
  /** On the clock, since the first tap. */
  minutes: number;
  won: number;
  /** Chapters that are won, and whose tasks are not all claimed. */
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
  const standing: Standing = { when, minutes: minutes(), won, tasksBehind, unused: player.unused, note };
  process.stdout.write(`${JSON.stringify(standing)}\n`);
  if (process.env.DIARY) writeFileSync(process.env.DIARY, player.diary.join("\n"));
  if (process.env.STATES) keepWorld(process.env.STATES, when);
}

/** The file's date is that of the world in it. */
function keepWorld(folder: string, when: string) {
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
