/*
 * Builds the list of skills for the mount dungeon, with fixed strengths instead of growth by
 * stars. Plain attribute gains come from `boostSkill`; the others spell out their own buffs,
 * specials or rules. `numbered` gives out ids from 800_001 in the order of the names, and
 * `Object.values` then drops the names but keeps that order, so `might` is 800_001 and `haste`
 * 800_002.
 */
import type { SkillEffectName } from "../../../../art/effects/battle";
import type { IconName } from "../../../../art/skin/icons";
import {
  type Attribute,
  boost,
  DamageFormula,
  DamageType,
  expose,
  FOREVER,
  percent,
  Rule,
  type SkillDesign,
  Special,
  shield,
} from "../designTerms";
import { numbered } from "./numbering";

/**
 * Uses `share` for both the text and the buff, so these agree: 15 gives a text with 15% and a
 * boost of 15. `what` is the attribute's name for the player and nothing checks it against
 * `attribute`, so change them together. The buff lasts forever and has `stacks` set to 10, unlike
 * the shield of `shell`, which sets no stacks.
 */
const boostSkill = (
  name: string,
  icon: IconName,
  look: SkillEffectName,
  rank: number,
  what: string,
  attribute: Attribute,
  share: number,
): SkillDesign => ({
  name,
  icon,
  rank,
  says: `${what}提高${share}%`,
  look,
  buffs: [boost(attribute, share, FOREVER, { stacks: 10 })],
});

/** The hero gains one between two waves. Most last for the rest of the fight. */
export const MOUNT_DUNGEON_SKILLS = Object.values(
  numbered(800_001, {
    might: boostSkill("蛮力", "attack", "warCry", 2, "伤害加成", "hurtAdd", 15),
    haste: boostSkill("疾手", "speed", "quickHands", 2, "攻速", "attackSpeedPercent", 15),
    keen: boostSkill("锐眼", "critical", "keenEye", 3, "暴击", "crit", 15),
    tough: boostSkill("铁骨", "defense", "ironBones", 3, "伤害减免", "hurtReduce", 15),
    flurry: boostSkill("连环", "combo", "flurry", 4, "连击", "doubleAttack", 20),
    arcane: boostSkill("通玄", "skill", "insight", 4, "法术增伤", "skillAddHurt", 60),
    tamer: boostSkill("驭兽", "pet", "beastCall", 4, "同伴增伤", "petDamageAdd", 60),
    rest: {
      name: "调息",
      icon: "health",
      rank: 2,
      says: "立即恢复50%生命",
      look: "breather",
      specials: [[Special.HealAtEnd, percent(50)]],
    },
    shell: {
      name: "云甲",
      icon: "cloud",
      rank: 3,
      says: "获得相当于生命40%的护盾",
      look: "cloudVeil",
      buffs: [shield(40, FOREVER, { shows: "clouded" })],
    },
    heavy: {
      name: "重击",
      icon: "hammer",
      rank: 5,
      says: "每第3次普通攻击额外造成80%伤害",
      rule: [Rule.EveryNthAttackHurtsMore, 3, DamageFormula.Ordinary, percent(80)],
    },
    storm: {
      name: "雷动",
      icon: "energy",
      rank: 5,
      says: "普通攻击有25%概率引下落雷，造成120%伤害",
      rule: [
        Rule.CastMayCast,
        percent(25),
        { name: "雷动", look: "forkedBolt", damage: 120 },
        DamageType.Ordinary,
      ],
    },
    splash: {
      name: "横扫",
      icon: "gust",
      rank: 6,
      says: "普通攻击命中后，对至多3名敌人再造成其30%的伤害",
      rule: [Rule.HitCasts, { name: "横扫", look: "lowSweep", damage: 30, targets: 3 }, DamageType.Ordinary],
    },
    measure: {
      name: "量敌",
      icon: "compass",
      rank: 4,
      says: "生命比例低于你的敌人易伤20%，高于你的敌人伤害降低20%",
      rule: [Rule.CompareHp, expose(20, FOREVER), boost("hurtAdd", -20, FOREVER, { shows: "weakened" })],
    },
  }),
);
