import { SpineObj, SpriteObj } from "#core";
import { type Node, NodeEvent, type Point } from "#engine";
import { DynamicConfigData } from "#game";
import { BattleConfigure } from "../../Const/BattleConfigure";
import { BattleRecordMarkType, BattleSoundType } from "../../Const/enums";
import type { Entity } from "../../Entity/Entity";
import { BattleObjPoolUtil, type BattleSpine } from "../../Tools/BattleObjPoolUtil";
import { FormulaUtil } from "../../Tools/FormulaUtil";
import { facingOf, ORIGIN, plus } from "../aiming";
import { SkillEntity } from "../SkillEntity";
import { BuffMoment } from "../skillEnums";
import { type EffectRow, type ExtraEffectRow, parseNumbers } from "../skillRows";
import { MotionTrail, ParticleTrail } from "./MotionTrail";

const { HitType, SceneLength } = BattleConfigure;
const PICTURE = 1;

export const RADIANS_PER_DEGREE = Math.PI / 180;

/** For effects whose shots use several animations in turn. */
export function nextAnimationSuffix(shooter: { bulletTimes: number }, { bulletNum }: EffectRow) {
  if (!bulletNum) return "";
  // The shooter's last skill may have had more animations than this one.
  const turn = shooter.bulletTimes > bulletNum ? 1 : shooter.bulletTimes;
  shooter.bulletTimes = (turn % bulletNum) + 1;
  return `_${turn}`;
}

/** A projectile that flies straight at its target. Also the base class of all other projectiles. */
export class BulletSkill extends SkillEntity {
  bulletTag = "";
  /** 1 for right, -1 for left. */
  directionLR = 1;
  /** Units per second. */
  bulletSpeed = 0;
  targetPos: Point = ORIGIN;

  /**
   * `bulletFace`: a picture, which stays with the reusable projectile. `faceSpineObj`: a skeleton instead, which is
   * removed after each flight.
   */
  protected bulletFace?: SpriteObj = undefined;
  protected faceSpineObj?: BattleSpine = undefined;
  /** On the ground, below a strike from above. */
  protected extarFaceSpineObj?: BattleSpine = undefined;
  private particleObj?: ParticleTrail = undefined;
  private motionTrailObj?: MotionTrail = undefined;
  /** Seconds for which sparks and motion trail remain. */
  private delayClear = 0;

  constructor() {
    super();
    for (const change of [NodeEvent.Position, NodeEvent.Rotation, NodeEvent.Order])
      this.on(change, () => this.updateExtraObj());
  }

  protected override init() {
    this.initFlight();
    this.addBody()?.setScale(this.directionLR, 1);
    this.pointAt(this.targetPos);
  }

  protected override lateInit() {
    this.battleUtil.playBattleAudio(BattleSoundType.BulletSound, this.skillConfig);
    const extra: ExtraEffectRow | undefined =
      DynamicConfigData.t_extraEffect[this.effectConfig.extraEffectId];
    if (extra) this.addExtraObj(extra);
  }

  /** Hits when the projectile has reached the target's x position, or no longer gets closer to it. */
  protected override onUpdate(dt: number) {
    const { hitTarget, directionLR, x } = this;
    if (hitTarget && this.skillConfig.hitType !== HitType.Unfollow) this.aimAt(hitTarget);
    this.advance(FormulaUtil.getTargetAngle(this.targetPos, this), dt);
    const headway = (this.x - x) * directionLR;
    if ((this.x - this.targetPos.x) * directionLR < 0 && headway > 1e-6) return;
    const hasHit = this.hit(this.damageList && hitTarget, this.endPos, "buffsFirst");
    this.playShakeScene();
    if (!hasHit) this.showBoom();
    this.playHitSound();
    this.onClear();
  }

  override onClear(skipsHealing?: boolean) {
    if (this.isCleared) return;
    this.particleObj?.stop();
    for (const extra of [this.particleObj, this.motionTrailObj])
      if (extra) extra.delayClearTime = this.battleUtil.getRunTime() + this.delayClear;
    for (const spine of [this.faceSpineObj, this.extarFaceSpineObj]) {
      if (spine?.getIsLoop() || spine?.getAnimationState()?.isComplete())
        BattleObjPoolUtil.returnSpine(spine);
      else spine?.destroy();
    }
    this.particleObj = this.motionTrailObj = this.faceSpineObj = this.extarFaceSpineObj = undefined;
    this.bulletTag = "";
    this.delayClear = 0;
    super.onClear(skipsHealing);
  }

  // Launch

  protected initFlight(layer = this.effectConfig.bulletLayer) {
    const { skillTarget: caster, hitTarget } = this;
    this.directionLR = facingOf(caster);
    this.bulletSpeed = this.effectConfig.bulletSpeed / 100;
    this.position = this.startPos;
    this.targetPos = this.endPos;
    this.order = (hitTarget ? hitTarget.order + 1 : caster.order) + layer;
  }

  /** Unimportant effects are switched off: the projectile isn't shown. */
  protected get isReduced() {
    return SpineObj.isCutEffect(this.effectConfig.effectId);
  }

  protected addBody(): Node | undefined {
    const { effectConfig } = this;
    if (this.bulletFace) this.bulletFace.active = false;
    if (this.isReduced) return undefined;
    if (effectConfig.bulletResType === PICTURE)
      return this.showPicture(`Spine/bullet/${effectConfig.bullet}.png`);
    this.faceSpineObj = this.addChild(this.takeSkeleton(effectConfig, true));
    return this.faceSpineObj;
  }

  protected takeSkeleton({ castEffect, bullet }: EffectRow, loops: boolean, tag = this.bulletTag) {
    const spine = BattleObjPoolUtil.takeSpine(`Spine/${castEffect}`);
    spine.setAnimationSpeed(this.battleUtil.getBattleSpeed());
    spine.setAnimation(0, bullet + tag, loops);
    return spine;
  }

  /** Projectile objects are reused: the picture of an earlier flight is hidden until this one is loaded. */
  private showPicture(path: string) {
    const picture = (this.bulletFace ??= this.addChild(new SpriteObj("face")));
    picture.belong = this.battleUtil.resBelong;
    picture.active = true;
    picture.opacity = 0;
    picture.setAnchor(0.5);
    picture.setURL(path, () => (picture.opacity = 255));
    return picture;
  }

  protected randomLaunchAngle(): number | undefined {
    const [first, last] = parseNumbers(this.effectConfig.emitAngle);
    return last === undefined ? first : this.randomBetween(first, last);
  }

  protected randomBetween(a: number, b: number) {
    const key = {
      target: this.skillTarget,
      type: BattleRecordMarkType.Skill,
      skillId: this.skillConfig.skillId,
    };
    return FormulaUtil.getRandomInt(Math.min(a, b), Math.max(a, b), key);
  }

  private addExtraObj({ particleEffectName, streakEffectName, ...row }: ExtraEffectRow) {
    this.delayClear = row.delayClear / 1000;
    if (particleEffectName) {
      this.particleObj = this.attach(new ParticleTrail());
      this.particleObj.start(particleEffectName);
    }
    if (!streakEffectName) return;
    this.motionTrailObj = this.attach(new MotionTrail());
    this.motionTrailObj.creater(`UI/MotionStreak/${streakEffectName}.png`);
    this.motionTrailObj.setData(row.stroke, row.minSeg, row.fadeTime, parseNumbers(row.color));
  }

  private attach<Extra extends ParticleTrail | MotionTrail>(extra: Extra) {
    extra.belong = this.battleUtil.resBelong;
    extra.bindObj = this;
    this.moveWithProjectile(extra);
    this.parent?.addChild(extra);
    this.battleUtil.addDelayClearObj(extra);
    return extra;
  }

  private updateExtraObj() {
    if (this.particleObj) this.moveWithProjectile(this.particleObj);
    if (this.motionTrailObj) this.moveWithProjectile(this.motionTrailObj);
  }

  private moveWithProjectile(extra: Node) {
    extra.position = this;
    extra.angle = this.angle;
    extra.order = this.order - 1;
  }

  // Flight

  protected aimAt(target: Entity) {
    this.targetPos = plus(target, this.hitPoint);
  }

  /** A mirrored picture points to the left at an angle of 0. */
  protected pointAt(point: Point) {
    this.angle = FormulaUtil.getTargetAngle(point, this) - (this.directionLR < 0 ? 180 : 0);
  }

  protected advance(degrees: number, dt: number) {
    const distance = this.bulletSpeed * dt;
    this.setPosition(
      this.x + distance * Math.cos(degrees * RADIANS_PER_DEGREE),
      this.y + distance * Math.sin(degrees * RADIANS_PER_DEGREE),
    );
  }

  // Hits

  /**
   * First the main target, then as many others around `centre` as the skill's limit allows. `order` applies to these
   * others. Returns false if nobody was there to hit.
   */
  protected hit(main: Entity | undefined, centre: Point, order: "buffsFirst" | "buffsLast") {
    const { skillRange, skillTargetNum, addBuffTime } = this.skillConfig;
    const hasBuffs = addBuffTime === BuffMoment.AfterHits || addBuffTime === BuffMoment.EveryHit;
    const strike = (victim: Entity, buffsFirst: boolean, damage = this.damageTo(victim)) => {
      const landed = this.hurt(victim, damage);
      if (hasBuffs && buffsFirst) this.giveBuffs(victim);
      if (landed) this.onHitObj(victim, damage[1]);
      if (hasBuffs && !buffsFirst) this.giveBuffs(victim);
    };
    if (main) strike(main, false, this.damageList?.[0]);
    const remaining = (skillTargetNum || 1) - (main ? 1 : 0);
    const others = skillRange > 0 && remaining > 0 ? this.around(centre, main, remaining) : [];
    for (const other of others) strike(other, order === "buffsFirst");
    return !!main || others.length > 0;
  }

  /** If somebody was hit, `Figure.showImpact` shows this effect instead. */
  protected showBoom() {
    const { boomEffect, boomEffectName, castEffect } = this.effectConfig;
    const name = boomEffectName || castEffect;
    if (this.isReduced || !this.activeInHierarchy || !boomEffect || !name || this.x > SceneLength) return;
    const boom = this.battleUtil.playOnce(name, boomEffect);
    boom.position = this;
    boom.order = this.order;
  }
}
