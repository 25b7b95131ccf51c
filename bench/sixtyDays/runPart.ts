/** `bench/sixtyDays.ts` starts this script once for each part, and reads the results from its output. */
import "../../tests/setup";
import { alone, firstShares, wholeGame } from "./measurements";

const parts = { firstShares, wholeGame, alone };
export type Part = keyof typeof parts;

parts[process.argv[2] as Part]((...figure) => process.stdout.write(`${JSON.stringify(figure)}\n`));
