import type { SkillEffectName } from "../../../../art/effects/battle";
import type { IconName } from "../../../../art/skin/icons";
import {
  AILMENTS,
  Aim,
  type Attribute,
  BuffType,
  boost,
  DamageFormula,
  DamageType,
  expose,
  FOREVER,
  healOverTime,
  percent,
  permanentBoost,
  permanentBuff,
  Rule,
  type SkillDesign,
  Special,
  shield,
  shortenCooldown,
} from "..";
import { type DesignByStars, numbered, skillsByStars } from "./numbering";

/** Of a flying weapon. */
const HIT_INTERVAL_SECONDS = 5;

/**
 * The weapon stays, and each of its hits postpones the next summoning: another one comes only after a long time without
 * a hit.
 */
const flying =
  (name: string, icon: IconName, look: SkillEffectName, damage: number, targets: number): DesignByStars =>
  (grown) => ({
    name,
    icon,
    says: `${name}绕身飞旋，每${HIT_INTERVAL_SECONDS}秒出击一次，对${targets > 1 ? `至多${targets}名` : ""}敌人造成${grown(damage)}%伤害`,
    rule: [
      Rule.CastEverySoOften,
      { name, look, damage: grown(damage), targets, coolDown: HIT_INTERVAL_SECONDS },
      2000 * HIT_INTERVAL_SECONDS,
    ],
  });

/** For the column `skillIds` of `t_GodEquip`. The first three are for weapons. */
export const MAGIC_SKILLS = skillsByStars(700_000, 6, {
  soulSword: flying("飞剑", "sword", "soulSword", 35, 1),
  moonWheel: flying("月轮", "monthCard", "moonWheel", 28, 2),
  thunderPearl: flying("雷珠", "pearl", "thunderPearl", 24, 3),
  vanguard: (grown) => ({
    name: "先声",
    icon: "power",
    says: `对生命不低于80%的敌人，伤害提高${grown(10)}%`,
    rule: [Rule.HurtTheHealthy, percent(80), percent(grown(10))],
  }),
  echo: (grown) => ({
    name: "回响",
    icon: "bell",
    says: `每${Math.round(6000 / grown(100))}秒随机释放一个已装配的法术`,
    coolDown: Math.round(6000 / grown(100)),
    rule: [Rule.CastAnyEquipped],
  }),
  fortune: (grown) => ({
    name: "天机",
    icon: "compass",
    coolDown: 0,
    says: `每20秒随机获得其一：5秒内伤害加成提高${grown(8)}%；${grown(4)}%生命的护盾；一个法术冷却缩短${grown(2)}秒`,
    rule: [
      Rule.CastOneOfSeveral,
      [
        { name: "天机", look: "warCry", buffs: [boost("hurtAdd", grown(8), 5, { shows: "roused" })] },
        { name: "天机", look: "cloudVeil", buffs: [shield(grown(4), 5, { shows: "clouded" })] },
        { name: "天机", look: "hourglass", buffs: [shortenCooldown(grown(2), "one")] },
      ],
      20,
    ],
  }),
  shatter: (grown) => ({
    name: "玉碎",
    icon: "crystal",
    says: `出战时获得5%生命的护盾；护盾消失时炸伤至多3名敌人，造成${grown(80)}%伤害`,
    ...shattering(shield(5, 15, { shows: "jadeClad" }), grown(80)),
  }),
  ward: (grown) => ({
    name: "护心",
    icon: "mirror",
    says: `每获得一个护盾，3秒内每秒恢复${grown(1)}%生命`,
    rule: [Rule.NewBuffCasts, { name: "护心", buffs: [healOverTime(grown(1), 3)] }, BuffType.Shield],
  }),
  torment: (grown) => ({
    name: "乘危",
    icon: "stun",
    says: `击晕、击飞或冰封敌人时，追加${grown(25)}%伤害`,
    rule: [Rule.BuffsHurt, percent(grown(25)), DamageFormula.Ordinary, BuffType.KnockFly, BuffType.Benumb],
  }),
  pure: (grown) => ({
    name: "无垢",
    icon: "lotus",
    says: `抗击晕提高${grown(10)}%；更换阵容时驱散中毒、灼烧与寒气`,
    rule: [Rule.Cleanse, ...AILMENTS],
    buffs: [permanentBoost("ignoreStun", grown(10))],
  }),
  slayer: (grown) => ({
    name: "诛邪",
    icon: "boss",
    says: `每12秒向首领降下天雷，造成${grown(60)}%伤害`,
    rule: [
      Rule.CastEverySoOften,
      { name: "诛邪", look: "heavenBolt", damage: grown(60), aim: Aim.Boss },
      12_000,
    ],
  }),
  ambush: (grown) => ({
    name: "藏锋",
    icon: "daggers",
    says: `出战后首次普通攻击额外造成${grown(150)}%伤害；普通攻击有3%概率额外造成目标当前生命1%的伤害`,
    rule: [Rule.FirstAttackHurtsMore, percent(grown(150))],
    buffs: [permanentBuff(BuffType.Attack_Deduct_Hp, [percent(3), percent(1)])],
  }),
});

function shattering(shell: ReturnType<typeof shield>, damage: number): Pick<SkillDesign, "rule" | "buffs"> {
  return {
    rule: [Rule.BuffEndCasts, shell, { name: "玉碎", look: "jadeBurst", damage, targets: 3 }],
    buffs: [shell],
  };
}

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

/** For `t_MountCopySkill`: the hero gains one between two waves. Most last for the rest of the fight. */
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
