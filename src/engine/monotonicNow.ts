/** How far the date was set back since the start, and the latest time that was told. */
let [setBack, latest] = [0, Number.NEGATIVE_INFINITY];

/**
 * The device's milliseconds since 1970, for what measures time: they never run back. Where somebody sets the date back
 * while the game runs, they go on from where they were.
 */
export function monotonicNow() {
  const time = Date.now() + setBack;
  if (time < latest) setBack += latest - time;
  else latest = time;
  return latest;
}
