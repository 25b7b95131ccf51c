/** For the senior mounts, hidden weapons and back decorations. Example: `MOUNT_SKILLS.horse[stars].id`. */
import {
  Aim,
  BuffMoment,
  BuffType,
  boost,
  burn,
  DamageFormula,
  DamageType,
  FightType,
  healOverTime,
  invincible,
  knockUp,
  OWN_SKILL,
  percent,
  permanentBoost,
  permanentBuff,
  Rule,
  Special,
  shield,
} from "../designTerms";
import { skillsByStars } from "./numbering";

/** First parameter of the rule `ReactToHit`. Other values: `DamageType`. */
const CRITICAL_HIT = -1;

/**
 * Builds the star variants of the skills below when the module loads. Ids follow from the order of
 * the names: `horse` has 600_000 to 600_010, `ox` starts at 600_020, so a name inserted in the
 * middle moves the ids of those after it. The rank goes from 4 without stars to 7 at nine.
 */
export const MOUNT_SKILLS = skillsByStars(600_000, 4, {
  horse: (grown) => ({
    name: "踏阵",
    icon: "mount",
    look: "horseCharge",
    damage: grown(60),
    targets: 3,
    coolDown: 18,
    says: `每18秒冲阵一次，对至多3名敌人造成${grown(60)}%伤害`,
  }),
  // The damage grows from 50 to 100 at ten stars, while the knock-up keeps its height and its 0.6
  // seconds.
  ox: (grown) => ({
    name: "撼地",
    icon: "horseshoe",
    look: "bullCharge",
    damage: grown(50),
    targets: 2,
    coolDown: 20,
    says: `每20秒顶飞至多2名敌人，造成${grown(50)}%伤害`,
    buffs: [knockUp(70, 0.6)],
  }),
  deer: (grown) => ({
    name: "衔芝",
    icon: "herb",
    says: `闯关时，每5秒恢复已损失生命的${grown(3)}%`,
    rule: [Rule.BuffsOnly],
    buffs: [permanentBuff(BuffType.Recover_Hp_Ex1, [5, percent(grown(3))], { only: [FightType.Normal] })],
  }),
  // `shield` sets `shows` to "shielded" first and spreads the extra fields last, so "clouded"
  // wins. The cooldown belongs to the skill itself, not to the rule's parameters.
  cloud: (grown) => ({
    name: "云障",
    icon: "cloud",
    coolDown: 30,
    says: `受伤后生命低于50%时，获得相当于生命${grown(8)}%的护盾，持续6秒，每30秒至多一次`,
    rule: [Rule.BuffAtLowHp, percent(50), shield(grown(8), 6, { shows: "clouded" }), 0],
  }),
  // The threshold of 8% is fixed. Stars raise the reduction alone, from 15% to 30%.
  armoured: (grown) => ({
    name: "卸力",
    icon: "defense",
    says: `单次伤害达到生命的8%时，将其降低${grown(15)}%`,
    rule: [Rule.Parry, percent(8), percent(grown(15))],
  }),
  // Combines a rule with two lasting buffs. The stun chance and the attack speed are the same for
  // any number of stars; the extra damage goes from 30% to 60%.
  thundering: (grown) => ({
    name: "震慑",
    icon: "stun",
    says: `击晕提高4%；普通攻击击晕敌人时追加${grown(30)}%伤害，并在3秒内攻速提高10%`,
    rule: [Rule.StunGivesBuff, boost("attackSpeedPercent", 10, 3, { stacks: 1, shows: "charged" })],
    buffs: [permanentBoost("stun", 4), permanentBuff(BuffType.Stun_Harm, [percent(grown(30))])],
  }),
});

export const HIDDEN_WEAPON_SKILLS = skillsByStars(610_000, 4, {
  // Mind the units: `coolDown` is in seconds, but the parameter of the special is in milliseconds,
  // 8000 for the 8 seconds in the text.
  star: (grown) => ({
    name: "追星",
    icon: "hiddenWeapon",
    look: "darts",
    damage: grown(45),
    coolDown: 14,
    says: `每14秒射出三枚飞镖，共造成${grown(45)}%伤害；击杀敌人后立即再射，每8秒至多一次`,
    specials: [[Special.KillResetsCooldown, 8000]],
  }),
  // Changes just the look of the burn. Its label is still that of `burn`, so it counts among
  // `AILMENTS` and can be cleansed.
  gourd: (grown) => ({
    name: "吐焰",
    icon: "gourd",
    look: "gourdFire",
    damage: grown(36),
    coolDown: 15,
    aim: Aim.Random,
    says: `每15秒向随机敌人吐出三团冷焰，共造成${grown(36)}%伤害；灼烧3秒，每秒再受到你攻击力${grown(5)}%的伤害`,
    buffs: [burn(grown(5), 3, { shows: "coldBurning" })],
  }),
  // `when` ties the buff to the start of the battle. It lasts forever, so it need not be given
  // again with later casts.
  umbrella: (grown) => ({
    name: "细雨",
    icon: "needle",
    look: "needleRain",
    damage: grown(60),
    coolDown: 18,
    aim: Aim.Random,
    says: `每18秒洒出六枚飞针，共造成${grown(60)}%伤害；每清除一波敌人，冷却缩短一半`,
    buffs: [permanentBuff(BuffType.Cut_CD, [percent(50), OWN_SKILL])],
    when: BuffMoment.BattleStart,
  }),
  // The share looks low next to the other weapons because `withPets` makes the pets' attack count
  // too.
  lotus: (grown) => ({
    name: "绽莲",
    icon: "lotus",
    look: "lotusBomb",
    damage: grown(10),
    withPets: true,
    targets: 3,
    coolDown: 18,
    says: `每18秒掷出莲华，对至多3名敌人造成你与同伴总攻击力${grown(10)}%的伤害`,
  }),
  barbed: (grown) => ({
    name: "倒钩",
    icon: "daggers",
    says: `普通攻击有10%概率额外造成${grown(35)}%伤害`,
    rule: [Rule.AttackMayHurtMore, percent(10), DamageFormula.Ordinary, percent(grown(35))],
  }),
  // Shows the rounding of `grown` to one decimal: at five stars, 1.5 becomes 2.25 and then 2.3, in
  // the text and in the buff alike.
  piercing: (grown) => ({
    name: "透骨",
    icon: "bone",
    says: `普通攻击有5%概率额外造成目标生命上限${grown(1.5)}%的伤害，至多为你生命的两成`,
    rule: [Rule.BuffsOnly],
    buffs: [permanentBuff(BuffType.Recover_Hp_Probability, [percent(5), percent(grown(1.5))])],
  }),
});

export const BACK_SKILLS = skillsByStars(620_000, 5, {
  cranewings: (grown) => ({
    name: "鹤羽",
    icon: "feather",
    says: `普通攻击有8%概率射出三支飞羽，共造成${grown(45)}%伤害`,
    rule: [
      Rule.CastMayCast,
      percent(8),
      { name: "鹤羽", look: "craneFeathers", damage: grown(45) },
      DamageType.Ordinary,
    ],
  }),
  // The two seconds of invincibility and the healing sit in a nested skill, so that they come with
  // the deadly hit and not at the start of the fight.
  phoenixwings: (grown) => ({
    name: "浴火",
    icon: "firebird",
    says: `每次出战可抵挡一次致命伤害，随即2秒内不受伤害，并恢复${grown(10)}%生命`,
    rule: [
      Rule.ReactToHit,
      DamageType.Deadly,
      {
        name: "浴火",
        look: "rebirth",
        buffs: [invincible(2)],
        specials: [[Special.HealAtEnd, percent(grown(10))]],
      },
      1,
    ],
  }),
  // `healOverTime` makes the buff last 5.1 seconds so that the fifth second counts: 5 times 2% is
  // 10% in all without stars, 20% at ten.
  jadewings: (grown) => ({
    name: "玉息",
    icon: "jadePendant",
    says: `每次出战，生命首次低于40%时，5秒内每秒恢复${grown(2)}%生命`,
    rule: [Rule.BuffsOnly],
    buffs: [
      permanentBuff(BuffType.Invincible_Ex1, [
        percent(40),
        { name: "玉息", look: "jadeBreath", buffs: [healOverTime(grown(2), 5)] },
      ]),
    ],
  }),
  // Stars change the share in the rule; the damage of the nested skill stays at 100.
  nightwings: (grown) => ({
    name: "夜袭",
    icon: "wings",
    says: `每次被命中都以暗影还击，造成${grown(3)}%伤害`,
    rule: [Rule.ReactToEveryHit, percent(grown(3)), { name: "夜袭", look: "nightClaw", damage: 100 }, 1],
  }),
  // `CRITICAL_HIT` takes the place where `phoenixwings` passes a `DamageType`. The pause of 4
  // seconds is the cooldown of the nested skill.
  thorned: (grown) => ({
    name: "逆鳞",
    icon: "counter",
    says: `受到暴击时震击至多3名敌人，造成${grown(50)}%伤害，每4秒至多一次`,
    rule: [
      Rule.ReactToHit,
      CRITICAL_HIT,
      { name: "逆鳞", look: "scaleBurst", damage: grown(50), targets: 3, coolDown: 4 },
      0,
    ],
  }),
  lasting: (grown) => ({
    name: "余韵",
    icon: "time",
    says: `法术带来的效果延长${grown(10)}%，无敌除外`,
    rule: [Rule.LongerBuffs, percent(grown(10))],
  }),
});
