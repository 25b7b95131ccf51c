/*
 * Plays the one-shot animations of skill casts, at the caster and at the target. Both entry points
 * work out a point and hand it to `placeOf`, which picks the parent, position and draw order;
 * `addEffect` then sets up a pooled skeleton there. Its table entry lasts until `release` returns
 * the skeleton to the pool, or `update` finds it no longer valid. `update` has to run regularly,
 * because a hidden skeleton doesn't reach its end without it, and reaching the end is what starts
 * the release.
 */
import { Scheduler, SpineObj } from "#core";
import type { Node, Point } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BattleObjPoolUtil, type BattleSpine } from "../Tools/BattleObjPoolUtil";
import type { BattleUtil } from "../Tools/BattleUtil";
import { type AnchoredPoint, facingOf, isOnField, offsetOf, onFigure, plus } from "./aiming";
import type { EffectRow, SkillRow } from "./skillRows";

const { HitType } = BattleConfigure;

/** With `HitType.Point`, effects with a lower depth are placed on the field behind the fighter, not attached to it. */
const BEHIND = -100;
/** After the animation, until its hidden skeleton returns to the pool. */
const KEPT_SECONDS = 1;

/**
 * With a `fighter`, `position` is relative to it; without one, it is in the coordinates of
 * `parent`.
 */
interface Place extends AnchoredPoint {
  parent: Node | null;
  order: number;
  /** While the ground scrolls. */
  isFixed?: boolean;
}

/** While effects are reduced there may be no `spine`, but projectiles still start from `spot`. */
export interface PlayedEffect {
  spot: AnchoredPoint;
  spine?: BattleSpine;
}

/** The animations of all casts in one battle. */
export class SkillEffects {
  private readonly effectObjTable = new Map<number, BattleSpine>();
  /**
   * Only counts up, so the delayed release of an old effect can't hit a newer one under the same
   * tag.
   */
  private effectObjIndex = 1;

  constructor(private readonly battleUtil: BattleUtil) {}

  get count() {
    return this.effectObjTable.size;
  }

  atCaster(caster: Entity, skill: SkillRow, row: EffectRow) {
    // Any other hit type counts as `Point` here, so the layer alone decides whether the effect is
    // attached to the caster or placed behind it.
    const placement = skill.hitType === HitType.FullScreen ? HitType.FullScreen : HitType.Point;
    const { x, y } = onFigure(caster, caster.getSkinSlotPosition(row.castEffectPoint));
    // A summoned creature or clone appears on the ground, even if the caster is mounted.
    const point = { x, y: skill.hitType === HitType.Conjure || skill.hitType === HitType.Ego ? 0 : y };
    const place = this.placeOf(placement, caster.campType, caster, row, point, row.castEffectLayer);
    return this.addEffect(place, skill, row, row.castEffectName, facingOf(caster));
  }

  atTarget(camp: BattleCampType, target: Entity, skill: SkillRow, row: EffectRow, hitPoint: Point) {
    // An enemy's effect that comes from the ground stays there, even if the target is mounted.
    const isFromGround = skill.hitType === HitType.Pitfall && camp !== target.campType;
    const point = isFromGround ? { x: hitPoint.x, y: 0 } : hitPoint;
    const place = this.placeOf(skill.hitType, camp, target, row, point, row.targetEffectLayer);
    return this.addEffect(place, skill, row, row.targetEffectName, directionOf(camp));
  }

  /** Hidden animations would otherwise never end. */
  update(dt: number) {
    for (const [tag, effect] of this.effectObjTable) {
      if (!effect.isValid) this.effectObjTable.delete(tag);
      else if (!effect.activeInHierarchy && effect.getAnimationState()?.isComplete() === false)
        effect.skeleton.advance(dt);
    }
  }

  clear() {
    for (const tag of this.effectObjTable.keys()) this.release(tag);
  }

  private placeOf(
    placement: number,
    camp: BattleCampType,
    fighter: Entity,
    row: EffectRow,
    point: Point,
    depth = 0,
  ): Place | undefined {
    if (!isOnField(fighter)) return undefined;
    // Mirrored with the fighter: an x of 20 becomes -20 when it faces left, while y stays.
    const shift = offsetOf(row.effectPos, facingOf(fighter));
    const onFighter = { fighter, parent: fighter, position: plus(point, shift), order: depth };
    // For a fighter at (300, 100) with order 20, a point (0, 50), an offset (10, 0) and depth 5,
    // this gives (310, 150) and order 25.
    const beside = (by: Point) => ({
      parent: fighter.parent,
      position: plus(plus(fighter, point), by),
      order: fighter.order + depth,
    });
    switch (placement) {
      case HitType.Point:
        // At exactly -100 the effect is still attached; from -101 it is behind.
        return depth < BEHIND ? { ...beside(shift), isFixed: true } : onFighter;
      case HitType.Follow:
        return onFighter;
      case HitType.Pitfall:
      case HitType.Unfollow:
        return beside(shift);
      case HitType.FullScreen:
        return { parent: fighter.parent, position: plus(this.battleUtil.centerPoint, shift), order: depth };
      // Takes `bulletPos` instead of `effectPos`, mirrored by the side. Hit types without a case,
      // such as `Ego`, give undefined, so no animation is played.
      case HitType.Conjure:
        return beside(offsetOf(row.bulletPos, directionOf(camp)));
    }
  }

  private addEffect(
    place: Place | undefined,
    skill: SkillRow,
    row: EffectRow,
    animation: string,
    direction: number,
  ): PlayedEffect | undefined {
    // No place means no spot either, so the cast gets no starting point from this animation.
    if (!place?.parent) return undefined;
    const spot = { fighter: place.fighter, position: place.position };
    if (SpineObj.isCutEffect(row.effectId)) return { spot };
    const effect = BattleObjPoolUtil.takeSpine(`Spine/${row.castEffect}`);
    const tag = this.effectObjIndex++;
    this.effectObjTable.set(tag, effect);
    effect.position = place.position;
    effect.order = place.order;
    effect.scaleX = direction;
    effect.isFollow = !!place.isFixed;
    effect.effectMoveSpeed = skill.effectMoveSpeed;
    effect.setAnimationSpeed(this.battleUtil.getBattleSpeed());
    effect.setAnimation(0, animation, false);
    effect.setCompleteListener(() => {
      effect.active = false;
      Scheduler.scheduleOnce(KEPT_SECONDS, () => this.release(tag));
    });
    return { spot, spine: place.parent.addChild(effect) };
  }

  private release(tag: number) {
    BattleObjPoolUtil.returnSpine(this.effectObjTable.get(tag));
    this.effectObjTable.delete(tag);
  }
}

const directionOf = (camp: BattleCampType) => (camp === BattleCampType.Left ? 1 : -1);
