import { attribute } from "./attributes";
import { MINUTE, SECOND } from "./calendar";
import { whole } from "./lines";
import type { Player } from "./Player";
import { refuse } from "./refusal";

/** With all skills, pets and luck, nobody deals more in a second than so many times the attack. */
const MOST_BLOWS = 1000n;
/** Nor more than so many times their own hit points, by what is thrown back or goes by them. */
const MOST_LIVES = 10n;

/** No fight lasts longer on the battle's clock. */
const LONGEST_FIGHT = 10 * MINUTE;

/**
 * Refuses damage that no honest player could have dealt. A win's damage is the monsters' hit points; without a reported
 * time, in milliseconds, give the fight's limit. `unearned` is what instant kills and shares of the monsters' hit
 * points may have taken, however weak the player is.
 */
export function checkFight(
  player: Player,
  damage: number | bigint | string,
  battleTime = LONGEST_FIGHT,
  unearned: number | bigint = 0,
) {
  const seconds = whole(Math.ceil(Math.min(battleTime, LONGEST_FIGHT) / SECOND)) || 1n;
  const perSecond = MOST_BLOWS * attribute(player, "finalAttack") + MOST_LIVES * attribute(player, "finalHp");
  if (whole(damage) > perSecond * seconds + whole(unearned)) refuse("DataError");
}
