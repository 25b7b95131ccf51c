import { type DamageFormula, HUNDRED_PERCENT } from "../skillEnums";
import type { SkillRow } from "../skillRows";

export interface SkillChance {
  chance: number;
  skillId: number;
}

/** `count`: random draws that are left, successful or not; 0 means no limit. */
export interface HitReaction extends SkillChance {
  count: number;
}

/** `initialDamage`: share of the attack, in ten-thousandths. */
export interface ExtraHurt {
  formula: DamageFormula;
  initialDamage: number;
}

/** Extra damage while the target's share of hit points is on one side of the threshold. */
interface HpBonus {
  threshold: number;
  bonus: number;
}

/** Key of `hurtUseSkill`. The skill table contains it, too. */
export const ON_CRITICAL_HIT = -1;

/**
 * Effects of a fighter's passive rules (skills with a `trigger`). Chances, shares and bonuses are ten-thousandths, and
 * times milliseconds, unless stated otherwise.
 */
class CollectionRules {
  // Skills cast repeatedly

  skillBag: { skillId: number; level: number; interval: number; nextTime: number }[] = [];
  updateAddBuffList: { skillId: number; interval: number }[] = [];
  /** Ids of the rules that cast a random equipped skill. */
  timeRandomUseSkill: number[] = [];
  timeRandomUseSkill2 = new Map<number, { candidates: readonly number[]; seconds: number }>();
  /** When a wave or a duel begins. */
  useSkillByBatchData: number[] = [];

  // When a skill is cast

  replaceSkillBag = new Map<number, number>();
  continuousSkillBag = new Map<number, SkillChance[]>();
  useSkillNextSkill: { skillId: number; level: number }[] = [];
  roleAttackRatioUseSkill: (SkillChance & { damageTypes: readonly number[] })[] = [];
  roleAttackTimesUseSkill: {
    every: number;
    skillId: number;
    damageTypes: readonly number[];
    counter: number;
  }[] = [];

  // Cooldowns

  reduceSkillCDTable = new Map<number, number>();
  /** Factor for the cooldowns of the hero's automatic skills. */
  ownRoleSkillReduceTimeRatio = 1;
  /**
   * By rank of the cast skill: factor for the whole cooldown of the equipped skill of another rank that has longest to
   * wait.
   */
  useQualitySkillReduceLongTimeRationTable = new Map<number, number>();
  /** 0 if the first damage resets the cooldowns of the party's skill buttons. */
  triggerSubHpResetSkillCDNum = -1;

  // Attributes

  roleAddAttributeData = new Map<number, number>();
  /** Of the monsters that attack the fighter; negative values weaken them. */
  monsterReducedAttribute = new Map<number, number>();

  // The fighter's own hits

  roleAttackTimesAddHurt: (ExtraHurt & { every: number; counter: number })[] = [];
  roleAttackOddsAddHurt: (ExtraHurt & { chance: number })[] = [];
  roleAttackOneAddHurt: ExtraHurt[] = [];
  addAttackTimes = 0;
  /** For active skills, at or below the threshold. */
  triggerDataByHurt?: HpBonus = undefined;
  /** For all attacks and skills except splashes, at or above the threshold. */
  increaseDamageList: HpBonus[] = [];
  /** By hero quality: the chance that a normal attack also casts a random skill of this `rank` that the player owns. */
  roleAttackOddsUseSkill = new Map<number, { chance: number; rank: number }>();
  /** Between two such casts. Both are in seconds. */
  roleAttackOddsPause = { seconds: 0, lastTime: 0 };
  /** By the kind of damage. */
  hitTagUseSkill = new Map<number, number[]>();
  critAddBuffList: { buffId: number; row: SkillRow; skillTypes: readonly number[] }[] = [];
  stunAddBuffList: { buffId: number; row: SkillRow }[] = [];
  /** Cast after counter-attacks. `every`: 2 means after every third one. `key`: the rule's id. */
  hurtBackNumCallSkillList: {
    key: number;
    every: number;
    skillId: number;
    coolDown: number;
    counter: number;
  }[] = [];

  // Hits that the fighter takes

  /** By the kind of damage, or `ON_CRITICAL_HIT`. */
  hurtUseSkill = new Map<number, HitReaction[]>();
  /** After every hit. The key -1 is the normal attack. `coefficient`: share of the usual damage. */
  beHitUseSkill = new Map<number, { coefficient: number; skillId: number; level: number }>();
  /** By how much hits are weakened. Key: the minimum share of the fighter's full hit points that they take. */
  hurtParry = new Map<number, number>();
  /** For a single hit other than a splash; a big number. */
  hurtLimit?: string = undefined;
  /** This and the next list apply at few hit points: at most `share` of all, a fraction from 0 to 1. */
  roleReduceHpPerAddBuff: { share: number; buffs: string; coolDown: number; row: SkillRow }[] = [];
  triggerInbornSkillList: { skillId: number; share: number; coolDown: number }[] = [];
  /**
   * Ids of two buffs for enemies: the first for those with a smaller share of hit points than the fighter, the second
   * for those with a larger one.
   */
  hpChangeUseBuff: readonly number[] = [];

  // Buffs

  buffTimeAddPercent = 0;
  buffTimeTagAdjustPercent?: { percent: number; labels: readonly string[] } = undefined;
  /** When the fighter gives a buff, by the kind of buff. */
  addBuffTriggerDamage = new Map<number, ExtraHurt[]>();
  /** Cast when the fighter gets a buff, by the kind of buff. */
  addBuffTypeUseSkill = new Map<number, number[]>();
  /** Cast whenever a buff is added and then has at least `stacks` stacks, by the buff's id. */
  totalBuffUseSkill = new Map<number, { stacks: number; skillId: number }>();
  /** Cast when a buff ends, by the buff's id. */
  BuffDelUseSkill = new Map<number, number>();

  // Pets. The maps are keyed by the pet's tag.

  oddsTriggerSkillByPetAttack: SkillChance[] = [];
  oddsTriggerSkillByPetAttackHit = new Map<number, SkillChance>();
  oddsTriggerBuffByPetAttackHit = new Map<number, { chance: number; buffId: number }>();
  hitCountsToPetData = new Map<number, { hits: number; heal: number; counter: number }>();
  /** Seconds by which a pet's hit shortens one of the hero's running cooldowns. */
  petAttackReduceSkillCD = 0;
}

interface Carrier {
  battleUtil: { getRunTimeMs(): number };
}

/** A fighter's passive rules, and what they have triggered in this fight. */
export class CollectionSkillManager extends CollectionRules {
  /** By the id of a skill or rule: when it was last triggered, in milliseconds of battle time. */
  triggerSkillTime = new Map<number, number>();
  /**
   * By skill, since the last `clearAllTriggerSkillTime`: how often the normal attack was made, or a reaction with a
   * limit was tried.
   */
  private readonly uses = new Map<number, number>();

  constructor(readonly carrier: Carrier) {
    super();
  }

  /** Keeps `triggerSkillTime` and `uses`. */
  clearAllData() {
    Object.assign(this, new CollectionRules());
    this.triggerDataByHurt = this.hurtLimit = this.buffTimeTagAdjustPercent = undefined;
  }

  updateTriggerSkillTime(skillId: number) {
    this.triggerSkillTime.set(skillId, this.carrier.battleUtil.getRunTimeMs());
  }

  getTriggerSkillTime(skillId: number) {
    return this.triggerSkillTime.get(skillId) ?? 0;
  }

  deleteTriggerSkillTime(skillId: number) {
    this.triggerSkillTime.delete(skillId);
  }

  clearAllTriggerSkillTime() {
    this.triggerSkillTime = new Map();
    this.uses.clear();
  }

  usesOf(skillId: number) {
    return this.uses.get(skillId) ?? 0;
  }

  countUse(skillId: number) {
    this.uses.set(skillId, this.usesOf(skillId) + 1);
  }

  isDue(skillId: number, pause: number) {
    const last = this.getTriggerSkillTime(skillId);
    return !last || this.carrier.battleUtil.getRunTimeMs() - last > pause;
  }

  /** For a skill that a passive rule has cast. */
  isCooling({ skillId, coolDown }: SkillRow) {
    const last = this.getTriggerSkillTime(skillId);
    return last !== 0 && last + coolDown > this.carrier.battleUtil.getRunTimeMs();
  }

  getSkillCD(skillId: number, coolDown: number) {
    return coolDown * (1 - (this.reduceSkillCDTable.get(skillId) ?? 0) / HUNDRED_PERCENT);
  }

  addRoleAttributeAddition(attribute: number, value: number) {
    this.roleAddAttributeData.set(attribute, this.getRoleAttributeAddition(attribute) + value);
  }

  getRoleAttributeAddition(attribute: number) {
    return this.roleAddAttributeData.get(attribute) ?? 0;
  }

  addMonsterReducedAttribute(attribute: number, value: number) {
    this.monsterReducedAttribute.set(attribute, (this.monsterReducedAttribute.get(attribute) ?? 0) + value);
  }

  /** If the caller stops early, no draws are made for the remaining ones. */
  *drawReactions(key: number, draw: (reaction: SkillChance) => unknown): Generator<number> {
    const list = this.hurtUseSkill.get(key) ?? [];
    for (const reaction of list.toReversed()) {
      if (!list.includes(reaction)) continue;
      const succeeds = draw(reaction);
      if (reaction.count > 0) {
        this.countUse(reaction.skillId);
        if (--reaction.count === 0) list.splice(list.indexOf(reaction), 1);
      }
      if (succeeds) yield reaction.skillId;
    }
  }
}
