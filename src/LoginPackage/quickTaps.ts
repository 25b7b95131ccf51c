import { monotonicNow } from "#engine";

/** Maximum milliseconds between two taps that count as quick ones in a row. */
const MAX_PAUSE_MS = 500;

/** Returns a tap handler that calls `onTap` with the number of quick taps in a row. */
export function quickTaps(onTap: (count: number) => void) {
  let count = 0;
  let last = 0;
  return () => {
    const now = monotonicNow();
    count = now - last <= MAX_PAUSE_MS ? count + 1 : 1;
    last = now;
    onTap(count);
  };
}
