import type { Node } from "./Node";

/** All handlers of a tap get the same object; later code gets it only through `continueTap`. */
export interface Tap {
  /** Of the tapped button. */
  readonly target?: Node;
  /** The second of two quick taps. */
  readonly isSecond?: boolean;
}

/** The tap whose handlers are running now, or "hold" while a button that can be held makes a step. */
let running: Tap | "hold" | undefined;

export const currentTap = () => (running === "hold" ? undefined : running);

/** False in code that a timer, the server or a button that can be held has started, unless `continueTap` runs it. */
export const isWithinTap = () => currentTap() !== undefined;

export const isCausedByPlayer = () => running !== undefined;

export const runAsTap = (callback: () => void, target?: Node, isSecond = false) =>
  run({ target, isSecond }, callback);

/** For example after a reply. */
export const continueTap = (tap: Tap | undefined, callback: () => void) => run(tap, callback);

/**
 * Requests sent this way don't delay the next tap's, and are sent even if an equal one of an earlier tap is pending.
 */
export const runOutsideTap = (callback: () => void) => run(undefined, callback);

export const runAsHold = (callback: () => void) => run("hold", callback);

function run(cause: typeof running, callback: () => void) {
  const before = running;
  running = cause;
  try {
    callback();
  } finally {
    running = before;
  }
}
