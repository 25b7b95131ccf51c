/** The tap that runs now; 0 for what a timer, the server or a held finger has started. */
let running = 0;
let taps = 0;

/** What runs now was started by a tap that has just ended, and neither by a timer or the server nor by a held finger. */
export const isWithinTap = () => running > 0;

/** Its number, the same for all that one tap does. */
export const currentTap = () => running;

export const runAsTap = (deed: () => void) => run(++taps, deed);

/** For what a tap has begun, and what could only wait until now. */
export const continueTap = (tap: number, deed: () => void) => run(tap, deed);

/** For what each of several quick taps is to do anew. */
export const runOutsideTap = (deed: () => void) => run(0, deed);

function run(tap: number, deed: () => void) {
  const before = running;
  running = tap;
  try {
    deed();
  } finally {
    running = before;
  }
}
