import type { Point } from "#engine";
import { BattleCampType, BattleSoundType, type DamageType } from "../Const/enums";
import { ComponentNode } from "../Entity/ComponentNode";
import type { Entity } from "../Entity/Entity";
import type { DamageContext } from "../Entity/takeDamage";
import type { Damage } from "../Manager/damage";
import type { BattleSpine } from "../Tools/BattleObjPoolUtil";
import type { BattleUtil } from "../Tools/BattleUtil";
import { type AnchoredPoint, isOnField } from "./aiming";
import { BattleConfigUtil } from "./BattleConfigUtil";
import { BuffUtil } from "./BuffUtil";
import { onHit } from "./onHit";
import { BuffTriggerType, SkillTrigger } from "./skillEnums";
import type { EffectRow, SkillRow } from "./skillRows";

declare global {
  /** Set by testers to replace the screen shake of every skill. */
  var ShakeAmplitude: number | undefined;
  var ShakeTime: number | undefined;
}

/** Passed from a cast to the projectile or effect that makes its hits. */
export interface Launch {
  battleUtil: BattleUtil;
  damageType: DamageType;
  skillLv: number;
  /** On the field. */
  startPos: Point;
  endPos: Point;
  /** Where the hit lands, relative to the target's feet. For full-screen effects, the centre of the field. */
  hitPoint: Point;
  /** Position of the first animation, even if it isn't shown. */
  origin?: AnchoredPoint;
  /** Position of the first animation, if the hits start from there. */
  startTarget?: AnchoredPoint;
  skillEffectObjList: readonly BattleSpine[];
  /** Shared by all projectiles and effects of the cast. */
  extraArgs: DamageContext;
  /** If it is calculated when a projectile is fired, not when it hits. */
  damageList?: [Damage];
}

/** Fighter objects are reused, so the same object may later be another fighter. */
function whileOnField(fighter: Entity | undefined) {
  const life = fighter?.stateMachine;
  return () => (isOnField(fighter) && fighter.stateMachine === life ? fighter : undefined);
}

/** Makes the hits of one cast: an effect with set times, or a projectile. */
export class SkillEntity extends ComponentNode implements Launch {
  declare damageType: DamageType;
  declare skillLv: number;
  declare startPos: Point;
  declare endPos: Point;
  declare hitPoint: Point;
  origin?: AnchoredPoint = undefined;
  startTarget?: AnchoredPoint = undefined;
  declare skillEffectObjList: readonly BattleSpine[];
  declare extraArgs: DamageContext;
  damageList?: [Damage] = undefined;

  /** The caster, even if it has died or left since. */
  declare skillTarget: Entity;
  declare skillConfig: SkillRow;
  declare effectConfig: EffectRow;
  campType = BattleCampType.Left;
  /** The projectile returns here after its flight. */
  bulletPool?: SkillEntity[] = undefined;

  protected isCleared = false;
  private casterIfThere = whileOnField(undefined);
  private targetIfThere = whileOnField(undefined);

  /** Dead or alive; undefined once it has left the field. */
  get hitTarget() {
    return this.targetIfThere();
  }
  set hitTarget(target: Entity | undefined) {
    this.targetIfThere = whileOnField(target);
  }

  /** Otherwise an effect makes no further hits. Projectiles may still hit, but `onHit` isn't called. */
  get isCasterAlive() {
    return !!this.casterIfThere()?.isAlive;
  }

  launch(launch: Launch, caster: Entity, target: Entity | undefined, skill: SkillRow, effect: EffectRow) {
    this.damageList = undefined;
    Object.assign(this, launch);
    caster.parent?.addChild(this);
    this.setData(caster, target, skill, effect);
  }

  setData(caster: Entity, target: Entity | undefined, skill: SkillRow, effect: EffectRow) {
    this.isCleared = false;
    this.skillTarget = caster;
    this.casterIfThere = whileOnField(caster);
    this.hitTarget = target;
    this.skillConfig = skill;
    this.effectConfig = effect;
    this.campType = caster.campType;
    this.init();
    // `init` may already have ended it.
    if (this.isCleared) return;
    this.lateInit();
    this.addUpdate("update", (dt, speed) => this.onUpdate(dt, speed));
  }

  protected init() {}

  protected lateInit() {}

  protected onUpdate(_dt: number, _speed: number) {}

  onHitObj(victim: Entity | undefined, damage: string) {
    if (this.isCasterAlive) onHit(this, victim ?? this.hitTarget, damage);
  }

  playShakeScene() {
    const { isShock } = this.skillConfig;
    const { ShakeAmplitude, ShakeTime } = globalThis;
    if (!isShock) return;
    if (ShakeAmplitude && ShakeTime) this.battleUtil.shakeScene(ShakeAmplitude, ShakeTime);
    else this.battleUtil.shakeSceneByType(isShock);
  }

  onEntityTreatment() {
    const [ratio] = BattleConfigUtil.triggerNumbers(this.skillConfig, SkillTrigger.HealAtEnd);
    if (ratio) this.skillTarget.addHpByRatio(ratio);
  }

  onClear(skipsHealing = false) {
    if (this.isCleared) return;
    this.isCleared = true;
    if (!skipsHealing && this.isCasterAlive) this.onEntityTreatment();
    this.clearAllComp();
    this.hitTarget = undefined;
    if (!this.bulletPool || !this.isValid) return this.destroy();
    this.removeFromParent();
    this.bulletPool.push(this);
  }

  protected damageTo(victim: Entity | undefined) {
    return this.skillTarget.calculateDamageValue(
      this.damageType,
      victim,
      this.skillConfig,
      this.skillLv,
      this.extraArgs,
    );
  }

  protected hurt(victim: Entity, [isCrit, damage]: Damage, at = this.hitPoint) {
    this.extraArgs.isCrit = isCrit;
    return victim.subHp(damage, this.damageType, at, this.skillConfig, this.extraArgs);
  }

  protected giveBuffs(victim: Entity | undefined) {
    const { skillTarget, skillConfig, skillLv } = this;
    BuffUtil.playBuff(skillTarget, skillConfig, victim, skillConfig.addBuff, skillLv, BuffTriggerType.Skill);
  }

  /** Enemies within the skill's range. */
  protected around(centre: Point, excluded?: Entity, maxCount?: number) {
    const { skillTarget, campType, skillConfig } = this;
    // In a duel, `getRangeToEntity` returns the opponent even if it is `excluded`.
    const found = this.battleUtil.getRangeToEntity(
      skillTarget,
      campType,
      centre,
      skillConfig,
      excluded,
      maxCount,
    );
    return found.filter((fighter) => fighter !== excluded);
  }

  protected playHitSound() {
    this.battleUtil.playBattleAudio(BattleSoundType.HitSound, this.skillConfig);
  }
}
