import { attackAt, damageAt } from "../../balance";
import { attribute } from "./attributes";
import { measure } from "./counters";
import { storedState } from "./featureState";
import type { Player } from "./Player";
import { refuse } from "./refusal";
import { parseAmount } from "./resourceAmounts";
import { MINUTE_MS, SECOND_MS } from "./time";

/**
 * The server accepts fights with an average damage per second of up to this many times what a typical player with the
 * same attack deals to one enemy.
 */
const MAX_DAMAGE_FACTOR = 10;
/** How many seconds' worth of the maximum damage a player can deal at once, when all skills are ready. */
export const BURST_SECONDS = 10;
/** Milliseconds that a player needs to walk to a fight and back, at any battle speed. */
const WALKING_MS = 3 * SECOND_MS;
/**
 * Maximum length of a fight, also for fights without a time limit. So the server assumes that a reported fight began at
 * most this long ago.
 */
export const MAX_FIGHT_MS = 10 * MINUTE_MS;

/**
 * Earliest possible end of the last fight that the player has reported, in ms since 1970. The next reported fight must
 * fit between this time and now.
 */
const lastFight = storedState("core.fights", (): { until?: number } => ({}));

/**
 * Returns how many times as fast as the world's clock the player's battles may run: players can speed them up for a
 * while.
 */
export const battleSpeedFactor = (player: Player) => Math.max(1, measure(player, "BattleClock"));

/** Returns the maximum damage that a player can deal per second of battle time. */
export function maxDamagePerSecond(player: Player) {
  const chapter = Math.max(1, measure(player, "ChapterPass"));
  const attackMultiple = Math.ceil((MAX_DAMAGE_FACTOR * damageAt(chapter)) / attackAt(chapter));
  return BigInt(attackMultiple) * attribute(player, "finalAttack");
}

/**
 * Refuses a fight that is impossible without cheating: too much damage for its time, or more time than has passed since
 * the last fights. `damage` is the enemies' total HP after a win. `battleTime` is the duration that the client reports,
 * in milliseconds; the fight's own limit caps it. `damagePerSecond` is the maximum in this fight.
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

/** Lets a ready-made test player report fights at once, as if enough time had passed since the last one. */
export function resetLastFight(player: Player) {
  lastFight(player).until = player.now() - MAX_FIGHT_MS;
}
