/*
 * Turns the designs of skills into the skills of a career. Designs exist only for careers up to
 * stage 2; `skillsOf` finds the one that applies by going back along `careerPath`, then
 * strengthens it for each stage gained since. Passive gifts are looked up by the career's own id
 * instead. The results feed the tables of skills and careers as well as the icons, so the ids made
 * here have to be the same for each call.
 */
import type { SkillEffectName } from "../../art/effects/battle";
import { Aim, knockUp, normalAttack, percent, type Skill, Special, stun } from "../Battle/skills/designTerms";
import { CAREER_PASSIVES, type Design } from "./careerPassives";
import { BRANCHING_STAGE, type Career, careerPath } from "./careers";

/**
 * Increase of the skill's damage in percent: per player level, and per career stage after the one that teaches the
 * skill.
 */
const GROWTH = 0.25;
const MASTERY = 10;
const COOL_DOWN = 15;
/**
 * By number of stages after the one that teaches the skill. Branches end at stage 5, three after
 * stage 2; a further stage would need another suffix, or its name would end in "undefined".
 */
const MASTERIES = ["", "·精", "·绝", "·极"];

/** Up to the stage at which the careers split into branches. Later careers strengthen the skill of their branch. */
const SKILLS_BY_CAREER: Record<number, { attack: SkillEffectName; own: Design }> = {
  1001: {
    attack: "sword",
    own: {
      name: "侠气一击",
      icon: "sword-clash",
      look: "firstStrike",
      damage: 150,
      says: "凝气挥出交叉两剑，造成%s%%伤害",
    },
  },
  1110: {
    attack: "fists",
    own: {
      name: "崩山拳",
      icon: "punch-blast",
      look: "rockFist",
      damage: 170,
      says: "连出两记重拳，共造成%s%%伤害，并击晕0.8秒",
      buffs: [stun(0.8)],
    },
  },
  1210: {
    attack: "sword",
    own: {
      name: "流云剑",
      icon: "wave-strike",
      look: "cloudSword",
      damage: 190,
      says: "三剑如行云流水，共造成%s%%伤害",
    },
  },
  1310: {
    attack: "sabre",
    own: {
      name: "断岳刀",
      icon: "earth-crack",
      look: "cleave",
      damage: 170,
      targets: 2,
      says: "一刀劈裂地面，对至多2名敌人造成%s%%伤害",
    },
  },
  1121: {
    attack: "fists",
    own: {
      name: "金刚伏魔",
      icon: "magic-palm",
      look: "diamondPalm",
      damage: 220,
      targets: 3,
      says: "金色巨掌两度拍落，对至多3名敌人共造成%s%%伤害，并击晕1秒",
      buffs: [stun(1)],
    },
  },
  1122: {
    attack: "fists",
    own: {
      name: "灵猿百拳",
      icon: "fulguro-punch",
      look: "hundredFists",
      damage: 270,
      says: "拳影重重，六拳打向随机敌人，共造成%s%%伤害",
    },
  },
  1221: {
    attack: "flyingSword",
    own: {
      name: "飞剑出匣",
      icon: "striking-splinter",
      look: "swordFlight",
      damage: 270,
      aim: Aim.Random,
      says: "五柄飞剑追击随机敌人，共造成%s%%伤害",
    },
  },
  1222: {
    attack: "shadowSword",
    own: {
      name: "无影一剑",
      icon: "sword-slice",
      look: "shadowCut",
      damage: 240,
      says: "月影之下一剑封喉，造成%s%%伤害；对生命不足35%的敌人伤害提高40%",
      specials: [[Special.LowHpBonus, percent(35), percent(40)]],
    },
  },
  1321: {
    attack: "sabre",
    own: {
      name: "开天斩",
      icon: "saber-slash",
      look: "tyrantBlade",
      damage: 230,
      targets: 3,
      says: "巨刃劈落，对至多3名敌人造成%s%%伤害，并将其击飞",
      buffs: [knockUp(70, 0.6)],
    },
  },
  1322: {
    attack: "sabre",
    own: {
      name: "狂风乱斩",
      icon: "dervish-swords",
      look: "bladeStorm",
      damage: 230,
      targets: 2,
      says: "刀光如风，对至多2名敌人共造成%s%%伤害，并恢复5%生命",
      specials: [[Special.HealAtEnd, percent(5)]],
    },
  },
};

type CareerSkill = Skill<string> & Design;

/**
 * The last digit of a skill id tells the kind: for career 1231 the own skill is 12310 and a gift
 * 12311. The attack is 12212, because it's numbered by the career that teaches it and shared by
 * the whole branch.
 */
export function skillsOf(career: Career): { attack: Skill; own: CareerSkill; gift?: CareerSkill } {
  // The index in the path is the stage, so 1241 finds 1221. Before stage 2 the path is too short,
  // `at` gives undefined and the career uses its own entry.
  const skillCareer = careerPath(career.id).at(BRANCHING_STAGE) ?? career;
  const { attack, own } = SKILLS_BY_CAREER[skillCareer.id];
  const mastery = career.stage - skillCareer.stage;
  // For 1251, three stages after 1221, 270 becomes 270 * 1.3 = 351. A design without damage gets
  // 0.
  const damage = Math.round((own.damage ?? 0) * (1 + (MASTERY * mastery) / 100));
  // Stages 0 to 5 have the ranks 1, 3, 5, 7, 9 and 10; the last would be 11 without the limit.
  const [id, rank] = [career.id * 10, Math.min(1 + 2 * career.stage, 10)];
  const gift = CAREER_PASSIVES[career.id];
  return {
    attack: normalAttack(skillCareer.id * 10 + 2, attack),
    own: {
      ...own,
      name: own.name + MASTERIES[mastery],
      damage,
      id,
      rank,
      active: true,
      coolDown: COOL_DOWN,
      growth: GROWTH,
    },
    gift: gift && { ...gift, id: id + 1, rank },
  };
}
