// Constants that the game server uses as well.

/** Number of prizes on a treasure hunt's board. */
export const BOARD_PRIZE_COUNT = 15;
