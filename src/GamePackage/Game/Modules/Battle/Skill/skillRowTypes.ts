/**
 * The rows of the tables that say what is cast. Chances and shares are ten-thousandths, times are milliseconds, and
 * lists are JSON in a text, which may be empty.
 */

/** A row of `t_skill`. */
export type SkillRow = {
  skillId: number;
  skillName: string;
  /** A "%s" takes the whole damage, or the strength of the first buff, in percent. */
  skillDesc: string;
  /** A `SkillType`. */
  skillType: number;
  /** 1: who casts it minds its cooldown. 0: it goes off by itself, and not again before its cooldown is over. */
  activeSkill: number;
  /** Its quality. */
  skillRank: number;
  icon: string;
  coolDown: number;
  /** Key of its rows in `t_effect`. */
  skillEffect: number;
  /** Where its light appears and what carries its blows. */
  hitType: number;
  /** Blows, or shots of a volley. */
  hitNum: number;
  /** A `SkillTargetType`. */
  skillTargetType: number;
  /** How many one blow reaches at most; how long a summoned creature or a clone lives. */
  skillTargetNum: number;
  /** Width of the area of a blow; the key of a summoned creature in `t_monster`. */
  skillRange: number;
  /** Share of the attack for each blow, and what a level adds. */
  initialDamage: number;
  upgradeDamage: number;
  /** 1: the pets' attack counts too. */
  isPetAtt: number;
  /** List of keys of `t_buff`. */
  addBuff: string;
  /** A `BuffMoment`. */
  addBuffTime: number;
  /** 1: what the cast itself gives goes to the caster, otherwise to the caster's target. */
  skillTarget: number;
  /** Percent of the landscape's speed at which its lights drift; 0 for all of it. */
  effectMoveSpeed: number;
  /** How hard the screen shakes, 0 to 3. */
  isShock: number;
  /** With a number a hero calls out the skill's name; 1 and others differ in their bubble. */
  speakType: number | string;
  /** Keys of `t_SoundSkill`; 0 for silence. */
  castSound: number;
  bulletSound: number;
  hitSound: number;
  /** List of keys of `t_SkillTrigger`. */
  triggerId: string;
  /** The kind of a passive rule, or "", and the list of its numbers. */
  trigger: number | string;
  triggerPara: string;
  /** 0: as a treasure's rule it serves the leading hero only. */
  miBaoOverlay: number;
  /** Of several answers to one blow the heaviest comes first; 0 for none. */
  weight: number;
};

/** A row of `t_effect`, which holds one or a list of them under each key. */
export type EffectRow = {
  effectId: number;
  /** How long the skill is in use before it cools down. */
  duration: number;
  /** The skeleton of all the row's animations, below "Spine/". */
  castEffect: string;
  /** The animation at the caster, its bone (1 chest, 2 above the head, 3 feet, 4 hidden weapon) and its depth. */
  castEffectName: string;
  castEffectPoint: number;
  castEffectLayer: number;
  /** The animation at the target and its depth. */
  targetEffectName: string;
  targetEffectLayer: number;
  /** Lists of x and y: how far the animations and the start of a shot are moved. */
  effectPos: string;
  bulletPos: string;
  /** A `BulletBegin`. */
  bulletBegin: number;
  /** 1: aims at the feet. */
  bulletHitPoint: number;
  /** The picture or the animation of a projectile; empty for blows without one. */
  bullet: string;
  /** A `BulletType`. */
  bulletType: number;
  /** 1: `bullet` names a picture. */
  bulletResType: number;
  /** So many bodies take turns: their animations end in "_1", "_2", and so on. */
  bulletNum: number;
  /** Hundredths of a unit a second; the moment at which a strike from above lands. */
  bulletSpeed: number;
  bulletLayer: number;
  /** List of a number or two bounds: the angle of the launch; how long a beam is held. */
  emitAngle: string;
  /** Degrees a second of spin or of steering; a beam's own length in hundredths. */
  rotationSpeed: number;
  /** Key of `t_extraEffect`. */
  extraEffectId: number;
  /** List of the battle frames in which the blows fall. */
  hitPoint: string;
  /** The animation of an impact, and its skeleton if that is another one. */
  boomEffect: string;
  boomEffectName: string;
  /** 1: not shown while effects are reduced. */
  reduceEffect: number;
};

/** A row of `t_buff`. */
export type BuffRow = {
  buffId: number;
  /** A `BuffType`. */
  buffType: number;
  probability: number;
  /** 1: the caster's side, 2: that of the target. */
  buffTarget: number;
  /** 3: the whole side holds it. */
  buffTargetType: number;
  /** How many of the caster's side get it. */
  skillTargetNum: number;
  /** Lists whose meaning the kind gives. */
  buffEffect1: string;
  buffEffect2: string;
  buffEffect3: string;
  /** Key of `t_effect`: what shows on the holder. */
  buffEffect: number;
  /** List of texts. */
  buffLabel: string;
  duration: number;
  /** For so long after its start a repeat counts for nothing. */
  sameBuffCd: number;
  /** 1: repeats pile up and start its time anew. */
  sameOverlay: number;
  maxSameOverlay: number;
  /** On how many blows an instant kill is tried; 0 for all. */
  effectiveTimes: number;
};

/** A row of `t_SkillTrigger`: something special about the skills that name it. */
export type TriggerRow = {
  id: number;
  /** A `SkillTrigger`. */
  trigger2: number;
  triggerPara: number;
  triggerPara2: (number | string)[];
};

/** A row of `t_extraEffect`: what a projectile leaves behind. */
export type ExtraEffectRow = {
  id: number;
  particleEffectName: string;
  streakEffectName: string;
  /** List of red, green and blue. */
  color: string;
  stroke: number;
  /** Hundredths of a unit. */
  minSeg: number;
  fadeTime: number;
  /** How long both outlast the projectile. */
  delayClear: number;
};
