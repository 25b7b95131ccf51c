/*
 * Rejects reported battle results that the player's attributes can't explain. `checkWin` tests a
 * win from two sides: whether the player could deal the damage in the time, and whether the heroes
 * could survive it. `checkSingleTargetDamage` tests a reported amount of damage against a limit of
 * its own, for a single target.
 */
import { attribute, checkFight, maxDamagePerSecond, type Player, refuse } from "#rules";
import { MAX_LANE_MARK, wavesOf } from "../../../src/GamePackage/Game/Modules/Battle/Const/fightRowTypes";

const HUNDRED_PERCENT = 10_000;
/** By which skills and pets, with the best luck, multiply the damage of normal attacks. */
const MAX_SKILL_FACTOR = 5;

type Fight = Pick<Tables["t_fight"], "attack" | "hp" | "maxTime"> & {
  [wave: `mosterId${number}`]: number[] | undefined;
};

/**
 * Waves mix monster ids with lane marks, which are the numbers up to `MAX_LANE_MARK` and have no
 * row in `t_monster`.
 */
const strengthsOf = (player: Player, wave: readonly number[]) =>
  wave.filter((id) => id > MAX_LANE_MARK).map((id) => player.row("t_monster", id).strength);

export function totalMonsterHp(player: Player, fight: Fight) {
  const strength = strengthsOf(player, wavesOf(fight).flat()).reduce((all, { hp }) => all + hp, 0);
  // `fight.hp` is in ten-thousandths: with 15,000, monsters with 2,000 hit points together count
  // as 3,000. The division drops any fraction.
  return (BigInt(strength) * BigInt(Math.round(fight.hp))) / BigInt(HUNDRED_PERCENT);
}

/** Of battle time. */
export function maxSingleTargetDamagePerSecond(player: Player) {
  const of = (name: Parameters<typeof attribute>[1]) => Number(attribute(player, name)) / HUNDRED_PERCENT;
  // A double attack adds one hit and a triple attack two, hence the factor 2.
  const hitsPerSecond = of("finalAttackSpeed") * (1 + of("doubleAttack") + 2 * of("tribleAttack"));
  const damageFactor = (1 + of("crit") * of("critDamage")) * (1 + of("hurtAdd")) * (1 + of("bossDamage"));
  return MAX_SKILL_FACTOR * hitsPerSecond * damageFactor * Number(attribute(player, "finalAttack"));
}

export const checkSingleTargetDamage = (
  player: Player,
  damage: number | bigint | string,
  fight: Pick<Fight, "maxTime">,
  battleTime?: number,
) => checkFight(player, damage, fight, battleTime, maxSingleTargetDamagePerSecond(player));

/** When beating the monsters one by one, as fast as possible. */
function minDamageTaken(player: Player, fight: Fight) {
  const damagePerSecond = Number(maxDamagePerSecond(player));
  const defence = Number(attribute(player, "finalDefense"));
  let damageTaken = 0;
  for (const wave of wavesOf(fight)) {
    let survivalSeconds = 0;
    for (const { attack, hp } of strengthsOf(player, wave)) {
      survivalSeconds += (hp * fight.hp) / HUNDRED_PERCENT / damagePerSecond;
      // A wave's monsters attack together, each until its own death. If two take 2 s each to beat,
      // the first deals damage for 2 s and the second for 4 s. Defence can reduce the damage to
      // zero, but not below.
      damageTaken += survivalSeconds * Math.max(0, (attack * fight.attack) / HUNDRED_PERCENT - defence);
    }
  }
  return damageTaken;
}

/** The damage limit needn't rise with `heroes`: it is ten times what a typical player deals. */
export function checkWin(
  player: Player,
  fight: Fight,
  { heroes = 1, battleTime }: { heroes?: number; battleTime?: number } = {},
) {
  checkFight(player, totalMonsterHp(player, fight), fight, battleTime);
  if (minDamageTaken(player, fight) > heroes * Number(attribute(player, "finalHp"))) refuse("DataError");
}
