/*
 * Plays a strike that stays at the end position instead of flying there. `onUpdate` first waits
 * for the skeleton, then counts the time until `land` hits once, and finally keeps the object
 * until its animation is complete or `destroyTime` runs out. `isHitOver` separates these phases
 * and keeps `onClear` from healing again after the landing.
 */
import { BattleConfigure } from "../../Const/BattleConfigure";
import { effectRows } from "../skillRows";
import { BulletSkill } from "./BulletSkill";

/** Battle seconds after the hit, in case the animation never ends. */
const MAX_EFFECT_SECONDS = 60;

/**
 * A strike from above: its animation plays at the target position. It hits the fighters who are there when it lands.
 */
export class AirborneBulletSkill extends BulletSkill {
  private destroyTime = MAX_EFFECT_SECONDS;
  private isHitOver = false;
  private totalFrameTime = 0;
  private waitEffectLoadTime: number = BattleConfigure.waiSkilltEffectLoadTime;

  protected override init() {
    const { effectConfig, endPos, hitTarget } = this;
    this.initFlight();
    this.position = endPos;
    this.order = (hitTarget?.order ?? Math.ceil(-endPos.y)) + 1 + effectConfig.bulletLayer;
    // Without a skeleton there is nothing to wait for: the strike still hits on time and is
    // cleared in the same update.
    if (this.isReduced) return;
    this.faceSpineObj = this.addChild(this.takeSkeleton(effectConfig, false));
    this.faceSpineObj.scaleX = this.directionLR;
    const [, groundRow] = effectRows(this.skillConfig.skillEffect);
    if (!groundRow?.bullet) return;
    const ground = this.takeSkeleton(groundRow, false);
    ground.scaleX = this.directionLR;
    ground.position = endPos;
    ground.isFollow = true;
    this.extarFaceSpineObj = ground;
    this.parent?.addChild(ground);
  }

  protected override onUpdate(dt: number) {
    // Skeletons that are attached but not active in the scene are advanced by hand, so that their
    // animation can still finish.
    for (const spine of [this.faceSpineObj, this.extarFaceSpineObj])
      if (spine?.parent && !spine.activeInHierarchy) spine.skeleton.advance(dt);
    if (this.awaitsBody(dt)) return;
    this.totalFrameTime += dt;
    // For this type `bulletSpeed` is the delay before landing in milliseconds: 800 means 0.8
    // seconds.
    if (!this.isHitOver && this.totalFrameTime >= this.effectConfig.bulletSpeed / 1000) this.land();
    if (!this.isHitOver) return;
    this.destroyTime -= dt;
    const animation = this.faceSpineObj?.getAnimationState();
    if (!animation || animation.isComplete() || this.destroyTime <= 0) this.onClear();
  }

  /** The hit may already have healed the caster. */
  override onClear(skipsHealing = false) {
    super.onClear(skipsHealing || this.isHitOver);
  }

  private awaitsBody(dt: number) {
    // Shared battles never wait for loading. Elsewhere the landing is held back until
    // `waitEffectLoadTime` is used up at the latest.
    if (this.battleUtil.isShared || this.faceSpineObj?.isLoadComplete() !== false) return false;
    this.waitEffectLoadTime -= dt;
    return this.waitEffectLoadTime > 0;
  }

  private land() {
    this.isHitOver = true;
    const hasHit = this.hit(undefined, this.endPos, "buffsFirst");
    this.playShakeScene();
    if (!hasHit) this.showBoom();
    this.playHitSound();
    if (this.isCasterAlive) this.onEntityTreatment();
  }
}
