// Constants of the war banner that client and server share.

export const MAX_SCHEME_NAME_LENGTH = 5;
/** Positions of the entries that are unlocked from the start in the war banner's first scheme. */
export const PREACTIVATED_POSITIONS = [1, 2, 3];
