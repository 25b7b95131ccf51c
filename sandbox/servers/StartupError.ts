import { mkdirSync, mkdtempSync, rmdirSync } from "node:fs";
import { join } from "node:path";

/** The reason why the sandbox can't start, written for the person who started it. */
export class StartupError extends Error {}

/** If the system refuses the access to the state file, the sandbox doesn't start. */
export function withStateFile<Result>(file: string, callback: () => Result) {
  try {
    return callback();
  } catch (error) {
    if (error instanceof StartupError) throw error;
    throw new StartupError(
      `The players' progress can't be saved in ${file}: ${(error as Error).message}. Fix that, or set STATE_FILE to another file.`,
    );
  }
}

/** Throws the system's error if no file can be created in the folder. */
export function checkWritable(folder: string) {
  mkdirSync(folder, { recursive: true });
  rmdirSync(mkdtempSync(join(folder, "trial-")));
}
