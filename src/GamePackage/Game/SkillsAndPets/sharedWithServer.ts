// Rules for skills and pets that the game server uses too.

/** Maximum number of characters in the name of a loadout of skills or pets. */
export const MAX_PLAN_NAME_LENGTH = 8;
