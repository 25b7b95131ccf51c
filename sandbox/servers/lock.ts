import { CannotStart } from "./CannotStart";
import { hold, holderOf, markOf } from "./hold";

/** Keeps other sandboxes off a file until the answer is called, or this process is gone. */
export function lock(file: string) {
  const free = hold(file);
  if (free) return free;
  const mark = markOf(file);
  throw new CannotStart(
    `Another sandbox (process ${holderOf(mark)?.pid}) keeps its players in ${file}. Stop it, or set STATE_FILE. If none runs, delete ${mark}.`,
  );
}
