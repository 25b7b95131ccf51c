/**
 * Limits the length of a loadout's name to 8.
 */
export const MAX_PLAN_NAME_LENGTH = 8;
