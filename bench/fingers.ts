import { inOwnProcess } from "./inOwnProcess";
import type { Report } from "./Report";

const ACCOUNTS = ["fresh", "tenMinutes", "oneHour", "everything"];
const ROUNDS = 3;
const DEEDS = 2000;

/** Careless players, each in a world of their own, every second one on a bad line. `SEED` has them do other things. */
export default async function (report: Report) {
  const first = Number(process.env.SEED ?? 1);
  for (let seed = first; seed < first + ROUNDS; seed++)
    for (const account of ACCOUNTS) {
      const [line] = await inOwnProcess("fingers/careless.ts", account, `${seed}`, `${DEEDS}`);
      const harm: string[] = JSON.parse(line);
      report(
        `harm done by ${DEEDS} careless taps of ${account}, seed ${seed}`,
        harm.length,
        0,
        harm.join("\n"),
      );
    }
}
