import { execFileSync } from "node:child_process";
import { join } from "node:path";
import { ensureContent } from "../tools/content/freshness";

/**
 * Runs a script below this folder, and gives the lines that it has printed. The client's classes are there once in a
 * process, and so is the heap.
 */
export function inOwnProcess(script: string, ...args: string[]) {
  ensureContent();
  const flags = ["--expose-gc", "--import", "tsx", join(import.meta.dirname, script), ...args];
  const said = execFileSync(process.execPath, flags, {
    encoding: "utf8",
    stdio: ["ignore", "pipe", "inherit"],
  });
  return said.trim().split("\n");
}
