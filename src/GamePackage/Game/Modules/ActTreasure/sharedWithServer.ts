// Constants of the treasure hunts that client and game server share.

/** Number of prizes on a treasure hunt's board. */
export const BOARD_PRIZE_COUNT = 15;
