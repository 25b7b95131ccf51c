// Constants of the war banner that client and server share.

export const MAX_SCHEME_NAME_LENGTH = 5;
/**
 * Positions of the attribute bonuses that are unlocked from the start, in the first of the war banner's schemes (sets
 * of bonuses).
 */
export const PREACTIVATED_POSITIONS = [1, 2, 3];
