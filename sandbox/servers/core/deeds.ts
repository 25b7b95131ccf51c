import type { Deed, Measure } from "./hooks";
import { memory } from "./memory";
import type { Player } from "./Player";

/** How often each deed was done, in all and with each parameter. */
export type Tallies = Partial<Record<string, number>>;

export const tallies = memory("core.deeds", (): Tallies => ({}));

export const tallyKey = (name: Measure, p1?: number) => (p1 ? `${name} ${p1}` : name);

/** Reports what has happened, where it happens. `p1` says to what: a kind of summon, a copy, an item. */
export function did(player: Player, deed: Deed, amount = 1, p1?: number) {
  if (amount === 0) return;
  const counts = tallies(player);
  for (const key of new Set([deed, tallyKey(deed, p1)])) counts[key] = (counts[key] ?? 0) + amount;
  for (const deeds of player.world.book.all("deeds")) deeds[deed]?.(player, amount, p1);
}

/** For `prepare`, which may run again and again: reports what is missing to so many in all. */
export function didInAll(player: Player, deed: Deed, total: number, p1?: number) {
  did(player, deed, Math.max(0, total - measure(player, deed, p1)), p1);
}

/** The lifetime tally and what all features answer; 0 if nobody knows. */
export function measure(player: Player, name: Measure, p1?: number) {
  let sum = tallies(player)[tallyKey(name, p1)] ?? 0;
  for (const measures of player.world.book.all("measures"))
    sum += measures[name]?.(player, p1 || undefined) ?? 0;
  return sum;
}
