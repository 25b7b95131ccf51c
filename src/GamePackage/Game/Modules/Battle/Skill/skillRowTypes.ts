/**
 * Chances and shares are ten-thousandths, times are milliseconds. Lists in texts are JSON; an empty text is an empty
 * list.
 */
import type {
  BuffMoment,
  BuffSide,
  BuffType,
  BulletBegin,
  SkillTargetType,
  SkillTrigger,
  SkillType,
} from "./skillEnums";

export type SkillRow = {
  skillId: number;
  skillName: string;
  /** "%s" is replaced by the total damage, or by the strength of the first buff, in percent. */
  skillDesc: string;
  skillType: SkillType;
  /** 1: the skill has a button. 0: it is cast automatically, or triggered by a hit or a passive rule. */
  activeSkill: number;
  /** Quality. */
  skillRank: number;
  icon: string;
  coolDown: number;
  /** Key of `t_effect`. */
  skillEffect: number;
  /** A value of `BattleConfigure.HitType`: where the animation is shown, and what makes the hits. */
  hitType: number;
  /** Number of hits, or of shots in a volley. A splash volley fires a random number, at most this. */
  hitNum: number;
  skillTargetType: SkillTargetType;
  /** Maximum number of targets per hit. For a summoned creature or a clone: the milliseconds that it stays. */
  skillTargetNum: number;
  /** Width of the area that a hit covers. For a summoned creature: its key in `t_monster`. */
  skillRange: number;
  /**
   * Of each hit, as a share of the caster's attack (for a splash: of a hit's damage): at the first level, and the
   * increase per level.
   */
  initialDamage: number;
  upgradeDamage: number;
  /** 1: adds the attack of all pets on the caster's side to casts of the type `DamageType.Automatic`. */
  isPetAtt: number;
  /** Keys of `t_buff`. */
  addBuff: string;
  addBuffTime: BuffMoment;
  /** The target of buffs that don't depend on a hit. 1: the caster, otherwise the caster's target. */
  skillTarget: number;
  /** How fast the animations scroll, in percent of the ground's speed; 0 means 100. */
  effectMoveSpeed: number;
  /** How strongly the skill shakes the screen, 0 to 3. */
  isShock: number;
  /** A number: a speech bubble shows the skill's name, in another colour if it isn't 1. A text: no bubble. */
  speakType: number | string;
  /** Keys of `t_SoundSkill`; 0 for none. */
  castSound: number;
  bulletSound: number;
  hitSound: number;
  /** Special properties: keys of `t_SkillTrigger`. */
  triggerId: string;
  /** Kind of passive rule ("" if the skill isn't one), and the list of its parameters. */
  trigger: number | string;
  triggerPara: string;
  /** 0: a treasure with this passive rule affects only the leading hero. */
  miBaoOverlay: number;
  /**
   * Of the skills that react to a hit, the one with the highest weight is tried first. If one of two has none (0), the
   * lower id comes first.
   */
  weight: number;
};

/** `t_effect` holds a list of rows under each key; a single row is accepted too. */
export type EffectRow = {
  effectId: number;
  /** The cooldown of an automatic skill starts only after it. */
  duration: number;
  /** Path of the skeleton with the animations, below "Spine/". */
  castEffect: string;
  /**
   * At the caster: animation, bone (1 chest, 2 above the head, 3 feet, 4 hidden weapon), and drawing order relative to
   * the caster. For effects on the whole field, `castEffectLayer` and `targetEffectLayer` are the drawing order itself.
   */
  castEffectName: string;
  castEffectPoint: number;
  castEffectLayer: number;
  /** At the target: animation, and drawing order relative to the target. */
  targetEffectName: string;
  targetEffectLayer: number;
  /** Offsets of the animations and of the projectile's start, as "[x,y]". */
  effectPos: string;
  bulletPos: string;
  bulletBegin: BulletBegin;
  /** 1: the hit lands at the target's feet. */
  bulletHitPoint: number;
  /** Empty for hits without a projectile. */
  bullet: string;
  /** A value of `BulletType`; 0 without a projectile. */
  bulletType: number;
  /** 1: `bullet` is a picture, otherwise an animation. */
  bulletResType: number;
  /** Number of different animations for projectiles. Their names end in "_1", "_2", and so on. */
  bulletNum: number;
  /** In hundredths of a unit per second. For a strike from above: the milliseconds until it lands. */
  bulletSpeed: number;
  bulletLayer: number;
  /** Launch angle: one number, or minimum and maximum. For a beam: the milliseconds that it stays. */
  emitAngle: string;
  /**
   * For a thrown projectile, the degrees per second by which it spins; for a homing one, by which it turns towards its
   * target. For a beam: the length of its picture in hundredths of a unit.
   */
  rotationSpeed: number;
  /** Sparks and trail behind the projectile; 0 for none. */
  extraEffectId: number;
  /** When the hits land, or a volley's shots are fired: in battle steps after the cast. */
  hitPoint: string;
  /** Animation where a hit lands, and its skeleton if that is a different one. */
  boomEffect: string;
  boomEffectName: string;
  /** 1: not shown while effects are reduced, by the player or at a high battle speed. */
  reduceEffect: number;
};

export type BuffRow = {
  buffId: number;
  buffType: BuffType;
  probability: number;
  buffTarget: BuffSide;
  /** 3: the buff is for a whole side. */
  buffTargetType: number;
  /**
   * Only for `BuffSide.Caster`: maximum number of heroes who get the buff. 1: only the caster or, if `buffTargetType`
   * is 3, the whole side.
   */
  skillTargetNum: number;
  /** Their meaning depends on the kind of buff. */
  buffEffect1: string;
  buffEffect2: string;
  buffEffect3: string;
  /** Key of `t_effect`: the animation on a fighter with this buff. */
  buffEffect: number;
  /** By these, other skills can remove the buff. */
  buffLabel: string;
  duration: number;
  /** For this long after the buff's start, adding it again has no effect. */
  sameBuffCd: number;
  /** 1: adding the buff again adds a stack and restarts its duration. */
  sameOverlay: number;
  maxSameOverlay: number;
  /** Maximum number of hits that attempt an instant kill; 0 means no limit. */
  effectiveTimes: number;
};

export type TriggerRow = {
  id: number;
  trigger2: SkillTrigger;
  triggerPara: number;
  triggerPara2: (number | string)[];
};

/** Sparks and trail behind a projectile. */
export type ExtraEffectRow = {
  id: number;
  particleEffectName: string;
  streakEffectName: string;
  /** Of the trail: red, green and blue. */
  color: string;
  stroke: number;
  /** Minimum length of the trail's segments, in hundredths of a unit. */
  minSeg: number;
  fadeTime: number;
  /** How long sparks and trail remain after the projectile has gone. */
  delayClear: number;
};
