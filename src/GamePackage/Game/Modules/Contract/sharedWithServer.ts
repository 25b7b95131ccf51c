// Constants of the war banner that client and server share.

export const MAX_SCHEME_NAME_LENGTH = 5;
/**
 * The war banner has several sets (schemes) of attribute bonuses. Positions of the bonuses in the first set that are
 * unlocked from the start.
 */
export const PREACTIVATED_POSITIONS = [1, 2, 3];
