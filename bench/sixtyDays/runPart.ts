/** Runs one part of the benchmark. Prints each result as a line of JSON: the arguments for `report`. */
import "../../tests/setup";
import { alone, firstShares, wholeGame } from "./measurements";

const parts = { firstShares, wholeGame, alone };
export type Part = keyof typeof parts;

parts[process.argv[2] as Part]((...figure) => process.stdout.write(`${JSON.stringify(figure)}\n`));
