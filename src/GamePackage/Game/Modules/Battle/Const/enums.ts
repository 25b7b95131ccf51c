/** The player's side is the left one. */
export enum BattleCampType {
  Not = 0,
  Left = 1,
  Right = 2,
}

export enum HeroKind {
  /** The player's own hero, or the one described by the battle report. */
  Own = 0,
  /** In the player's squad, behind the first hero. Has the skills of the player's equipment, but doesn't show it. */
  Escort = 1,
  /** Another player's hero on the player's side. */
  Guest = 2,
  /** Disappears when the copied hero dies, or earlier. */
  Clone = 3,
}

export enum EntityType {
  Hero = 0,
  Pet = 1,
  Monster = 2,
  /** Not used: summoned creatures have no `entityType`. */
  Pokemon = 3,
}

/** States of a fighter, and events that a fighter reports to the scene. Some values are both. */
export enum CharacterState {
  /** The leading hero waits for the next wave, or until the game mode lets the fight go on. */
  Halt = 0,
  /** Entering the field. */
  Come = 1,
  /** Knocked up, stunned or paralysed. */
  KnockFly = 2,
  Standby = 3,
  MoveAttack = 4,
  Walking = 5,
  Attacking = 6,
  AttackWait = 7,
  /** Only an event, never a state. */
  Harmed = 8,
  /** Healed. Also only an event. */
  Treatment = 9,
  Dead = 10,
  /** Walking off the field. */
  Leave = 11,
}

/** Lowest drawing order of each layer. Within a layer, objects with a lower y are drawn in front. */
export enum BattleEntityZIndex {
  Entity = 0,
  FlyText = 1000,
  HpBar = 2000,
}

export enum DamageType {
  /** Normal attack. */
  Ordinary = 0,
  /** Skill that was cast by the skill panel, a passive rule or another skill. */
  Use = 1,
  /** Skill that is cast automatically after each cooldown. */
  Automatic = 2,
  /** Further hit in a combo. */
  Pelt = 3,
  /** Counter-attack. */
  BeaBack = 4,
  /** Splash, calculated from the hit that caused it. */
  Sparging = 5,
  /** Not a type of damage: the key of the skills that react to a lethal hit. */
  Deadly = 6,
}

/** The number is also the text's page in the UI design. */
export enum FlyTextKind {
  Plain = 0,
  Critical = 1,
  Healing = 2,
  Invincible = 3,
  Crushed = 4,
  Combo = 5,
  Counter = 6,
  Dodged = 7,
  Stunned = 8,
  /** Normal hit to a fighter on the player's side. Fighters report it as `Plain`; only `FlyTexts` distinguishes it. */
  Wound = 9,
}

/** Values of the column `fightType` in the fight table. */
export enum FightType {
  /** No bonuses apply, as for splash damage and damage over time. */
  None = 0,
  Normal = 1,
  Special = 2,
  Pvp = 3,
}

/** Kinds of random draws. Battle records store these numbers, so they must never change. */
export enum BattleRecordMarkType {
  Skill = 0,
  Buff = 1,
  DoubleHit = 2,
  TripleTap = 3,
  HurtBack = 4,
  Dodge = 5,
  Seckill = 6,
  Effect = 7,
  VIX = 8,
  effect_1 = 9,
  effect_2 = 10,
  effect_3 = 11,
  effect_4 = 12,
  effect_5 = 13,
  effect_6 = 14,
  effect_7 = 15,
  effect_8 = 16,
  effect_9 = 17,
  Flaw = 18,
  Dizzy = 19,
  Buff_15 = 20,
  effect_50 = 21,
  effect_51 = 22,
  effect_57 = 23,
  effect_65 = 24,
  Thump = 25,
  /** Of the fight's random numbers. Stored like a draw. */
  Seed = 26,
}

export enum BattleResObjType {
  UiKit = 0,
  SPINE = 1,
}

export enum BattleRestartType {
  Start = 0,
  /**
   * The player has changed the hero: skills that passive rules have cast stay on cooldown, and the career's skills
   * start on cooldown.
   */
  ChangeRole = 1,
  /** A hero was upgraded: heroes don't get their initial buffs again. Only patch scripts use this value. */
  UpRole = 2,
}

/** Columns of the skill table. */
export enum BattleSoundType {
  CastSound = "castSound",
  HitSound = "hitSound",
  BulletSound = "bulletSound",
}

export enum BattleAssistHeroState {
  Stand = 0,
  UseSkill = 1,
  SkillCD = 2,
}

/** How a fighter enters the field. */
export enum ComeType {
  None = 0,
  /** One after another; each is hidden until its turn. */
  Staggered = 1,
  AfterASecond = 2,
}

export enum SpawnKind {
  Box = 0,
  Point = 1,
  Rectangle = 2,
}
