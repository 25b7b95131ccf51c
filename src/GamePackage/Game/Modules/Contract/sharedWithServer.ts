export const MAX_SCHEME_NAME_LENGTH = 5;
/**
 * Positions in the first scheme (set of bonuses) that can be unlocked from the start. Bonuses can only be drawn again
 * when all of these are unlocked.
 */
export const INITIAL_POSITIONS = [1, 2, 3];
