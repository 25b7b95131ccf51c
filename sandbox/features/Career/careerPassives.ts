/** Each career except the first teaches one. Players keep them when they advance to the next career. */
import {
  type Attribute,
  BuffType,
  boost,
  DamageFormula,
  DamageType,
  FightAttrType,
  healOverTime,
  percent,
  permanentBoost,
  permanentBuff,
  Rule,
  type SkillDesign,
  SkillType,
  Special,
  shield,
} from "../Battle/skills/designTerms";

/** `icon`: a drawing in the icon set. */
export type Design = SkillDesign<string> & { icon: string };

/**
 * The buff that two passives share: 1310 adds a stack when a normal attack is critical, and 1322
 * acts once 3 stacks are reached. Both refer to this one object with its fixed id, so that they
 * mean the same buff. Each stack adds 4% critical damage for 5 seconds, and 5 stacks add 20%. The
 * text of 1310 repeats these numbers and must change with them. With fewer than 3 stacks allowed,
 * 1322 could no longer take effect.
 */
const bladeSpirit = { ...boost("critDamage", 4, 5, { stacks: 5, shows: "roused" }), id: 131_000 };

/**
 * For passives that do nothing but raise one attribute for good. `share` is a plain percentage and
 * goes into both the text and the buff, so the two can't disagree: 6 for "hurtReduce" gives the
 * text "伤害减免提高6%" and a permanent boost of 6. `attributeName` is only the wording for players, and
 * nothing checks that it fits `attribute`. No trigger is needed, hence the rule that there are
 * only buffs.
 */
const attributePassive = (
  name: string,
  icon: string,
  attributeName: string,
  attribute: Attribute,
  share: number,
): Design => ({
  name,
  icon,
  says: `${attributeName}提高${share}%`,
  rule: [Rule.BuffsOnly],
  buffs: [permanentBoost(attribute, share)],
});

/**
 * The keys are career ids; as the map is partial, a lookup can yield undefined. `says` is written
 * by hand, except in `attributePassive`, so a changed number must be changed there too. Units
 * differ: `damage` and the boosts take plain percentages, while shares within a rule go through
 * `percent`. `coolDown` is in seconds, but the interval of `CastEverySoOften` is in milliseconds:
 * 10_000 for the 10 seconds in the text of 1241. For 1141, the rule holds the threshold of 60% and
 * a shield of 12% for 6 seconds, while the pause of 25 seconds stands in `coolDown`.
 */
export const CAREER_PASSIVES: Partial<Record<number, Design>> = {
  1110: {
    name: "借力",
    icon: "shield-bash",
    says: "反击提高10%；每次反击恢复已损失生命的2%",
    rule: [Rule.BuffsOnly],
    buffs: [permanentBoost("beaBackProb", 10), permanentBuff(BuffType.Recover_Hp_BeaBack, [percent(2)])],
  },
  1121: {
    name: "金刚怒",
    icon: "quake-stomp",
    says: "每第3次反击震击至多3名敌人，造成80%伤害，每3秒至多一次",
    coolDown: 3,
    rule: [Rule.CountersCast, 2, { name: "金刚怒", look: "stamp", damage: 80, targets: 3 }],
  },
  1131: attributePassive("磐石", "rock", "伤害减免", "hurtReduce", 6),
  1141: {
    name: "铁壁",
    icon: "stone-wall",
    coolDown: 25,
    says: "受伤后生命低于60%时，获得相当于生命12%的护盾，持续6秒，每25秒至多一次",
    rule: [Rule.BuffAtLowHp, percent(60), shield(12, 6), 0],
  },
  1151: {
    name: "不坏",
    icon: "shield-echoes",
    says: "反击提高10%；单次伤害达到生命的10%时，将其降低30%",
    rule: [Rule.Parry, percent(10), percent(30)],
    buffs: [permanentBoost("beaBackProb", 10)],
  },
  1122: {
    name: "猿臂",
    icon: "biceps",
    says: "连击提高5%；连击多打出一击",
    rule: [Rule.LongerCombo, 1],
    buffs: [permanentBoost("doubleAttack", 5)],
  },
  1132: attributePassive("穿林", "sprint", "攻速", "attackSpeedPercent", 6),
  1142: {
    name: "千影",
    icon: "shadow-follower",
    says: "普通攻击有15%概率额外造成40%伤害",
    rule: [Rule.AttackMayHurtMore, percent(15), DamageFormula.Ordinary, percent(40)],
  },
  1152: {
    name: "万象",
    icon: "flower-twirl",
    says: "每第6次普通攻击后拳风震击至多3名敌人，造成50%伤害",
    rule: [
      Rule.EveryNthCastCasts,
      6,
      { name: "万象", look: "fistWind", damage: 50, targets: 3 },
      DamageType.Ordinary,
    ],
  },
  1210: {
    name: "剑意",
    icon: "sword-brandish",
    says: "每第4次普通攻击额外造成40%伤害",
    rule: [Rule.EveryNthAttackHurtsMore, 4, DamageFormula.Ordinary, percent(40)],
  },
  1221: {
    name: "剑随心动",
    icon: "spinning-sword",
    says: "每第5次普通攻击后剑气再斩至多3名敌人，造成50%伤害",
    rule: [
      Rule.EveryNthCastCasts,
      5,
      { name: "剑随心动", look: "echoCut", damage: 50, targets: 3 },
      DamageType.Ordinary,
    ],
  },
  1231: attributePassive("凌云", "cloudy-fork", "法术增伤", "skillAddHurt", 15),
  1241: {
    name: "星落",
    icon: "star-swirl",
    says: "每10秒引下一道星雷，造成80%伤害",
    rule: [Rule.CastEverySoOften, { name: "星落", look: "starBolt", damage: 80 }, 10_000],
  },
  1251: {
    name: "万剑相随",
    icon: "swords-power",
    says: "每次释放法术后剑气追斩至多3名敌人，造成25%伤害",
    rule: [Rule.AfterEveryActiveSkill, { name: "万剑相随", look: "swordSwarm", damage: 25, targets: 3 }],
  },
  1222: {
    name: "绝命",
    icon: "cloak-dagger",
    says: "命中生命不足12%的普通怪物时，直接将其斩杀",
    rule: [Rule.BuffsOnly],
    buffs: [permanentBuff(BuffType.Kill_Instantly, [0, percent(12)])],
  },
  1232: attributePassive("追月", "eclipse", "暴击", "crit", 6),
  1242: {
    name: "夜阑",
    icon: "night-sky",
    says: "对生命不低于80%的敌人，伤害提高20%",
    rule: [Rule.HurtTheHealthy, percent(80), percent(20)],
  },
  1252: {
    name: "无痕",
    icon: "hooded-figure",
    says: "闪避提高6%；出战后首次普通攻击额外造成200%伤害",
    rule: [Rule.FirstAttackHurtsMore, percent(200)],
    buffs: [permanentBoost("dodge", 6)],
  },
  1310: {
    name: "刀势",
    icon: "quick-slash",
    says: "暴击提高5%；普通攻击暴击时获得一层刀势，每层暴击伤害提高4%，持续5秒，至多5层",
    rule: [Rule.CritGivesBuff, bladeSpirit, SkillType.NormalAttack],
    buffs: [permanentBoost("crit", 5)],
  },
  1321: {
    name: "刀罡",
    icon: "sonic-boom",
    says: "普通攻击命中后，刀罡对至多3名敌人再造成其12%的伤害，不计暴击",
    rule: [
      Rule.HitCasts,
      {
        name: "刀罡",
        look: "bladeWind",
        damage: 12,
        targets: 3,
        specials: [[Special.SplashOfAttack, FightAttrType.critDamage]],
      },
      DamageType.Ordinary,
    ],
  },
  1331: attributePassive("破阵", "slashed-shield", "对首领的伤害", "bossDamage", 8),
  1341: {
    name: "镇关",
    icon: "tower-flag",
    says: "击晕提高5%；普通攻击击晕敌人时追加50%伤害",
    rule: [Rule.BuffsOnly],
    buffs: [permanentBoost("stun", 5), permanentBuff(BuffType.Stun_Harm, [percent(50)])],
  },
  1351: {
    name: "开山",
    icon: "volcano",
    says: "每第8次普通攻击额外造成100%伤害",
    rule: [Rule.EveryNthAttackHurtsMore, 8, DamageFormula.Ordinary, percent(100)],
  },
  1322: {
    name: "狂意",
    icon: "enrage",
    says: "刀势叠至3层后，每次叠加都使攻速提高20%，持续3秒",
    rule: [
      Rule.StacksCast,
      bladeSpirit,
      3,
      { name: "狂意", buffs: [boost("attackSpeedPercent", 20, 3, { stacks: 1, shows: "swift" })] },
    ],
  },
  1332: attributePassive("烈风", "wind-hole", "暴击伤害", "critDamage", 20),
  1342: {
    name: "焚野",
    icon: "burning-forest",
    says: "普通攻击有10%概率炸开野火，对至多2名敌人造成60%伤害",
    rule: [
      Rule.CastMayCast,
      percent(10),
      { name: "焚野", look: "wildfire", damage: 60, targets: 2 },
      DamageType.Ordinary,
    ],
  },
  1352: {
    name: "燎天",
    icon: "burning-passion",
    coolDown: 20,
    says: "受伤后生命低于50%时，5秒内每秒恢复3%生命，每20秒至多一次",
    rule: [Rule.BuffAtLowHp, percent(50), healOverTime(3, 5), 0],
  },
};
