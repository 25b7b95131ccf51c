import { type AttributeValue, DynamicConfigData, itemEntry, type ResEntry } from "#game";

export type Hero = Tables["t_Hero"];

export enum RoleStatus {
  /** Pills can raise the hero's level. Heroes that the player doesn't own also have the status `Growing`. */
  Growing = 1,
  /** The hero has reached the maximum level of its stage. Pills work again after it has advanced to the next stage. */
  AtCap = 2,
  /** The hero has reached the last stage and its maximum level. */
  Complete = 3,
}

/** Returns the maximum level that pills can give a hero at this stage. */
export function levelCap(stage: number) {
  const { t_HeroStage } = DynamicConfigData;
  return t_HeroStage[stage]?.maxLevel ?? t_HeroStage[stage + 1].needLevel;
}

/** Returns the bonus of a hero's stage. It replaces the previous stage's bonus. */
export const stageBonus = (hero: Hero, stage: number) =>
  firstOf<AttributeValue<number>>(hero, `attStage${stage}`);

/** Returns the skill that a hero's stage unlocks, if any. */
export function stageSkill(hero: Hero, stage: number): Tables["t_skill"] | undefined {
  return DynamicConfigData.t_skill[firstOf<number>(hero, `skillStage${stage}`) ?? 0];
}

/** Returns a hero's own skill at this stage of the hero. Some stages strengthen the skill. */
export const skillAt = (hero: Hero, stage: number): Tables["t_skill"] =>
  stage > 0
    ? (stageSkill(hero, stage) ?? skillAt(hero, stage - 1))
    : DynamicConfigData.t_skill[hero.selfSkill];

/** Returns the price of a hero's next stage. */
export function stagePrice(hero: Hero, stage: number): ResEntry[] {
  const { costItem, costHero } = DynamicConfigData.t_HeroStage[stage + 1];
  const pieces = itemEntry(hero.heroPieceId, costHero);
  return costHero > 0 ? [costItem[0], pieces] : [costItem[0]];
}

/**
 * Returns the first entry of a list in a hero's table row. `column` ends with a stage's number, because the row has one
 * such column per stage.
 */
function firstOf<Entry>(hero: Record<string, unknown>, column: string): Entry | undefined {
  const list = hero[column];
  return Array.isArray(list) ? list[0] : undefined;
}

/** A bonus that a hero gives from a certain level on. */
export type LevelBonus = Hero["ownSkill"][number];

/**
 * `level` of the entry that is added to a hero's level bonuses for the hero's stage. The number has no effect, because
 * the list shows the stage instead.
 */
const STAGE_BONUS_LEVEL = 100;

/**
 * Returns the hero's level bonuses, followed by the bonus of the hero's current stage. A hero without a stage gets that
 * of the first.
 */
export function bonusesWithStage(hero: Hero, stage: number): LevelBonus[] {
  const gain = stageBonus(hero, stage || 1);
  return gain
    ? [...hero.ownSkill, { level: STAGE_BONUS_LEVEL, type: gain.id, value: gain.value }]
    : hero.ownSkill;
}
