import type { SkillRow } from "../../../src/GamePackage/Game/Modules/Battle/Skill/columns";
import type { IconName } from "../../art/skin/icons";

/** What a blow looks like; each element has its effect in `t_effect`. */
export const ELEMENTS = ["hit", "fire", "ice", "wind", "thunder", "poison"] as const;
export type Element = (typeof ELEMENTS)[number];

export type Skill = SkillRow;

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
    ...{ triggerPara: "", triggerId: "", isPetAtt: 0, skillTarget: 0, effectMoveSpeed: 0, isShock: 0 },
    ...{ speakType: "", castSound: 0, bulletSound: 0, miBaoOverlay: 0, weight: 0 },
    hitSound: ELEMENTS.indexOf(element) + 1,
  };
}

/** What its owner does between skills. */
export const normalAttack = (skillId: number, element: Element = "hit"): Skill => ({
  ...skill(skillId, "普通攻击", 1, "attack", "造成%s%%伤害", { element, damage: 100, coolDown: 0 }),
  skillType: 1,
  upgradeDamage: 0,
});
