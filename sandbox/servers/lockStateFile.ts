/*
 * Reserves a state file for one process, or stops the start with advice.
 */
import { holderOf, lockFileOf, tryLock } from "./fileLock";
import { StartupError, withStateFile } from "./StartupError";
import { withoutLinks } from "./stateFile";

/** The end of the process also unlocks it. */
export function lockStateFile(file: string) {
  return withStateFile(file, () => {
    // The lock belongs to the real file, so that two paths leading to it by links can't both be
    // locked.
    const realFile = withoutLinks(file);
    const unlock = tryLock(realFile);
    if (unlock) return unlock;
    const lockFile = lockFileOf(realFile);
    throw new StartupError(
      `Another sandbox (process ${holderOf(lockFile)?.pid}) is using ${file}. Stop it, or set STATE_FILE to another file. If no other sandbox is running, delete ${lockFile}.`,
    );
  });
}
