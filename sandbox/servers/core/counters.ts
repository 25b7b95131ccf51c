import type { CounterName, Measure } from "./hooks";
import { memory } from "./memory";
import type { Player } from "./Player";

/** How often each deed was done, in all and with each parameter. */
export type Counters = Partial<Record<string, number>>;

export const counters = memory("core.deeds", (): Counters => ({}));

export const counterKey = (name: Measure, p1?: number) => (p1 ? `${name} ${p1}` : name);

/** Reports what has happened, where it happens. `p1` says to what: a kind of summon, a copy, an item. */
export function increaseCounter(player: Player, deed: CounterName, amount = 1, p1?: number) {
  if (amount === 0) return;
  const counts = counters(player);
  for (const key of new Set([deed, counterKey(deed, p1)])) counts[key] = (counts[key] ?? 0) + amount;
  for (const deeds of player.world.rules.hooks("counterIncreased")) deeds[deed]?.(player, amount, p1);
}

/** For `prepare`, which may run again and again: reports what is missing to so many in all. */
export function raiseCounterTo(player: Player, deed: CounterName, total: number, p1?: number) {
  increaseCounter(player, deed, Math.max(0, total - measure(player, deed, p1)), p1);
}

/** The lifetime tally and what all features answer; 0 if nobody knows. */
export function measure(player: Player, name: Measure, p1?: number) {
  let sum = counters(player)[counterKey(name, p1)] ?? 0;
  for (const measures of player.world.rules.hooks("measures"))
    sum += measures[name]?.(player, p1 || undefined) ?? 0;
  return sum;
}
