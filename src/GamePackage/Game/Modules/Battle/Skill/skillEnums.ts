/** Most are values in the tables of skills, effects and buffs. */

export enum SkillType {
  NormalAttack = 1,
  Skill = 2,
  Passive = 3,
}

export enum SkillTargetType {
  Current = 1,
  Self = 2,
  Random = 3,
  Boss = 4,
}

export enum BuffMoment {
  BattleStart = 0,
  Cast = 1,
  AfterHits = 2,
  EveryHit = 3,
}

/** Where a projectile starts. `CastEffect`: at the animation of the cast. */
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
  /** With a certain chance, an extra skill is cast a second after this one. */
  Echo = 4,
  /** Changes one of the caster's attributes, or the target's defence, while this skill's damage is calculated. */
  TemporaryAttr = 20,
  /** Heals the caster. */
  HealAtEnd = 21,
  PetTagBonus = 22,
  /** May instantly kill a monster that isn't a boss. */
  Seckill = 24,
  KillResetsCooldown = 25,
  ShortensLongestCooldown = 26,
  LowHpBonus = 27,
  /** A share of a normal attack, not of the hit that caused the splash. */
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
  /** Despite its name, heals. */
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

/** `CollectionSkill`: a passive rule. When a fighter's rules are refreshed, their buffs are removed. */
export enum BuffTriggerType {
  Skill = 0,
  CollectionSkill = 1,
}

export enum BuffSide {
  Caster = 1,
  Target = 2,
}

/** Values in `buffEffect3`. */
export enum BuffVictim {
  Common = 1,
  Boss = 2,
  Player = 3,
}

/** `buffTargetType` of a buff that belongs to a whole side. */
export const CAMP_BUFF = 3;

/** Normal attacks may add these buffs without a skill. */
export const KNOCK_UP_BUFF = 900001;
export const STUN_BUFF = 900002;

export enum CollectionSkillUpdateType {
  /** Also resets the passive rules' cooldowns and their limits such as "once per fight". */
  Init = 0,
  Update = 1,
}

/** For a passive rule's extra damage and for damage over time. */
export enum DamageFormula {
  Ordinary = 1,
  FixedSkill = 2,
}

export const HUNDRED_PERCENT = 10000;
