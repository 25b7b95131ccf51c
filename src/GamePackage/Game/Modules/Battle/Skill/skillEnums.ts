/** What the numbers in the rows of skills, effects and buffs stand for. */

export enum SkillType {
  NormalAttack = 1,
  Skill = 2,
  /** Never cast: a rule that holds for its owner. */
  Passive = 3,
}

export enum SkillTargetType {
  Current = 1,
  Self = 2,
  Random = 3,
  Boss = 4,
}

/** When a skill gives its buffs. */
export enum BuffMoment {
  BattleStart = 0,
  Cast = 1,
  AfterBlows = 2,
  EveryBlow = 3,
}

/** Where what carries a skill's blows starts. */
export enum BulletBegin {
  None = 0,
  Chest = 1,
  CastEffect = 2,
  Target = 3,
  HiddenWeapon = 4,
}

export enum BulletType {
  Straight = 1,
  Parabola = 2,
  ParabolaRotate = 3,
  Track = 4,
  Chain = 5,
  Airborne = 6,
  God = 7,
}

/** What a row of `t_SkillTrigger` adds to a skill. */
export enum SkillTrigger {
  /** A second later another skill may follow. */
  Echo = 4,
  /** An attribute counts more for this skill's damage. */
  TemporaryAttr = 20,
  /** The caster is healed as the skill ends. */
  HealAtEnd = 21,
  /** Stronger for each pet with certain tags. */
  PetTagBonus = 22,
  /** May kill a common monster outright. */
  Seckill = 24,
  KillResetsCooldown = 25,
  ShortensLongestCooldown = 26,
  LowHpBonus = 27,
  /** A splash is a share of a normal attack, not of the blow that set it off. */
  SplashOfAttack = 52,
  /** The caster loses the buffs with certain labels. */
  Cleanse = 58,
}

export enum BuffType {
  Add_Attr = 1,
  Add_Pet_Attr = 2,
  Cut_CD = 3,
  Invincible = 4,
  Add_Attr_Sec = 5,
  Deduct_Hp_Sec = 6,
  /** Despite its name it shortens one running cooldown. */
  Recover_Hp_Sec = 7,
  /** Despite its name it heals every second. */
  DrawCard_Skill = 8,
  Deduct_Attack_Sec = 9,
  Shield = 10,
  KnockFly = 11,
  Recover_Hp_BeaBack = 12,
  /** Despite its name it may add damage to a normal attack. */
  Recover_Hp_Probability = 13,
  Stun_Harm = 14,
  Skill_Cut_CD = 15,
  Kill_Instantly = 16,
  Invincible_Ex1 = 17,
  Deduct_Hp_Ex1 = 18,
  Recover_Hp_Ex1 = 19,
  Attack_Deduct_Hp = 20,
  Benumb = 21,
  Aizzy_Add_Attr = 22,
}

/** Where a buff came from. Those of collection skills go whenever these are refreshed. */
export enum BuffTriggerType {
  Skill = 0,
  CollectionSkill = 1,
}

export enum BuffSide {
  Caster = 1,
  Target = 2,
}

/** Whom a buff may touch, in its third list. */
export enum BuffVictim {
  Common = 1,
  Boss = 2,
  Player = 3,
}

/** The `buffTargetType` of what a whole side holds. */
export const CAMP_BUFF = 3;

/** What normal attacks may inflict by themselves. */
export const KNOCK_UP_BUFF = 900001;
export const STUN_BUFF = 900002;

export enum CollectionSkillUpdateType {
  /** Also forgets when each skill last went off. */
  Init = 0,
  Update = 1,
}

/** By which pipeline damage that comes on top is worked out. */
export enum DamageFormula {
  Ordinary = 1,
  FixedSkill = 2,
}

/** Chances and shares are parts of this. */
export const WHOLE = 10000;
