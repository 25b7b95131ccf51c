import { storedState } from "./featureState";
import type { CounterName, Measure } from "./hooks";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";

/** Totals of what a player has done, such as summons or spent diamonds: in all, and for each parameter. */
export type Counters = Partial<Record<string, number>>;

export const counters = storedState("core.deeds", (): Counters => ({}));

export const counterKey = (name: Measure, p1?: number) => (p1 ? `${name} ${p1}` : name);

/** `p1` is what the action was about: a kind of summon, a dungeon, an item. */
export function increaseCounter(player: Player, counter: CounterName, amount = 1, p1?: number) {
  if (amount === 0) return;
  const counts = counters(player);
  for (const key of new Set([counter, counterKey(counter, p1)])) counts[key] = (counts[key] ?? 0) + amount;
  for (const handlers of rulesOf(player).hooks("counterIncreased")) handlers[counter]?.(player, amount, p1);
}

/** For the hook `fastForward`, which may run repeatedly. */
export function raiseCounterTo(player: Player, counter: CounterName, total: number, p1?: number) {
  increaseCounter(player, counter, Math.max(0, total - measure(player, counter, p1)), p1);
}

export function measure(player: Player, name: Measure, p1?: number) {
  let sum = counters(player)[counterKey(name, p1)] ?? 0;
  for (const measures of rulesOf(player).measuresOf(name))
    sum += measures[name]?.(player, p1 || undefined) ?? 0;
  return sum;
}
