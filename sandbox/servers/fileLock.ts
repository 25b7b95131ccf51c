import { spawnSync } from "node:child_process";
import { randomUUID } from "node:crypto";
import { constants, copyFileSync, linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { setTimeout } from "node:timers/promises";

/** The locks of this process. One that an earlier process of the same number has left is not among them. */
const held = new Set<string>();

/** Milliseconds between two tries. */
const PAUSE = 200;

/** Comes back when nobody else holds the file, which this process then does until its end. */
export async function waitForLock(file: string) {
  while (!tryLock(file)) await setTimeout(PAUSE);
}

/** Answers what gives the file free again, or nothing if another process holds it. */
export function tryLock(file: string) {
  const mark = lockFileOf(file);
  mkdirSync(dirname(mark), { recursive: true });
  if (!take(mark)) return;
  held.add(mark);
  return () => {
    // One that stays costs nothing: the next start sees that its process is gone.
    try {
      if (held.delete(mark)) rmSync(mark, { force: true });
    } catch {}
  };
}

export const lockFileOf = (file: string) => resolve(`${file}.lock`);

function take(mark: string): boolean {
  if (create(mark)) return true;
  if (!isLeftOver(mark)) return false;
  // Only one start at a time may put it away, or a slower one would take the lock of a faster one for it.
  const turn = `${mark}.lock`;
  if (!take(turn)) return false;
  try {
    if (isLeftOver(mark)) rmSync(mark);
    return create(mark);
  } finally {
    rmSync(turn);
  }
}

/** Written under another name first, so that nobody ever sees a lock without its holder. */
function create(mark: string) {
  const draft = `${mark}.${randomUUID()}`;
  try {
    writeFileSync(draft, `${process.pid} ${beginningOf(process.pid)}`);
    linkOrCopy(draft, mark);
    return true;
  } catch (error) {
    if (codeOf(error) === "EEXIST") return false;
    throw error;
  } finally {
    rmSync(draft, { force: true });
  }
}

function linkOrCopy(draft: string, mark: string) {
  try {
    linkSync(draft, mark);
  } catch (error) {
    if (codeOf(error) === "EEXIST") throw error;
    // Some disks know no second names.
    copyFileSync(draft, mark, constants.COPYFILE_EXCL);
  }
}

function isLeftOver(mark: string) {
  const holder = holderOf(mark);
  if (!holder) return false;
  return holder.pid === process.pid ? !held.has(mark) : !isRunning(holder.pid, holder.begun);
}

export function holderOf(mark: string) {
  try {
    const [pid, begun] = readFileSync(mark, "utf8").split(" ", 2);
    return { pid: Number(pid), begun };
  } catch (error) {
    if (codeOf(error) === "ENOENT") return undefined;
    throw error;
  }
}

const codeOf = (error: unknown) => (error as NodeJS.ErrnoException).code;

/** A process of that number may be another one by now. */
function isRunning(pid: number, begun = "") {
  const now = beginningOf(pid);
  if (begun && now) return begun === now;
  try {
    return pid > 0 && process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === "EPERM";
  }
}

/** Tells processes of one number apart, where the system tells when they began. */
function beginningOf(pid: number) {
  if (process.platform === "win32") return "";
  if (process.platform !== "linux") {
    const { stdout } = spawnSync("ps", ["-o", "lstart=", "-p", `${pid}`], { encoding: "utf8" });
    return stdout?.trim().replace(/\s+/g, "-") ?? "";
  }
  try {
    // Its name, in brackets, may hold spaces. The time since the machine's start is the twentieth entry after it.
    return readFileSync(`/proc/${pid}/stat`, "utf8").split(") ").at(-1)?.split(" ")[19] ?? "";
  } catch {
    return "";
  }
}
