import { mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";

export class FileInUse extends Error {}

/** The locks of this process. One that an earlier process of the same number has left is not among them. */
const held = new Set<string>();

/** Keeps other sandboxes off a file until the answer is called, or this process is gone. */
export function lock(file: string) {
  const mark = resolve(`${file}.lock`);
  mkdirSync(dirname(mark), { recursive: true });
  if (!create(mark)) {
    const holder = Number(readFileSync(mark, "utf8"));
    const isLeftOver = holder === process.pid ? !held.has(mark) : !isRunning(holder);
    if (isLeftOver) rmSync(mark, { force: true });
    if (!isLeftOver || !create(mark))
      throw new FileInUse(
        `Another sandbox (process ${holder}) keeps its players in ${file}. Stop it, or set STATE_FILE. If none runs, delete ${mark}.`,
      );
  }
  held.add(mark);
  return () => {
    if (held.delete(mark)) rmSync(mark, { force: true });
  };
}

function create(mark: string) {
  try {
    writeFileSync(mark, `${process.pid}`, { flag: "wx" });
    return true;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === "EEXIST") return false;
    throw error;
  }
}

function isRunning(pid: number) {
  try {
    return pid > 0 && process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === "EPERM";
  }
}
