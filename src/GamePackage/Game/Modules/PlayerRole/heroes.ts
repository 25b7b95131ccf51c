import { type AttributeValue, DynamicConfigData, itemEntry, type ResEntry } from "#game";

export type Hero = Tables["t_Hero"];

export enum RoleStatus {
  /** Pills still raise the level; also a hero who isn't owned. */
  Growing = 1,
  /** The next stage must come first. */
  AtCap = 2,
  /** At the cap of the last stage. */
  Complete = 3,
}

/** The level up to which pills help at a stage. */
export function levelCap(stage: number) {
  const { t_HeroStage } = DynamicConfigData;
  return t_HeroStage[stage]?.maxLevel ?? t_HeroStage[stage + 1].needLevel;
}

/** What a hero gives at a stage, in place of what the stage before gave. */
export const stageGain = (hero: Hero, stage: number) =>
  firstOf<AttributeValue<number>>(hero, `attStage${stage}`);

/** The row of `t_skill` that a stage brings; not every stage brings one. */
export function stageSkill(hero: Hero, stage: number): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[firstOf<number>(hero, `skillStage${stage}`) ?? 0];
}

/** A hero's own skill, as the stages up to this one have strengthened it. */
export const skillAt = (hero: Hero, stage: number): Tables["t_skill"] =>
  stage > 0
    ? (stageSkill(hero, stage) ?? skillAt(hero, stage - 1))
    : DynamicConfigData.t_skill[hero.selfSkill];

/** What it costs to leave a stage for the next. */
export function stagePrice(hero: Hero, stage: number): ResEntry[] {
  const { costItem, costHero } = DynamicConfigData.t_HeroStage[stage + 1];
  const pieces = itemEntry(hero.heroPieceId, costHero);
  return costHero > 0 ? [costItem[0], pieces] : [costItem[0]];
}

/** A hero's row has a list for each stage, in columns that end with the stage's number. */
function firstOf<Entry>(hero: Record<string, unknown>, column: string): Entry | undefined {
  const list = hero[column];
  return Array.isArray(list) ? list[0] : undefined;
}

/** What a hero gives from a level on. */
export type LevelBonus = Hero["ownSkill"][number];

/** The level at which the stage's gain stands among the bonuses. */
const STAGE_BONUS_LEVEL = 100;

/** The hero's level bonuses, and last what its stage gives, or the first stage will. */
export function bonusesWithStage(hero: Hero, stage: number): LevelBonus[] {
  const gain = stageGain(hero, stage || 1);
  return gain
    ? [...hero.ownSkill, { level: STAGE_BONUS_LEVEL, type: gain.id, value: gain.value }]
    : hero.ownSkill;
}
