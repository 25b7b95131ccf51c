/** Meaning of the numbers in the table rows of skills, effects and buffs. */

export enum SkillType {
  NormalAttack = 1,
  Skill = 2,
  /** Never cast: a passive rule for its owner. */
  Passive = 3,
}

export enum SkillTargetType {
  Current = 1,
  Self = 2,
  Random = 3,
  Boss = 4,
}

/** When a skill adds its buffs. */
export enum BuffMoment {
  BattleStart = 0,
  Cast = 1,
  AfterBlows = 2,
  EveryBlow = 3,
}

/** Where the projectile or effect that makes a skill's hits starts. */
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

/** Special properties of skills, as listed in `t_SkillTrigger`. */
export enum SkillTrigger {
  /** Another skill may follow a second later. */
  Echo = 4,
  /** An attribute is higher while this skill's damage is calculated. */
  TemporaryAttr = 20,
  /** The caster is healed at the end of the skill. */
  HealAtEnd = 21,
  /** The skill is stronger for each pet with certain tags. */
  PetTagBonus = 22,
  /** May kill a common monster instantly. */
  Seckill = 24,
  KillResetsCooldown = 25,
  ShortensLongestCooldown = 26,
  LowHpBonus = 27,
  /** The splash damage is a share of a normal attack, not of the hit that caused it. */
  SplashOfAttack = 52,
  /** Removes the caster's buffs with certain labels. */
  Cleanse = 58,
}

export enum BuffType {
  Add_Attr = 1,
  Add_Pet_Attr = 2,
  Cut_CD = 3,
  Invincible = 4,
  Add_Attr_Sec = 5,
  Deduct_Hp_Sec = 6,
  /** Despite its name, shortens one running cooldown. */
  Recover_Hp_Sec = 7,
  /** Despite its name, heals every second. */
  DrawCard_Skill = 8,
  Deduct_Attack_Sec = 9,
  Shield = 10,
  KnockFly = 11,
  Recover_Hp_BeaBack = 12,
  /** Despite its name, may add damage to a normal attack. */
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

/** Where a buff came from. Buffs of collection skills are removed whenever these skills are refreshed. */
export enum BuffTriggerType {
  Skill = 0,
  CollectionSkill = 1,
}

export enum BuffSide {
  Caster = 1,
  Target = 2,
}

/** Which enemies a buff affects; listed in the buff's third list. */
export enum BuffVictim {
  Common = 1,
  Boss = 2,
  Player = 3,
}

/** The `buffTargetType` of a buff for a whole side. */
export const CAMP_BUFF = 3;

/** Buffs that normal attacks may add without a skill. */
export const KNOCK_UP_BUFF = 900001;
export const STUN_BUFF = 900002;

export enum CollectionSkillUpdateType {
  /** Refreshes the rules and also resets the times at which each skill was last triggered. */
  Init = 0,
  Update = 1,
}

/** The formula for extra damage. */
export enum DamageFormula {
  Ordinary = 1,
  FixedSkill = 2,
}

/** 100 %, since chances and shares are ten-thousandths. */
export const WHOLE = 10000;
