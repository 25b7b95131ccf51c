/*
 * Imports the chosen benchmarks one after another and awaits the default export of each, passing
 * it a `report` callback. The callback prints a line per value and collects those over their limit
 * in `failures`, which decides the exit code at the end.
 */
import "../tests/setup";
import { readdirSync } from "node:fs";
import { checkProjectFolder, endCommand } from "../tools/commandErrors";
import type { Report } from "./timing";

// Runs all benchmarks in this folder, or those named on the command line. Many results are ratios of two times from the
// same run, because these are similar on all machines.

const HELPERS = ["run", "timing", "inOwnProcess", "slowPhoneEstimate"];

try {
  checkProjectFolder();
} catch (error) {
  endCommand(error);
}

/**
 * Entries without the .ts ending, such as subfolders, drop out here.
 */
const all = readdirSync(import.meta.dirname)
  .filter((file) => file.endsWith(".ts"))
  .map((file) => file.replace(/\.ts$/, ""))
  .filter((name) => !HELPERS.includes(name));
const wanted = process.argv.slice(2);
/**
 * Names are checked before the first benchmark starts, so a mistyped one costs no measuring time.
 */
const unknown = wanted.filter((name) => !all.includes(name));
if (unknown.length > 0) {
  console.error(`Unknown benchmark: ${unknown.join(", ")}. Available: ${all.join(", ")}`);
  process.exit(1);
}

const failures: string[] = [];
for (const bench of wanted.length > 0 ? wanted : all) {
  console.log(`\n${bench}`);
  const report: Report = (name, value, limit, note = "") => {
    // A value equal to its limit still holds, but NaN doesn't, because comparing with it gives
    // false.
    const holds = limit === undefined || value <= limit;
    const verdict = limit === undefined ? "" : `(${holds ? "at most" : "MORE THAN"} ${limit})`;
    console.log(`  ${name.padEnd(64)} ${value.toFixed(2).padStart(8)}  ${verdict} ${note}`);
    if (!holds) failures.push(`${bench}: ${name}: ${value.toFixed(2)}, more than ${limit}`);
  };
  // A benchmark that throws counts as a failure, yet the following ones still run.
  try {
    const { default: measure }: { default(report: Report): unknown } = await import(`./${bench}.ts`);
    await measure(report);
  } catch (error) {
    console.error(error);
    failures.push(`${bench} broke off`);
  }
}
if (failures.length > 0) console.error(`\nLimits exceeded:\n  ${failures.join("\n  ")}`);
process.exit(failures.length > 0 ? 1 : 0);
