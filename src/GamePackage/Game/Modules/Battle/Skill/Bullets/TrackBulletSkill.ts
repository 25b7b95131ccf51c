import { BattleConfigure } from "../../Const/BattleConfigure";
import { FormulaUtil } from "../../Tools/FormulaUtil";
import { nearestEnemy } from "../aiming";
import { parseNumbers } from "../skillRows";
import { BulletSkill } from "./BulletSkill";
import { ReturnFlight, turnTowards } from "./ReturnFlight";

declare global {
  /**
   * Limits of the launch angle of homing projectiles, in degrees. Testers can set this variable and the following ones
   * to override the normal values.
   */
  var RandomAngleRange1: number | undefined;
  var RandomAngleRange2: number | undefined;
  /** Initial and maximum speed, in hundredths of a unit per second, and the seconds of acceleration between them. */
  var BulletSpeed1: number | undefined;
  var BulletSpeed2: number | undefined;
  var MaxSpeedTime: number | undefined;
  /**
   * Turning speed in degrees per second: at the start, and from the moment when the projectile begins to move
   * downwards.
   */
  var RotationSpeed1: number | undefined;
  var RotationSpeed2: number | undefined;
  /** Minimum and maximum time of straight flight at the start, in tenths of a second. */
  var Random1: number | undefined;
  var Random2: number | undefined;
}

const { FrameDuration, SceneLength } = BattleConfigure;

const ACCELERATION_SECONDS = 0.5;
/** A projectile that is further out when it gets a new target continues from here. */
export const FLIGHT_BOUNDS = { left: -100, right: SceneLength + 100 };
const REACH = 3;

/**
 * A homing projectile: starts at an angle, speeds up while it turns towards its target, and takes another target when
 * that one dies.
 */
export class TrackBulletSkill extends BulletSkill {
  /** Degrees per second. At 0 the projectile flies straight at its target. */
  rotationSpeed = 0;
  /** Selects one of two values of the target's angle that differ by 360 degrees, and so the direction of the turn. */
  protected rotationDirection = true;
  protected returnFlight?: ReturnFlight = undefined;
  private timeFlown = 0;
  private straightTime = 0;
  private maxSpeed = 0;
  private addSpeed = 0;
  /** Whether the projectile has moved downwards once. */
  private isWait = false;

  protected override init() {
    const tuning = globalThis;
    this.initFlight(0);
    const looksLeft = this.directionLR < 0;
    this.angle = this.launchAngle(looksLeft);
    this.rotationDirection = looksLeft ? this.angle >= 0 : this.angle <= 180;
    if (tuning.BulletSpeed1) this.bulletSpeed = tuning.BulletSpeed1 / 100;
    this.maxSpeed = tuning.BulletSpeed2 ? tuning.BulletSpeed2 / 100 : 2 * this.bulletSpeed;
    this.addSpeed = (this.maxSpeed - this.bulletSpeed) / (tuning.MaxSpeedTime || ACCELERATION_SECONDS);
    this.rotationSpeed = tuning.RotationSpeed1 || this.effectConfig.rotationSpeed;
    // A picture that turns would be upside down when it flies to the left, so mirror it vertically. Others aren't
    // rotated, so mirror them horizontally.
    const body = this.addBody();
    if (this.rotationSpeed > 0) body?.setScale(1, this.directionLR);
    else body?.setScale(this.directionLR, 1);
    this.straightTime = this.randomBetween(tuning.Random1 || 1, tuning.Random2 || 2) / 10;
    this.onUpdate(FrameDuration);
  }

  protected override onUpdate(dt: number) {
    if (this.timeFlown > this.straightTime && !this.steer(dt)) return;
    this.timeFlown += dt;
    this.fly(dt);
    const reach = this.bulletSpeed * dt + REACH;
    const { x, y } = this.targetPos;
    if (this.hitTarget && Math.abs(this.x - x) <= reach && Math.abs(this.y - y) <= reach) this.arrive();
  }

  protected steer(dt: number) {
    if (!this.hitTarget?.isAlive && !this.takeFrontTarget()) {
      this.goBack(dt);
      return false;
    }
    if (this.hitTarget) this.aimAt(this.hitTarget);
    this.angle = turnTowards(this.angle, this.targetAngle, this.rotationSpeed * dt);
    return true;
  }

  protected arrive() {
    this.strike();
    this.onClear();
  }

  protected strike() {
    this.hit(this.hitTarget, this.position, "buffsLast");
    this.playHitSound();
    this.playShakeScene();
  }

  protected takeFrontTarget() {
    const front = nearestEnemy(this.skillTarget, false);
    this.hitTarget = front;
    this.rotationDirection = true;
    if (!front) return false;
    if (this.x <= FLIGHT_BOUNDS.left) [this.angle, this.x] = [0, FLIGHT_BOUNDS.left];
    else if (this.x >= FLIGHT_BOUNDS.right) [this.angle, this.x] = [180, FLIGHT_BOUNDS.right];
    this.order = front.order + 1;
    this.returnFlight = undefined;
    return true;
  }

  /** Moves the projectile while it has no target. */
  protected goBack(dt: number) {
    if (this.rotationSpeed > 0) return this.onBackState(dt);
    this.flyLevel(dt);
    if (this.x > SceneLength || this.x < 0) this.onClear();
  }

  protected onBackState(dt: number, rotationSpeed = this.rotationSpeed) {
    if (!this.isCasterAlive) return this.onClear();
    this.returnFlight ??= new ReturnFlight(this);
    this.returnFlight.step(this.skillTarget, this.bulletSpeed * dt, rotationSpeed * dt);
  }

  protected flyLevel(dt: number) {
    this.angle = 0;
    this.x += this.directionLR * this.bulletSpeed * dt;
  }

  private launchAngle(looksLeft: boolean) {
    const [first, last] = parseNumbers(this.effectConfig.emitAngle);
    if (last === undefined) return first ?? (looksLeft ? 180 : 0);
    const bounds = [globalThis.RandomAngleRange1 || first, globalThis.RandomAngleRange2 || last];
    const [a, b] = bounds.map((bound) => (looksLeft ? 180 - bound : bound));
    return this.randomBetween(a, b);
  }

  private get targetAngle() {
    const angle = FormulaUtil.getTargetAngle(this.targetPos, this);
    if (this.directionLR > 0) return this.rotationDirection ? angle : angle + 360;
    if (this.rotationDirection) return angle < 0 ? angle + 360 : angle;
    return angle > 0 ? angle - 360 : angle;
  }

  private fly(dt: number) {
    const { y, rotationSpeed } = this;
    if (rotationSpeed <= 0) this.angle = 0;
    this.advance(rotationSpeed > 0 ? this.angle : FormulaUtil.getTargetAngle(this.targetPos, this), dt);
    if (rotationSpeed > 0 && this.y < y && !this.isWait) {
      this.isWait = true;
      this.rotationSpeed = globalThis.RotationSpeed2 || 2 * rotationSpeed;
    }
    this.bulletSpeed = Math.min(this.maxSpeed, this.bulletSpeed + this.addSpeed * dt);
  }
}
