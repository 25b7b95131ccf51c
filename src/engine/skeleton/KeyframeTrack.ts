/** Keyframes for one or more numbers (channels) that change over time, such as a bone's x and y. */
export class KeyframeTrack {
  private readonly channels: number;

  constructor(
    private readonly times: Float32Array,
    /** One keyframe after the other, each with one value per channel. */
    private readonly values: Float32Array,
    /** Each value changes by this, times its ease, until the next keyframe. */
    private readonly deltas: Float32Array,
    /** Of each change between two keyframes; null for a linear one. */
    private readonly eases: readonly (EaseTable | null)[],
  ) {
    this.channels = values.length / times.length;
  }

  /** Writes nothing before the first keyframe. */
  apply(time: number, out: Float32Array, at: number) {
    const { times, values, deltas, eases, channels } = this;
    const key = keyAt(times, time);
    if (key < 0) return;
    const last = key === times.length - 1;
    const share = last ? 0 : (time - times[key]!) / (times[key + 1]! - times[key]!);
    for (let channel = 0, from = key * channels; channel < channels; channel++, from++) {
      const delta = deltas[from]!;
      const ease = eases[from];
      out[at + channel] =
        delta === 0 ? values[from]! : values[from]! + delta * (ease ? eased(ease, share) : share);
    }
  }
}

/** Index of the last keyframe at or before `time`, or -1. */
export function keyAt(times: Float32Array, time: number) {
  let low = 0;
  let high = times.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (times[middle]! <= time) low = middle + 1;
    else high = middle;
  }
  return low - 1;
}

/** The progress at evenly spaced times. */
export type EaseTable = Float32Array;

const STEPS = 32;

function eased(ease: EaseTable, share: number) {
  const place = share * STEPS;
  const step = place | 0;
  const from = ease[step]!;
  return from + (ease[Math.min(step + 1, STEPS)]! - from) * (place - step);
}

const eases = new Map<string, EaseTable>();

/** From (0, 0) to (1, end). Cached, because most tracks share a few curves. */
export function bezier(x1: number, y1: number, x2: number, y2: number, end = 1): EaseTable {
  const name = `${x1},${y1},${x2},${y2},${end}`;
  const known = eases.get(name);
  if (known) return known;
  const at = (t: number, a: number, b: number, c: number) =>
    3 * (1 - t) ** 2 * t * a + 3 * (1 - t) * t ** 2 * b + t ** 3 * c;
  const ease = new Float32Array(STEPS + 1);
  for (let step = 1; step <= STEPS; step++) {
    let low = 0;
    let high = 1;
    for (let halving = 0; halving < 12; halving++) {
      const middle = (low + high) / 2;
      if (at(middle, x1, x2, 1) < step / STEPS) low = middle;
      else high = middle;
    }
    ease[step] = at(high, y1, y2, end);
  }
  eases.set(name, ease);
  return ease;
}
