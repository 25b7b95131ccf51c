// What the game server goes by as well.

export const MAX_SCHEME_NAME_LENGTH = 5;
/** These positions of the first scheme are activated before anything is signed. */
export const PREACTIVATED_POSITIONS = [1, 2, 3];
