import "../tests/setup";
import { readdirSync } from "node:fs";

type Report = (name: string, value: number, limit?: number, note?: string) => void;

/** Runs every measurement of this folder. Most are ratios of two costs in one run, so that machines agree. */
const wanted = process.argv[2] ?? "";
const files = readdirSync(import.meta.dirname).filter(
  (file) => file.endsWith(".ts") && file !== "run.ts" && file.includes(wanted),
);

for (const file of files) {
  console.log(`\n${file.replace(".ts", "")}`);
  const report: Report = (name, value, limit, note = "") => {
    const verdict = limit === undefined ? "" : value <= limit ? `(at most ${limit})` : `(MORE THAN ${limit})`;
    console.log(`  ${name.padEnd(64)} ${value.toFixed(2).padStart(8)}  ${verdict} ${note}`);
  };
  const { default: measure } = (await import(`./${file}`)) as { default(report: Report): Promise<void> };
  await measure(report);
}
process.exit();
