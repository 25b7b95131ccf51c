import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";

const { resolve } = createRequire(import.meta.url);

/** How an installed package's own program is started: by this very Node. By its name alone not every system finds it. */
export function packageBinary(name: string): [command: string, file: string] {
  const record = resolve(`${name}/package.json`);
  const { bin } = JSON.parse(readFileSync(record, "utf8"));
  const file: string = typeof bin === "string" ? bin : Object.values<string>(bin)[0]!;
  return [process.execPath, join(dirname(record), file)];
}
