import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { mapOf } from "../../art/backgrounds";
import type { DungeonLandscape } from "../../art/scenery/dungeonLandscapes";
import { damageAt, defenseAt, hpAt, recoveryAt, roundToSignificant } from "../../balance";
import { monsters } from "./monsters";
import type { Fight } from "./tables/t_fight";

export interface Encounter {
  battleType: BattleType;
  landscape: DungeonLandscape;
  waves: number[][];
  /** What a player who progresses as planned needs to win, and the time limit (0: none). */
  seconds: number;
  limit: number;
  /** Share of hit points that the fight costs the player, in addition to what regenerates meanwhile. */
  cost: number;
  heroes?: number;
  /** Otherwise the monsters walk in from outside the field. */
  inSight?: boolean;
}

const HUNDRED_PERCENT = 10_000;
const strengths = new Map(monsters.map(({ id, strength }) => [id, strength]));

/** Seconds. */
const DUEL_LIMIT = 90;

/** For `autoUseSkill` in duels and in the team dungeon: the viewer's own choice doesn't count. */
export const ALWAYS_AUTO_CAST = 3;

/** Without a background, because the window provides one. */
export const duelFightRow = (fightId: number, isRecorded = true): Fight => ({
  fightId,
  battleType: isRecorded ? BattleType.Pvp : BattleType.PvpManor,
  fightType: 3,
  maxTime: 1000 * DUEL_LIMIT,
  map: 0,
  autoUseSkill: ALWAYS_AUTO_CAST,
  mosterId1: [],
  attack: 0,
  hp: 0,
  bornPoint: 0,
  monsterSize: 100,
  monterDrop: 0,
  nextAnimation: "",
});

/** `chapter`: that of the player for whom the fight is balanced. */
export function balancedFightRow(fightId: number, chapter: number, encounter: Encounter): Fight {
  const { battleType, landscape, waves, seconds, limit, cost, heroes = 1, inSight } = encounter;
  const foes = waves.map((wave) => wave.flatMap((id) => strengths.get(id) ?? []));
  const totalHp = foes.flat().reduce((sum, { hp }) => sum + hp, 0);
  // Assume that the monsters are beaten one by one, and that each attacks once per second until then.
  let hitsTaken = 0;
  for (const wave of foes) {
    let survivalSeconds = 0;
    for (const { attack, hp } of wave) {
      survivalSeconds += (seconds * hp) / totalHp;
      hitsTaken += (survivalSeconds * attack) / HUNDRED_PERCENT;
    }
  }
  const damageTaken = cost * hpAt(chapter) + seconds * recoveryAt(chapter);
  return {
    fightId,
    battleType,
    fightType: 1,
    maxTime: 1000 * limit,
    map: mapOf(landscape),
    bornPoint: inSight ? 0 : 2,
    monsterSize: 100,
    monterDrop: 0,
    autoUseSkill: 0,
    nextAnimation: "",
    mosterId1: waves[0],
    ...Object.fromEntries(waves.map((wave, i) => [`mosterId${i + 1}`, wave])),
    attack: roundToSignificant(defenseAt(chapter) + damageTaken / hitsTaken, 3),
    hp: roundToSignificant((heroes * seconds * damageAt(chapter) * HUNDRED_PERCENT) / totalHp, 3),
  };
}
