import { BattleSpeedType } from "#game";
import { sampleSide } from "./playerFightData";

declare global {
  /** Set by testers: stops the countdown of fights. */
  var NotOverBattle: unknown;
  /** Set by testers: factor for how fast effects scroll with the ground. */
  var MoveEntitySpeed: number | undefined;
}

export class BattleConfigure {
  static readonly FrameRate = 30;
  /** Seconds of every battle step. At a higher speed there are more steps, not longer ones. */
  static readonly FrameDuration = 0.033;
  /** Of battles that don't set their own. */
  static BattleSpeed: number = BattleSpeedType.Normal;
  /** In seconds. */
  static readonly HitFaceTime = 0.4;
  static readonly MonsterDeadStayTime = 0.1;
  static readonly waiSkilltEffectLoadTime = 5;
  /** Shortest cooldown after a cast: in seconds for the skill panels, in milliseconds for automatic skills. */
  static readonly AttrMinimum = 0.01;

  /** Width of the visible battlefield in its own units, when the camera isn't zoomed in. */
  static readonly SceneLength = 720;
  /** Approaching monsters play the running animation from this x position, just outside the visible field. */
  static readonly SceneLengthExtend = 780;
  /** Height above the ground up to which no UI covers the enemies, unless the screen sets its own. */
  static readonly Headroom = 440;
  static readonly AttackRangeExtend = 45;
  static readonly PlayerSize = 0.35;
  /** For mounted heroes, whom the mount makes taller. */
  static readonly RiderSize = 0.28;
  static readonly MonsterSize = 0.38;
  static readonly BossSize = 0.38;
  static readonly PetSize = 1;

  /** Of a dodge, a stun or a knock-up, in ten-thousandths. */
  static readonly ProbabilityLimit = 8000;
  /** Maximum factor of a critical hit's damage. */
  static readonly CritLimit = 5e7;
  /** Skills of heroes and careers have lower ids. Cast as `DamageType.Use`, they have the caster's level. */
  static readonly CareerSkillIdUpperLimit = 200_000;

  /** Values of the column `hitType` in the skill table. */
  static readonly HitType = {
    Point: 1,
    Pitfall: 2,
    Unfollow: 3,
    Follow: 4,
    FullScreen: 5,
    Conjure: 6,
    Ego: 7,
    Sparging: 8,
  } as const;

  static readonly ImitateLeftPlayerData = sampleSide(307);
  static readonly ImitateRightPlayerData = sampleSide(308);

  // For developers and testers

  static HeroStopAttack = false;
  static PetStopAttack = false;
  static MonsterStopAttack = false;
  static HeroStopUseSkill = false;
  static MonsterShowAttackAndHpLog = false;
  static BattleLog = false;
  static BattleDamageLog = false;
}
