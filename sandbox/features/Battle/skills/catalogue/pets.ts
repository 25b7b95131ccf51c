import { PET_SKILLS } from "../../../../art/effects/battle/petSkills";
import {
  type Attribute,
  BuffType,
  boost,
  chill,
  FightAttrType,
  normalAttack,
  PET_TAG,
  percent,
  poison,
  Rule,
  type Skill,
  type SkillDesign,
  shield,
} from "../designTerms";
import { numbered } from "./numbering";

type Shot = keyof typeof PET_SKILLS;

/**
 * For the column `skill` of `t_Pet`. They all have the same strength: the column `attPara` sets how much damage a pet
 * deals.
 */
export const PET_ATTACKS = Object.fromEntries(
  (Object.keys(PET_SKILLS) as Shot[]).map((look, i) => [look, normalAttack(400_001 + i, look)]),
) as Record<Shot, Skill>;

const attributeSkill = (name: string, what: string, attribute: Attribute, share: number): SkillDesign => ({
  name,
  says: `上阵时，${what}提高${share}%`,
  icon: "pet",
  rule: [Rule.AlikePetsGiveAttribute, 0, FightAttrType[attribute], percent(share), 0],
});

/**
 * For the column `squadSkill` of `t_Pet`. Of several pets with the same tag (kind), only the best one gives its skill.
 * If a skill's text names a kind of pet, use the skill only for pets of this kind.
 */
export const SQUAD_SKILLS = numbered(410_001, {
  keen: attributeSkill("锐目", "暴击", "crit", 3),
  fierce: attributeSkill("凶猛", "暴击伤害", "critDamage", 12),
  nimble: attributeSkill("灵巧", "闪避", "dodge", 5),
  quick: attributeSkill("迅捷", "连击", "doubleAttack", 3),
  sturdy: attributeSkill("厚甲", "伤害减免", "hurtReduce", 4),
  wise: attributeSkill("通灵", "法术增伤", "skillAddHurt", 10),
  hunter: attributeSkill("猎首", "首领增伤", "bossDamage", 6),
  leader: attributeSkill("头领", "同伴增伤", "petDamageAdd", 30),
  restless: attributeSkill("不倦", "法术急速", "skillCdReduce", 6),
  coldWater: {
    name: "寒潭",
    icon: "ice",
    says: "水族同伴命中时，有15%概率使目标2秒内攻速降低15%",
    rule: [Rule.PetHitMayBuff, PET_TAG.water, percent(15), chill(15, 2)],
  },
  venomous: {
    name: "淬毒",
    icon: "poison",
    says: "精怪同伴命中时，有10%概率使目标中毒3秒，每秒受到同伴总攻击力1%的伤害",
    rule: [Rule.PetHitMayBuff, PET_TAG.spirit, percent(10), poison(1, 3)],
  },
  songbird: {
    name: "清啼",
    icon: "feather",
    says: "飞禽同伴每命中12次，为你恢复1%生命",
    rule: [Rule.PetHitsHeal, PET_TAG.bird, 12, percent(1)],
  },
  guardian: {
    name: "护主",
    icon: "defense",
    says: "出战时为你加上相当于生命10%的护盾，持续20秒",
    buffs: [shield(10, 20, { to: "heroes", shows: "veiled" })],
  },
  packCall: {
    name: "呼群",
    icon: "pet",
    says: "出战后20秒内，走兽同伴的伤害提高30%",
    buffs: [
      boost("petDamageAdd", 30, 20, { to: "heroes", buffType: BuffType.Add_Pet_Attr, only: [PET_TAG.beast] }),
    ],
  },
  lightFoot: attributeSkill("轻足", "闪避", "dodge", 1),
  watchful: attributeSkill("警醒", "暴击", "crit", 1),
  damp: attributeSkill("荷伞", "伤害减免", "hurtReduce", 1.5),
  cunning: attributeSkill("狡黠", "暴击伤害", "critDamage", 5),
  busy: attributeSkill("勤勉", "连击", "doubleAttack", 1.5),
  scholar: attributeSkill("博览", "法术增伤", "skillAddHurt", 16),
  dazzling: attributeSkill("开屏", "暴击", "crit", 6),
  downy: attributeSkill("云绒", "伤害减免", "hurtReduce", 7),
  blazing: attributeSkill("炽烈", "暴击伤害", "critDamage", 25),
  starlit: attributeSkill("星辉", "法术急速", "skillCdReduce", 10),
});
