/**
 * Row types of the tables with fights, monsters and pets. Speeds, ranges and sizes are in hundredths, but the monsters'
 * attack speed is in ten-thousandths. Times are in milliseconds.
 */

/**
 * A row of `t_fight`. The column "mosterId1" lists the monsters of the first wave, "mosterId2" those of the second, ….
 */
export type FightRow = {
  fightId: number;
  /** Type of battle: a value of `BattleType`. */
  battleType: number;
  /** Type of fight for the damage formulas: a value of `FightType`. */
  fightType: number;
  /** Time limit of the fight in milliseconds; 0 means none. */
  maxTime: number;
  mosterId1: number[];
  [wave: `mosterId${number}`]: number[] | undefined;
  /** Where the monsters appear: a value of `SpawnKind`. */
  bornPoint: number;
  monsterSize: number;
  map: number;
  /**
   * Whether skills are cast by hand or automatically in this fight, and whether the player can change that. The values
   * are listed in `ActiveSkillPanelCom`.
   */
  autoUseSkill: number;
  /**
   * JSON list of keys of `t_NextAnimation`, one for each run of the heroes to the next wave. If it is empty, every run
   * is the default one.
   */
  nextAnimation: string;
  /**
   * JSON list with the pause between monsters that enter one after another, in milliseconds: one value, or minimum and
   * maximum.
   */
  interval?: string;
};

/** A row of `t_monster`. Further columns have the names of attributes. */
export type MonsterRow = {
  monsterId: number;
  monsterName: string;
  model: string;
  isBoss: number;
  isShowHp: number;
  /**
   * 0: some skills can kill the monster instantly. 1: none can. A boss with 1 appears at a random position, like other
   * monsters, if it isn't alone in its wave.
   */
  bossOrNot: number;
  /** 1: the monster doesn't show a pained face when it is hit. */
  hitEmoji: number;
  attackSpeed: number;
  moveSpeed: number;
  attackRange: number;
  monsterSkill: number;
  monsterSkill2: number[];
  monsterSize: number;
  passiveSkills: number[];
};

/** The columns of `t_Pet` that a fight reads. */
export type PetRow = {
  name: string;
  model: string;
  quality: number;
  scale: number;
  tag: number[];
  /**
   * `skill`: the pet's normal attack. `squadSkill`: a skill that supports the pet's hero. Of the pets with the same
   * tag, only the best one applies it.
   */
  skill: number;
  squadSkill: number | string;
  attSpeed: number;
  /** The pet's attack as a share of the hero's (ten-thousandths), and the increase per level. */
  attPara: number;
  levelPara: number;
};

/**
 * Numbers up to this one are lane markers, not monster ids. In a team fight the list of a wave contains them
 * between the monster ids: the monsters after a marker appear in that lane.
 */
export const MAX_LANE_MARK = 3;

export const waveOf = (fight: FightRow, wave: number) => fight[`mosterId${wave}`] ?? [];

/** Returns the monsters of every wave. The first missing column ends the list; a wave may be empty. */
export function wavesOf(fight: Pick<FightRow, `mosterId${number}`>) {
  const waves: number[][] = [];
  for (let wave = 1, ids = fight[`mosterId${wave}`]; ids; ids = fight[`mosterId${++wave}`]) waves.push(ids);
  return waves;
}
