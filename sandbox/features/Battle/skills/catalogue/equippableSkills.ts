/** The skills that a player collects and equips. */

import type { IconName } from "../../../../art/skin/icons";
import { skillDamageRate } from "../../../../balance";
import {
  AILMENTS,
  Aim,
  BuffMoment,
  BuffType,
  boost,
  burn,
  chill,
  expose,
  FightAttrType,
  freeze,
  healOverTime,
  invincible,
  knockUp,
  normalAttack,
  PET_TAG,
  percent,
  poison,
  type SkillDesign,
  SPARES_BOSSES,
  Special,
  shield,
  shortenCooldown,
  slow,
  stun,
  WHOLE_FIELD,
} from "..";

/**
 * One growth for the damage of equippable skills, the stone guard's attack and the second pass of
 * `firebird`, so that they keep their proportions as levels rise.
 */
const GROWTH = skillDamageRate.growth;

/**
 * Makes three fields mandatory that other designs may leave out, because `equipSkills` needs them
 * for each entry. It is used to check `SKILL_DESIGNS` and, in a cast, to read its entries through
 * one common type.
 */
interface EquippableDesign extends SkillDesign {
  /**
   * Ends up twice in the result: in the list entry and, through the spread, in the design.
   */
  icon: IconName;
  /**
   * Chooses the planned damage rate and becomes the `quality` of the list entry. A higher rank
   * therefore changes the strength of a skill with `worth`, not just its display.
   */
  rank: number;
  /**
   * In seconds. It also enters the damage: a longer cooldown gives a stronger cast, so that the
   * damage per second stays as planned. Changing it therefore rebalances the skill by itself,
   * without touching `worth`.
   */
  coolDown: number;
  /**
   * The skill's damage per second, as a share of what the game's balance plans for its rank. Lower for skills with many
   * targets or further effects.
   */
  worth?: number;
}

/** The summoned stone guard. It attacks once per second. */
export const STONE_GUARD = {
  id: 5901,
  attack: { ...normalAttack(300_900, "slam"), damage: 30, growth: GROWTH },
};

/**
 * The order matters: the position of an entry gives its ids in `equipSkills`, so add new skills at
 * the end, even if their rank is lower. The key is also the skill's `look`, and `satisfies`
 * rejects a key that is not a known look while keeping the exact names for `EquippableSkillName`.
 * In the texts, `%s` is a placeholder and `%%` a percent sign. Where a skill deals no damage, the
 * placeholder stands for the share of its first buff, such as the 5 of `spring`, so keep that buff
 * in front.
 */
const SKILL_DESIGNS = {
  fireball: {
    name: "火球符",
    rank: 1,
    icon: "fireball",
    coolDown: 11,
    worth: 1,
    says: "掷出一团火球，造成%s%%伤害",
  },
  icicles: {
    name: "冰锥符",
    rank: 1,
    icon: "icicle",
    coolDown: 11,
    worth: 0.85,
    says: "射出三枚冰锥，共造成%s%%伤害，并使目标3秒内攻速降低15%",
    buffs: [chill(15, 3)],
  },
  gust: {
    name: "疾风符",
    rank: 1,
    icon: "gust",
    coolDown: 10,
    worth: 0.85,
    targets: 2,
    says: "两道风刃扫过至多2名敌人，共造成%s%%伤害",
  },
  boulder: {
    name: "落石符",
    rank: 1,
    icon: "boulder",
    coolDown: 15,
    worth: 0.85,
    targets: 2,
    says: "巨石从天而降，对至多2名敌人造成%s%%伤害",
  },
  poisonJar: {
    name: "毒雾符",
    rank: 2,
    icon: "poisonCloud",
    coolDown: 13,
    worth: 0.55,
    targets: 2,
    says: "抛出毒罐，对至多2名敌人造成%s%%伤害；中毒4秒，每秒受到你与同伴总攻击力3%的伤害",
    buffs: [poison(3, 4)],
  },
  thunderclap: {
    name: "惊雷符",
    rank: 2,
    icon: "lightning",
    coolDown: 14,
    worth: 0.9,
    says: "引下一道惊雷，造成%s%%伤害，有40%概率击晕1秒",
    buffs: [stun(1, { chance: 40 })],
  },
  knives: {
    name: "飞刀术",
    rank: 2,
    icon: "throwingKnife",
    coolDown: 12,
    worth: 0.9,
    says: "连掷四把飞刀，共造成%s%%伤害；对生命不足30%的敌人伤害提高50%",
    specials: [[Special.LowHpBonus, percent(30), percent(50)]],
  },
  spring: {
    name: "回春符",
    rank: 2,
    icon: "sprout",
    coolDown: 17,
    says: "驱散中毒、灼烧与寒气；5秒内每秒恢复2%生命，伤害减免提高%s%%",
    buffs: [boost("hurtReduce", 5, 5, { perLevel: 0.1 }), healOverTime(2, 5)],
    specials: [[Special.Cleanse, ...AILMENTS]],
  },
  firePalm: {
    name: "烈焰掌",
    rank: 3,
    icon: "palm",
    coolDown: 14,
    worth: 0.65,
    targets: 3,
    says: "推出火焰巨掌，对至多3名敌人造成%s%%伤害；灼烧3秒，每秒再受到你攻击力12%的伤害",
    buffs: [burn(12, 3)],
  },
  frostRay: {
    name: "寒光诀",
    rank: 3,
    icon: "frostRay",
    coolDown: 15,
    worth: 0.85,
    says: "射出一道寒光，造成%s%%伤害，并冰封目标1.5秒",
    buffs: [freeze(1.5)],
  },
  whirlwind: {
    name: "卷云风",
    rank: 3,
    icon: "tornado",
    coolDown: 15,
    worth: 0.75,
    targets: 3,
    says: "旋风卷起至多3名敌人，共造成%s%%伤害，并将首领以外的敌人击飞",
    buffs: [knockUp(80, 0.8, { touches: SPARES_BOSSES })],
    when: BuffMoment.EveryHit,
  },
  arrows: {
    name: "连珠箭",
    rank: 3,
    icon: "bow",
    coolDown: 12,
    worth: 1.05,
    aim: Aim.Random,
    says: "向随机敌人连射五箭，共造成%s%%伤害",
  },
  goldenBell: {
    name: "护体金钟",
    rank: 3,
    icon: "bellShield",
    coolDown: 19,
    says: "金钟护体6秒，吸收相当于生命12%的伤害，其间反击提高%s%%",
    buffs: [boost("beaBackProb", 15, 6, { perLevel: 0.2 }), shield(12, 6)],
  },
  bamboo: {
    name: "破土青竹",
    rank: 4,
    icon: "bamboo",
    coolDown: 15,
    worth: 0.8,
    targets: 4,
    says: "青竹破土而出，对至多4名敌人共造成%s%%伤害，并使其4秒内移速降低40%",
    buffs: [slow(40, 4, { shows: "entangled" })],
  },
  butterflies: {
    name: "灵蝶引",
    rank: 4,
    icon: "butterfly",
    coolDown: 14,
    worth: 1.05,
    aim: Aim.Random,
    says: "放出六只灵蝶追逐敌人，共造成%s%%伤害",
  },
  stoneGuard: {
    name: "唤灵·石卫",
    rank: 4,
    icon: "golem",
    coolDown: 17,
    creature: STONE_GUARD.id,
    stays: 10,
    says: "唤出石卫助战10秒，每击造成%s%%伤害",
    damage: STONE_GUARD.attack.damage,
  },
  warDrum: {
    name: "擂鼓助威",
    rank: 4,
    icon: "drum",
    coolDown: 17,
    says: "擂响战鼓，6秒内己方攻速提高%s%%，同伴攻速提高30%",
    buffs: [
      boost("attackSpeedPercent", 25, 6, { perLevel: 0.25, to: "ownSide" }),
      boost("petSpeedPercent", 30, 6, {
        buffType: BuffType.Add_Pet_Attr,
        only: Object.values(PET_TAG),
        shows: "roused",
      }),
    ],
  },
  judgement: {
    name: "追魂剑",
    rank: 4,
    icon: "relicBlade",
    coolDown: 17,
    worth: 1,
    says: "巨剑当头落下，造成%s%%伤害；有10%概率直接斩杀首领以外的怪物",
    specials: [[Special.Seckill, percent(10)]],
  },
  arrowRain: {
    name: "穿云箭雨",
    rank: 5,
    icon: "arrowRain",
    coolDown: 17,
    worth: 0.85,
    ...WHOLE_FIELD,
    says: "箭雨覆盖全场，对所有敌人共造成%s%%伤害",
  },
  firebird: {
    name: "赤羽燎原",
    rank: 5,
    icon: "firebird",
    coolDown: 18,
    worth: 0.7,
    ...WHOLE_FIELD,
    says: "火鸟掠过全场，对所有敌人共造成%s%%伤害；有30%概率折返，再造成约一半的伤害",
    specials: [
      [
        Special.Echo,
        1,
        { name: "赤羽燎原", look: "firebird", damage: 100, growth: GROWTH, ...WHOLE_FIELD },
        percent(30),
      ],
    ],
  },
  snowfall: {
    name: "寒江雪",
    rank: 5,
    icon: "snowfall",
    coolDown: 18,
    worth: 0.7,
    ...WHOLE_FIELD,
    says: "大雪封江，对所有敌人共造成%s%%伤害，5秒内其攻速降低20%、移速降低30%",
    buffs: [chill(20, 5), slow(30, 5, { to: "otherSide" })],
  },
  mirror: {
    name: "镜花分身",
    rank: 5,
    icon: "twins",
    coolDown: 23,
    stays: 3.5,
    says: "唤出拥有你三成生命的分身，替你迎敌3.5秒，其间伤害加成提高%s%%",
    buffs: [boost("hurtAdd", 3, 4, { perLevel: 0.15 })],
  },
  tide: {
    name: "沧浪吟",
    rank: 6,
    icon: "tide",
    coolDown: 18,
    worth: 0.75,
    ...WHOLE_FIELD,
    says: "巨浪席卷全场，对所有敌人共造成%s%%伤害，并使冷却最久的一个法术冷却缩短20%",
    specials: [[Special.ShortensLongestCooldown, percent(20)]],
  },
  tiger: {
    name: "啸山虎",
    rank: 6,
    icon: "tiger",
    coolDown: 17,
    worth: 0.8,
    targets: 2,
    says: "虎灵两次扑击至多2名敌人，共造成%s%%伤害，使其4秒内易伤10%；每只走兽同伴使每击多造成10%伤害",
    buffs: [expose(10, 4)],
    specials: [[Special.PetTagBonus, percent(10), percent(50), PET_TAG.beast]],
  },
  bloodLotus: {
    name: "血莲华",
    rank: 6,
    icon: "lotus",
    coolDown: 18,
    worth: 0.75,
    targets: 3,
    says: "血莲在敌人脚下绽放，对至多3名敌人共造成%s%%伤害，并为你恢复8%生命",
    specials: [[Special.HealAtEnd, percent(8)]],
  },
  mountain: {
    name: "镇岳印",
    rank: 6,
    icon: "peaks",
    coolDown: 20,
    worth: 0.75,
    targets: 3,
    says: "山岳压顶，对至多3名敌人造成%s%%伤害并击晕2秒；击晕期间易伤20%",
    buffs: [stun(2), expose(20, 2, { buffType: BuffType.Aizzy_Add_Attr })],
  },
  swordRing: {
    name: "两仪剑阵",
    rank: 7,
    icon: "swordArray",
    coolDown: 19,
    worth: 0.75,
    ...WHOLE_FIELD,
    says: "八剑成阵，对所有敌人共造成%s%%伤害；此法术额外获得20%法术增伤",
    specials: [[Special.TemporaryAttr, FightAttrType.skillAddHurt, percent(20)]],
  },
  goldenBody: {
    name: "不动金身",
    rank: 7,
    icon: "meditation",
    coolDown: 24,
    says: "2.5秒内不受伤害；8秒内暴击提高%s%%，伤害加成每秒提高3%，至多18%",
    buffs: [
      boost("crit", 10, 8, { perLevel: 0.15, shows: "blessed" }),
      invincible(2.5),
      {
        buffType: BuffType.Add_Attr_Sec,
        to: "self",
        seconds: 8,
        values: [FightAttrType.hurtAdd, percent(3), percent(18)],
      },
    ],
  },
  starfall: {
    name: "星河倒悬",
    rank: 8,
    icon: "fallingStar",
    coolDown: 19,
    worth: 1,
    aim: Aim.Random,
    targets: 2,
    says: "七颗流星砸向随机敌人并波及身旁一人，共造成%s%%伤害",
  },
  inferno: {
    name: "焚天诀",
    rank: 8,
    icon: "inferno",
    coolDown: 20,
    worth: 0.75,
    ...WHOLE_FIELD,
    says: "火柱冲天，对所有敌人共造成%s%%伤害；每击叠加一层灼烧，每层每秒再受到你攻击力4%的伤害，持续3秒",
    buffs: [burn(4, 3, { stacks: 5 })],
    when: BuffMoment.EveryHit,
  },
  dragon: {
    name: "苍龙破霄",
    rank: 9,
    icon: "dragon",
    coolDown: 21,
    worth: 0.95,
    ...WHOLE_FIELD,
    says: "苍龙穿云而过，对所有敌人共造成%s%%伤害，并将其击飞",
    buffs: [knockUp(110, 0.9)],
    when: BuffMoment.EveryHit,
  },
  thunderstorm: {
    name: "九霄雷狱",
    rank: 9,
    icon: "thunder",
    coolDown: 22,
    worth: 0.9,
    ...WHOLE_FIELD,
    says: "雷云压境，对所有敌人共造成%s%%伤害，并使所有法术的冷却缩短1.5秒",
    buffs: [shortenCooldown(1.5, "all")],
    when: BuffMoment.Cast,
  },
} satisfies { [Look in NonNullable<SkillDesign["look"]>]?: EquippableDesign };

/**
 * A union of the literal keys, so a treasure or skill set that refers to a misspelt or removed
 * skill fails to compile. Annotating `SKILL_DESIGNS` with a type instead of using `satisfies`
 * would lose this.
 */
export type EquippableSkillName = keyof typeof SKILL_DESIGNS;

/**
 * Turns the designs into list entries once, when the module loads. `Object.entries` types the keys
 * as plain strings, hence the cast; it also lets `worth` be read from entries that don't have it.
 * `equippableSkill` looks up a position in `Object.keys(SKILL_DESIGNS)` and uses it as an index
 * here, so this list must keep the order and length of `SKILL_DESIGNS`: sorting or filtering it
 * would return wrong designs.
 */
export const equipSkills = (Object.entries(SKILL_DESIGNS) as [EquippableSkillName, EquippableDesign][]).map(
  ([look, skill], i) => {
    // Without `worth` the damage comes to 0, which suits skills that just give buffs. Otherwise it
    // is rounded to tens. If the rate for rank 1 were 50, for example, `gust` would get 50 * 11 *
    // 0.85 = 467.5, which becomes 470.
    const { name, rank, icon, coolDown, worth = 0 } = skill;
    // `coolDown + 1` is the time between two casts in seconds: the cooldown starts after one second in which the skill
    // is in use.
    const damage = 10 * Math.round((skillDamageRate.of(rank) * (coolDown + 1) * worth) / 10);
    // The spread comes last so that an entry can replace a computed value: `stoneGuard` has no
    // `worth`, and its own damage of 30 replaces the 0. For the same reason an entry must not set
    // `id` or `look`, or it would no longer match its position and key.
    const design = { id: 300_001 + i, look, active: true, damage, growth: GROWTH, ...skill };
    // Three numbers run in parallel: `fireball`, the first entry, is 1 in this list, item 25_001
    // and skill 300_001; `thunderclap`, the sixth, is 6, 25_006 and 300_006. `skill` repeats the
    // id of `design`, so take it from there rather than computing it again.
    return { id: i + 1, item: 25_001 + i, skill: design.id, name, quality: rank, icon, design };
  },
);

/** Returns the design of an equippable skill by its name, for treasures and recommended skill sets that refer to it. */
export const equippableSkill = (name: EquippableSkillName) =>
  equipSkills[Object.keys(SKILL_DESIGNS).indexOf(name)].design;
