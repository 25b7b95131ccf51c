/*
 * Sends players through processes of their own, one after another, and reports the faults that
 * each prints, with a limit of 0. Each account plays once on a slow line and then once per seed.
 */
import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./timing";

const ACCOUNTS = ["fresh", "tenMinutes", "oneHour", "everything"];
const ROUNDS = 3;
const TAPS = 2000;

/** On slow, bad (even seeds) and good connections. The environment variable `SEED` changes the actions. */
export default async function (report: Report) {
  // With `SEED=7` the rounds use the seeds 7, 8 and 9.
  const first = Number(process.env.SEED ?? 1);
  const play = async (what: string, ...player: string[]) => {
    const [line] = await inOwnProcess("monkeyTest/play.ts", player);
    const faults: string[] = JSON.parse(line);
    report(`faults found by ${what}`, faults.length, 0, faults.join("\n"));
  };
  for (const account of ACCOUNTS)
    await play(`ten careless minutes of ${account} on a slow line`, account, `${first}`, "slow");
  for (let seed = first; seed < first + ROUNDS; seed++)
    for (const account of ACCOUNTS)
      await play(`${TAPS} random taps as ${account}, seed ${seed}`, account, `${seed}`, `${TAPS}`);
}
