import { createHash } from "node:crypto";
import { memory } from "./memory";
import type { Owner } from "./Player";

/** How often each feature has thrown. */
const throws = memory<Record<string, number>, Owner>("core.dice", () => ({}));
const ids = memory<{ last: number }, Owner>("core.ids", () => ({ last: 0 }));

/** The feature's own luck for this player: what others throw doesn't change it, nor does a refused request. */
export function dice(owner: Owner, feature: string) {
  const seed = seedOf(`${owner.world.seed} ${owner.id} ${feature}`);
  return new Dice(() => {
    const counts = throws(owner);
    counts[feature] = (counts[feature] ?? 0) + 1;
    return chanceAt(seed, counts[feature]);
  });
}

/** Dice that nobody remembers: the same text gives the same throws again. */
export function seededDice(text: string) {
  const seed = seedOf(text);
  let step = 0;
  return new Dice(() => chanceAt(seed, ++step));
}

/** A number that this player has never had. */
export function newId(owner: Owner) {
  return ++ids(owner).last;
}

export class Dice {
  /** `next` gives 0 up to, but not, 1. */
  constructor(readonly next: () => number) {}

  /** Both ends may come. */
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
    if (place < 0) throw new Error("there is nothing to pick");
    return rows[place];
  }
}

function seedOf(text: string) {
  return createHash("sha256").update(text).digest().readInt32LE();
}

/** Any step of a stream without those before it (Mulberry32). */
function chanceAt(seed: number, step: number) {
  let bits = (seed + Math.imul(step, 0x6d2b79f5)) | 0;
  bits = Math.imul(bits ^ (bits >>> 15), bits | 1);
  bits ^= bits + Math.imul(bits ^ (bits >>> 7), bits | 61);
  return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
}
