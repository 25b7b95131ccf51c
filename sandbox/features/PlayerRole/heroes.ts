import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { SkillEffectName } from "../../art/effects/battle";
import { bonusOf, chapterAtLevel, HERO_STAGES, PLAYER_LEVELS, roundToSignificant } from "../../balance";

const { attackPercent, hpPercent, doubleAttack, critDamage, dodge, skillAddHurt } = FightAttrType;

interface Hero {
  id: number;
  name: string;
  model: string;
  quality: number;
  /** The chapter at which a player who progresses as planned gets the card. */
  joinsAt: number;
  /** Item ids. Later stages cost pieces. */
  card: number;
  pieces: number;
  /** Attribute that the stages raise. */
  grows: FightAttrType;
  /**
   * Id of the first of five skills in `t_skill`. The first four are versions of the hero's own skill, which count only
   * while the hero is in battle; the fifth is `helps`.
   */
  skill: number;
  skillName: string;
  /** Drawings of the icon set: for the skill, and for the pieces. */
  icon: string;
  token: string;
  gives: [attribute: FightAttrType, name: string, tenThousandths: number];
  /** Skill for assisting in a duel. */
  helps: [name: string, look: SkillEffectName];
}

/** Players start with the first one. */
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

export const helperSkillId = ({ skill }: Hero) => skill + 4;

export const STAGES = HERO_STAGES.levels.length;
/** Player level that the stage requires, which is also the maximum level of the previous stage. */
export const levelForStage = (stage: number) => HERO_STAGES.levels[stage - 1] ?? PLAYER_LEVELS;
export const pillsForStage = (stage: number) => 20 * stage;
export const piecesForStage = (stage: number) => 5 * Math.max(0, stage - 2);
/** They strengthen the hero's own skill. */
export const SKILL_STAGES = [3, 6, 9];

/**
 * In ten-thousandths. At low stages it is higher than the planned share, because the player's first hero must provide
 * the whole bonus alone.
 */
const minBonusAtStage = (stage: number) => 150 + 100 * stage;

/** Replaces the previous stage's bonus. */
export function stageBonus({ grows }: Hero, stage: number) {
  const due = HERO_STAGES.share * bonusOf("roles", chapterAtLevel(levelForStage(stage + 1)));
  return { id: grows, value: roundToSignificant(Math.max(due, minBonusAtStage(stage))) };
}

/** `times`: how often it was strengthened. */
export const skillBonus = ({ gives: [id, , value] }: Hero, times: number) => ({
  id,
  value: value * (times + 1),
});
