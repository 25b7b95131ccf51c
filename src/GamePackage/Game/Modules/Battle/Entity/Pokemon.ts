/*
 * Gives a summoned creature its summoner's attributes and damage. The attributes are copied at
 * each skill use as long as the owner lives. Damage is worked out with the owner itself as the
 * attacker, and the creature's copies take over once the owner is no longer valid.
 */
import { Face, FightAttrType } from "#game";
import type { DamageType } from "../Const/enums";
import type { AttrValue } from "../Manager/AttributeManager";
import type { EffectRow, SkillRow } from "../Skill/skillRows";
import { ATTRIBUTES } from "../Tools/bigNumberArithmetic";
import { Entity } from "./Entity";

/**
 * A creature keeps its own walking and attack speed, so updateAttr() must not overwrite them.
 */
const INHERITED = ATTRIBUTES.map(([, attribute]) => attribute).filter(
  (attribute) => attribute !== FightAttrType.moveSpeed && attribute !== FightAttrType.finalAttackSpeed,
);

/** A creature summoned by a skill for a limited time. Its hits deal the damage that the summoner would deal. */
export class Pokemon extends Entity {
  override isHaveHpObj = false;
  override isHasFace = false;
  ownerObj?: Entity = undefined;
  /** Seconds. */
  survivalTime = 1;
  skillLv = 1;
  /** Of the summoning skill. Its explosion is shown where the creature disappears. */
  effectConfig?: EffectRow = undefined;

  override get master(): Entity {
    // Follows the chain of owners up to the first fighter without one, so a creature summoned by a
    // creature leads to the original summoner.
    return this.ownerObj?.master ?? this;
  }

  override initFace() {
    this.skinObj?.setSkin(Face.calm);
  }

  updateAttr(given?: ReadonlyMap<FightAttrType, AttrValue>) {
    const { ownerObj } = this;
    // With a dead owner the values copied last stay in force.
    if (!given && !ownerObj?.isAlive) return;
    for (const attribute of INHERITED) {
      const value = given ? given.get(attribute) : ownerObj?.getAttr(attribute);
      if (value) this.setAttr(attribute, value);
    }
  }

  override onUseSkill() {
    // Comes first, so that the skill starts with the owner's present attributes.
    this.updateAttr();
    super.onUseSkill();
  }

  override calculateDamageValue(_type: DamageType, target: Entity | undefined, skill: SkillRow) {
    const attacker: Entity = this.ownerObj?.isValid ? this.ownerObj : this;
    return this.attributeManager.useSkillDamageValue(
      this.battleUtil.fightType,
      attacker,
      target,
      skill,
      this.skillLv,
    );
  }

  override onDead() {
    const { boomEffect, boomEffectName, castEffect } = this.effectConfig ?? {};
    const name = boomEffectName || castEffect;
    if (this.activeInHierarchy && boomEffect && name) {
      const puff = this.battleUtil.playOnce(name, boomEffect);
      puff.position = this.position;
      puff.order = this.order;
    }
    // Comes after the explosion, which still needs the creature's position and order.
    super.onDead();
  }

  override onClear() {
    const { battleUtil } = this;
    // Builds a new array, so a loop that is running over the old list isn't disturbed.
    battleUtil.pokemonList = battleUtil.pokemonList.filter((other) => other !== this);
    super.onClear();
  }
}
