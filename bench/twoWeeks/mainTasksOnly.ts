/*
 * Plays two sessions with one simulated player who starts afresh, one on the first day and one on
 * the second, and writes a JSON line to stdout after each. A line names the main task that took
 * longest in that session and the number of chapters won. Both sessions use the same `player`, so
 * the second goes on from where the break after the first ends. The order of the top-level steps
 * matters: setup, silencing the console, loading the client, then playing.
 */
import "../../tests/setup";
import { writeFileSync } from "node:fs";
import { DAILY_PLAY_MINUTES, FIRST_DAY_PLAY_MINUTES, MINUTES_A_DAY } from "../../sandbox/balance";

// Before loading the client, which keeps references to these functions.
console.log = console.info = console.debug = console.warn = () => {};
/**
 * Static imports are evaluated before any statement of a module, so these are dynamic imports.
 * Otherwise the client would load before the console functions are replaced.
 */
const { MINUTE, startClient } = await import("../../tests/client");
const { SimulatedPlayer } = await import("../../tests/player/SimulatedPlayer");
const { ModelManager } = await import("#game");

export interface SessionResult {
  when: string;
  /** Of the slowest main task. An unfinished one at the end counts too. */
  minutes: number;
  task: string;
  won: number;
}

const client = await startClient();
const player = new SimulatedPlayer(client, true);
await player.begin("fresh");

async function playSession(when: string, minutes: number) {
  const end = player.playedSeconds + minutes * MINUTE;
  // An `id` of 0 stands for no task. `since` starts with the session, so a task left over from the
  // first day is timed anew on the second.
  let [id, since] = [0, player.playedSeconds];
  const slowest = { minutes: 0, task: "" };
  while (player.playedSeconds < end) {
    const { task } = ModelManager.MainTaskModel;
    // Another id restarts the timer. Without a task, `undefined !== 0` holds in each round, so the
    // timer restarts each time and a wait without tasks never adds up.
    if (task?.id !== id) [id, since] = [task?.id ?? 0, player.playedSeconds];
    // Tasks are looked at only between these steps, so one that is finished early in a step is
    // still charged for all of it.
    await player.play(5);
    const took = (player.playedSeconds - since) / MINUTE;
    // `id` and `task` both date from before the step, so the time goes to the task that was
    // current when the step began. Of two equally slow tasks the earlier one stays.
    if (took > slowest.minutes) Object.assign(slowest, { minutes: took, task: `${id} ${task?.desc}` });
  }
  const result: SessionResult = { when, ...slowest, won: ModelManager.ChapterModel.ChapterMaxId - 1 };
  process.stdout.write(`${JSON.stringify(result)}\n`);
  // The whole log is written again after each session. The suffix keeps it apart from the log of
  // `play.ts` when both run with the same `DIARY`.
  if (process.env.DIARY) writeFileSync(`${process.env.DIARY}.obedient`, player.actionLog.join("\n"));
}

await playSession("in the first two hours", FIRST_DAY_PLAY_MINUTES);
// First session and break add up to one day, so the second session begins a day after the first
// one began.
await player.comeBack((MINUTES_A_DAY - FIRST_DAY_PLAY_MINUTES) * MINUTE);
await playSession("on day 2", DAILY_PLAY_MINUTES);
// The callback runs once the earlier output has been handed over. Calling `process.exit` directly
// could cut off lines still waiting in a pipe.
process.stdout.write("", () => process.exit());
