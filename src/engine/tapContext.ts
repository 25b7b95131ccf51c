/** The tap that runs now; 0 for what a timer, the server or a held finger has started. */
let running = 0;
let taps = 0;

/** What runs now was started by a tap that has just ended, and neither by a timer or the server nor by a held finger. */
export const isWithinTap = () => running > 0;

/** Its number, the same for all that one tap does. */
export const currentTap = () => running;

export const runAsTap = (callback: () => void) => run(++taps, callback);

/** For what a tap has begun, and what could only wait until now. */
export const continueTap = (tap: number, callback: () => void) => run(tap, callback);

/** For what each of several quick taps is to do anew. */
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
