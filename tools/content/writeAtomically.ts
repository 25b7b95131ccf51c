import { existsSync, mkdirSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { setTimeout } from "node:timers/promises";

/** Milliseconds until a full disk is tried again. */
const RETRY = 1000;

/** A client or another build may read the file at any time, so it appears whole or not at all. */
export function writeAtomically(file: string, bytes: Uint8Array | string) {
  if (!existsSync(dirname(file))) mkdirSync(dirname(file), { recursive: true });
  const draft = `${file}.${process.pid}.draft`;
  try {
    writeFileSync(draft, bytes);
    renameSync(draft, file);
  } catch (error) {
    rmSync(draft, { force: true });
    throw error;
  }
}

export const isDiskFull = (error: unknown) => (error as NodeJS.ErrnoException).code === "ENOSPC";

let isToldOfFullDisk = false;

/** For whoever plays already: what finds no room on the disk is written as soon as there is some. */
export async function retryWhileDiskFull<Result>(write: () => Result | Promise<Result>): Promise<Result> {
  for (;;)
    try {
      return await write();
    } catch (error) {
      if (!isDiskFull(error)) throw error;
      if (!isToldOfFullDisk)
        console.error("The disk is full. The rest of the game is drawn once there is room.");
      isToldOfFullDisk = true;
      await setTimeout(RETRY);
    }
}
