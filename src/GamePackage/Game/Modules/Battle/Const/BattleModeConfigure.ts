/*
 * Defines, for each battle type, which components the fighters run and how they are placed, turned
 * and sized. `setupOf` builds a key from the type's number and returns that entry, or
 * `defaultSetup` if there is none. Entries are complete setups: most spread `defaultSetup` or
 * `duel` and override single fields, so a change to a base reaches the modes that don't override
 * it. The component lists are joined from shared fragments, and a fragment's place in the list
 * decides when it runs.
 */
import type { BattleType } from "#game";
import type { ComponentName } from "../Components/BaseComponent";
import { ComeType } from "./enums";

export interface BattleTypeSetup {
  /** In the order in which they run. */
  Player: readonly ComponentName[];
  Pet: readonly ComponentName[];
  Boss: readonly ComponentName[];
  Monster: readonly ComponentName[];
  /** 1 is right, -1 is left. In a duel the right hero uses the boss's direction. */
  PlayerToward: number;
  BossToward: number;
  MonsterToward: number;
  heroSize: number;
  petSize: number;
  /** At 0 the background scrolls only while the heroes run. */
  RollBgDefaultSpeed: number;
  /** Seconds without automatic casts: for skill panels after a fight begins, for the `skillBag` after a wave does. */
  waitAutoSkillTime: number;
  /** Names of slots on the field. */
  heroPosKeyListLeft: readonly string[];
  petPosKeyListLeft: readonly string[];
  /**
   * Empty except in setups based on `duel`, where a second player's hero and pets need places.
   */
  heroPosKeyListRight: readonly string[];
  petPosKeyListRight: readonly string[];
  /** Changes to the player's data, such as new equipment, are ignored during the fight. */
  isBanDataUpdate: boolean;
  isCanSaveRecord: boolean;
  PlayerComeType?: ComeType;
  PetComeType?: ComeType;
  BossComeType?: ComeType;
  MonsterComeType?: ComeType;
}

/**
 * Places count from 1: a count of 3 calls `name` with 1, 2 and 3. A count of 0 gives an empty
 * list.
 */
const numbered = (count: number, name: (place: number) => string) =>
  Array.from({ length: count }, (_, i) => name(i + 1));

/**
 * `petSlots(3)` leaves `loader_pet_4` and `loader_pet_5` free, and `BattleType8` puts heroes
 * there.
 */
const petSlots = (count: number) => numbered(count, (place) => `loader_pet_${place}`);
const crowdSlots = (count: number) => numbered(count, (place) => `loader_player_${place}_left`);

/**
 * Shared by every hero's list. Attack and move components go in front of it, so they run before
 * the AI and the buffs. `as const` keeps the names as literal types instead of widening them to
 * `string`.
 */
const HERO = [
  "PlayerAIComponent",
  "FaceComponent",
  "HpRecoverComponent",
  "SkillAIComponent",
  "CollectionSkillAIComponent",
  "BuffComponent",
] as const;
const WALKING_HERO = ["AttackComponent", "MoveComponent", ...HERO] as const;
const STANDING_HERO = ["AttackComponent", ...HERO] as const;
const DUELLIST = ["PvpAttackComponent", ...HERO] as const;

const MONSTER = ["FaceComponent", "BuffComponent"] as const;
const ADVANCING = ["AttackComponent", "MoveComponent", "MonsterAIComponent"] as const;
const STANDING = ["AttackComponent", "MonsterAIComponent"] as const;
/**
 * `BattleType4` pairs this list with a direction of 1 for bosses and monsters, so they face the
 * same way as the heroes instead of towards them.
 */
const FLEEING_MONSTER = ["AttackComponent", "MoveComponent", "CoinMonsterAIComponent", ...MONSTER] as const;
const TOWER_MONSTER = [...ADVANCING, "SearchTargetComponent", ...MONSTER] as const;

const defaultSetup: BattleTypeSetup = {
  Player: WALKING_HERO,
  Pet: ["AttackComponent", "FollowComponent", "PutAIComponent", "BuffComponent"],
  Boss: [...ADVANCING, ...MONSTER],
  Monster: [...ADVANCING, ...MONSTER],
  PlayerToward: 1,
  BossToward: -1,
  MonsterToward: -1,
  heroSize: 1,
  petSize: 1,
  RollBgDefaultSpeed: 0,
  waitAutoSkillTime: 0.5,
  heroPosKeyListLeft: ["loader_player"],
  petPosKeyListLeft: petSlots(5),
  heroPosKeyListRight: [],
  petPosKeyListRight: [],
  isBanDataUpdate: false,
  isCanSaveRecord: false,
};

/**
 * The hero on the right takes the boss's place, so `Boss` has the same list as `Player`.
 * `BossToward` stays -1 from the default, which makes the two heroes face each other.
 */
const duel: BattleTypeSetup = {
  ...defaultSetup,
  Player: DUELLIST,
  Pet: ["PvpAttackComponent", "FollowComponent", "PutAIComponent", "BuffComponent"],
  Boss: DUELLIST,
  Monster: [],
  heroSize: 1.25,
  petSize: 0.75,
  heroPosKeyListLeft: ["loader_duellist_left"],
  petPosKeyListLeft: numbered(5, (place) => `loader_duelPet_${place}_left`),
  heroPosKeyListRight: ["loader_duellist_right"],
  petPosKeyListRight: numbered(5, (place) => `loader_duelPet_${place}_right`),
  isBanDataUpdate: true,
};

/**
 * Keys must be built from values of `BattleType`. Each is optional, because `setupOf` covers a
 * missing one.
 */
export const BattleModeConfigure: { default: BattleTypeSetup } & {
  [Type in BattleType as `BattleType${Type}`]?: BattleTypeSetup;
} = {
  default: defaultSetup,
  BattleType3: { ...defaultSetup, MonsterComeType: ComeType.Staggered },
  BattleType4: {
    ...defaultSetup,
    Player: ["CoinAttackCompont", "CoinMoveComponent", ...HERO],
    Pet: ["CoinAttackCompont", "CoinFollowComponent", "CoinPutAIComponent", "BuffComponent"],
    Boss: FLEEING_MONSTER,
    Monster: FLEEING_MONSTER,
    BossToward: 1,
    MonsterToward: 1,
    RollBgDefaultSpeed: 300,
  },
  BattleType7: { ...defaultSetup, Player: [...WALKING_HERO, "TimeBleedComponent"] },
  BattleType8: {
    ...defaultSetup,
    Boss: TOWER_MONSTER,
    Monster: TOWER_MONSTER,
    heroPosKeyListLeft: ["loader_player", "loader_pet_4", "loader_pet_5"],
    petPosKeyListLeft: petSlots(3),
  },
  BattleType9: { ...duel, isCanSaveRecord: true },
  BattleType10: duel,
  BattleType11: {
    ...defaultSetup,
    Player: STANDING_HERO,
    Pet: ["AttackComponent", "PutAIComponent", "BuffComponent"],
    heroPosKeyListLeft: numbered(3, (place) => `loader_player${place}`),
    petPosKeyListLeft: petSlots(3),
    // The team mates wouldn't receive the changes.
    isBanDataUpdate: true,
  },
  BattleType12: {
    ...defaultSetup,
    Player: STANDING_HERO,
    heroPosKeyListLeft: crowdSlots(10),
    petPosKeyListLeft: [],
  },
  BattleType13: {
    ...defaultSetup,
    Player: STANDING_HERO,
    Boss: [...ADVANCING, "FaceComponent", "SkillAIComponent", "CollectionSkillAIComponent", "BuffComponent"],
    heroPosKeyListLeft: crowdSlots(30),
    petPosKeyListLeft: [],
  },
  BattleType14: defaultSetup,
  BattleType15: {
    ...defaultSetup,
    Player: STANDING_HERO,
    Boss: [...STANDING, "CollectionSkillAIComponent", ...MONSTER],
    Monster: [...STANDING, ...MONSTER],
  },
};

/**
 * Type 4 reads the key `BattleType4`; a number without an entry, such as 5, gets the default. The
 * result is the shared object, not a copy, so callers mustn't change it.
 */
export const setupOf = (type: BattleType) => BattleModeConfigure[`BattleType${type}`] ?? defaultSetup;

/** By a tester. */
export const isModeClosed = (type: BattleType) => Reflect.get(globalThis, `BattleModeClose${type}`) === 1;
