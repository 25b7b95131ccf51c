/**
 * Chapters. In the first hour most of them unlock something, and after that every day of the first week brings
 * something new.
 */
export const opensAt = {
  equipment: 0,
  training: 0,
  grade: 0,
  skills: 3,
  autoRefining: 5,
  pets: 8,
  chat: 9,
  idle: 10,
  career: 11,
  roles: 11,
  /**
   * Small features that the plan treats as one: career stages, furnace skins, profile decorations, outfits, and senior
   * companions (mounts, hidden weapons and back decorations with stars).
   */
  extras: 11,
  bossCopy: 12,
  dailyTasks: 13,
  talents: 15,
  goldCopy: 16,
  signIn: 17,
  territory: 18,
  tower: 18,
  handbook: 19,
  flyingChest: 20,
  battleSpeed: 20,
  treasures: 21,
  mount: 22,
  leaderboards: 23,
  hiddenWeapon: 24,
  sevenDays: 25,
  gems: 26,
  furnaceFigures: 27,
  gifts: 27,
  contract: 28,
  arena: 31,
  research: 32,
  mine: 33,
  firstOffer: 34,
  guild: 35,
  wheel: 38,
  guildBoss: 42,
  elixirs: 45,
  washing: 50,
  teamCopy: 52,
  plans: 57,
  offerBoss: 62,
  manor: 68,
  stagedEvent: 72,
  backDecoration: 75,
  runChampionship: 78,
  breakthrough: 82,
  races: 84,
  spirits: 90,
  fishing: 93,
  parking: 101,
  highTalents: 105,
  sceneBoss: 112,
  highScience: 114,
  crossArena: 116,
  magicEquipment: 125,
  festivals: 130,
  arenaLadder: 151,
};

export type Unlockable = keyof typeof opensAt;

/** Up to this chapter, features unlock when the chapter's last main task is claimed, not when the chapter is won. */
export const LAST_OPENED_BY_TASK = 28;
/** A player who hasn't claimed that main task gets the feature this many chapters later. */
export const OPENS_ANYWAY_AFTER = 5;

/** Winning this floor of the tower gives the first mount early. */
export const FIRST_MOUNT_FLOOR = 8;

export const skillSlotsOpenAt = [opensAt.skills, 14, 23, 37, 98];
export const petSlotsOpenAt = [opensAt.pets, 17, 25, 66, 118];

/** Required player levels. */
export const careerLevels = [22, 80, 110, 150, 190];
export const gemHoleLevels = [52, 70, 90, 110];
