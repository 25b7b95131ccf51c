import { mkdirSync, mkdtempSync, rmdirSync } from "node:fs";
import { join } from "node:path";

/** Why the sandbox can't start, in a sentence for whoever has started it. */
export class StartupError extends Error {}

/** Does something with the file that keeps the players. If the system refuses, nothing is touched and nothing starts. */
export function withStateFile<Result>(file: string, callback: () => Result) {
  try {
    return callback();
  } catch (error) {
    if (error instanceof StartupError) throw error;
    throw new StartupError(
      `The players' progress can't be kept in ${file}: ${(error as Error).message}. Mend that, or set STATE_FILE to another file.`,
    );
  }
}

/** Throws what the system says if nothing can be written there. */
export function checkWritable(folder: string) {
  mkdirSync(folder, { recursive: true });
  rmdirSync(mkdtempSync(join(folder, "trial-")));
}
