import { attribute, checkFight, maxDamagePerSecond, type Player, refuse } from "#rules";
import { MAX_LANE_MARK, wavesOf } from "../../../src/GamePackage/Game/Modules/Battle/Const/fightRows";

const WHOLE = 10_000;
/** With their skills and companions, and all luck, nobody deals so many times what their own blows come to. */
const HELP = 5;

type Fight = Pick<Tables["t_fight"], "attack" | "hp" | "maxTime"> & {
  [wave: `mosterId${number}`]: number[] | undefined;
};

const strengthsOf = (player: Player, wave: readonly number[]) =>
  wave.filter((id) => id > MAX_LANE_MARK).map((id) => player.row("t_monster", id).strength);

/** The hit points of all monsters of a fight together: the damage that a win takes. */
export function totalMonsterHp(player: Player, fight: Fight) {
  const strength = strengthsOf(player, wavesOf(fight).flat()).reduce((all, { hp }) => all + hp, 0);
  return (BigInt(strength) * BigInt(Math.round(fight.hp))) / BigInt(WHOLE);
}

/** The most that a player can deal to a single foe in a second of the battle's clock. */
export function maxSingleTargetDamagePerSecond(player: Player) {
  const of = (name: Parameters<typeof attribute>[1]) => Number(attribute(player, name)) / WHOLE;
  const blows = of("finalAttackSpeed") * (1 + of("doubleAttack") + 2 * of("tribleAttack"));
  const force = (1 + of("crit") * of("critDamage")) * (1 + of("hurtAdd")) * (1 + of("bossDamage"));
  return HELP * blows * force * Number(attribute(player, "finalAttack"));
}

/** Refuses damage to a single foe that nobody could have dealt to it in the time. */
export const checkSingleTargetDamage = (
  player: Player,
  damage: number | bigint | string,
  fight: Pick<Fight, "maxTime">,
  battleTime?: number,
) => checkFight(player, damage, fight, battleTime, maxSingleTargetDamagePerSecond(player));

/** What the monsters deal to a player who fells them one by one, as fast as can be. */
function harmOf(player: Player, fight: Fight) {
  const pace = Number(maxDamagePerSecond(player));
  const defence = Number(attribute(player, "finalDefense"));
  let harm = 0;
  for (const wave of wavesOf(fight)) {
    let lasts = 0;
    for (const { attack, hp } of strengthsOf(player, wave)) {
      lasts += (hp * fight.hp) / WHOLE / pace;
      harm += lasts * Math.max(0, (attack * fight.attack) / WHOLE - defence);
    }
  }
  return harm;
}

/**
 * Refuses the win over monsters whom so many heroes couldn't fell in time, or wouldn't outlive though they fell them
 * faster than anybody does.
 */
export function checkWin(
  player: Player,
  fight: Fight,
  { heroes = 1, battleTime }: { heroes?: number; battleTime?: number } = {},
) {
  checkFight(player, totalMonsterHp(player, fight), fight, battleTime);
  if (harmOf(player, fight) > heroes * Number(attribute(player, "finalHp"))) refuse("DataError");
}
