/**
 * Runs one part of the benchmark that simulates sixty days, and prints its results. Each line contains the arguments of
 * a report as JSON.
 */
import "../../tests/setup";
import { alone, firstShares, wholeGame } from "./measurements";

const parts = { firstShares, wholeGame, alone };
export type Part = keyof typeof parts;

parts[process.argv[2] as Part]((...figure) => process.stdout.write(`${JSON.stringify(figure)}\n`));
