import { BattleConfigure } from "../../Const/BattleConfigure";
import { FormulaUtil } from "../../Tools/FormulaUtil";
import { BulletSkill } from "./BulletSkill";

/** A beam that extends from its caster to its target, hits once, and stays for a moment. */
export class ChainBulletSkill extends BulletSkill {
  /** Seconds until the beam reaches its target, at any distance. */
  private flexibleTime = 0;
  private updateTotalTime = 0;
  private waitTime = 0;
  private isHitObj = false;

  /** `stretch` mirrors the beam once more, so that the picture's right side points to the target. */
  protected override init() {
    this.initFlight();
    this.addBody()?.setScale(this.directionLR, 1);
    this.waitTime = (this.randomLaunchAngle() ?? 0) / 1000;
    this.flexibleTime = this.bulletSpeed > 0 ? BattleConfigure.SceneLength / this.bulletSpeed : 0;
    this.angle = FormulaUtil.getTargetAngle(this.targetPos, this);
    this.scaleX = 0;
  }

  protected override onUpdate(dt: number) {
    const { hitTarget } = this;
    if (this.updateTotalTime < this.flexibleTime) {
      if (hitTarget?.isAlive) this.aimAt(hitTarget);
      this.updateTotalTime += dt;
      return this.stretch(Math.min(1, this.updateTotalTime / this.flexibleTime));
    }
    this.waitTime -= dt;
    if (!this.isHitObj) {
      this.isHitObj = true;
      this.stretch(1);
      this.hit(hitTarget, this.targetPos, "buffsLast");
      if (hitTarget) this.playShakeScene();
      this.playHitSound();
    }
    if (this.waitTime < 0) this.onClear();
  }

  /** `rotationSpeed` is the length of the beam's picture in hundredths of a unit. */
  private stretch(progress: number) {
    const { startPos, targetPos, effectConfig } = this;
    const distance = Math.hypot(targetPos.x - startPos.x, targetPos.y - startPos.y);
    const flexibleDistance = effectConfig.rotationSpeed ? distance / (effectConfig.rotationSpeed / 100) : 1;
    this.scaleX = this.directionLR * progress * flexibleDistance;
  }
}
