/*
 * Keeps a fighter's base attribute values and adds the bonuses from buffs and passive rules when a
 * value is read. Nothing is written back, so a bonus disappears from the results as soon as the
 * buff bag has combined its sums without it. Calls about buffs go on to the bag, which owns the
 * list of buffs, the shields and the timers and acts on the same carrier. The damage fields wrap
 * the pipelines, which take the fighters from their arguments and not from the carrier.
 */
import { FightAttrType as Attr } from "#game";
import type { FightType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BattleConfigUtil } from "../Skill/BattleConfigUtil";
import { type BuffTriggerType, type BuffType, HUNDRED_PERCENT, SkillTrigger } from "../Skill/skillEnums";
import { type BuffRow, parseList, type SkillRow } from "../Skill/skillRows";
import { battleLog, entityName } from "../Tools/battleLog";
import { decimal } from "../Tools/bigNumberArithmetic";
import { ActiveBuffs } from "./ActiveBuffs";
import type { BuffExtra } from "./Buff";
import { type Damage, petTagBonus, pipelines, shareOfFullHp, shareOfHpLeft } from "./damage";
import type { DamageInput, DamageOptions } from "./damageSteps";

/** A number, or its decimal text, of any length. */
export type AttrValue = string | number | undefined;

type Pipeline = (
  fightType: FightType,
  attacker: Entity,
  target: Entity | undefined,
  skill: SkillRow | undefined,
  level: number,
  options?: DamageOptions,
  mayDraw?: boolean,
) => Damage;

/**
 * Turns positional arguments into the single object that the pipelines expect. They read `options`
 * without checking it, hence the empty default.
 */
const pipeline =
  (run: (input: DamageInput) => Damage): Pipeline =>
  (fightType, attacker, target, skill, level, options = {}, mayDraw = true) =>
    run({ fightType, attacker, target, skill, level, options, mayDraw });

/** A fighter's attributes, buffs and damage calculation. */
export class AttributeManager {
  readonly buffBag: ActiveBuffs;
  /**
   * Indexed by the attribute. One that was never set reads as undefined, which `stored` counts as
   * 0.
   */
  private readonly attrObject: AttrValue[] = [];

  constructor(readonly carrier: Entity) {
    this.buffBag = new ActiveBuffs(carrier);
  }

  /**
   * The value must not include bonuses from buffs, since `getAttr` adds them at each read and they
   * would count twice.
   */
  setAttr(attribute: Attr, value: AttrValue) {
    this.attrObject[attribute] = value;
  }

  getOriginaltAttr(attribute: Attr) {
    return this.attrObject[attribute];
  }

  /**
   * As of the bag's last `evaluate`, not calculated at the time of the call.
   */
  getBuffAttr(attribute: Attr) {
    return this.buffBag.sums.attributes.get(attribute) ?? 0;
  }

  /** With the bonuses from buffs and passive rules that count for this attribute. */
  getAttr(attribute: Attr): AttrValue {
    switch (attribute) {
      // The fighter's own percentage and that of the buffs are multiplied, not added. A speed of
      // 200 with 1000 of its own and 5000 from buffs gives 200 * 1.1 * 1.5 = 330.
      case Attr.attackSpeed:
        return this.hastened(
          (this.stored(attribute) * (HUNDRED_PERCENT + this.stored(Attr.attackSpeedPercent))) /
            HUNDRED_PERCENT,
        );
      // The fighter's own percentage isn't applied to this one, just the buffs' share.
      case Attr.finalAttackSpeed:
        return this.hastened(this.stored(attribute));
      case Attr.moveSpeed: {
        // Here both percentages are added first. A speed of 150 with 1000 of its own and -3000
        // from buffs gives a pace of 8000, so 120. A sum below -100% stops the fighter instead of
        // turning it round.
        const pace =
          HUNDRED_PERCENT + this.stored(Attr.moveSpeedPercent) + this.getBuffAttr(Attr.moveSpeedPercent);
        return decimal(Math.ceil((this.stored(attribute) * Math.max(0, pace)) / HUNDRED_PERCENT));
      }
      // Returned as stored. A buff's bonus on these can still be read with `getBuffAttr`.
      case Attr.attackPercent:
      case Attr.attackAddHurt:
      case Attr.normalDamageAdd:
        return this.attrObject[attribute];
      default: {
        const byRules = this.carrier.collectionSkillManager.getRoleAttributeAddition(attribute);
        const byBuffs = this.getBuffAttr(attribute);
        // Without a bonus the stored value is returned untouched, so long decimal text keeps all
        // its digits and undefined stays undefined. Adding a bonus goes through a floating-point
        // number.
        return byRules || byBuffs
          ? decimal(this.stored(attribute) + byRules + byBuffs)
          : this.attrObject[attribute];
      }
    }
  }

  private stored(attribute: Attr) {
    return Number(this.attrObject[attribute] ?? 0);
  }

  private hastened(speed: number) {
    return decimal((speed * (HUNDRED_PERCENT + this.getBuffAttr(Attr.attackSpeedPercent))) / HUNDRED_PERCENT);
  }

  /** What a skill adds while its damage is calculated. */
  getTemporaryAttr(attribute: Attr, skill?: SkillRow) {
    return skill ? this.getSkillAttr(skill, attribute) : 0;
  }

  /**
   * The trigger's numbers are the attribute and its bonus, so one skill raises a single attribute
   * here.
   */
  getSkillAttr(skill: SkillRow, attribute: Attr) {
    if (!skill.triggerId) return 0;
    const [raised, bonus = 0] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.TemporaryAttr);
    return raised === attribute ? bonus : 0;
  }

  /**
   * The first tag with a bonus wins, and bonuses of several tags aren't added up. If the tags are
   * 3 and 5 with 500 and 800, the result is 500.
   */
  getBuffPetExclusiveAttr(attribute: Attr, tags: readonly number[]) {
    for (const tag of tags) {
      const bonus = this.buffBag.sums.petAttributes.get(tag)?.get(attribute);
      if (bonus) return bonus;
    }
    return 0;
  }

  /** @published */
  getEntityName(id: number) {
    return entityName(id);
  }

  /** @published */
  bLog(...parts: unknown[]) {
    battleLog(this.carrier, ...parts);
  }

  // Buffs

  updateBuffAttr() {
    this.buffBag.evaluate();
  }

  /**
   * The first parameter is ignored: the buff goes to the carrier of this manager.
   */
  addBuff(
    _holder: Entity,
    id: number,
    row: BuffRow,
    level: number,
    origin: BuffTriggerType,
    extra?: BuffExtra,
  ) {
    this.buffBag.add(id, row, level, origin, extra);
  }

  removeBuff(id: number) {
    this.buffBag.remove(id);
  }

  /**
   * Each buff ends in the regular way, so skills that react to its end are still cast. A buff that
   * such a skill adds meanwhile stays.
   */
  removeAllBuff() {
    this.buffBag.removeWhere(() => true);
  }

  /** @published */
  removeBuffByBuffType(kind: BuffType) {
    this.buffBag.removeWhere(({ data }) => data.buffType === kind);
  }

  /**
   * Compared as text, so the number 7 and "7" find the same buffs.
   */
  removeBuffByBuffLabel(label: string | number) {
    this.buffBag.removeWhere(({ data }) => parseList(data.buffLabel).map(String).includes(String(label)));
  }

  removeBuffByTriggerType(origin: BuffTriggerType) {
    this.buffBag.removeWhere(({ triggerType }) => triggerType === origin);
    // Combines the effects even if no buff matched, as buffs shared by the side may have changed
    // too.
    this.updateBuffAttr();
  }

  onUpdateBuff(dt: number) {
    this.buffBag.update(dt);
  }

  getShield() {
    return this.buffBag.shield;
  }

  /**
   * Returns what the shields didn't absorb, which the caller still has to deal.
   */
  subShield(damage: string) {
    return this.buffBag.absorb(damage);
  }

  executeBuff() {
    this.buffBag.cutCooldownsAfterWave();
  }

  executeBuffType12() {
    this.buffBag.healAfterCounter();
  }

  /** @published */
  executeBuffType13(attacker: Entity, target?: Entity) {
    return shareOfFullHp(attacker, target);
  }

  executeBuffType14(_attacker: Entity, damage: string | number) {
    return this.buffBag.stunHarm(damage);
  }

  /** @published */
  executeBuffType15() {
    this.buffBag.spendCooldownCuts();
  }

  /**
   * Asking has an effect: an attempt is counted, and a buff that reaches its number of attempts
   * ends.
   */
  executeBuffType16(target: Entity) {
    return this.buffBag.crushes(target);
  }

  executeBuffType17() {
    this.buffBag.tryLastResort();
  }

  /** @published */
  executeBuffType20(attacker: Entity, target?: Entity) {
    return shareOfHpLeft(attacker, target);
  }

  // Damage

  readonly ordinaryDamageValue = pipeline(pipelines.ordinary);
  /**
   * None of these fields uses the carrier, so the attacker has to be passed even if it is the
   * carrier.
   */
  readonly useSkillDamageValue = pipeline(pipelines.cast);
  readonly fixedSkillDamageValue = pipeline(pipelines.fixed);
  readonly PeltDamageValue = pipeline(pipelines.combo);
  readonly beaBackDamageValue = pipeline(pipelines.counter);
  readonly ordinaryDamageValueByPet = pipeline(pipelines.pet);
  readonly spargingDamageValue = pipeline(pipelines.splash);

  /** @published */
  getSkillDamageRatio(attacker: Entity, skill: SkillRow) {
    return petTagBonus(attacker, skill);
  }
}
