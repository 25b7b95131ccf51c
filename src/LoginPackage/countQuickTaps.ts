import { monotonicNow } from "#engine";

const MAX_PAUSE_MS = 500;

export function countQuickTaps(onTap: (count: number) => void) {
  let count = 0;
  let last = 0;
  return () => {
    const now = monotonicNow();
    count = now - last <= MAX_PAUSE_MS ? count + 1 : 1;
    last = now;
    onTap(count);
  };
}
