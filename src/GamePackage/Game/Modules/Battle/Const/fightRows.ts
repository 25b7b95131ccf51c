/** The rows of the tables that say who fights. Speeds, ranges and sizes are hundredths, times milliseconds. */

/** A row of `t_fight`; the monsters of wave n stand in the column "mosterId" and n. */
export type FightRow = {
  fightId: number;
  /** A `BattleType`. */
  battleType: number;
  /** A `FightType`. */
  fightType: number;
  /** 0 for no limit. */
  maxTime: number;
  mosterId1: number[];
  [wave: `mosterId${number}`]: number[] | undefined;
  /** A `SpawnKind`. */
  bornPoint: number;
  monsterSize: number;
  map: number;
  /** How the skill panel is worked. */
  autoUseSkill: number;
  /** List of keys of `t_NextAnimation`, one for each run; empty for the usual runs between waves. */
  nextAnimation: string;
  /** List of one pause, or of the shortest and the longest, between monsters that enter one after another. */
  interval?: string;
};

/** A row of `t_monster`; further columns are named after attributes. */
export type MonsterRow = {
  monsterId: number;
  monsterName: string;
  model: string;
  isBoss: number;
  isShowHp: number;
  /** 0: can be killed outright. 1: as a boss it stands among the others of its wave. */
  bossOrNot: number;
  /** 1: makes no face when it is hit. */
  hitEmoji: number;
  attackSpeed: number;
  moveSpeed: number;
  attackRange: number;
  monsterSkill: number;
  monsterSkill2: number[];
  monsterSize: number;
  passiveSkills: number[];
};

/** What a fight reads of a row of `t_Pet`. */
export type PetRow = {
  name: string;
  model: string;
  quality: number;
  scale: number;
  tag: number[];
  /** Its attack, and what it does for the squad if it is the best of a tag. */
  skill: number;
  squadSkill: number | string;
  attSpeed: number;
  /** Ten-thousandths of the hero's attack, and what a level adds. */
  attPara: number;
  levelPara: number;
};

/** In a team's fight a wave also holds marks, which say whose lane follows. No monster has so low an id. */
export const MAX_LANE_MARK = 3;

export const waveOf = (fight: FightRow, wave: number) => fight[`mosterId${wave}`] ?? [];

/** Up to the first column that the fight lacks; a wave may be empty. */
export function wavesOf(fight: Pick<FightRow, `mosterId${number}`>) {
  const waves: number[][] = [];
  for (let wave = 1, ids = fight[`mosterId${wave}`]; ids; ids = fight[`mosterId${++wave}`]) waves.push(ids);
  return waves;
}
