import { BattleSpeedType } from "#game";
import { sampleSide } from "./battleReport";

declare global {
  /** A tester's switch: the countdown of fights stands still. */
  var NotOverBattle: unknown;
  /** A tester's factor by which loose effects follow the ground. */
  var MoveEntitySpeed: number | undefined;
}

/** The numbers that all battles share. Those that aren't read-only carry over from one battle to the next. */
export class BattleConfigure {
  static readonly FrameRate = 30;
  /** Seconds of one step at normal speed. */
  static readonly FrameDuration = 0.033;
  /** For every battle that has no speed of its own. */
  static BattleSpeed: number = BattleSpeedType.Normal;
  /** Seconds. */
  static readonly HitFaceTime = 0.4;
  static readonly MonsterDeadStayTime = 0.1;
  static readonly waiSkilltEffectLoadTime = 5;
  /** No computed cooldown is shorter. */
  static readonly AttrMinimum = 0.01;

  /** Beyond it nothing is seen. */
  static readonly SceneLength = 720;
  /** From here on a monster runs, so that it does when it comes into sight. */
  static readonly SceneLengthExtend = 780;
  /** How far above the ground the enemies' bars and numbers may reach, unless a screen says otherwise. */
  static readonly Headroom = 440;
  static readonly AttackRangeExtend = 45;
  static readonly PlayerSize = 0.35;
  /** A rider and its mount together would reach into the sky's doors. */
  static readonly RiderSize = 0.28;
  static readonly MonsterSize = 0.38;
  static readonly BossSize = 0.38;
  static readonly PetSize = 1;

  /** The highest chance of a dodge, a stun or a knock-up, in ten-thousandths. */
  static readonly ProbabilityLimit = 8000;
  /** The highest factor of a critical hit. */
  static readonly CritLimit = 5e7;
  /** Skills below this id belong to careers and have their caster's level. */
  static readonly CareerSkillIdUpperLimit = 200_000;

  /** The column `hitType` of a skill. */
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

  // Switches for developers and testers

  static HeroStopAttack = false;
  static PetStopAttack = false;
  static MonsterStopAttack = false;
  static HeroStopUseSkill = false;
  static MonsterShowAttackAndHpLog = false;
  static BattleLog = false;
  static BattleDamageLog = false;
}
