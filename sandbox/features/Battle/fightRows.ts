import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { mapOf } from "../../art/maps";
import type { DungeonLandscape } from "../../art/scenery/dungeonLandscapes";
import { damageAt, defenseAt, hpAt, recoveryAt, roundToSignificant } from "../../balance";
import { monsters } from "./monsters";
import type { Fight } from "./tables/t_fight";

export interface Encounter {
  battleType: BattleType;
  landscape: DungeonLandscape;
  /** Ids of monsters. */
  waves: number[][];
  /** Seconds for which a player on time strikes, and the limit; 0 for none. */
  seconds: number;
  limit: number;
  /** The part of their hit points that it costs them, beyond what comes back meanwhile. */
  cost: number;
  /** How many heroes fight. */
  heroes?: number;
  /** The monsters are in sight from the start. */
  inSight?: boolean;
}

const WHOLE = 10_000;
const strengths = new Map(monsters.map(({ id, strength }) => [id, strength]));

/** Seconds after which a duel is over in any case. */
const DUEL_LIMIT = 90;

/** Where others see the same fight, all cast by themselves, whatever the one who watches has chosen. */
export const ALWAYS_AUTO_CAST = 3;

/**
 * A row of `t_fight` for two players, before a picture that the window shows. Without `isRecorded` it can't be watched
 * again.
 */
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

/** A row of `t_fight` whose monsters suit a player on time at a chapter. */
export function balancedFightRow(fightId: number, chapter: number, encounter: Encounter): Fight {
  const { battleType, landscape, waves, seconds, limit, cost, heroes = 1, inSight } = encounter;
  const foes = waves.map((wave) => wave.flatMap((id) => strengths.get(id) ?? []));
  const lives = foes.flat().reduce((sum, { hp }) => sum + hp, 0);
  // Beaten one by one, each strikes once a second until its turn is over.
  let blows = 0;
  for (const wave of foes) {
    let lasts = 0;
    for (const { attack, hp } of wave) {
      lasts += (seconds * hp) / lives;
      blows += (lasts * attack) / WHOLE;
    }
  }
  const harm = cost * hpAt(chapter) + seconds * recoveryAt(chapter);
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
    attack: roundToSignificant(defenseAt(chapter) + harm / blows, 3),
    hp: roundToSignificant((heroes * seconds * damageAt(chapter) * WHOLE) / lives, 3),
  };
}
