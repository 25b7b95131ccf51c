/*
 * Defines the treasures' skills by kind and turns them into skill entries with ids and ranks taken
 * from their position. Each design in the table goes through `withLevelBonus`, which adds the
 * bonus of its kind unless its rule already grows by itself. The id is 500_011 + 10 * kind +
 * place: 催雪令, third of the second kind, gets 500_023 and rank 5. Reordering kinds or designs
 * therefore changes ids, ranks and `mainType`, and an eleventh design in a kind would take the
 * first id of the next.
 */
import type { SkillEffectName } from "../../../../art/effects/battle";
import {
  type Attribute,
  boost,
  expose,
  FightAttrType,
  FOREVER,
  LABEL,
  PET_TAG,
  percent,
  Rule,
  type Skill,
  type SkillDesign,
  Special,
} from "../designTerms";
import { equippableSkill } from "../equippableSkills";

/**
 * Used as values inside rules, whereas the level bonuses below name their attributes by string for
 * `boost`.
 */
const { crit, hurtAdd, hurtReduce, finalAttackSpeed } = FightAttrType;
/**
 * Matched by position only: the variables and the strings must keep the same order and number. All
 * results have the same type, so the compiler doesn't notice two swapped names, and a treasure
 * would then describe and cast the wrong skill.
 */
const [fireball, thunderclap, gust, snowfall, knives, icicles, arrows] = (
  ["fireball", "thunderclap", "gust", "snowfall", "knives", "icicles", "arrows"] as const
).map(equippableSkill);

/**
 * A follow-up attack without an id, so that `Rows` numbers it after the treasure that holds it:
 * the one of 引雷鞭 (500_014) becomes 5_000_141. With `growth` 1, each level adds a hundredth of the
 * first level's damage, which is 0.25 points for a damage of 25%.
 */
const extraAttack = (name: string, look: SkillEffectName, damage: number): SkillDesign => ({
  name,
  look,
  damage,
  growth: 1,
});

/** Each kind is sorted from the most common treasure to the rarest. */
const KINDS: Record<string, SkillDesign[]> = {
  武器: [
    {
      name: "断水匕",
      icon: "daggers",
      says: "法术对生命不足40%的敌人伤害提高20%",
      rule: [Rule.SkillsHurtTheWeak, percent(40), percent(20)],
    },
    {
      name: "缚影索",
      icon: "net",
      says: "法术造成的击晕、击飞与冰封延长25%",
      rule: [Rule.LongerLabelledBuffs, percent(25), LABEL.control],
    },
    {
      name: "点星笔",
      icon: "edit",
      says: "普通攻击命中时，有8%概率释放一个已拥有的凡品法术，每10秒至多一次",
      coolDown: 10,
      rule: [Rule.AttackCastsSkillOfRank, 1, percent(8), 1],
    },
    {
      name: "引雷鞭",
      icon: "energy",
      says: "每次释放法术后追加一道落雷，造成25%伤害，随宝物等级提高",
      rule: [Rule.AfterEveryActiveSkill, extraAttack("引雷鞭", "whipBolt", 25)],
    },
  ],
  符箓: [
    {
      name: "听风帖",
      icon: "paperCharm",
      says: `每波敌人出现时，释放已拥有的${gust.name}`,
      rule: [Rule.CastAtEachWave, gust],
    },
    {
      name: "叠雷印",
      icon: "seal",
      says: `释放${thunderclap.name}后，有50%概率再落一雷，造成100%伤害，随法术等级提高`,
      rule: [Rule.FollowUp, thunderclap, extraAttack("叠雷印", "sealBolt", 100), percent(50)],
    },
    {
      name: "催雪令",
      icon: "ice",
      says: `${snowfall.name}的冷却缩短30%`,
      rule: [Rule.ShorterCooldown, percent(30), snowfall],
    },
    {
      name: "青焰卷",
      icon: "scroll",
      says: `${fireball.name}化为青焰，对至多3名敌人造成240%伤害，随法术等级提高`,
      rule: [
        Rule.ReplaceSkill,
        fireball,
        { name: "青焰符", active: true, look: "cyanFlame", damage: 240, growth: 1, targets: 3 },
      ],
    },
  ],
  铃佩: [
    {
      name: "裂甲铃",
      icon: "bell",
      says: "走兽同伴命中时，有10%概率使目标3秒内易伤8%",
      rule: [Rule.PetHitMayBuff, PET_TAG.beast, percent(10), expose(8, 3)],
    },
    {
      name: "唤羽哨",
      icon: "feather",
      says: `飞禽同伴命中时，有3%概率释放已拥有的${knives.name}`,
      rule: [Rule.PetHitCastsOwnedSkill, PET_TAG.bird, percent(3), knives],
    },
    {
      name: "同心结",
      icon: "bracelet",
      says: "同伴每次攻击有4%概率引发剑气，造成60%伤害",
      rule: [Rule.PetAttackMayCast, percent(4), { name: "同心结", look: "knotCut", damage: 60 }],
    },
    {
      name: "催更鼓",
      icon: "drum",
      says: "同伴每次命中，使一个冷却中的法术缩短0.15秒",
      rule: [Rule.PetHitShortensCooldown, 150],
    },
  ],
  玉器: [
    {
      name: "润泽珠",
      icon: "pearl",
      says: "水族同伴每命中10次，为你恢复1%生命",
      rule: [Rule.PetHitsHeal, PET_TAG.water, 10, percent(1)],
    },
    {
      name: "定魄环",
      icon: "ring",
      says: "上阵至少1只精怪同伴时，攻击你的怪物攻速降低10%",
      rule: [Rule.PetsWeakenMonsters, PET_TAG.spirit, 1, finalAttackSpeed, percent(10)],
    },
    {
      name: "惊蛰佩",
      icon: "jadePendant",
      says: "每场战斗首次受伤时，所有法术立即冷却完毕",
      rule: [Rule.FirstDamageResetsCooldowns],
    },
    {
      name: "续命璧",
      icon: "emerald",
      says: "生命低于25%时，立即恢复20%生命，每60秒至多一次",
      look: "lifeSaver",
      coolDown: 60,
      rule: [Rule.CastSelfAtLowHp, percent(25), 0],
      specials: [[Special.HealAtEnd, percent(20)]],
    },
  ],
  阵图: [
    {
      name: "同袍图",
      icon: "map",
      says: "上阵3只同类同伴时，伤害加成提高4%，宝物每级再提高0.1%",
      rule: [Rule.AlikePetsGiveAttribute, 3, hurtAdd, percent(4), percent(0.1)],
    },
    {
      name: "百兽谱",
      icon: "handbook",
      says: "上阵3类不同的同伴时，伤害减免提高4%，宝物每级再提高0.1%",
      rule: [Rule.UnlikePetsGiveAttribute, 3, hurtReduce, percent(4), percent(0.1)],
    },
    {
      name: "寒潮阵",
      icon: "compass",
      says: `上阵至少2只水族同伴时，每14秒释放已拥有的${icicles.name}`,
      coolDown: 14,
      rule: [Rule.PetsCastOwnedSkill, PET_TAG.water, 2, icicles],
    },
    {
      name: "雁行阵",
      icon: "wings",
      says: `2只飞禽上阵时，${arrows.name}后再射三支飞羽，共120%伤害，随法术等级提高`,
      rule: [
        Rule.PetsGiveFollowUp,
        PET_TAG.bird,
        2,
        arrows,
        { name: "雁行阵", look: "wildGeese", damage: 120, growth: 1 },
      ],
    },
  ],
  奇物: [
    { name: "驻景漏", icon: "time", says: "限时战斗延长10秒", rule: [Rule.LongerFight, 10_000] },
    {
      name: "群英镜",
      icon: "mirror",
      says: "每拥有一位侠客，暴击提高1.5%",
      rule: [Rule.RolesGiveAttribute, crit, percent(1.5)],
    },
    {
      name: "聚灵灯",
      icon: "incense",
      says: "每上阵一只上品的同伴，坐骑与法宝技能的冷却缩短8%，至多32%",
      rule: [Rule.PetsShortenOwnSkills, 4, percent(8), percent(32)],
    },
    {
      name: "回天壶",
      icon: "tea",
      says: "释放中品的法术后，其他品质中冷却最久的法术冷却缩短20%",
      rule: [Rule.RankShortensLongest, 3, percent(20)],
    },
  ],
};

/** In percent. */
const LEVEL_BONUSES: Record<string, [what: string, attribute: Attribute, perLevel: number]> = {
  武器: ["暴击伤害", "critDamage", 0.5],
  符箓: ["法术增伤", "skillAddHurt", 0.5],
  铃佩: ["同伴增伤", "petDamageAdd", 0.5],
  玉器: ["伤害减免", "hurtReduce", 0.1],
  阵图: ["伤害加成", "hurtAdd", 0.1],
  奇物: ["法术急速", "skillCdReduce", 0.2],
};

/**
 * Rules whose own numbers already rise with the treasure's level, by the `growth` of their attack
 * or by their last number. 叠雷印, 青焰卷 and 雁行阵 also contain growing attacks, but those grow with the
 * level of the spell, so these treasures still get the bonus of their kind.
 */
const GROWING = [Rule.AfterEveryActiveSkill, Rule.AlikePetsGiveAttribute, Rule.UnlikePetsGiveAttribute];

/**
 * Needs an entry in `LEVEL_BONUSES` under exactly the same key as in `KINDS`. Both are plain
 * string records, so a kind without one is only noticed when the module loads: taking the missing
 * tuple apart throws, even for a design that would be returned unchanged.
 */
function withLevelBonus(
  design: SkillDesign,
  [what, attribute, perLevel]: (typeof LEVEL_BONUSES)[string],
): SkillDesign {
  // Only the first element of a rule is its kind; the others are its numbers.
  if (design.rule && GROWING.includes(design.rule[0])) return design;
  // The new `buffs` replace any that the design has, so a treasure that needs a buff of its own
  // must have it merged here. `perLevel` is both the buff's amount and its increase, and also
  // stands in the text: 催雪令 ends with "宝物每级使法术增伤提高0.5%。".
  return {
    ...design,
    says: `${design.says}。宝物每级使${what}提高${perLevel}%。`,
    buffs: [boost(attribute, perLevel, FOREVER, { perLevel })],
  };
}

/** Each skill belongs to one treasure, which has the skill's name, and the skill's rank as its quality. */
export const TREASURE_SKILLS = Object.entries(KINDS).map(([name, designs], kind) => ({
  mainType: kind + 1,
  name,
  skills: designs.map(
    (design, i): Skill => ({
      ...withLevelBonus(design, LEVEL_BONUSES[name]),
      id: 500_011 + 10 * kind + i,
      rank: 3 + i,
    }),
  ),
}));
