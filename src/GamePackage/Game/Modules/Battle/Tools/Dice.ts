/** Both limits are included. `fraction` is from 0 (included) to 1 (excluded). */
export function toIntegerInRange(low: number, high: number, fraction: number) {
  const first = Math.ceil(low);
  return Math.floor(fraction * (Math.floor(high) - first + 1)) + first;
}

const MAX_SEED = 2 ** 31 - 1;

/**
 * The random numbers of one battle: the same seed gives the same fight. Draw here, in the order of the battle's steps,
 * what affects the fight, and nothing else.
 */
export class Dice {
  private state: number;

  constructor(readonly seed = toIntegerInRange(1, MAX_SEED, Math.random())) {
    this.state = Math.imul(seed, 0x9e3779b1);
  }

  /** From 0 (included) to 1 (excluded). */
  next() {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), this.state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  /** Both limits are included. */
  between(low: number, high: number) {
    return toIntegerInRange(low, high, this.next());
  }

  /** Doesn't use up a random number if there is only one choice. */
  pick<Choice>(choices: readonly Choice[]): Choice | undefined {
    return choices[choices.length > 1 ? this.between(0, choices.length - 1) : 0];
  }
}
