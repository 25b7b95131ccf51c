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
  /** A tester's shake in place of that of every skill. */
  var ShakeAmplitude: number | undefined;
  var ShakeTime: number | undefined;
}

/** What its maker tells a skill entity about the cast. */
export interface Launch {
  battleUtil: BattleUtil;
  damageType: DamageType;
  skillLv: number;
  /** On the field. */
  startPos: Point;
  endPos: Point;
  /** Where the blow lands, from the target's feet. */
  hitPoint: Point;
  /** Where the cast's first animation stands, whether or not it is shown. */
  origin?: AnchoredPoint;
  /** The same, for a cast whose blows start there. */
  startTarget?: AnchoredPoint;
  skillEffectObjList: readonly BattleSpine[];
  /** Shared by all that one cast puts on the field. */
  extraArgs: DamageContext;
  /** The damage, where it is fixed at the launch. */
  damageList?: [Damage];
}

/** A fighter in one of its lives: one that has come back from its pool is somebody else. */
function inThisLife(fighter: Entity | undefined) {
  const life = fighter?.stateMachine;
  return () => (isOnField(fighter) && fighter.stateMachine === life ? fighter : undefined);
}

/** Carries the blows of one cast across the field and through time. */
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

  /** The caster, whatever has become of it. */
  declare skillTarget: Entity;
  declare skillConfig: SkillRow;
  declare effectConfig: EffectRow;
  campType = BattleCampType.Left;
  /** Where it waits for its next cast; without a pool it has only one. */
  bulletPool?: SkillEntity[] = undefined;

  protected isCleared = false;
  private casterIfThere = inThisLife(undefined);
  private targetIfThere = inThisLife(undefined);

  /** Whom the cast is meant for, as long as that one is on the field, dead or alive. */
  get hitTarget() {
    return this.targetIfThere();
  }
  set hitTarget(target: Entity | undefined) {
    this.targetIfThere = inThisLife(target);
  }

  /** On the field and alive: the blows of one that has fallen fall no more. */
  get isCasterThere() {
    return !!this.casterIfThere()?.isAlive;
  }

  /** Takes its place beside its caster and begins. */
  launch(launch: Launch, caster: Entity, target: Entity | undefined, skill: SkillRow, effect: EffectRow) {
    this.damageList = undefined;
    Object.assign(this, launch);
    caster.parent?.addChild(this);
    this.setData(caster, target, skill, effect);
  }

  setData(caster: Entity, target: Entity | undefined, skill: SkillRow, effect: EffectRow) {
    this.isCleared = false;
    this.skillTarget = caster;
    this.casterIfThere = inThisLife(caster);
    this.hitTarget = target;
    this.skillConfig = skill;
    this.effectConfig = effect;
    this.campType = caster.campType;
    this.init();
    // Its very first step may have ended it.
    if (this.isCleared) return;
    this.lateInit();
    this.addUpdate("update", (dt, speed) => this.onUpdate(dt, speed));
  }

  protected init() {}

  protected lateInit() {}

  protected onUpdate(_dt: number, _speed: number) {}

  /** All that follows a blow which has landed. */
  onHitObj(victim: Entity | undefined, damage: string) {
    if (this.isCasterThere) onHit(this, victim ?? this.hitTarget, damage);
  }

  playShakeScene() {
    const { isShock } = this.skillConfig;
    const { ShakeAmplitude, ShakeTime } = globalThis;
    if (!isShock) return;
    if (ShakeAmplitude && ShakeTime) this.battleUtil.shakeScene(ShakeAmplitude, ShakeTime);
    else this.battleUtil.shakeSceneByType(isShock);
  }

  /** Some skills heal their caster as they end. */
  onEntityTreatment() {
    const [ratio] = BattleConfigUtil.triggerNumbers(this.skillConfig, SkillTrigger.HealAtEnd);
    if (ratio) this.skillTarget.addHpByRatio(ratio);
  }

  /** Ends it, once. */
  onClear(skipsHealing = false) {
    if (this.isCleared) return;
    this.isCleared = true;
    if (!skipsHealing && this.isCasterThere) this.onEntityTreatment();
    this.clearAllComp();
    this.hitTarget = undefined;
    if (!this.bulletPool || !this.isValid) return this.destroy();
    this.removeFromParent();
    this.bulletPool.push(this);
  }

  // For the kinds' own blows

  protected damageTo(victim: Entity | undefined) {
    return this.skillTarget.calculateDamageValue(
      this.damageType,
      victim,
      this.skillConfig,
      this.skillLv,
      this.extraArgs,
    );
  }

  /** Answers whether it landed. */
  protected hurt(victim: Entity, [isCrit, damage]: Damage, at = this.hitPoint) {
    this.extraArgs.isCrit = isCrit;
    return victim.subHp(damage, this.damageType, at, this.skillConfig, this.extraArgs);
  }

  protected giveBuffs(victim: Entity | undefined) {
    const { skillTarget, skillConfig, skillLv } = this;
    BuffUtil.playBuff(skillTarget, skillConfig, victim, skillConfig.addBuff, skillLv, BuffTriggerType.Skill);
  }

  /** Those around a point whom the skill reaches. */
  protected around(centre: Point, excluded?: Entity, most?: number) {
    const { skillTarget, campType, skillConfig } = this;
    // Between two players the search answers the other hero, even one who is to be left out.
    const found = this.battleUtil.getRangeToEntity(
      skillTarget,
      campType,
      centre,
      skillConfig,
      excluded,
      most,
    );
    return found.filter((fighter) => fighter !== excluded);
  }

  protected playHitSound() {
    this.battleUtil.playBattleAudio(BattleSoundType.HitSound, this.skillConfig);
  }
}
