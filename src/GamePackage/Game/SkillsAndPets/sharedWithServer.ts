// Rules that the game server uses too.

/** Maximum number of characters in the name of a loadout. */
export const LONGEST_PLAN_NAME = 8;
