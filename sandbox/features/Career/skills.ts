/** What each career does in a fight: its normal attack, the skill on its button, and what it adds for good. */
import type { LookName } from "../../art/effects/battle";
import {
  Aim,
  always,
  BuffType,
  boost,
  DamageFormula,
  DamageType,
  FightAttrType,
  gift,
  knockUp,
  normalAttack,
  percent,
  Rule,
  type Skill,
  type SkillDesign,
  SkillType,
  Special,
  stun,
} from "../Battle/skills";

/** Percent of its damage that a career's own skill gains with each level of the player. */
const GROWTH = 0.25;
const COOL_DOWN = 15;

const bladeSpirit = { ...boost("critDamage", 4, 5, { stacks: 5, shows: "roused" }), id: 131_000 };

const WAYS: Record<number, { attack: LookName; own: SkillDesign; gift?: SkillDesign }> = {
  1001: {
    attack: "sword",
    own: {
      name: "侠气一击",
      icon: "combo",
      look: "firstStrike",
      damage: 150,
      says: "凝气挥出交叉两剑，造成%s%%伤害",
    },
  },
  1110: {
    attack: "fists",
    own: {
      name: "崩山拳",
      icon: "fists",
      look: "rockFist",
      damage: 170,
      says: "连出两记重拳，共造成%s%%伤害，并击晕0.8秒",
      buffs: [stun(0.8)],
    },
    gift: {
      ...{ name: "借力", icon: "counter", says: "反击提高10%；每次反击恢复已损失生命的2%" },
      rule: [Rule.BuffsOnly],
      buffs: [always("beaBackProb", 10), gift(BuffType.Recover_Hp_BeaBack, [percent(2)])],
    },
  },
  1210: {
    attack: "sword",
    own: {
      name: "流云剑",
      icon: "cloud",
      look: "cloudSword",
      damage: 190,
      says: "三剑如行云流水，共造成%s%%伤害",
    },
    gift: {
      ...{ name: "剑意", icon: "sword", says: "每第4次普通攻击额外造成40%伤害" },
      rule: [Rule.EveryNthAttackHurtsMore, 4, DamageFormula.Ordinary, percent(40)],
    },
  },
  1310: {
    attack: "sabre",
    own: {
      name: "断岳刀",
      icon: "sabre",
      look: "cleave",
      damage: 170,
      targets: 2,
      says: "一刀劈裂地面，对至多2名敌人造成%s%%伤害",
    },
    gift: {
      ...{
        name: "刀势",
        icon: "critical",
        says: "暴击提高5%；普通攻击暴击时获得一层刀势，每层暴击伤害提高4%，持续5秒，至多5层",
      },
      rule: [Rule.CritGivesBuff, bladeSpirit, SkillType.NormalAttack],
      buffs: [always("crit", 5)],
    },
  },
  1121: {
    attack: "fists",
    own: {
      ...{ name: "金刚伏魔", icon: "palm", look: "diamondPalm", damage: 220, targets: 3 },
      says: "金色巨掌两度拍落，对至多3名敌人共造成%s%%伤害，并击晕1秒",
      buffs: [stun(1)],
    },
    gift: {
      ...{ name: "金刚怒", icon: "defense", says: "每第3次反击震击至多3名敌人，造成80%伤害", coolDown: 3 },
      rule: [Rule.CountersCast, 2, { name: "金刚怒", look: "shockwave", damage: 80, targets: 3 }],
    },
  },
  1122: {
    attack: "fists",
    own: {
      name: "灵猿百拳",
      icon: "monkey",
      look: "hundredFists",
      damage: 270,
      says: "拳影重重，六拳打向随机敌人，共造成%s%%伤害",
    },
    gift: {
      ...{ name: "猿臂", icon: "combo", says: "连击提高5%；连击多打出一击" },
      rule: [Rule.LongerCombo, 1],
      buffs: [always("doubleAttack", 5)],
    },
  },
  1221: {
    attack: "flyingSword",
    own: {
      name: "飞剑出匣",
      icon: "swordArray",
      look: "swordFlight",
      damage: 270,
      aim: Aim.Random,
      says: "五柄飞剑追击随机敌人，共造成%s%%伤害",
    },
    gift: {
      ...{ name: "剑随心动", icon: "needle", says: "每第5次普通攻击后剑气再斩至多3名敌人，造成50%伤害" },
      rule: [
        Rule.EveryNthCastCasts,
        5,
        { name: "剑随心动", look: "echoCut", damage: 50, targets: 3 },
        DamageType.Ordinary,
      ],
    },
  },
  1222: {
    attack: "shadowSword",
    own: {
      ...{ name: "无影一剑", icon: "daggers", look: "shadowCut", damage: 240 },
      says: "月影之下一剑封喉，造成%s%%伤害；对生命不足35%的敌人伤害提高40%",
      specials: [[Special.LowHpBonus, percent(35), percent(40)]],
    },
    gift: {
      ...{ name: "绝命", icon: "boss", says: "命中生命不足12%的普通怪物时，直接将其斩杀" },
      rule: [Rule.BuffsOnly],
      buffs: [gift(BuffType.Kill_Instantly, [0, percent(12)])],
    },
  },
  1321: {
    attack: "sabre",
    own: {
      ...{ name: "开天斩", icon: "relicBlade", look: "tyrantBlade", damage: 230, targets: 3 },
      says: "巨刃劈落，对至多3名敌人造成%s%%伤害，并将其击飞",
      buffs: [knockUp(70, 0.6)],
    },
    gift: {
      ...{
        name: "刀罡",
        icon: "gust",
        says: "普通攻击命中后，刀罡对目标及身旁2人再造成其12%的伤害，不计暴击",
      },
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
  },
  1322: {
    attack: "sabre",
    own: {
      ...{ name: "狂风乱斩", icon: "lifesteal", look: "bladeStorm", damage: 230, targets: 2 },
      says: "刀光如风，对至多2名敌人共造成%s%%伤害，并恢复5%生命",
      specials: [[Special.HealAtEnd, percent(5)]],
    },
    gift: {
      ...{ name: "狂意", icon: "flame", says: "刀势叠至3层后，每次叠加都使攻速提高20%，持续3秒" },
      rule: [
        Rule.StacksCast,
        bladeSpirit,
        3,
        { name: "狂意", buffs: [boost("attackSpeedPercent", 20, 3, { stacks: 1, shows: "swift" })] },
      ],
    },
  },
};

export function skillsOf(career: number, stage: number): { attack: Skill; own: Skill; gift?: Skill } {
  const { attack, own, gift } = WAYS[career];
  const [id, rank] = [career * 10, 1 + 2 * stage];
  return {
    attack: normalAttack(id + 2, attack),
    own: { ...own, id, rank, active: true, coolDown: COOL_DOWN, growth: GROWTH },
    gift: gift && { ...gift, id: id + 1, rank },
  };
}
