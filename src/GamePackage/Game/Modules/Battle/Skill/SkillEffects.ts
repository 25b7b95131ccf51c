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

/** An effect on a fighter that is to lie further back than this stands behind it on the field instead. */
const BEHIND = -100;
/** Seconds for which an effect is kept after its end: shots may still start from it. */
const AFTERMATH = 1;

interface Place extends AnchoredPoint {
  parent: Node | null;
  order: number;
  /** It doesn't drift with the ground. */
  isFixed?: boolean;
}

/** An animation of a cast. There is none while effects are reduced, but what starts from it starts there all the same. */
export interface PlayedEffect {
  spot: AnchoredPoint;
  spine?: BattleSpine;
}

/** The animations of one battle's casts, from their start until they go back to their pool. */
export class SkillEffects {
  private readonly effectObjTable = new Map<number, BattleSpine>();
  private effectObjIndex = 1;

  constructor(private readonly battleUtil: BattleUtil) {}

  get count() {
    return this.effectObjTable.size;
  }

  /** Plays a row's animation at the one who casts. */
  atCaster(caster: Entity, skill: SkillRow, row: EffectRow) {
    const placement = skill.hitType === HitType.FullScreen ? HitType.FullScreen : HitType.Point;
    const { x, y } = onFigure(caster, caster.getSkinSlotPosition(row.castEffectPoint));
    // A creature or a clone appears where this stands: on the ground, even before a rider.
    const point = { x, y: skill.hitType === HitType.Conjure || skill.hitType === HitType.Ego ? 0 : y };
    const place = this.placeOf(placement, caster.campType, caster, row, point, row.castEffectLayer);
    return this.addEffect(place, skill, row, row.castEffectName, facingOf(caster));
  }

  /** Plays a row's animation at the one whom it is meant for. */
  atTarget(camp: BattleCampType, target: Entity, skill: SkillRow, row: EffectRow, hitPoint: Point) {
    // What an enemy raises from the ground stands there, even under a rider.
    const isFromGround = skill.hitType === HitType.Pitfall && camp !== target.campType;
    const point = isFromGround ? { x: hitPoint.x, y: 0 } : hitPoint;
    const place = this.placeOf(skill.hitType, camp, target, row, point, row.targetEffectLayer);
    return this.addEffect(place, skill, row, row.targetEffectName, wayOf(camp));
  }

  /** What isn't seen is moved on by hand, so that it ends all the same. */
  update(dt: number) {
    for (const [tag, effect] of this.effectObjTable) {
      if (!effect.isValid) this.effectObjTable.delete(tag);
      else if (!effect.activeInHierarchy && effect.getAnimationState()?.isComplete() === false)
        effect.skeleton.advance(dt);
    }
  }

  clear() {
    for (const tag of this.effectObjTable.keys()) this.giveBack(tag);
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
    const shift = offsetOf(row.effectPos, facingOf(fighter));
    const onFighter = { fighter, parent: fighter, position: plus(point, shift), order: depth };
    const beside = (by: Point) => ({
      parent: fighter.parent,
      position: plus(plus(fighter, point), by),
      order: fighter.order + depth,
    });
    switch (placement) {
      case HitType.Point:
        return depth < BEHIND ? { ...beside(shift), isFixed: true } : onFighter;
      case HitType.Follow:
        return onFighter;
      case HitType.Pitfall:
      case HitType.Unfollow:
        return beside(shift);
      case HitType.FullScreen:
        return { parent: fighter.parent, position: plus(this.battleUtil.centerPoint, shift), order: depth };
      case HitType.Conjure:
        return beside(offsetOf(row.bulletPos, wayOf(camp)));
    }
  }

  /** Nothing where there is no place for it. */
  private addEffect(
    place: Place | undefined,
    skill: SkillRow,
    row: EffectRow,
    animation: string,
    way: number,
  ): PlayedEffect | undefined {
    if (!place?.parent) return undefined;
    const spot = { fighter: place.fighter, position: place.position };
    if (SpineObj.isCutEffect(row.effectId)) return { spot };
    const effect = BattleObjPoolUtil.takeSpine(`Spine/${row.castEffect}`);
    const tag = this.effectObjIndex++;
    this.effectObjTable.set(tag, effect);
    effect.position = place.position;
    effect.order = place.order;
    effect.scaleX = way;
    effect.isFollow = !!place.isFixed;
    effect.effectMoveSpeed = skill.effectMoveSpeed;
    effect.setAnimationSpeed(this.battleUtil.getBattleSpeed());
    effect.setAnimation(0, animation, false);
    effect.setCompleteListener(() => {
      effect.active = false;
      Scheduler.scheduleOnce(AFTERMATH, () => this.giveBack(tag));
    });
    return { spot, spine: place.parent.addChild(effect) };
  }

  private giveBack(tag: number) {
    BattleObjPoolUtil.returnSpine(this.effectObjTable.get(tag));
    this.effectObjTable.delete(tag);
  }
}

const wayOf = (camp: BattleCampType) => (camp === BattleCampType.Left ? 1 : -1);
