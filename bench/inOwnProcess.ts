import { execFile } from "node:child_process";
import { join } from "node:path";
import { promisify } from "node:util";
import { ensureContent } from "../tools/content/freshness";

const run = promisify(execFile);
const MOST_SAID = 100e6;

/**
 * Runs a script below this folder, and gives the lines that it has printed. The client's classes are there once in a
 * process, and so is the heap.
 */
export async function inOwnProcess(script: string, ...args: string[]) {
  ensureContent();
  const flags = ["--expose-gc", "--import", "tsx", join(import.meta.dirname, script), ...args];
  const running = run(process.execPath, flags, { maxBuffer: MOST_SAID });
  running.child.stderr?.pipe(process.stderr);
  const { stdout } = await running;
  return stdout.trim().split("\n");
}
