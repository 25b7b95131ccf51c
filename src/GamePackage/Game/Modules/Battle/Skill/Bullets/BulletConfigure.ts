import { BulletType } from "../skillEnums";
import { AirborneBulletSkill } from "./AirborneBulletSkill";
import { BulletSkill } from "./BulletSkill";
import { ChainBulletSkill } from "./ChainBulletSkill";
import { GodBulletSkill } from "./GodBulletSkill";
import { ParabolaBulletSkill, ParabolaRotateBulletSkill } from "./ParabolaBulletSkill";
import { TrackBulletSkill } from "./TrackBulletSkill";

/**
 * `isLocked`: in a volley, each shot's damage to its target is calculated when it is fired, not when it hits. For a
 * single shot this is always so, except for a strike from above.
 */
const KINDS: { [Type in BulletType]: { Bullet: new () => BulletSkill; isLocked: boolean } } = {
  [BulletType.Straight]: { Bullet: BulletSkill, isLocked: true },
  [BulletType.Parabola]: { Bullet: ParabolaBulletSkill, isLocked: true },
  [BulletType.ParabolaRotate]: { Bullet: ParabolaRotateBulletSkill, isLocked: true },
  [BulletType.Track]: { Bullet: TrackBulletSkill, isLocked: false },
  [BulletType.Chain]: { Bullet: ChainBulletSkill, isLocked: true },
  [BulletType.Airborne]: { Bullet: AirborneBulletSkill, isLocked: false },
  [BulletType.God]: { Bullet: GodBulletSkill, isLocked: false },
};

export class BulletConfigure {
  static get(type: BulletType): (new () => BulletSkill) | undefined {
    return KINDS[type]?.Bullet;
  }

  static isLockType(type: BulletType) {
    return !!KINDS[type]?.isLocked;
  }
}
