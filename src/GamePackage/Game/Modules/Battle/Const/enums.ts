/** The sides of a fight; the player's is the left one. */
export enum BattleCampType {
  Not = 0,
  Left = 1,
  Right = 2,
}

/** Who a hero is. */
export enum HeroKind {
  /** The player's own, or the one whom a record describes. */
  Own = 0,
  /** One of a squad behind its first hero. It has the skills of what the player wears, but the things are seen only once. */
  Escort = 1,
  /** Another player's figure on the player's side. */
  Guest = 2,
  /** A copy of another hero, with which it dies at the latest. */
  Clone = 3,
}

export enum EntityType {
  Hero = 0,
  Pet = 1,
  Monster = 2,
  /** A summoned creature. */
  Pokemon = 3,
}

/** What a fighter is doing. */
export enum CharacterState {
  /** Held in place by the battle mode. */
  Halt = 0,
  /** Entering the field. */
  Come = 1,
  /** Knocked up, stunned or benumbed. */
  KnockFly = 2,
  Standby = 3,
  MoveAttack = 4,
  Walking = 5,
  Attacking = 6,
  AttackWait = 7,
  /** Never entered: names the report of a hit. */
  Harmed = 8,
  /** Never entered: names the report of a healing. */
  Treatment = 9,
  Dead = 10,
  /** Walking off the field. */
  Leave = 11,
}

/** Where drawing orders begin; each thing stands at its base less its y. */
export enum BattleEntityZIndex {
  Entity = 0,
  FlyText = 1000,
  HpBar = 2000,
}

export enum DamageType {
  /** A normal attack. */
  Ordinary = 0,
  /** A cast skill. */
  Use = 1,
  /** A skill that a fighter casts by itself. */
  Automatic = 2,
  /** A further hit of a double attack. */
  Pelt = 3,
  /** A counter-attack. */
  BeaBack = 4,
  /** A splash, which carries the damage of the hit that set it off. */
  Sparging = 5,
  /** No damage of its own: the key of the skills that answer a lethal hit. */
  Deadly = 6,
}

/** What rises above a fighter; also the page of the floating number. */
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
  /** Only a page: a plain hit that the player's side takes. */
  Wound = 9,
}

/** The column `fightType` of a fight. */
export enum FightType {
  /** For damage that is worked out apart from any fight. */
  None = 0,
  Normal = 1,
  Special = 2,
  Pvp = 3,
}

/** The kinds of random draws. Battle records store the numbers, so they never change. */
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
  /** No draw, but what the dice began with. */
  Seed = 26,
}

export enum BattleResObjType {
  UiKit = 0,
  SPINE = 1,
}

export enum BattleRestartType {
  Start = 0,
  /** Trigger times survive, and the career's skills begin to cool down. */
  ChangeRole = 1,
  /** Without the buffs of the start. */
  UpRole = 2,
}

/** Each names the column of a skill that holds its sound. */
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
  /** One after another, hidden until its turn. */
  Staggered = 1,
  AfterASecond = 2,
}

/** Where the monsters of a fight appear. */
export enum SpawnKind {
  Box = 0,
  Point = 1,
  Rectangle = 2,
}
