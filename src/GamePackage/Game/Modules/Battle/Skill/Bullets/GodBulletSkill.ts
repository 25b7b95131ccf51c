import { Player } from "../../Entity/Player";
import { FLIGHT_BOUNDS, TrackBulletSkill } from "./TrackBulletSkill";

enum HitStage {
  Attacking = 0,
  Returning = 1,
  CoolingDown = -1,
}

/** Battle seconds after a hit, even if the cooldown is shorter. */
const RETURN_SECONDS = 1;
/** Degrees per second, for a weapon that normally flies straight but has left the field. */
const RETURN_TURN_SPEED = 360;

/** A flying magic weapon: it hits, circles above its caster during its cooldown, and attacks again. */
export class GodBulletSkill extends TrackBulletSkill {
  hitStage = HitStage.Attacking;

  /** Ends the cooldown. */
  refreshTime() {
    this.skillTarget.collectionSkillManager.deleteTriggerSkillTime(this.skillConfig.skillId);
  }

  protected override init() {
    const caster = this.skillTarget;
    if (caster instanceof Player) this.hitStage = caster.godHitStage;
    for (const other of this.parent?.children.filter((node) => node instanceof GodBulletSkill) ?? [])
      if (this.replaces(other)) other.onClear(true);
    super.init();
  }

  protected override steer(dt: number) {
    const { skillTarget, skillConfig, hitStage } = this;
    const isCooling =
      hitStage === HitStage.CoolingDown &&
      this.isCasterAlive &&
      skillTarget.collectionSkillManager.isCooling(skillConfig);
    if (hitStage !== HitStage.Returning && !isCooling) return super.steer(dt);
    this.rotationDirection = true;
    this.goBack(dt);
    return false;
  }

  protected override takeFrontTarget() {
    const hasOne = super.takeFrontTarget();
    if (hasOne) this.hitStage = HitStage.Attacking;
    return hasOne;
  }

  protected override arrive() {
    if (!this.isCasterAlive) return;
    this.hitStage = HitStage.Returning;
    this.battleUtil.after(RETURN_SECONDS, () => (this.hitStage = HitStage.CoolingDown));
    this.skillTarget.collectionSkillManager.updateTriggerSkillTime(this.skillConfig.skillId);
    this.strike();
    this.hitTarget = undefined;
  }

  protected override goBack(dt: number) {
    if (this.rotationSpeed > 0) this.onBackState(dt);
    else if (this.returnFlight || this.x < FLIGHT_BOUNDS.left || this.x > FLIGHT_BOUNDS.right)
      this.onBackState(dt, RETURN_TURN_SPEED);
    else this.flyLevel(dt);
  }

  /** `other` may be left from an earlier cast of the same skill, if there were no enemies for a long time. */
  private replaces(other: GodBulletSkill) {
    const isSame = other.skillTarget === this.skillTarget && other.skillConfig === this.skillConfig;
    return isSame && other.extraArgs !== this.extraArgs;
  }
}
