import { monotonicNow } from "#engine";

/** Milliseconds between two taps of one run. */
const QUICK = 500;

/** Listens for taps and tells how many have come in one quick run. */
export function quickTaps(onTap: (count: number) => void) {
  let count = 0;
  let last = 0;
  return () => {
    const now = monotonicNow();
    count = now - last <= QUICK ? count + 1 : 1;
    last = now;
    onTap(count);
  };
}
