/**
 * Number of the tap whose handlers are running now; 0 if a timer, the server or a held button has started the running
 * code.
 */
let running = 0;
let taps = 0;

/** Whether the running code was started by a tap, not by a timer, the server or a held button. */
export const isWithinTap = () => running > 0;

/** Number of the current tap. It is the same for everything that one tap causes. */
export const currentTap = () => running;

export const runAsTap = (callback: () => void) => run(++taps, callback);

/** Runs code that an earlier tap has started as a part of that tap. */
export const continueTap = (tap: number, callback: () => void) => run(tap, callback);

/** Runs code outside the current tap, so that each of several quick taps sends its own request. */
export const runOutsideTap = (callback: () => void) => run(0, callback);

function run(tap: number, callback: () => void) {
  const before = running;
  running = tap;
  try {
    callback();
  } finally {
    running = before;
  }
}
