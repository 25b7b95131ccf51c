/**
 * Speeds, ranges and sizes are in hundredths, but the monsters' attack speed is in ten-thousandths. Times are in
 * milliseconds.
 */
import type { BattleType } from "#game";
import type { FightType, SpawnKind } from "./enums";

export type FightRow = {
  fightId: number;
  battleType: BattleType;
  /** Some bonuses and skills only work in one type of fight. */
  fightType: FightType;
  /** 0 means no limit. */
  maxTime: number;
  mosterId1: number[];
  [wave: `mosterId${number}`]: number[] | undefined;
  bornPoint: SpawnKind;
  monsterSize: number;
  map: number;
  /** The values are listed in `ActiveSkillPanelCom`. */
  autoUseSkill: number;
  /**
   * JSON list of keys of `t_NextAnimation`, one for each run of the heroes: before the first wave, between waves, and
   * after the last one. If it is empty, the scene makes them run only between waves, with the default run.
   */
  nextAnimation: string;
  /** JSON list with the pause between monsters that enter one after another: one value, or minimum and maximum. */
  interval?: string;
};

/** Further columns have the names of attributes. */
export type MonsterRow = {
  monsterId: number;
  monsterName: string;
  model: string;
  isBoss: number;
  isShowHp: number;
  /**
   * 0: skills with the property `Seckill` can kill the monster instantly. 1: a boss that isn't alone in its wave
   * appears at a random x position, like other monsters. Also the monster's key in `t_ChapterAttr`.
   */
  bossOrNot: number;
  /** 1: no pained face after a hit. */
  hitEmoji: number;
  attackSpeed: number;
  moveSpeed: number;
  attackRange: number;
  monsterSkill: number;
  monsterSkill2: number[];
  monsterSize: number;
  passiveSkills: number[];
};

export type PetRow = {
  name: string;
  model: string;
  quality: number;
  scale: number;
  tag: number[];
  /**
   * `skill`: the normal attack. `squadSkill`: supports the pet's hero. Of the pets with the same tag, only the best one
   * applies it.
   */
  skill: number;
  squadSkill: number | string;
  attSpeed: number;
  /** The pet's attack as a share of the hero's (ten-thousandths), and its increase per level. */
  attPara: number;
  levelPara: number;
};

/**
 * Numbers up to this one aren't monsters: in a team fight, the monsters that follow such a number in a wave appear in
 * that lane.
 */
export const MAX_LANE_MARK = 3;

export const waveOf = (fight: FightRow, wave: number) => fight[`mosterId${wave}`] ?? [];

/** Also the empty ones. */
export function wavesOf(fight: Pick<FightRow, `mosterId${number}`>) {
  const waves: number[][] = [];
  for (let wave = 1, ids = fight[`mosterId${wave}`]; ids; ids = fight[`mosterId${++wave}`]) waves.push(ids);
  return waves;
}
