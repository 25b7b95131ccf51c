// Constants that client and server share.

export const MAX_SCHEME_NAME_LENGTH = 5;
/** Positions of the first scheme that are unlocked from the start. */
export const PREACTIVATED_POSITIONS = [1, 2, 3];
