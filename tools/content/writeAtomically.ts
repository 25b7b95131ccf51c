import { existsSync, mkdirSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { setTimeout } from "node:timers/promises";

const RETRY_INTERVAL_MS = 1000;

/** A client or another build may read the file at any time. */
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

let hasWarnedOfFullDisk = false;

/** The build uses this once the game can be played, so that a full disk doesn't make it fail. */
export async function retryWhileDiskFull<Result>(write: () => Result | Promise<Result>): Promise<Result> {
  for (;;)
    try {
      return await write();
    } catch (error) {
      if (!isDiskFull(error)) throw error;
      if (!hasWarnedOfFullDisk)
        console.error("The disk is full. The remaining pictures will be drawn once there is space.");
      hasWarnedOfFullDisk = true;
      await setTimeout(RETRY_INTERVAL_MS);
    }
}
