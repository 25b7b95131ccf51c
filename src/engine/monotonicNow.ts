let [setBack, latest] = [0, Number.NEGATIVE_INFINITY];

/**
 * Milliseconds since 1970, for measuring durations. If the device's clock is set back, the time continues from its last
 * value.
 */
export function monotonicNow() {
  const time = Date.now() + setBack;
  if (time < latest) setBack += latest - time;
  else latest = time;
  return latest;
}
