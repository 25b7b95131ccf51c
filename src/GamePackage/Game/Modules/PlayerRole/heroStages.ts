import { type AttributeValue, DynamicConfigData, itemEntry, type ResEntry } from "#game";

export type Hero = Tables["t_Hero"];

export enum RoleStatus {
  /** Pills can raise the level. Also the status of heroes that the player doesn't own. */
  Growing = 1,
  /** At the stage's maximum level: pills work again in the next stage. */
  AtCap = 2,
  /** At the last stage's maximum level. */
  Complete = 3,
}

export function levelCap(stage: number) {
  const { t_HeroStage } = DynamicConfigData;
  return t_HeroStage[stage]?.maxLevel ?? t_HeroStage[stage + 1].needLevel;
}

/** Replaces the previous stage's bonus. */
export const stageBonus = (hero: Hero, stage: number) =>
  firstOf<AttributeValue<number>>(hero, `attStage${stage}`);

export function stageSkill(hero: Hero, stage: number): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[firstOf<number>(hero, `skillStage${stage}`) ?? 0];
}

/** The hero's own skill. Some stages strengthen it. */
export const skillAt = (hero: Hero, stage: number): Tables["t_skill"] =>
  stage > 0
    ? (stageSkill(hero, stage) ?? skillAt(hero, stage - 1))
    : DynamicConfigData.t_skill[hero.selfSkill];

/** Of the next stage. */
export function stagePrice(hero: Hero, stage: number): ResEntry[] {
  const { costItem, costHero } = DynamicConfigData.t_HeroStage[stage + 1];
  const pieces = itemEntry(hero.heroPieceId, costHero);
  return costHero > 0 ? [costItem[0], pieces] : [costItem[0]];
}

/** Not every stage has a `skillStage` column. */
function firstOf<Entry>(hero: Record<string, unknown>, column: string): Entry | undefined {
  const list = hero[column];
  return Array.isArray(list) ? list[0] : undefined;
}

export type LevelBonus = Hero["ownSkill"][number];

/** `RoleSkillBlock` shows the stage instead. */
const PLACEHOLDER_LEVEL = 100;

export function bonusesWithStage(hero: Hero, stage: number): LevelBonus[] {
  const gain = stageBonus(hero, stage || 1);
  return gain
    ? [...hero.ownSkill, { level: PLACEHOLDER_LEVEL, type: gain.id, value: gain.value }]
    : hero.ownSkill;
}
