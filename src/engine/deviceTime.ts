/** The date is looked at more often than this, in milliseconds, unless the client rests. */
const USUAL_PAUSE = 2000;
/** Whoever puts a date right takes no longer for it, and is as exact as that. */
const BY_HAND = 60_000;

let lastDate = Date.now();
/** How far the date is set back since the start, and how far it was before, least first. */
let setBacks = [0];
/** The last leap ahead that was taken for a rest. */
let rested = 0;

/**
 * The device's milliseconds since 1970, as if nobody had changed its date since the start. Ahead it leaps when the client
 * has rested, and that counts, unless it puts an earlier date right, or the date leaps back by as much.
 */
export function deviceDate() {
  const date = Date.now();
  const leap = date - lastDate;
  lastDate = date;
  if (leap < 0 || leap > USUAL_PAUSE) take(leap);
  return date + setBacks.at(-1)!;
}

function take(leap: number) {
  const isClose = (rest: number) => Math.abs(rest) < Math.min(BY_HAND, Math.abs(leap) / 10);
  const next = setBacks.at(-1)! - leap;
  const before = setBacks.findIndex((one) => isClose(next - one));
  if (leap < 0 && isClose(rested + leap)) rested = 0;
  else if (before >= 0) setBacks = setBacks.slice(0, before + 1);
  else if (leap < 0) setBacks.push(next);
  else rested = leap;
}

/** By how much that has run back, and the latest time that was told. */
let [held, latest] = [0, Number.NEGATIVE_INFINITY];

/** The same for what measures time: it never runs back. */
export function deviceTime() {
  const time = deviceDate() + held;
  if (time < latest) held += latest - time;
  else latest = time;
  return latest;
}
