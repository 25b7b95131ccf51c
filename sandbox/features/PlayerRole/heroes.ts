import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { SkillEffectName } from "../../art/effects/battle";
import { bonusOf, chapterAtLevel, HERO_STAGES, PLAYER_LEVELS, roundToSignificant } from "../../balance";

const { attackPercent, hpPercent, doubleAttack, critDamage, dodge, skillAddHurt } = FightAttrType;

interface Hero {
  id: number;
  name: string;
  model: string;
  quality: number;
  /** The chapter at which a player who progresses as planned gets the hero's card. */
  joinsAt: number;
  /** Item ids of the hero's card, and of the pieces that later stages cost. */
  card: number;
  pieces: number;
  /** The attribute that the hero's stages raise. */
  grows: FightAttrType;
  /**
   * Id of the first of the hero's five skills in `t_skill`. The first four are versions of the hero's own skill, which
   * count only while the hero is in battle; the fifth is for assisting in duels.
   */
  skill: number;
  skillName: string;
  /**
   * Names of two drawings in the icon set: for the hero's skill, and for the item (pieces) that the hero's later stages
   * cost.
   */
  icon: string;
  token: string;
  gives: [attribute: FightAttrType, name: string, tenThousandths: number];
  /** The skill with which the hero assists in a duel: name and effect. */
  helps: [name: string, look: SkillEffectName];
}

/** All heroes. Players start with the first one. */
// biome-ignore format: a table
export const heroes: Hero[] = [
  { id: 1, name: "云游剑客", model: "jianke", quality: 3, joinsAt: 0, card: 40001, pieces: 41001, grows: attackPercent,
    skill: 101, skillName: "云起剑意", icon: "fluffy-swirl", token: "bandana", gives: [doubleAttack, "连击", 100],
    helps: ["穿云一剑", "cloudAlly"] },
  { id: 2, name: "赤焰刀客", model: "chiyan", quality: 5, joinsAt: 22, card: 40002, pieces: 41002, grows: hpPercent,
    skill: 201, skillName: "燎原刀势", icon: "fire-dash", token: "sword-hilt", gives: [critDamage, "暴击伤害", 1000],
    helps: ["赤地一刀", "flameAlly"] },
  { id: 3, name: "踏雪女侠", model: "taxue", quality: 7, joinsAt: 60, card: 40003, pieces: 41003, grows: attackPercent,
    skill: 301, skillName: "雪上无痕", icon: "acrobatic", token: "flute", gives: [dodge, "闪避", 200],
    helps: ["碎雪步", "snowAlly"] },
  { id: 4, name: "听雷山人", model: "tinglei", quality: 9, joinsAt: 120, card: 40004, pieces: 41004, grows: hpPercent,
    skill: 401, skillName: "空谷雷音", icon: "psychic-waves", token: "gong", gives: [skillAddHurt, "法术增伤", 1000],
    helps: ["惊雷掌", "thunderAlly"] },
];

/** Returns the id of the skill with which a hero assists in a duel: the fifth of the hero's skills in `t_skill`. */
export const helperSkillId = ({ skill }: Hero) => skill + 4;

export const STAGES = HERO_STAGES.levels.length;
/** Returns the player level that a hero's stage requires, which is also the maximum level of the previous stage. */
export const levelForStage = (stage: number) => HERO_STAGES.levels[stage - 1] ?? PLAYER_LEVELS;
export const pillsForStage = (stage: number) => 20 * stage;
/** Returns how many pieces of a hero a stage costs. */
export const piecesForStage = (stage: number) => 5 * Math.max(0, stage - 2);
/** The stages that strengthen a hero's own skill. */
export const SKILL_STAGES = [3, 6, 9];

/**
 * Minimum attribute bonus of a hero at a stage, in ten-thousandths. At low stages it is higher than the planned share,
 * because the player's first hero must provide the whole bonus alone.
 */
const minBonusAtStage = (stage: number) => 150 + 100 * stage;

/**
 * Returns the total attribute bonus that a hero gives at a stage: as much as the balance plans for the time when
 * players reach the next stage.
 */
export function stageBonus({ grows }: Hero, stage: number) {
  const due = HERO_STAGES.share * bonusOf("roles", chapterAtLevel(levelForStage(stage + 1)));
  return { id: grows, value: roundToSignificant(Math.max(due, minBonusAtStage(stage))) };
}

/** Returns the bonus of a hero's skill after it was strengthened `times` times. */
export const skillBonus = ({ gives: [id, , value] }: Hero, times: number) => ({
  id,
  value: value * (times + 1),
});
