/** The sides of a fight. The player's side is the left one. */
export enum BattleCampType {
  Not = 0,
  Left = 1,
  Right = 2,
}

/** Kinds of heroes in a fight. */
export enum HeroKind {
  /** The player's own hero, or the one described by the battle report. */
  Own = 0,
  /**
   * A hero of the player's squad behind the first one. It has the skills of the player's equipment, but doesn't show
   * it.
   */
  Escort = 1,
  /** Another player's hero who fights on the player's side. */
  Guest = 2,
  /** A copy of another hero. It disappears when that hero dies, or earlier. */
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
  /** The fighter is entering the field. */
  Come = 1,
  /** The fighter is knocked up, stunned or paralysed. */
  KnockFly = 2,
  Standby = 3,
  MoveAttack = 4,
  Walking = 5,
  Attacking = 6,
  AttackWait = 7,
  /** The event that the fighter was hit. Never used as a state. */
  Harmed = 8,
  /** The event that the fighter was healed. Never used as a state. */
  Treatment = 9,
  Dead = 10,
  /** The fighter is walking off the field. */
  Leave = 11,
}

/** Lowest drawing order of each layer of the battlefield. Within a layer, objects with a lower y are drawn in front. */
export enum BattleEntityZIndex {
  Entity = 0,
  FlyText = 1000,
  HpBar = 2000,
}

export enum DamageType {
  /** Damage of a normal attack. */
  Ordinary = 0,
  /** Damage of a skill that was cast by the skill panel, a passive rule or another skill. */
  Use = 1,
  /** Damage of a skill that the fighter casts automatically after each cooldown. */
  Automatic = 2,
  /** Damage of a further hit in a combo. */
  Pelt = 3,
  /** Damage of a counter-attack. */
  BeaBack = 4,
  /** Splash damage, calculated from the hit that caused it. */
  Sparging = 5,
  /** Not a type of damage, but the key under which the skills that react to a lethal hit are stored. */
  Deadly = 6,
}

/** Kinds of floating texts above a fighter. The number is also the text's page in the UI design. */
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
  /**
   * Damage that a normal hit does to a fighter on the player's side. Fighters report it as `Plain`; only `FlyTexts`
   * distinguishes it, to show it differently.
   */
  Wound = 9,
}

/** Values of the column `fightType` in the fight table. */
export enum FightType {
  /** For damage to which no bonuses for a type of fight apply, such as splash damage and damage over time. */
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
  /** The seed of a fight's random numbers. The battle record stores it like a random draw. */
  Seed = 26,
}

export enum BattleResObjType {
  UiKit = 0,
  SPINE = 1,
}

export enum BattleRestartType {
  Start = 0,
  /**
   * The fight restarts because the player has changed the hero: skills that passive rules have cast stay on cooldown,
   * and the career's skills start on cooldown.
   */
  ChangeRole = 1,
  /**
   * The fight restarts after a hero was upgraded: heroes don't get their initial buffs again. Only patch scripts use
   * this value.
   */
  UpRole = 2,
}

/** Sounds of a skill. The value is the name of the skill table's column that contains the sound. */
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
  /** The fighters enter one after another; each is hidden until its turn. */
  Staggered = 1,
  AfterASecond = 2,
}

/** Where the monsters of a fight appear. */
export enum SpawnKind {
  Box = 0,
  Point = 1,
  Rectangle = 2,
}
