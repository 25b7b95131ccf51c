/*
 * Turns failures with the state file into messages for whoever starts the sandbox, and tries out
 * whether a folder is writable.
 */
import { mkdirSync, mkdtempSync, rmdirSync } from "node:fs";
import { join } from "node:path";

/** The message is for the person who started the sandbox. */
export class StartupError extends Error {}

export function withStateFile<Result>(file: string, callback: () => Result) {
  try {
    return callback();
  } catch (error) {
    // Already worded for that person.
    if (error instanceof StartupError) throw error;
    throw new StartupError(
      `The players' progress can't be saved in ${file}: ${(error as Error).message}. Fix that, or set STATE_FILE to another file.`,
    );
  }
}

export function checkWritable(folder: string) {
  mkdirSync(folder, { recursive: true });
  // A new folder with a unique name leaves existing files alone.
  rmdirSync(mkdtempSync(join(folder, "trial-")));
}
