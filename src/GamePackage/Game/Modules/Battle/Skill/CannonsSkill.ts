/*
 * Spreads one cast over several projectiles. Each update either ends the skill, waits, or counts
 * one shot, picks its target anew and hands a freshly built launch to a new bullet. The clock, the
 * hit times and the shot counter are inherited, and `advance` has to run before `isDue`, which
 * reads the time it adds up.
 */
import type { Entity } from "../Entity/Entity";
import { chooseTarget, getStartPos, hasLife, isOnField, nearestEnemy, ORIGIN, plus } from "./aiming";
import { BulletConfigure } from "./Bullets/BulletConfigure";
import { type BulletSkill, nextAnimationSuffix } from "./Bullets/BulletSkill";
import { EffectSkill } from "./EffectSkill";
import type { Launch } from "./SkillEntity";
import { BulletType, SkillTargetType } from "./skillEnums";

/** Fires several projectiles, in the steps listed in its effect's `hitPoint`. The skill itself doesn't hit. */
export class CannonsSkill extends EffectSkill {
  bulletTimes = 1;

  constructor(private readonly bulletClass: new () => BulletSkill) {
    super();
  }

  protected override onUpdate(dt: number) {
    if (this.playNum >= this.hitNum || !this.isCasterAlive) return this.onClear(true);
    // Shots without a listed time default to the current step. With times 3 and 6, four shots and
    // steps of `FrameDuration`, they leave at steps 3, 6, 7 and 8.
    if (!this.skillTarget.skinObj || !this.advance(dt) || !this.isDue(this.nowFrameIndex)) return;
    this.playNum++;
    this.hitTarget = this.nextTarget();
    this.fire();
  }

  private nextTarget(): Entity | undefined {
    const { skillTarget: caster, hitTarget } = this;
    switch (this.skillConfig.skillTargetType) {
      case SkillTargetType.Random: {
        const drawn = chooseTarget(caster, this.skillConfig);
        return hasLife(drawn) ? drawn : chooseTarget(caster, this.skillConfig);
      }
      // Switches to the nearest enemy for each shot, whereas the default case keeps the old target
      // while it has life.
      case SkillTargetType.Current: {
        const first = nearestEnemy(caster);
        return hasLife(first) ? first : hitTarget;
      }
      default:
        return hasLife(hitTarget) ? hitTarget : nearestEnemy(caster);
    }
  }

  private fire() {
    const { skillTarget: caster, hitTarget: target, skillConfig, effectConfig: row } = this;
    const dummy = isOnField(caster.dummyObj) ? caster.dummyObj : undefined;
    const findsItsOwn = row.bulletType === BulletType.Track || row.bulletType === BulletType.God;
    const aim = target ?? (findsItsOwn ? undefined : dummy);
    const startPos = getStartPos(caster, aim, this.hitPoint, row, this.startTarget);
    // Must follow `getStartPos`, which still needs the old hit point, and precede the copy into
    // `launch`. The field keeps this value for later shots.
    if (!target) this.hitPoint = ORIGIN;
    const { battleUtil, damageType, skillLv, hitPoint, startTarget, origin, extraArgs } = this;
    const launch: Launch = {
      battleUtil,
      damageType,
      skillLv,
      hitPoint,
      startTarget,
      origin,
      extraArgs,
      startPos,
      endPos: target ? plus(target, hitPoint) : (dummy?.position ?? ORIGIN),
      skillEffectObjList: [],
      damageList: BulletConfigure.isLockType(row.bulletType) ? [this.damageTo(aim)] : undefined,
    };
    const bullet = new this.bulletClass();
    bullet.bulletTag = nextAnimationSuffix(this, row);
    bullet.launch(launch, caster, aim, skillConfig, row);
  }
}
