// What the game server goes by as well.

/** Prizes on a board. */
export const BOARD_PRIZE_COUNT = 15;
