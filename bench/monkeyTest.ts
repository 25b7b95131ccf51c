import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./Report";

const ACCOUNTS = ["fresh", "tenMinutes", "oneHour", "everything"];
const ROUNDS = 3;
const TAPS = 2000;

/** Careless players, each in a world of their own, on slow, bad and good lines. `SEED` has them do other things. */
export default async function (report: Report) {
  const first = Number(process.env.SEED ?? 1);
  const play = async (what: string, ...player: string[]) => {
    const [line] = await inOwnProcess("monkeyTest/play.ts", player);
    const harm: string[] = JSON.parse(line);
    report(`harm done by ${what}`, harm.length, 0, harm.join("\n"));
  };
  for (const account of ACCOUNTS)
    await play(`ten careless minutes of ${account} on a slow line`, account, `${first}`, "slow");
  for (let seed = first; seed < first + ROUNDS; seed++)
    for (const account of ACCOUNTS)
      await play(`${TAPS} random taps as ${account}, seed ${seed}`, account, `${seed}`, `${TAPS}`);
}
