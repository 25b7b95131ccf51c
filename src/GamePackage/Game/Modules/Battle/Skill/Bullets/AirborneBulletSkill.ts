import { BattleConfigure } from "../../Const/BattleConfigure";
import { effectRows } from "../rows";
import { BulletSkill } from "./BulletSkill";

/** Battle seconds after its blow by which it is gone, even if its animation never ends. */
const LONGEST_STAY = 60;
/** The time of an animation that is over. */
const OVER = Number.POSITIVE_INFINITY;

/** A strike from above: plays where it is aimed, and hits all who stand there when its animation lands. */
export class AirborneBulletSkill extends BulletSkill {
  private destroyTime = LONGEST_STAY;
  private isHitOver = false;
  private totalFrameTime = 0;
  private waitEffectLoadTime: number = BattleConfigure.waiSkilltEffectLoadTime;

  protected override init() {
    const { effectConfig, endPos, hitTarget } = this;
    this.setOut();
    this.position = endPos;
    this.order = (hitTarget?.order ?? Math.ceil(-endPos.y)) + 1 + effectConfig.bulletLayer;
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
    this.totalFrameTime += dt;
    for (const spine of [this.faceSpineObj, this.extarFaceSpineObj])
      if (spine?.parent && !spine.activeInHierarchy) spine.skeleton.advance(dt);
    const time = this.strikeClock(dt);
    if (time === undefined) return;
    if (!this.isHitOver && time >= this.effectConfig.bulletSpeed / 1000) {
      this.isHitOver = true;
      const hasHit = this.hit(undefined, this.endPos, "buffsFirst");
      this.playShakeScene();
      if (!hasHit) this.showBoom();
      this.playHitSound();
    }
    if (this.isHitOver) this.destroyTime -= dt;
    if (this.destroyTime <= 0 || time === OVER) this.onClear();
  }

  /** The time of its animation, or its own where it has none; nothing while its body may still come. */
  private strikeClock(dt: number) {
    const body = this.faceSpineObj;
    if (body && !body.isLoadComplete()) {
      this.waitEffectLoadTime -= dt;
      if (this.waitEffectLoadTime > 0) return undefined;
    }
    const animation = body?.getAnimationState();
    if (!animation) return this.totalFrameTime;
    return animation.isComplete() ? OVER : animation.getAnimationTime();
  }
}
