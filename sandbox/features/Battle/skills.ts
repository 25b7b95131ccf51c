import type { IconName } from "../../art/skin/icons";

/** What a blow looks like; each element has its effect in `t_effect`. */
export const ELEMENTS = ["hit", "fire", "ice", "wind", "thunder", "poison"] as const;
export type Element = (typeof ELEMENTS)[number];

/** A row of `t_skill`. */
export interface Skill extends Record<string, unknown> {
  skillId: number;
  skillName: string;
  /** "%s" takes the whole damage, in percent of the attack. */
  skillDesc: string;
  /** 1: normal attack, 2: skill. */
  skillType: number;
  activeSkill: number;
  /** Its quality. */
  skillRank: number;
  icon: IconName;
  coolDown: number;
  skillEffect: number;
  /** Where its light appears: 1 on the target, 5 over the whole field. */
  hitType: number;
  hitNum: number;
  skillTargetType: number;
  skillTargetNum: number;
  /** Width of the hit area. */
  skillRange: number;
  /** Ten-thousandths of the attack for each blow, and what a level adds. */
  initialDamage: number;
  upgradeDamage: number;
  addBuff: string;
  addBuffTime: number;
  trigger: string;
  /** Keys of `t_SoundSkill`; 0 for silence. */
  hitSound: number;
}

interface Blow {
  element?: Element;
  /** Percent of the attack, all blows together. */
  damage: number;
  hits?: number;
  /** Seconds. */
  coolDown?: number;
  /** How many enemies it reaches; more than three means all. */
  targets?: number;
}

/** A skill that is cast and strikes. */
export function skill(
  skillId: number,
  skillName: string,
  skillRank: number,
  icon: IconName,
  skillDesc: string,
  { element = "hit", damage, hits = 1, coolDown = 8, targets = 1 }: Blow,
): Skill {
  const each = (100 * damage) / hits;
  return {
    skillId,
    skillName,
    skillDesc,
    skillType: 2,
    activeSkill: 1,
    skillRank,
    icon,
    coolDown: 1000 * coolDown,
    skillEffect: ELEMENTS.indexOf(element) + 1,
    hitType: targets > 3 ? 5 : 1,
    hitNum: hits,
    skillTargetType: 1,
    skillTargetNum: targets,
    skillRange: targets > 1 ? 200 * targets : 100,
    initialDamage: Math.round(each),
    upgradeDamage: Math.round(each / 20),
    addBuff: "",
    addBuffTime: 1,
    trigger: "",
    hitSound: ELEMENTS.indexOf(element) + 1,
  };
}

/** What its owner does between skills. */
export const normalAttack = (skillId: number, element: Element = "hit"): Skill => ({
  ...skill(skillId, "普通攻击", 1, "attack", "造成%s%%伤害", { element, damage: 100, coolDown: 0 }),
  skillType: 1,
  upgradeDamage: 0,
});
