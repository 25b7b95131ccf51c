import { hash } from "node:crypto";
import { storedState } from "./featureState";
import type { Owner } from "./Player";

/** By feature. The next random number is computed from the count. */
const drawCounts = storedState<Record<string, number>, Owner>("core.dice", () => ({}));
const ids = storedState<{ last: number }, Owner>("core.ids", () => ({ last: 0 }));

/** Other features' draws don't change the numbers. A refused request uses none up. */
export function dice(owner: Owner, feature: string) {
  const seed = seedOf(`${owner.world.seed} ${owner.id} ${feature}`);
  return new Dice(() => {
    const counts = drawCounts(owner);
    counts[feature] = (counts[feature] ?? 0) + 1;
    return randomAt(seed, counts[feature]);
  });
}

/** Needs no stored state: the same text always gives the same sequence. */
export function seededDice(text: string) {
  const seed = seedOf(text);
  let step = 0;
  return new Dice(() => randomAt(seed, ++step));
}

/** Unique for this player or realm. */
export function newId(owner: Owner) {
  return ++ids(owner).last;
}

export class Dice {
  /** From 0 to below 1. */
  constructor(readonly next: () => number) {}

  /** Both bounds are included. */
  int(min: number, max: number) {
    return min + Math.floor(this.next() * (max - min + 1));
  }

  happens(tenThousandths: number) {
    return this.next() * 10_000 < tenThousandths;
  }

  pick<Row>(rows: readonly Row[], weightOf: (row: Row, index: number) => number = () => 1): Row {
    const weights = rows.map(weightOf);
    let left = this.next() * weights.reduce((sum, weight) => sum + weight, 0);
    const place = weights.findIndex((weight) => (left -= weight) < 0);
    if (place < 0) throw new Error("there is nothing to choose from");
    return rows[place];
  }
}

function seedOf(text: string) {
  return hash("sha256", text, "buffer").readInt32LE();
}

/** Mulberry32 for any position of the sequence. */
function randomAt(seed: number, step: number) {
  let bits = (seed + Math.imul(step, 0x6d2b79f5)) | 0;
  bits = Math.imul(bits ^ (bits >>> 15), bits | 1);
  bits ^= bits + Math.imul(bits ^ (bits >>> 7), bits | 61);
  return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
}
