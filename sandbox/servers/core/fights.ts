import { attackAt, damageAt } from "../../balance";
import { attribute } from "./attributes";
import { measure } from "./counters";
import { memory } from "./memory";
import type { Player } from "./Player";
import { refuse } from "./refusal";
import { parseAmount } from "./resourceAmounts";
import { MINUTE_MS, SECOND_MS } from "./time";

/** With all luck, nobody deals more over a whole fight than so many times what a player on time does to one foe. */
const BEST = 10;
/** Seconds of that which may fall at a stroke, when every skill is ready. */
export const BURST_SECONDS = 10;
/** The march to a fight and back takes so long at any speed. */
const MARCH = 3 * SECOND_MS;
/** No fight lasts longer on the battle's clock, also one without a limit, and no report waits longer for a lost line. */
export const MAX_FIGHT_MS = 10 * MINUTE_MS;

/** How far the player's time is used up by the fights that were reported. At first it begins with their life. */
const fought = memory("core.fights", (): { until?: number } => ({}));

/** How fast the battle's clock runs beside the world's. */
export const battleSpeedFactor = (player: Player) => Math.max(1, measure(player, "BattleClock"));

/** The most that a player can deal in a second of the battle's clock. */
export function maxDamagePerSecond(player: Player) {
  const won = Math.max(1, measure(player, "ChapterPass"));
  const blows = Math.ceil((BEST * damageAt(won)) / attackAt(won));
  return BigInt(blows) * attribute(player, "finalAttack");
}

/**
 * Refuses a fight that no honest player could have had: more damage than its time allows, or more time than has passed
 * since the fights before. A win's damage is the monsters' hit points. The time is what the client reports, in
 * milliseconds, and never more than the fight's limit. `most` is what the player can deal in a second of this fight.
 */
export function checkFight(
  player: Player,
  damage: number | bigint | string,
  { maxTime }: Pick<Tables["t_fight"], "maxTime">,
  battleTime = maxTime,
  most = Number(maxDamagePerSecond(player)),
) {
  const longest = Math.min(battleTime || MAX_FIGHT_MS, maxTime || MAX_FIGHT_MS);
  const needed = Number(parseAmount(damage)) / most;
  if (!(needed <= longest / SECOND_MS + BURST_SECONDS)) refuse("DataError");
  const state = fought(player);
  const now = player.now();
  const from = Math.max(state.until ?? player.record.createdAt, now - MAX_FIGHT_MS);
  const until = from + MARCH + (needed * SECOND_MS) / battleSpeedFactor(player);
  if (until > now) refuse("DataError");
  state.until = until;
}

/** Whoever is born far into the game has been fighting for a while. */
export function restFromFights(player: Player) {
  fought(player).until = player.now() - MAX_FIGHT_MS;
}
