import { attackAt, damageAt } from "../../balance";
import { attribute } from "./attributes";
import { measure } from "./counters";
import { storedState } from "./featureState";
import type { Player } from "./Player";
import { parseAmount } from "./priceAndRewardAmounts";
import { refuse } from "./refusal";
import { MINUTE_MS, SECOND_MS } from "./time";

/**
 * A fight's average damage per second may be up to this many times what a typical player with the same attack deals to
 * one enemy.
 */
const MAX_DAMAGE_FACTOR = 10;
/** A player can deal the maximum damage of this many seconds at once, when all skills are ready. */
export const BURST_SECONDS = 10;
/** To a fight and back, at any battle speed. */
const WALKING_MS = 3 * SECOND_MS;
/** Also for fights without a time limit. A reported fight counts as begun at most this long ago. */
export const MAX_FIGHT_MS = 10 * MINUTE_MS;

/**
 * Earliest possible end of the last reported fight, in ms since 1970. The next one must fit between this time and now.
 */
const lastFight = storedState("core.fights", (): { until?: number } => ({}));

/** The highest allowed, relative to the world's clock. */
export const battleSpeedFactor = (player: Player) => Math.max(1, measure(player, "BattleClock"));

/** Of battle time. */
export function maxDamagePerSecond(player: Player) {
  const chapter = Math.max(1, measure(player, "ChapterPass"));
  const attackMultiple = Math.ceil((MAX_DAMAGE_FACTOR * damageAt(chapter)) / attackAt(chapter));
  return BigInt(attackMultiple) * attribute(player, "finalAttack");
}

/**
 * Refuses a fight that is impossible without cheating: too much damage for its time, or more time than has passed since
 * the last fight. `damage`: after a win, the enemies' total HP. `battleTime`: as the client reports it, in ms; the
 * fight's own limit caps it.
 */
export function checkFight(
  player: Player,
  damage: number | bigint | string,
  { maxTime }: Pick<Tables["t_fight"], "maxTime">,
  battleTime = maxTime,
  damagePerSecond = Number(maxDamagePerSecond(player)),
) {
  const maxDuration = Math.min(battleTime || MAX_FIGHT_MS, maxTime || MAX_FIGHT_MS);
  const needed = Number(parseAmount(damage)) / damagePerSecond;
  if (!(needed <= maxDuration / SECOND_MS + BURST_SECONDS)) refuse("DataError");
  const state = lastFight(player);
  const now = player.now();
  const from = Math.max(state.until ?? player.record.createdAt, now - MAX_FIGHT_MS);
  const until = from + WALKING_MS + (needed * SECOND_MS) / battleSpeedFactor(player);
  if (until > now) refuse("DataError");
  state.until = until;
}

/** Lets a ready-made test player report fights at once. */
export function resetLastFight(player: Player) {
  lastFight(player).until = player.now() - MAX_FIGHT_MS;
}
