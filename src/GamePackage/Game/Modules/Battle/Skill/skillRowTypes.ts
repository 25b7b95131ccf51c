/**
 * Row types of the tables with skills, effects and buffs. Chances and shares are ten-thousandths, times are
 * milliseconds, and lists are JSON text, which may be empty.
 */

/** A row of `t_skill`. */
export type SkillRow = {
  skillId: number;
  skillName: string;
  /**
   * Description of the skill. "%s" is replaced by the total damage, or by the strength of the first buff, in percent.
   */
  skillDesc: string;
  /** Kind of skill: a value of `SkillType`. */
  skillType: number;
  /** 1: the skill has a button. 0: it is cast automatically, or triggered by a hit or a passive rule. */
  activeSkill: number;
  /** Rank (quality) of the skill. */
  skillRank: number;
  icon: string;
  coolDown: number;
  /** Effect of the skill: key of its rows in `t_effect`. */
  skillEffect: number;
  /** A value of `BattleConfigure.HitType`: where the skill's animation is shown, and what makes the hits. */
  hitType: number;
  /** Number of the skill's hits, or of its shots in a volley. */
  hitNum: number;
  /** Whom the skill targets: a value of `SkillTargetType`. */
  skillTargetType: number;
  /** Maximum number of targets per hit. If the skill summons a creature or a clone: the milliseconds that it stays. */
  skillTargetNum: number;
  /** Width of the area that a hit covers. If the skill summons a creature: the creature's key in `t_monster`. */
  skillRange: number;
  /**
   * Damage of each hit, in ten-thousandths of the caster's attack: at the skill's first level, and the increase per
   * level.
   */
  initialDamage: number;
  upgradeDamage: number;
  /** 1: adds the attack of all pets to the caster's, if the skill is cast automatically after each cooldown. */
  isPetAtt: number;
  /** Buffs that the skill adds: JSON list of keys of `t_buff`. */
  addBuff: string;
  /** When the skill's buffs are added: a value of `BuffMoment`. */
  addBuffTime: number;
  /**
   * Fighter that receives the buffs which the skill adds when it is cast. 1: the caster, otherwise the caster's target.
   */
  skillTarget: number;
  /** Speed at which the skill's animations scroll, in percent of the background's speed; 0 means 100. */
  effectMoveSpeed: number;
  /** Strength with which the skill shakes the screen, 0 to 3. */
  isShock: number;
  /**
   * A number: a speech bubble shows the skill's name when the skill is cast; 1 selects the bubble's special design. A
   * text: no bubble.
   */
  speakType: number | string;
  /** Sounds of the skill: keys of `t_SoundSkill`; 0 for none. */
  castSound: number;
  bulletSound: number;
  hitSound: number;
  /** Special properties of the skill: JSON list of keys of `t_SkillTrigger`. */
  triggerId: string;
  /** The kind of passive rule ("" if the skill isn't one), and the list of the rule's parameters. */
  trigger: number | string;
  triggerPara: string;
  /** 0: a treasure with this passive rule affects only the leading hero, not those who follow. */
  miBaoOverlay: number;
  /**
   * Priority of a skill that a fighter may cast in reaction to a hit: the skill with the highest weight is tried first.
   * If one of two skills has no weight (0), the one with the lower id comes first.
   */
  weight: number;
};

/** A row of `t_effect`. The table holds one row or a list of rows under each key. */
export type EffectRow = {
  effectId: number;
  /** Duration of the effect in milliseconds. The cooldown of an automatic skill starts only after it. */
  duration: number;
  /** Path of the skeleton with all animations of this effect, below "Spine/". */
  castEffect: string;
  /**
   * The effect at the caster: name of its animation; `castEffectPoint`: its bone (1 chest, 2 above the head, 3 feet, 4
   * hidden weapon); `castEffectLayer`: its drawing order relative to the caster.
   */
  castEffectName: string;
  castEffectPoint: number;
  castEffectLayer: number;
  /** The effect at the target: name of its animation; `targetEffectLayer`: its drawing order relative to the target. */
  targetEffectName: string;
  targetEffectLayer: number;
  /** Offsets of the skill's animations and of the projectile's start, each as text: "[x,y]". */
  effectPos: string;
  bulletPos: string;
  /** Where projectiles start: a value of `BulletBegin`. */
  bulletBegin: number;
  /** 1: the projectile flies to the target's feet. */
  bulletHitPoint: number;
  /** The projectile's picture or animation; empty for hits without one. */
  bullet: string;
  /** Kind of projectile: a value of `BulletType`. */
  bulletType: number;
  /** 1: `bullet` is a picture, otherwise an animation. */
  bulletResType: number;
  /** Number of different animations for the effect's projectiles. Their names end in "_1", "_2", and so on. */
  bulletNum: number;
  /**
   * Speed of the projectile, in hundredths of a unit per second. For a strike from above: the milliseconds until it
   * lands.
   */
  bulletSpeed: number;
  bulletLayer: number;
  /**
   * Launch angle of the projectile, as a list with one number, or with minimum and maximum. For a beam: the
   * milliseconds that it stays.
   */
  emitAngle: string;
  /**
   * For a thrown projectile, the degrees per second by which it spins; for a homing one, by which it turns towards its
   * target. For a beam: the length of its picture in hundredths of a unit.
   */
  rotationSpeed: number;
  /** Sparks and trail behind the projectile: key of `t_extraEffect`. */
  extraEffectId: number;
  /** JSON list of the moments at which the skill's hits land, in battle frames after the cast. */
  hitPoint: string;
  /** Animation shown where a hit lands, such as an explosion, and its skeleton if that is a different one. */
  boomEffect: string;
  boomEffectName: string;
  /** 1: the effect isn't shown if the player has reduced the effects. */
  reduceEffect: number;
};

/** A row of `t_buff`. */
export type BuffRow = {
  buffId: number;
  /** Kind of buff: a value of `BuffType`. */
  buffType: number;
  probability: number;
  /** Which side gets the buff. 1: the caster's, 2: the target's. */
  buffTarget: number;
  /** Who has the buff. 3: the whole side together, instead of single fighters. */
  buffTargetType: number;
  /** Maximum number of heroes on the caster's side who get the buff; 1: only the caster. */
  skillTargetNum: number;
  /** Lists of numbers; their meaning depends on the kind of buff. */
  buffEffect1: string;
  buffEffect2: string;
  buffEffect3: string;
  /** Key of `t_effect`: the animation shown on a fighter with this buff. */
  buffEffect: number;
  /** The buff's labels, by which other skills can remove it: a JSON list. */
  buffLabel: string;
  duration: number;
  /** Milliseconds after the buff's start in which adding it again has no effect. */
  sameBuffCd: number;
  /** 1: adding the buff again adds a stack and restarts its duration. */
  sameOverlay: number;
  maxSameOverlay: number;
  /** Maximum number of hits that attempt an instant kill; 0 means no limit. */
  effectiveTimes: number;
};

/** A row of `t_SkillTrigger`: a special property of the skills that refer to it. */
export type TriggerRow = {
  id: number;
  /** Kind of the skill's special property: a value of `SkillTrigger`. */
  trigger2: number;
  triggerPara: number;
  triggerPara2: (number | string)[];
};

/** A row of `t_extraEffect`: the sparks and the trail behind a projectile. */
export type ExtraEffectRow = {
  id: number;
  particleEffectName: string;
  streakEffectName: string;
  /** Colour of the projectile's trail: JSON list with red, green and blue. */
  color: string;
  stroke: number;
  /** Minimum length of the segments of a projectile's trail, in hundredths of a unit. */
  minSeg: number;
  fadeTime: number;
  /** Milliseconds for which sparks and trail remain after the projectile has gone. */
  delayClear: number;
};
