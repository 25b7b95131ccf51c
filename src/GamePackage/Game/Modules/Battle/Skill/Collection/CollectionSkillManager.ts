import { type DamageFormula, WHOLE } from "../skillEnums";
import type { SkillRow } from "../skillRows";

/** A skill that is cast with a chance. */
export interface SkillChance {
  chance: number;
  skillId: number;
}

/** A skill with which a blow is answered; a `count` of 0 never runs out. */
export interface HitReaction extends SkillChance {
  count: number;
}

/** Damage on top of a blow. */
export interface ExtraHurt {
  formula: DamageFormula;
  initialDamage: number;
}

/** More damage for as long as the target's share of its hit points is on one side of a threshold. */
interface HpBonus {
  threshold: number;
  bonus: number;
}

/** The key of `hurtUseSkill` for critical hits; all others are kinds of damage. */
export const ON_CRITICAL_HIT = -1;

/**
 * What passive rules have laid down for one fighter. Chances, shares and bonuses are ten-thousandths and times
 * milliseconds, unless it says otherwise.
 */
class CollectionRules {
  // Casts by the clock

  skillBag: { skillId: number; level: number; interval: number; nextTime: number }[] = [];
  updateAddBuffList: { skillId: number; interval: number }[] = [];
  /** Rules that cast one of the equipped skills. */
  timeRandomUseSkill: number[] = [];
  timeRandomUseSkill2 = new Map<number, { candidates: readonly number[]; seconds: number }>();
  /** Cast as each wave begins. */
  useSkillByBatchData: number[] = [];

  // What goes with a cast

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
  /** A factor. */
  ownRoleSkillReduceTimeRatio = 1;
  /** Factors by the rank of the skill that is cast. */
  useQualitySkillReduceLongTimeRationTable = new Map<number, number>();
  /** The reset of all cooldowns at the first wound: -1 none, 0 armed. */
  triggerSubHpResetSkillCDNum = -1;

  // Attributes

  roleAddAttributeData = new Map<number, number>();
  /** For the monsters that go for the fighter; negative lowers. */
  monsterReducedAttribute = new Map<number, number>();

  // The fighter's own blows

  roleAttackTimesAddHurt: (ExtraHurt & { every: number; counter: number })[] = [];
  roleAttackOddsAddHurt: (ExtraHurt & { chance: number })[] = [];
  roleAttackOneAddHurt: ExtraHurt[] = [];
  addAttackTimes = 0;
  /** Active skills, against those at or below the threshold. */
  triggerDataByHurt?: HpBonus = undefined;
  /** All damage, against those at or above the threshold. */
  increaseDamageList: HpBonus[] = [];
  /** By the hero's quality: a normal attack may cast one of the player's skills of a rank. */
  roleAttackOddsUseSkill = new Map<number, { chance: number; rank: number }>();
  /** The pause between two such casts, and when the last one was; both in seconds. */
  roleAttackOddsPause = { seconds: 0, lastTime: 0 };
  /** By the kind of damage that was dealt. */
  hitTagUseSkill = new Map<number, number[]>();
  critAddBuffList: { buffId: number; row: SkillRow; skillTypes: readonly number[] }[] = [];
  stunAddBuffList: { buffId: number; row: SkillRow }[] = [];
  /** After `every` counterattacks; the time is kept under the rule's own id, `key`. */
  hurtBackNumCallSkillList: {
    key: number;
    every: number;
    skillId: number;
    coolDown: number;
    counter: number;
  }[] = [];

  // Blows that the fighter takes

  /** Tried from the last to the first. */
  hurtUseSkill = new Map<number, HitReaction[]>();
  /** By the answering skill; -1 is the normal attack. */
  beHitUseSkill = new Map<number, { coefficient: number; skillId: number; level: number }>();
  /** Reductions by the share of the hit points that a blow would take. */
  hurtParry = new Map<number, number>();
  /** The most that one blow takes, as a big number. */
  hurtLimit?: string = undefined;
  /** In these two the share of the hit points is a fraction of 1. */
  roleReduceHpPerAddBuff: { share: number; buffs: string; coolDown: number; row: SkillRow }[] = [];
  triggerInbornSkillList: { skillId: number; share: number; coolDown: number }[] = [];
  /** The buff for enemies who are worse off than the fighter, and that for those better off. */
  hpChangeUseBuff: readonly number[] = [];

  // Buffs

  buffTimeAddPercent = 0;
  buffTimeTagAdjustPercent?: { percent: number; labels: readonly string[] } = undefined;
  /** By the kind of a buff that the fighter gives. */
  addBuffTriggerDamage = new Map<number, ExtraHurt[]>();
  /** By the kind of a buff that the fighter gains. */
  addBuffTypeUseSkill = new Map<number, number[]>();
  /** By the id of a buff that piles up. */
  totalBuffUseSkill = new Map<number, { stacks: number; skillId: number }>();
  /** By the id of a buff that ends. */
  BuffDelUseSkill = new Map<number, number>();

  // Pets; the maps go by their tags

  oddsTriggerSkillByPetAttack: SkillChance[] = [];
  oddsTriggerSkillByPetAttackHit = new Map<number, SkillChance>();
  oddsTriggerBuffByPetAttackHit = new Map<number, { chance: number; buffId: number }>();
  hitCountsToPetData = new Map<number, { hits: number; heal: number; counter: number }>();
  /** Seconds. */
  petAttackReduceSkillCD = 0;
}

interface Carrier {
  battleUtil: { getRunTimeMs(): number };
}

/** A fighter's passive rules, and what of them has gone off in this fight: that outlasts new rules. */
export class CollectionSkillManager extends CollectionRules {
  /** Milliseconds of battle time by skill. */
  triggerSkillTime = new Map<number, number>();
  /** By skill: how much of what goes off only so often in a fight is used up. */
  private readonly uses = new Map<number, number>();

  constructor(readonly carrier: Carrier) {
    super();
  }

  /** Forgets the rules, not what has gone off. */
  clearAllData() {
    Object.assign(this, new CollectionRules());
    this.triggerDataByHurt = this.hurtLimit = this.buffTimeTagAdjustPercent = undefined;
  }

  updateTriggerSkillTime(skillId: number) {
    this.triggerSkillTime.set(skillId, this.carrier.battleUtil.getRunTimeMs());
  }

  /** 0 for never. */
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

  /** It has never gone off, or more than so many milliseconds ago. */
  isDue(skillId: number, pause: number) {
    const last = this.getTriggerSkillTime(skillId);
    return !last || this.carrier.battleUtil.getRunTimeMs() - last > pause;
  }

  /** It has gone off less than its cooldown ago. */
  isCooling({ skillId, coolDown }: SkillRow) {
    const last = this.getTriggerSkillTime(skillId);
    return last !== 0 && last + coolDown > this.carrier.battleUtil.getRunTimeMs();
  }

  /** A skill's cooldown with what the rules take off it, in the unit in which it is given. */
  getSkillCD(skillId: number, coolDown: number) {
    return coolDown * (1 - (this.reduceSkillCDTable.get(skillId) ?? 0) / WHOLE);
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

  /**
   * Tries the answers under a key from the last to the first and yields the skills whose draw succeeds. Each try uses
   * up one of an answer's count; who stops early leaves the others untried.
   */
  *answers(key: number, draw: (answer: SkillChance) => unknown): Generator<number> {
    const list = this.hurtUseSkill.get(key) ?? [];
    for (const answer of list.toReversed()) {
      if (!list.includes(answer)) continue;
      const succeeds = draw(answer);
      if (answer.count > 0) {
        this.countUse(answer.skillId);
        if (--answer.count === 0) list.splice(list.indexOf(answer), 1);
      }
      if (succeeds) yield answer.skillId;
    }
  }
}
