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
 * Tries to lock a file against other processes. Returns a function that unlocks it, or undefined if it is already
 * locked.
 */
export function tryLock(file: string) {
  const lockFile = lockFileOf(file);
  mkdirSync(dirname(lockFile), { recursive: true });
  if (!acquire(lockFile)) return;
  held.add(lockFile);
  return () => {
    // Errors while deleting the lock file don't matter: the next process removes the file when it sees that this
    // process no longer runs.
    try {
      if (held.delete(lockFile)) rmSync(lockFile, { force: true });
    } catch {}
  };
}

export const lockFileOf = (file: string) => resolve(`${file}.lock`);

function acquire(lockFile: string): boolean {
  if (create(lockFile)) return true;
  if (!isStale(lockFile)) return false;
  // Only one process at a time may delete a stale lock file. Otherwise a slower process could delete the new lock of a
  // faster one.
  const cleanupLock = `${lockFile}.lock`;
  if (!acquire(cleanupLock)) return false;
  try {
    if (isStale(lockFile)) rmSync(lockFile);
    return create(lockFile);
  } finally {
    rmSync(cleanupLock);
  }
}

/**
 * Creates a lock file. Writes it under another name first and then links it, so that it never exists without its
 * content.
 */
function create(lockFile: string) {
  const draft = `${lockFile}.${randomUUID()}`;
  try {
    writeFileSync(draft, `${process.pid} ${startTimeOf(process.pid)}`);
    linkOrCopy(draft, lockFile);
    return true;
  } catch (error) {
    if (codeOf(error) === "EEXIST") return false;
    throw error;
  } finally {
    rmSync(draft, { force: true });
  }
}

function linkOrCopy(draft: string, lockFile: string) {
  try {
    linkSync(draft, lockFile);
  } catch (error) {
    if (codeOf(error) === "EEXIST") throw error;
    // Some disks don't support hard links. There the lock file is copied instead.
    copyFileSync(draft, lockFile, constants.COPYFILE_EXCL);
  }
}

function isStale(lockFile: string) {
  const holder = holderOf(lockFile);
  if (!holder) return false;
  return holder.pid === process.pid ? !held.has(lockFile) : !isRunning(holder.pid, holder.startTime);
}

export function holderOf(lockFile: string) {
  try {
    const [pid, startTime] = readFileSync(lockFile, "utf8").split(" ", 2);
    return { pid: Number(pid), startTime };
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
function isRunning(pid: number, startTime = "") {
  const now = startTimeOf(pid);
  if (startTime && now) return startTime === now;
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
