/*
 * Throws a projectile in an arc whose horizontal speed is fixed at launch. While the target lives,
 * each update shifts the landing point with it and recalculates the gravity, so that the arc bends
 * to meet it. Reaching the landing point hits and ends the flight. The second class changes only
 * how the picture turns.
 */
import { ORIGIN } from "../aiming";
import { BulletSkill, RADIANS_PER_DEGREE } from "./BulletSkill";

/** Degrees, and degrees per second. */
const DEFAULT_ANGLE = 30;
const DEFAULT_SPIN = 720;

/** Lands on its target, even if the target moves. */
export class ParabolaBulletSkill extends BulletSkill {
  emitAngle = DEFAULT_ANGLE;
  velocity = ORIGIN;
  private gravity = 0;

  protected override init() {
    super.init();
    this.emitAngle = this.randomLaunchAngle() || DEFAULT_ANGLE;
    const direction = this.targetPos.x < this.x ? -1 : 1;
    const radians = this.emitAngle * RADIANS_PER_DEGREE;
    this.velocity = {
      x: direction * this.bulletSpeed * Math.cos(radians),
      y: this.bulletSpeed * Math.sin(radians),
    };
    this.updateData();
  }

  protected override onUpdate(dt: number) {
    const { hitTarget } = this;
    if (hitTarget?.isAlive) {
      // Only x follows the target. Once the target is dead, the last landing point and gravity
      // stay, and the projectile finishes its arc.
      this.targetPos = { x: hitTarget.x + this.hitPoint.x, y: this.targetPos.y };
      this.updateData();
    }
    if (this.checkCollision()) return;
    const { x, y } = this.velocity;
    this.setPosition(this.x + x * dt, this.y + y * dt);
    this.velocity = { x, y: y + this.gravity * dt };
    this.updateAngle(dt);
    this.checkCollision();
  }

  protected updateAngle(_dt: number) {
    this.pointAt({ x: this.x + this.velocity.x, y: this.y + this.velocity.y });
  }

  /** Sets the gravity so that the arc ends at the target. */
  private updateData() {
    const seconds = (this.targetPos.x - this.x) / this.velocity.x;
    // Solves dy = vy * t + g * t² / 2 for g. With the target 300 away at the same height and both
    // speeds at 300, t is 1 and the gravity -600. A time of 0 would divide by zero, so the old
    // gravity stays.
    if (seconds) this.gravity = (2 * (this.targetPos.y - this.y - this.velocity.y * seconds)) / seconds ** 2;
  }

  private checkCollision() {
    if ((this.x - this.targetPos.x) * this.directionLR < 0) return false;
    this.hit(this.hitTarget, this.position, "buffsFirst");
    this.playHitSound();
    this.playShakeScene();
    this.onClear();
    return true;
  }
}

export class ParabolaRotateBulletSkill extends ParabolaBulletSkill {
  protected override updateAngle(dt: number) {
    this.angle -= (this.effectConfig.rotationSpeed || DEFAULT_SPIN) * dt;
  }
}
