/*
 * Turns a cast into animations, buffs and hits. `playSkill` settles which skill and effect rows
 * apply, `playHitTypeSkill` chooses the target and plays the animations, and `executeHitType`
 * creates one object that makes the hits: an effect, a volley or a single projectile. Target, hit
 * point and shown animations are determined once and handed down, so that the whole cast agrees on
 * them. The animations belong to one instance, but the projectile pool is static and shared by all
 * instances.
 */
import type { Point } from "#engine";
import { AppearanceType, DynamicConfigData, describeSkill } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleRecordMarkType, BattleSoundType, DamageType, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { DamageContext } from "../Entity/takeDamage";
import type { BattleUtil } from "../Tools/BattleUtil";
import { FormulaUtil } from "../Tools/FormulaUtil";
import {
  type AnchoredPoint,
  chooseTarget,
  getStartPos,
  getTargetHitPoint,
  hasLife,
  isOnField,
  plus,
} from "./aiming";
import { BuffUtil } from "./BuffUtil";
import { BulletConfigure } from "./Bullets/BulletConfigure";
import { type BulletSkill, nextAnimationSuffix } from "./Bullets/BulletSkill";
import { CannonsSkill } from "./CannonsSkill";
import { EffectSkill } from "./EffectSkill";
import { EgoSkill } from "./EgoSkill";
import { afterCast, castFollowUps } from "./followUps";
import { type PlayedEffect, SkillEffects } from "./SkillEffects";
import type { Launch } from "./SkillEntity";
import { SummonSkill } from "./SummonSkill";
import {
  BuffMoment,
  BuffTriggerType,
  BulletBegin,
  BulletType,
  SkillTargetType,
  SkillType,
} from "./skillEnums";
import { type EffectRow, effectRows, type SkillRow, skillRow } from "./skillRows";

const { HitType } = BattleConfigure;

interface Cast {
  damageType: DamageType;
  caster: Entity;
  skill: SkillRow;
  level: number;
  extras?: DamageContext;
}

/** `row`: of the projectile or hit effect. `start`: position of the animation from which it starts. */
interface HitOrigin {
  row: EffectRow;
  start?: AnchoredPoint;
}

/**
 * Carries out the skill casts of one battle: plays their animations, and creates the projectiles and effects that hit.
 */
export class SkillUtil {
  /** Of single straight projectiles. */
  static readonly bulletPool = new Map<BulletType, BulletSkill[]>([[BulletType.Straight, []]]);

  readonly effects: SkillEffects;

  constructor(readonly battleUtil: BattleUtil) {
    this.effects = new SkillEffects(battleUtil);
  }

  /** With its values after `level` upgrades. @published */
  static getSkillDesc(skill: SkillRow, level: number) {
    return describeSkill(skill, level + 1);
  }

  playSkill(
    damageType: DamageType,
    caster: Entity,
    requestedSkill: SkillRow,
    level: number,
    extras?: DamageContext,
    withFollowUps = true,
  ) {
    if (!caster.isValid || !caster.skinObj) return;
    const replacement = caster.collectionSkillManager.replaceSkillBag.get(requestedSkill.skillId);
    // If the replacement has no row, the requested skill is cast. Everything below, including the
    // follow-ups, uses the result.
    const skill = (replacement && skillRow(replacement)) || requestedSkill;
    if (caster.entityType === EntityType.Hero && typeof skill.speakType === "number")
      this.battleUtil.eventUtil.emit(
        "HeroUseSkill",
        caster.campType,
        caster.entityOrder,
        caster.entityId,
        skill.skillId,
      );
    if (skill.addBuffTime === BuffMoment.Cast) this.addBuffToTagger(caster, skill, level);
    const rows = effectRows(outfitEffectOf(caster, skill) ?? skill.skillEffect);
    // Without effect rows nothing will hit, so a buff meant for after the hits has to be given
    // here.
    if (rows.length > 0) this.playHitTypeSkill({ damageType, caster, skill, level, extras }, rows);
    else if (skill.addBuffTime === BuffMoment.AfterHits) this.addBuffToTagger(caster, skill, level);
    if (withFollowUps) castFollowUps(damageType, caster, skill, level);
    afterCast(caster, skill);
  }

  /** For skills that were triggered, for example by a hit or a passive rule. */
  playSkillEx(...cast: Parameters<SkillUtil["playSkill"]>) {
    const [, { collectionSkillManager: rules }, skill] = cast;
    if (skill.activeSkill === 0) {
      // The cooldown is checked and renewed for the requested skill, before `playSkill` may
      // replace it.
      if (rules.isCooling(skill)) return;
      rules.updateTriggerSkillTime(skill.skillId);
    }
    this.playSkill(...cast);
  }

  /** For buffs that don't depend on a hit. */
  addBuffToTagger(caster: Entity, skill: SkillRow, level: number) {
    // The caster's current target, which may differ from the one that `chooseTarget` picks for the
    // hits.
    const receiver = skill.skillTarget === 1 ? caster : caster.targetObj;
    BuffUtil.playBuff(caster, skill, receiver, skill.addBuff, level, BuffTriggerType.Skill);
  }

  onEffectObjUpdate(dt: number) {
    this.effects.update(dt);
  }

  clearAllEffect() {
    this.effects.clear();
  }

  private playHitTypeSkill(cast: Cast, rows: readonly EffectRow[]) {
    const { caster, skill } = cast;
    this.battleUtil.playBattleAudio(BattleSoundType.CastSound, skill);
    const target = chooseTarget(caster, skill);
    // A boss skill without a boss ends here, after its sound. Other skills go on without a target
    // and can still show the caster's animations.
    if (!target && skill.skillTargetType === SkillTargetType.Boss) return;
    // Called once per cast, since it may draw from the battle's random numbers: a further call
    // could give another point and would shift the later draws.
    const hitPoint = getTargetHitPoint(target, skill, rows);
    // The order matters: the first entry becomes the `origin` of the cast and may be where the
    // projectile starts. Within a row, the caster's animation comes before the target's.
    const shown: PlayedEffect[] = [];
    for (const row of rows) {
      const own = row.castEffectName && this.effects.atCaster(caster, skill, row);
      if (own) shown.push(own);
      const aimed =
        row.targetEffectName &&
        target &&
        this.effects.atTarget(caster.campType, target, skill, row, hitPoint);
      if (aimed) shown.push(aimed);
    }
    if (rows.every(({ bulletBegin }) => !bulletBegin)) {
      const spot = skill.hitType === HitType.FullScreen ? this.battleUtil.centerPoint : hitPoint;
      return this.executeHitType(cast, target, { row: rows[0] }, spot, shown);
    }
    // Undefined if no row has a usable start; then the cast only shows its animations.
    const hitOrigin = hitOriginOf(rows, target, shown[0]?.spot);
    if (hitOrigin) this.executeHitType(cast, target, hitOrigin, hitPoint, shown);
  }

  /** Creates what makes the hits. */
  private executeHitType(
    cast: Cast,
    target: Entity | undefined,
    { row, start }: HitOrigin,
    hitPoint: Point,
    shown: readonly PlayedEffect[],
  ) {
    const { battleUtil } = this;
    const { damageType, caster, skill, level, extras = {} } = cast;
    if (!isOnField(caster) || !caster.skinObj) return;
    const { x, y } = battleUtil.centerPoint;
    const aim = isOnField(target) ? plus(target, hitPoint) : hitPoint;
    // `Object.assign` writes into `extras` itself, so all hits of the cast share one context, also
    // with the caller that passed it in.
    const launch: Launch = {
      battleUtil,
      damageType,
      skillLv: level,
      startPos: getStartPos(caster, target, hitPoint, row, start),
      endPos: skill.hitType === HitType.FullScreen ? { x, y } : aim,
      hitPoint,
      startTarget: start,
      origin: shown[0]?.spot,
      skillEffectObjList: shown.flatMap(({ spine }) => spine ?? []),
      extraArgs: Object.assign(extras, { entityId: caster.master.entityId, attacker: caster }),
    };
    if (!row.bullet) {
      const Kind =
        skill.hitType === HitType.Conjure
          ? SummonSkill
          : skill.hitType === HitType.Ego
            ? EgoSkill
            : EffectSkill;
      return new Kind().launch(launch, caster, target, skill, row);
    }
    const Bullet = BulletConfigure.get(row.bulletType);
    if (!Bullet) return;
    if (skill.hitNum <= 1) return this.shoot(Bullet, launch, cast, target, row);
    const volley = new CannonsSkill(Bullet);
    volley.launch(launch, caster, target, skill, row);
    if (damageType !== DamageType.Sparging) return;
    const key = { target: caster, type: BattleRecordMarkType.effect_1, skillId: skill.skillId };
    // With a `hitNum` of 5, the draw gets 4, and 1 is added to its result. It is set after
    // `launch`, which therefore runs without this number.
    volley.hitNum = FormulaUtil.getRandomNum(skill.hitNum - 1, key) + 1;
  }

  private shoot(
    Bullet: new () => BulletSkill,
    launch: Launch,
    { damageType, caster, skill, level }: Cast,
    target: Entity | undefined,
    row: EffectRow,
  ) {
    // A target that is dead or gone is replaced by the caster's dummy, if that is on the field.
    // Without a dummy, a dead target is still shot at as long as it is on the field.
    const dummy = !hasLife(target) && isOnField(caster.dummyObj) ? caster.dummyObj : undefined;
    if (!dummy && !isOnField(target)) return;
    // Calculated against the real target, even when the projectile flies to the dummy.
    const damage = caster.calculateDamageValue(damageType, target, skill, level, launch.extraArgs);
    // Only straight projectiles have a pool. For other types this is undefined, so `onClear`
    // destroys them instead of keeping them.
    const pool = SkillUtil.bulletPool.get(row.bulletType);
    const bullet = pool?.pop() ?? new Bullet();
    bullet.bulletPool = pool;
    bullet.bulletTag = nextAnimationSuffix(caster, row);
    if (dummy) launch.endPos = dummy.position;
    launch.damageList = [damage];
    bullet.launch(launch, caster, dummy ?? target, skill, row);
  }
}

/**
 * Only a hero's normal attack changes with the outfit, fashion before weapon. Undefined leaves the
 * skill's own effect in use.
 */
function outfitEffectOf({ entityType, appearance, careerId }: Entity, { skillType }: SkillRow) {
  if (entityType !== EntityType.Hero || skillType !== SkillType.NormalAttack) return undefined;
  const effectOf = (type: AppearanceType): number | undefined =>
    DynamicConfigData.t_AppearanceEffect[appearance[type]?.useId ?? 0]?.effectId[careerId];
  return effectOf(AppearanceType.Fashion) ?? effectOf(AppearanceType.Weapon);
}

/**
 * The first row with a usable `bulletBegin` wins. A `CastEffect` row without a caster animation is
 * passed over.
 */
function hitOriginOf(
  rows: readonly EffectRow[],
  target: Entity | undefined,
  firstEffect: AnchoredPoint | undefined,
): HitOrigin | undefined {
  for (const row of rows)
    switch (row.bulletBegin) {
      case BulletBegin.Chest:
      case BulletBegin.HiddenWeapon:
        return { row };
      case BulletBegin.Target:
        // Without a start, `getStartPos` begins at the target's hit point, moved by `bulletPos`.
        return { row, start: row.targetEffectName && target ? firstEffect : undefined };
      case BulletBegin.CastEffect:
        if (row.castEffectName) return { row, start: firstEffect };
    }
}
