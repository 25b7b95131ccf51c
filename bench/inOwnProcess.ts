import { spawn } from "node:child_process";
import { once } from "node:events";
import { join } from "node:path";
import { createInterface } from "node:readline";
import { ensureContent } from "../tools/content/ensureContent";

/**
 * The client's classes and the heap exist once per process. Returns the lines that the script prints; `onLine` gets
 * each at once, because some scripts take minutes.
 */
export async function inOwnProcess(script: string, args: string[] = [], onLine = (_line: string) => {}) {
  await ensureContent();
  const flags = ["--expose-gc", "--import", "tsx", join(import.meta.dirname, script), ...args];
  const child = spawn(process.execPath, flags, { stdio: ["ignore", "pipe", "inherit"] });
  const ended = once(child, "close");
  const lines: string[] = [];
  for await (const line of createInterface(child.stdout)) {
    lines.push(line);
    onLine(line);
  }
  const [code] = await ended;
  if (code !== 0) throw new Error(`${script} failed with exit code ${code}`);
  return lines;
}
