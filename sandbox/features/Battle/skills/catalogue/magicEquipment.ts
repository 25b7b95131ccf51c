/*
 * Defines the skills of magic equipment as functions of the stars, which `skillsByStars` turns
 * into eleven variants per name when the module loads. Each function passes its numbers through
 * `grown` for the text as well as for the rule or buffs, so a change has to be made in both
 * places. Many rules carry a nested design without an id, which is the skill that the rule casts.
 */
import type { SkillEffectName } from "../../../../art/effects/battle";
import type { IconName } from "../../../../art/skin/icons";
import {
  AILMENTS,
  Aim,
  BuffType,
  boost,
  DamageFormula,
  healOverTime,
  percent,
  permanentBoost,
  permanentBuff,
  Rule,
  type SkillDesign,
  shield,
  shortenCooldown,
} from "../designTerms";
import { type DesignByStars, skillsByStars } from "./numbering";

/**
 * In seconds. It feeds the text, the cooldown and, doubled and in milliseconds, the last parameter
 * of the rule: 10,000.
 */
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

/** For the column `skillIds` of `t_GodEquip`. The first three are for swords. */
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
  // Here growth shortens the interval: 60 seconds without stars, 40 at five, 30 at ten.
  echo: (grown) => ({
    name: "回响",
    icon: "bell",
    says: `每${Math.round(6000 / grown(100))}秒随机释放一个已装配的法术`,
    coolDown: Math.round(6000 / grown(100)),
    rule: [Rule.CastAnyEquipped],
  }),
  // The interval of 20 is a parameter of the rule, in seconds, whereas `CastEverySoOften` takes
  // milliseconds. The skill's own cooldown is 0.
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
  // Lasts 3.1 seconds, so three portions of healing count: 3% in all without stars.
  ward: (grown) => ({
    name: "护心",
    icon: "mirror",
    says: `每获得一个护盾，3秒内每秒恢复${grown(1)}%生命`,
    rule: [Rule.NewBuffCasts, { name: "护心", buffs: [healOverTime(grown(1), 3)] }, BuffType.Shield],
  }),
  // `KnockFly` covers stunning as well as knocking up, since `knockUp` is built on `stun`;
  // `Benumb` is for freezing.
  torment: (grown) => ({
    name: "乘危",
    icon: "stun",
    says: `击晕、击飞或冰封敌人时，追加${grown(25)}%伤害`,
    rule: [Rule.BuffsHurt, percent(grown(25)), DamageFormula.Ordinary, BuffType.KnockFly, BuffType.Benumb],
  }),
  // `slow` has the same label as `chill`, so cleansing `AILMENTS` concerns both.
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
  // Stars raise the first attack's bonus, from 150% to 300%; the later chance of 3% stays.
  ambush: (grown) => ({
    name: "藏锋",
    icon: "daggers",
    says: `出战后首次普通攻击额外造成${grown(150)}%伤害；普通攻击有3%概率额外造成目标当前生命1%的伤害`,
    rule: [Rule.FirstAttackHurtsMore, percent(grown(150))],
    buffs: [permanentBuff(BuffType.Attack_Deduct_Hp, [percent(3), percent(1)])],
  }),
});

/**
 * Uses the same shell for the buff and for the rule that waits for its end, so the two can't
 * differ. `MAGIC_SKILLS` calls this while the module loads, which works because function
 * declarations are hoisted; a `const` would not be initialised yet.
 */
function shattering(shell: ReturnType<typeof shield>, damage: number): Pick<SkillDesign, "rule" | "buffs"> {
  return {
    rule: [Rule.BuffEndCasts, shell, { name: "玉碎", look: "jadeBurst", damage, targets: 3 }],
    buffs: [shell],
  };
}
