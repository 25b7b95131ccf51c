// Constants of the war banner that client and server share.

export const MAX_SCHEME_NAME_LENGTH = 5;
/**
 * Positions in the first of the war banner's schemes (sets of bonuses) that the player can unlock from the start.
 * Bonuses can only be drawn again when all of these positions are unlocked.
 */
export const INITIAL_POSITIONS = [1, 2, 3];
