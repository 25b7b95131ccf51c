/** The chapter whose win opens a thing: one at a time, and something new on each day of the first week. */
export const opensAt = {
  equipment: 0,
  training: 0,
  grade: 0,
  skills: 3,
  pets: 8,
  autoRefining: 9,
  idle: 10,
  career: 11,
  roles: 11,
  /** Career stages, looks, senior companions. */
  extras: 11,
  bossCopy: 12,
  dailyTasks: 13,
  talents: 15,
  goldCopy: 16,
  territory: 18,
  tower: 18,
  handbook: 19,
  flyingChest: 20,
  battleSpeed: 20,
  treasures: 21,
  mount: 22,
  leaderboards: 23,
  hiddenWeapon: 24,
  gems: 26,
  furnaceFigures: 27,
  gifts: 27,
  contract: 28,
  research: 33,
  elixirs: 45,
  washing: 50,
  plans: 57,
  offerBoss: 62,
  backDecoration: 75,
  breakthrough: 82,
  spirits: 90,
  highTalents: 105,
  magicEquipment: 125,
};

export type Opening = keyof typeof opensAt;

/** Up to this chapter a thing waits for the chapter's last task, whose reward pays for the first try. */
export const LAST_OPENED_BY_TASK = 28;

/** Who wins this floor of the tower has the first mount before its chapter. */
export const FIRST_MOUNT_FLOOR = 8;

export const skillSlotsOpenAt = [opensAt.skills, 14, 23, 37, 98];
export const petSlotsOpenAt = [opensAt.pets, 17, 25, 66, 118];

/** Player levels of the career's steps, and of the holes for gems. */
export const careerLevels = [22, 80, 110, 150, 190];
export const gemHoleLevels = [52, 70, 90, 110];
