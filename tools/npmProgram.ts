import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";

const { resolve } = createRequire(import.meta.url);

/**
 * Command that runs an installed package's program with the current Node. Some systems can't start it by its name
 * alone.
 */
export function npmProgram(name: string): [command: string, file: string] {
  const record = resolve(`${name}/package.json`);
  const { bin } = JSON.parse(readFileSync(record, "utf8"));
  const file: string = typeof bin === "string" ? bin : Object.values<string>(bin)[0]!;
  return [process.execPath, join(dirname(record), file)];
}
