// What the game server goes by as well.

export const LONGEST_NAME = 5;
/** These positions of the first scheme are activated before anything is signed. */
export const FIRST_POSITIONS = [1, 2, 3];
