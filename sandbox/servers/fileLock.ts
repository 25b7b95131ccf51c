import { spawnSync } from "node:child_process";
import { randomUUID } from "node:crypto";
import { constants, copyFileSync, linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { setTimeout } from "node:timers/promises";

/**
 * Lock files of the locks that this process holds. If a lock file has our process id but isn't listed here, an earlier
 * process with the same id has left it.
 */
const held = new Set<string>();

/** Milliseconds between two attempts to lock a file. */
const RETRY_MS = 200;

/** Waits for the file's lock. This process then keeps the lock until it exits. */
export async function waitForLock(file: string) {
  while (!tryLock(file)) await setTimeout(RETRY_MS);
}

/**
 * Tries to lock a file against other processes. Returns a function that unlocks it, or undefined if another process has
 * the lock.
 */
export function tryLock(file: string) {
  const mark = lockFileOf(file);
  mkdirSync(dirname(mark), { recursive: true });
  if (!take(mark)) return;
  held.add(mark);
  return () => {
    // Errors while deleting the lock file don't matter: the next process removes the file when it sees that this
    // process no longer runs.
    try {
      if (held.delete(mark)) rmSync(mark, { force: true });
    } catch {}
  };
}

export const lockFileOf = (file: string) => resolve(`${file}.lock`);

function take(mark: string): boolean {
  if (create(mark)) return true;
  if (!isLeftOver(mark)) return false;
  // Only one process at a time may delete a stale lock file. Otherwise a slower process could delete the new lock of a
  // faster one.
  const turn = `${mark}.lock`;
  if (!take(turn)) return false;
  try {
    if (isLeftOver(mark)) rmSync(mark);
    return create(mark);
  } finally {
    rmSync(turn);
  }
}

/**
 * Creates a lock file. Writes it under another name first and then links it, so that it never exists without its
 * content.
 */
function create(mark: string) {
  const draft = `${mark}.${randomUUID()}`;
  try {
    writeFileSync(draft, `${process.pid} ${startTimeOf(process.pid)}`);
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
    // Some disks don't support hard links. There the lock file is copied instead.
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

/**
 * Whether the process that wrote a lock file still runs. The system may have given its process id to another process
 * since, so the start times are compared.
 */
function isRunning(pid: number, begun = "") {
  const now = startTimeOf(pid);
  if (begun && now) return begun === now;
  try {
    return pid > 0 && process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === "EPERM";
  }
}

/**
 * Returns when a process was started, which tells it from a later one with the same id. Empty if the system doesn't
 * say.
 */
function startTimeOf(pid: number) {
  if (process.platform === "win32") return "";
  if (process.platform !== "linux") {
    const { stdout } = spawnSync("ps", ["-o", "lstart=", "-p", `${pid}`], { encoding: "utf8" });
    return stdout?.trim().replace(/\s+/g, "-") ?? "";
  }
  try {
    // In the file "stat", the start time is the 20th value after the process name. That name is in brackets and may
    // contain spaces, so values are counted after it.
    return readFileSync(`/proc/${pid}/stat`, "utf8").split(") ").at(-1)?.split(" ")[19] ?? "";
  } catch {
    return "";
  }
}
