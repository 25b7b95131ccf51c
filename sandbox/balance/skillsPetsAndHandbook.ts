export const ROSTER_LEVELS = { skills: 50, pets: 60 };

export const duplicatesToLevelUp = (level: number) => 2 + Math.floor((level - 1) / 12);
/** Times the usual number of duplicates, so that a lucky player doesn't complete all pets before the last chapter. */
export const LAST_PET_LEVEL_PRICE = 3;

/** On attack and HP, in units of 1/10,000. */
export const ownedBonus = {
  skills: (quality: number) => ({ first: 48 + 19 * quality, step: 1 + quality }),
  pets: (quality: number) => ({ first: 50 + 22 * quality, step: 2 + quality }),
};

/**
 * A set of skills or pets can be raised to the level of its weakest member, and gives a bonus on attack or HP. The
 * handbook's overall level, "resonance", gives the share `resonanceShare` of the whole bonus.
 */
export const HANDBOOK = {
  setLevels: 45,
  setBonus: (quality: number, level: number) => 60 + 4 * quality + 4 * level,
  resonanceLevels: 20,
  resonanceShare: 0.3,
};
