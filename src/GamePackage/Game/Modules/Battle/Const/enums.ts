/** Players fight on the left against monsters. In a duel, the challenger is on the left. */
export enum BattleCampType {
  Not = 0,
  Left = 1,
  Right = 2,
}

export enum HeroKind {
  /** Also every player's hero in duels and in the team dungeon. */
  Own = 0,
  /** In the player's squad, behind the first hero. Has the skills of the player's equipment, but doesn't show it. */
  Escort = 1,
  /** Another player's hero in a fight against a shared boss. */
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
  /** Only an event. */
  Harmed = 8,
  /** Healed. Also only an event. */
  Treatment = 9,
  Dead = 10,
  Leave = 11,
}

/** Each layer's drawing order at y = 0. Within a layer, objects with a lower y are drawn in front. */
export enum BattleEntityZIndex {
  Entity = 0,
  /** For what is in front of the fighters. Floating texts are in the next layer. */
  FlyText = 1000,
  HpBar = 2000,
}

export enum DamageType {
  /** Normal attack. */
  Ordinary = 0,
  /** Skill that isn't `Automatic`: cast by the skill panel, a passive rule, a buff and so on. */
  Use = 1,
  /** Skill from the fighter's `skillBag`, cast after each cooldown. */
  Automatic = 2,
  /** Further hit in a combo. */
  Pelt = 3,
  /** Counter-attack. */
  BeaBack = 4,
  /** Splash: a share of the hit that caused it, or of a normal attack. */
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
  /** `Plain` damage on the left side. Only `FlyTexts` distinguishes it. */
  Wound = 9,
}

/** Values of the column `fightType` in the fight table. */
export enum FightType {
  /** Not in the table. For damage without bonuses for a type of fight, such as damage over time. */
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
   * The player has changed the hero, career or outfit: skills that passive rules have cast stay on cooldown, and the
   * career's passive skills start on cooldown.
   */
  ChangeRole = 1,
  /** A hero was upgraded: no initial buffs from the heroes' own skills. Only patch scripts use this value. */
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
  /** Each is hidden until its turn. */
  Staggered = 1,
  AfterASecond = 2,
}

export enum SpawnKind {
  Box = 0,
  Point = 1,
  Rectangle = 2,
}
