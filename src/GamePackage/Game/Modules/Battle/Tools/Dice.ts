/** The whole number that a fraction picks, both ends included. */
export function within(low: number, high: number, fraction: number) {
  const first = Math.ceil(low);
  return Math.floor(fraction * (Math.floor(high) - first + 1)) + first;
}

const LARGEST_SEED = 2 ** 31 - 1;

/**
 * The chance of one battle: the same seed brings the same fight. All that steers it is drawn here, in the order of its
 * steps; what only looks draws elsewhere.
 */
export class Dice {
  private state: number;

  constructor(readonly seed = within(1, LARGEST_SEED, Math.random())) {
    this.state = Math.imul(seed, 0x9e3779b1);
  }

  /** A fraction from 0 up to 1. */
  next() {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), this.state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  /** Both ends included. */
  between(low: number, high: number) {
    return within(low, high, this.next());
  }

  /** Nothing is drawn where there is no choice. */
  pick<Choice>(choices: readonly Choice[]): Choice | undefined {
    return choices[choices.length > 1 ? this.between(0, choices.length - 1) : 0];
  }
}
