/*
 * Lets a pet fight with its hero's numbers. The attack and damage bonus are stored on the pet,
 * taken from the local player or from a battle report, while getAttr() mixes in the hero's current
 * attributes at each read, so a change to the hero counts at once. The pet needs its `petConfig`
 * before its attributes are set. Until follow() has linked it to a hero, it has just its own
 * values.
 */
import { FightAttrType as Attr, Face } from "#game";
import { type DamageType, EntityType } from "../Const/enums";
import type { PetRow } from "../Const/fightRowTypes";
import type { ReportSide, Slotted } from "../Const/playerFightData";
import type { AttrValue } from "../Manager/AttributeManager";
import type { CollectionSkillUtil } from "../Skill/Collection/CollectionSkillUtil";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";
import { type SkillRow, skillRow } from "../Skill/skillRows";
import { decimal, raised } from "../Tools/bigNumberArithmetic";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { Entity } from "./Entity";

/** Follows a hero and attacks with a share of the hero's strength. Can't be hit. */
export class Pet extends Entity {
  override entityType = EntityType.Pet;
  override isHaveHpObj = false;
  declare petConfig: PetRow;
  declare collectionSkillUtil: CollectionSkillUtil;
  followDistance = 0;

  follow(hero: Entity) {
    this.followTargetObj = hero;
    // Signed: a pet born at x = 100 with a hero born at 160 gets -60. Both birth points must be
    // set before this call.
    this.followDistance = this.bornPoint.x - hero.bornPoint.x;
  }

  override initFace() {
    this.skinObj?.setSkin(Face.calm);
  }

  /**
   * A squad skill without a trigger is cast by the pet itself. One with a trigger becomes a
   * passive rule of the hero instead.
   */
  setPassiveSkills() {
    const skill = skillRow(Number(this.petConfig.squadSkill));
    if (skill && !skill.trigger) this.cast(skill.skillId);
    else this.applySquadRule();
  }

  applySquadRule() {
    const skill = skillRow(Number(this.petConfig.squadSkill));
    if (skill?.trigger && this.followTargetObj)
      this.collectionSkillUtil.apply(this.followTargetObj, skill, 1);
  }

  updateAttribute() {
    this.setAttributes(
      LocalPlayer.attribute(Attr.finalAttack),
      LocalPlayer.attribute(Attr.hurtAdd),
      LocalPlayer.petLevel(this.entityId),
    );
  }

  updateReportAttribute(attrs: ReportSide["attrs"], { level }: Slotted) {
    // A report without a final attack falls back to the basic attack.
    this.setAttributes(
      (attrs[Attr.finalAttack] ?? attrs[Attr.attack])?.value,
      attrs[Attr.hurtAdd]?.value,
      level,
    );
  }

  private setAttributes(attack: AttrValue, hurtAdd: AttrValue, level: number) {
    this.level = level;
    // Stored in hundredths: an `attSpeed` of 1.5 becomes 150.
    this.setAttr(Attr.finalAttackSpeed, 100 * this.petConfig.attSpeed);
    this.setAttr(Attr.finalAttack, attack);
    this.setAttr(Attr.hurtAdd, hurtAdd);
  }

  override getAttr(attribute: Attr, fallback?: string) {
    const own = super.getAttr(attribute, fallback);
    const hero = this.followTargetObj;
    if (!hero) return own;
    switch (attribute) {
      case Attr.finalAttackSpeed: {
        const haste = HUNDRED_PERCENT + this.petBonusOf(hero, Attr.petSpeedPercent);
        // The hero's flat bonus is added before the percentage applies: 150 + 50, with a haste of
        // one and a half times HUNDRED_PERCENT, gives 300.
        return decimal(((Number(own) + hero.attr(Attr.petAttackSpeed)) * haste) / HUNDRED_PERCENT);
      }
      case Attr.crit:
      case Attr.critDamage:
      case Attr.skillCoefficient:
        // The pet's own value is ignored here, and so is `fallback`.
        return hero.getAttr(attribute);
      case Attr.petDamageAdd:
      case Attr.petSpeedPercent:
      case Attr.petAttackPercent:
        return decimal(this.petBonusOf(hero, attribute));
      case Attr.finalAttack:
        return raised(own, Math.floor(hero.attr(Attr.petAttackPercent)));
      default:
        return own;
    }
  }

  private petBonusOf(hero: Entity, attribute: Attr) {
    return (
      hero.attr(attribute) + hero.attributeManager.getBuffPetExclusiveAttr(attribute, this.petConfig.tag)
    );
  }

  override calculateDamageValue(
    _type: DamageType,
    target: Entity | undefined,
    skill: SkillRow,
    level: number,
  ) {
    // The damage type plays no part: a pet uses the same formula for every kind of hit.
    return this.attributeManager.ordinaryDamageValueByPet(
      this.battleUtil.fightType,
      this,
      target,
      skill,
      level,
    );
  }

  override onClear() {
    this.figure.fade();
    super.onClear();
  }
}
