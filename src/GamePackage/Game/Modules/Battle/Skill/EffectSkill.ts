/*
 * Times and carries out the hits of a cast. `init` reads their number and times, then each update
 * moves the clock and makes at most one due hit; an update after the last one gives the final
 * buffs and clears the skill. Subclasses share the clock and the counter, so one that replaces
 * `onUpdate` must call `advance` before `isDue` and count its hits in `playNum`.
 */
import type { Point } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { DamageType, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { Damage } from "../Manager/damage";
import { getTargetHitPoint, isOnField, resolvePoint } from "./aiming";
import { BuffUtil } from "./BuffUtil";
import { SkillEntity } from "./SkillEntity";
import { BuffMoment, BuffTriggerType, CAMP_BUFF } from "./skillEnums";
import { buffRow, parseNumbers } from "./skillRows";

const { FrameDuration, HitType } = BattleConfigure;
/** In seconds, when the lengths of battle steps are added up. */
export const ROUNDING_TOLERANCE = 1e-9;

/** A skill without a projectile: it hits at the times that its effect sets. */
export class EffectSkill extends SkillEntity {
  hitNum = 0;
  /** In battle steps since the cast. */
  protected hitTime: readonly number[] = [];
  protected playNum = 0;
  protected nowFrameIndex = 0;
  private totalFrameTime = 0;
  private waitEffectLoadTime: number = BattleConfigure.waiSkilltEffectLoadTime;
  /**
   * A set, so that a victim struck several times gets the final buffs once.
   */
  private readonly accumulateHitTargetList = new Set<Entity>();

  protected override init() {
    this.hitNum = this.skillConfig.hitNum || 1;
    this.hitTime = parseNumbers(this.effectConfig.hitPoint);
  }

  protected override onUpdate(dt: number) {
    // If the caster is gone, the skill stops without the last hit or the final buffs that `end`
    // would give.
    if (!this.isCasterAlive) return this.onClear();
    if (this.playNum >= this.hitNum || this.hitTime.length === 0) return this.end();
    // Hits beyond the listed times are already overdue and follow one per update. With three hits
    // and the single time 5, they come at steps 5, 6 and 7.
    if (!this.advance(dt) || !this.isDue(this.playNum + 1)) return;
    this.playNum++;
    this.onExecuteLogic();
    this.playHitSound();
    this.playShakeScene();
  }

  /** Returns false while the skill still waits for its first animation to load. */
  protected advance(dt: number) {
    this.nowFrameIndex++;
    // Time counts during the wait for loading too, so late hits are caught up one per update.
    this.totalFrameTime += dt;
    const [first] = this.skillEffectObjList;
    if (this.battleUtil.isShared || !first?.isValid || first.isLoadComplete()) return true;
    this.waitEffectLoadTime -= dt;
    return this.waitEffectLoadTime <= 0;
  }

  protected isDue(defaultFrame: number) {
    return (
      (this.hitTime[this.playNum] ?? defaultFrame) * FrameDuration <= this.totalFrameTime + ROUNDING_TOLERANCE
    );
  }

  /** Called at each hit time. */
  protected onExecuteLogic() {
    const { skillTarget, skillConfig, hitTarget } = this;
    const isOnBody = skillConfig.hitType === HitType.Point || skillConfig.hitType === HitType.Follow;
    if (skillTarget.entityType === EntityType.Hero && isOnBody) this.strikeRandomEnemy();
    else if (skillConfig.skillTargetNum > 1)
      for (const victim of this.around(this.endPos))
        this.strike(victim, this.damageTo(victim), getTargetHitPoint(victim, skillConfig));
    else if (hitTarget) this.strike(hitTarget, this.damageTo(hitTarget));
  }

  /** Where summoned creatures and clones appear. */
  protected get stage(): Point {
    return (this.origin && resolvePoint(this.origin)) ?? this.skillTarget.position;
  }

  /** The damage is calculated for the cast's original target. */
  private strikeRandomEnemy() {
    const { skillConfig } = this;
    const first = this.battleUtil.getRandomToMonster(this.campType);
    if (!first) return;
    // The others below also get this enemy's hit point and the damage for the original target.
    this.strike(first, this.damageTo(this.hitTarget), getTargetHitPoint(first, skillConfig));
    if (skillConfig.skillTargetNum <= 1) return;
    // Spares only the additional enemies the damage; the first one always goes through `hurt`.
    const isHarmless = !skillConfig.initialDamage && !skillConfig.upgradeDamage;
    for (const other of this.around(this.endPos, first, skillConfig.skillTargetNum - 1))
      this.strike(other, this.damageTo(this.hitTarget), getTargetHitPoint(first, skillConfig), isHarmless);
  }

  private strike(victim: Entity, damage: Damage, at = this.hitPoint, isHarmless = false) {
    const landed = isHarmless ? victim.isAlive && !!victim.hpObj : this.hurt(victim, damage, at);
    // Victims are noted even if the hit didn't land, so they still get buffs that wait for the
    // end.
    this.accumulateHitTargetList.add(victim);
    if (landed) this.onHitObj(victim, damage[1]);
    if (this.skillConfig.addBuffTime === BuffMoment.EveryHit) this.giveBuffs(victim);
  }

  /** A normal attack makes a last hit now, which is its only one if the effect sets no times for hits. */
  private end() {
    const { hitTarget } = this;
    if (this.damageType === DamageType.Ordinary && hitTarget) {
      this.strike(hitTarget, this.damageTo(hitTarget));
      this.playHitSound();
    }
    // Has to follow the last hit, which may add a victim, and precede the clearing of the set.
    if (this.skillConfig.addBuffTime === BuffMoment.AfterHits) this.giveLastBuffs();
    this.accumulateHitTargetList.clear();
    this.onClear();
  }

  private giveLastBuffs() {
    const { skillTarget: caster, skillConfig, skillLv, accumulateHitTargetList: reached } = this;
    for (const victim of reached) this.giveBuffs(isOnField(victim) ? victim : undefined);
    // If nobody was reached, only the camp buffs are given, with the caster as their target.
    if (reached.size > 0) return;
    for (const id of parseNumbers(skillConfig.addBuff))
      if (buffRow(id)?.buffTargetType === CAMP_BUFF)
        BuffUtil.playOneBuff(caster, skillConfig, caster, id, skillLv, BuffTriggerType.Skill);
  }
}
