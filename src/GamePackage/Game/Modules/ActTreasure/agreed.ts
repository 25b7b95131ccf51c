// What the game server goes by as well.

/** Prizes on a board. */
export const PLACES = 15;
