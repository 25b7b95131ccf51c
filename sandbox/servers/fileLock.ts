import { spawnSync } from "node:child_process";
import { randomUUID } from "node:crypto";
import { constants, copyFileSync, linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { setTimeout } from "node:timers/promises";

/** A lock file that has our process id but isn't listed here was left by an earlier process with the same id. */
const held = new Set<string>();

const RETRY_MS = 200;

/** This process then keeps the lock until it exits. */
export async function waitForLock(file: string) {
  while (!tryLock(file)) await setTimeout(RETRY_MS);
}

export function tryLock(file: string) {
  const lockFile = lockFileOf(file);
  mkdirSync(dirname(lockFile), { recursive: true });
  if (!acquire(lockFile)) return;
  held.add(lockFile);
  return () => {
    // Errors don't matter: once this process has ended, the next one removes the file.
    try {
      if (held.delete(lockFile)) rmSync(lockFile, { force: true });
    } catch {}
  };
}

export const lockFileOf = (file: string) => resolve(`${file}.lock`);

function acquire(lockFile: string): boolean {
  if (create(lockFile)) return true;
  if (!isStale(lockFile)) return false;
  // Only one process at a time may delete a stale lock file. Otherwise a slower one could delete the new lock of a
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

/** Links a finished draft, so that the lock file appears with its content. */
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
    // Some disks don't support hard links. There others may see the lock file before its content.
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

/** The system may have given the process id to another process since. */
function isRunning(pid: number, startTime = "") {
  const now = startTimeOf(pid);
  if (startTime && now) return startTime === now;
  try {
    return pid > 0 && process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === "EPERM";
  }
}

/** In the system's own format, but without spaces: `holderOf` splits at them. */
function startTimeOf(pid: number) {
  if (process.platform === "win32") return "";
  if (process.platform !== "linux") {
    const { stdout } = spawnSync("ps", ["-o", "lstart=", "-p", `${pid}`], { encoding: "utf8" });
    return stdout?.trim().replace(/\s+/g, "-") ?? "";
  }
  try {
    // The state and, 19 values later, the start time follow the process name, which is in brackets and may contain spaces.
    const values = readFileSync(`/proc/${pid}/stat`, "utf8").split(") ").at(-1)?.split(" ") ?? [];
    // In some containers nobody removes ended processes from the list.
    return values[0] === "Z" ? "ended" : (values[19] ?? "");
  } catch {
    return "";
  }
}
