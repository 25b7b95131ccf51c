import { holderOf, lockFileOf, tryLock } from "./fileLock";
import { StartupError } from "./StartupError";

/** Keeps other sandboxes off a file until the answer is called, or this process is gone. */
export function lockStateFile(file: string) {
  const free = tryLock(file);
  if (free) return free;
  const mark = lockFileOf(file);
  throw new StartupError(
    `Another sandbox (process ${holderOf(mark)?.pid}) keeps its players in ${file}. Stop it, or set STATE_FILE. If none runs, delete ${mark}.`,
  );
}
