/**
 * All monsters of a kind share a normal attack. The boss also has a special attack, a passive rule that casts it, and
 * in some kinds another passive rule.
 */
import type { SkillEffectName } from "../../../art/effects/battle";
import type { MonsterKind } from "../../../art/figures/monsters";
import {
  AILMENTS,
  BuffType,
  boost,
  burn,
  chill,
  DamageType,
  expose,
  freeze,
  healOverTime,
  knockUp,
  LABEL,
  normalAttack,
  percent,
  poison,
  Rule,
  type Skill,
  type SkillDesign,
  Special,
  stun,
} from "./designTerms";

/**
 * The N of `EveryNthCastCasts`, the same for the bosses of all kinds. A smaller number makes their
 * special attacks come more often.
 */
const ATTACKS_PER_SPECIAL = 6;

/**
 * Has no id because only the boar's trait holds it; `Rows` derives 9_130_031 from the trait's
 * 913_003. The trait's text repeats the 25% and 8 seconds from here, and a test compares them, so
 * change both together.
 */
const rage: SkillDesign = {
  name: "狂怒",
  look: "rage",
  coolDown: 60,
  buffs: [boost("attackSpeedPercent", 25, 8, { shows: "enraged" })],
  specials: [[Special.Cleanse, ...AILMENTS]],
};

/**
 * What differs between kinds. Ids, cooldowns and the rule that casts the special attack are added
 * when `kinds` is built.
 */
interface MonsterDesign {
  /**
   * Only the look: damage, name and icon come from `normalAttack` and are the same for all kinds.
   */
  attack: SkillEffectName;
  /**
   * Any `id` or `coolDown` given here is overwritten later.
   */
  move: SkillDesign;
  /** Kinds that are derived from this one share it. */
  trait?: Skill;
}

/**
 * `satisfies` checks the designs but keeps the exact keys, so `derivedFrom` accepts only these
 * kinds as a base. The traits' ids are written by hand and follow the position of their kind: the
 * boar is third and has 913_003.
 */
const FIRST_MONSTERS = {
  strawman: { attack: "strawSwipe", move: { name: "草卷风", look: "strawStorm", damage: 100 } },
  gourd: {
    attack: "seedSpit",
    move: { name: "缠藤", look: "vines", damage: 70, buffs: [chill(20, 2, { shows: "entangled" })] },
    trait: {
      id: 913_002,
      name: "回甘",
      says: "生命低于30%时，4秒内每秒恢复1%生命",
      rule: [Rule.BuffAtLowHp, percent(30), healOverTime(1, 4), 0],
    },
  },
  boar: {
    attack: "tusks",
    move: { name: "蛮冲", look: "boarRush", damage: 90, buffs: [knockUp(60, 0.5)] },
    trait: {
      id: 913_003,
      name: "狂怒",
      says: "生命低于40%时摆脱异常，8秒内攻速提高25%",
      rule: [Rule.CastAtLowHp, rage, percent(40)],
    },
  },
  crow: { attack: "peck", move: { name: "群鸦", look: "murder", damage: 100 } },
  toad: {
    attack: "toadSpit",
    move: {
      name: "瘴气",
      look: "miasma",
      damage: 50,
      buffs: [
        {
          buffType: BuffType.Deduct_Hp_Ex1,
          to: "target",
          seconds: 2.5,
          values: [0.5, 0.75, 1].map(percent),
          label: LABEL.poison,
          shows: "poisoned",
        },
      ],
    },
  },
  bandit: {
    attack: "banditCut",
    move: { name: "十字斩", look: "crossCut", damage: 90, buffs: [expose(8, 3)] },
    trait: {
      id: 913_006,
      name: "还手",
      says: "受到普通攻击时，有8%概率还击",
      rule: [
        Rule.ReactToHit,
        DamageType.Ordinary,
        { name: "还手", look: "crossCut", damage: 50, coolDown: 4 },
        0,
        percent(8),
      ],
    },
  },
  snake: { attack: "snakeBite", move: { name: "毒牙", look: "serpent", damage: 60, buffs: [poison(12, 3)] } },
  lantern: {
    attack: "ember",
    move: { name: "鬼火", look: "lanternFire", damage: 60, buffs: [burn(12, 3, { shows: "ghostBurning" })] },
  },
  ghost: {
    attack: "chill",
    move: { name: "附身", look: "haunting", damage: 80, buffs: [freeze(0.6, { shows: "possessed" })] },
    trait: {
      id: 913_009,
      name: "虚影",
      says: "生命低于50%时，3秒内闪避提高30%",
      rule: [Rule.BuffAtLowHp, percent(50), boost("dodge", 30, 3, { shows: "blurred" }), 0],
    },
  },
  golem: {
    attack: "slam",
    move: { name: "地裂", look: "earthquake", damage: 80, buffs: [stun(0.6)] },
    trait: {
      id: 913_010,
      name: "顽石",
      says: "每次受到的伤害不超过生命的25%",
      rule: [Rule.HurtLimit, percent(25)],
    },
  },
} satisfies Partial<Record<MonsterKind, MonsterDesign>>;

/** As strong as `kind`, but with other names and effects. */
const derivedFrom = (
  kind: keyof typeof FIRST_MONSTERS,
  attack: SkillEffectName,
  name: string,
  look: SkillEffectName,
  more?: Partial<SkillDesign>,
): MonsterDesign => ({
  ...FIRST_MONSTERS[kind],
  attack,
  move: { ...FIRST_MONSTERS[kind].move, name, look, ...more },
});

/**
 * The order determines the ids, so a new kind belongs at the end; inserting one shifts the ids of
 * all that follow. The record type demands an entry for every `MonsterKind`. Where `buffs` are
 * passed, they replace those of the base entirely: the snail slows its target for 2 seconds
 * instead of stunning it as the golem does.
 */
const DESIGNS: Record<MonsterKind, MonsterDesign> = {
  ...FIRST_MONSTERS,
  wolf: derivedFrom("boar", "wolfBite", "狼扑", "wolfPounce"),
  bear: derivedFrom("golem", "maul", "熊掌", "bearPaw"),
  spider: derivedFrom("toad", "silkSpit", "毒网", "venomWeb"),
  bat: derivedFrom("crow", "batBite", "群蝠", "batSwarm"),
  rat: derivedFrom("strawman", "nibble", "撒钱", "coinShower"),
  urn: derivedFrom("lantern", "potsherd", "窑火", "kilnFire", { buffs: [burn(12, 3)] }),
  scorpion: derivedFrom("snake", "tailPrick", "尾针", "tailSting"),
  automaton: derivedFrom("golem", "piston", "落轮", "gearDrop"),
  ram: derivedFrom("boar", "butt", "角抵", "ramRush"),
  hedgehog: derivedFrom("strawman", "prickle", "飞刺", "quillShower"),
  bell: derivedFrom("ghost", "chime", "震魂", "knell", { buffs: [freeze(0.6, { shows: "stunned" })] }),
  parasol: derivedFrom("strawman", "drizzle", "旋伞", "parasolSpin"),
  ogre: derivedFrom("golem", "cudgel", "当头棒", "clubSmash"),
  shoot: derivedFrom("boar", "shootStab", "破土", "shootsFromBelow"),
  crab: derivedFrom("golem", "crabPinch", "巨钳", "giantClaw"),
  mantis: derivedFrom("bandit", "scytheCut", "双镰", "twinScythes"),
  snail: derivedFrom("golem", "shellBump", "黏液", "slimePool", { buffs: [chill(20, 2)] }),
  clam: derivedFrom("golem", "clamSnap", "落珠", "pearlDrop"),
  pangolin: derivedFrom("boar", "scaleBump", "滚山", "rollingScales"),
  stump: derivedFrom("strawman", "branchLash", "落叶", "leafStorm"),
  centipede: derivedFrom("snake", "mandibles", "百足", "centipedeSwarm"),
  cloud: derivedFrom("ghost", "spark", "闷雷", "thunderclap", { buffs: [freeze(0.6, { shows: "stunned" })] }),
  teapot: derivedFrom("lantern", "hotTea", "泼茶", "scaldingTea", { buffs: [burn(12, 3)] }),
  millstone: derivedFrom("golem", "grit", "碾压", "grindstone"),
  kite: derivedFrom("crow", "paperCut", "群鸢", "kiteFlock"),
  drum: derivedFrom("boar", "drumstick", "擂鼓", "drumRoll"),
  lion: derivedFrom("boar", "lionBite", "爆竹", "firecrackers"),
};

/**
 * Built once, so that the listed skills and the monsters' columns use the same objects and ids.
 */
const kinds = Object.fromEntries(
  Object.entries(DESIGNS).map(([kind, { attack, move, trait }], i) => {
    // The rule below must hold this very object, not a copy: `Rows` recognises by identity what it
    // has already written, and a copy would give a second row with the same id. The wolf, at index
    // 10, gets 911_011.
    const own: Skill = { ...move, id: 911_001 + i, coolDown: 20 };
    // Having a rule but no look, these become passive skills. The trait stays the object that
    // derived kinds share, with its fixed id.
    const rules: Skill[] = [
      {
        id: 912_001 + i,
        name: move.name,
        rule: [Rule.EveryNthCastCasts, ATTACKS_PER_SPECIAL, own, DamageType.Ordinary],
      },
      ...(trait ? [trait] : []),
    ];
    // The basic attack has no cooldown, unlike the special attack with its 20 seconds.
    return [kind, { attack: normalAttack(910_001 + i, attack), own, rules }];
  }),
);

/**
 * A shared trait occurs here once for each kind that has it, the boar's for example also for wolf,
 * ram and lion. As it is the same object each time, `Rows` still writes a single row.
 */
export const monsterSkills = Object.values(kinds).flatMap(({ attack, own, rules }) => [
  attack,
  own,
  ...rules,
]);

/** Of `t_monster`. */
export function skillColumns(kind: MonsterKind, isChief: boolean) {
  // The lookup can't fail for a valid kind, because `DESIGNS` covers them all.
  const { attack, own, rules } = kinds[kind];
  // A common monster gets only the basic attack. A wolf as boss has 910_011, the special attack
  // 911_011 and the passive skills 912_011 and 913_003; a strawman boss has no trait, so only
  // 912_001 is passive.
  return {
    monsterSkill: attack.id,
    // The Dreamland boss also casts it at intervals, not only by its passive rule.
    monsterSkill2: isChief ? [own.id] : [],
    passiveSkills: isChief ? rules.map(({ id }) => id) : [],
  };
}
