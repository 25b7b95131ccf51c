/**
 * Positions on the board, and so the length of one lap.
 */
export const BOARD_PRIZE_COUNT = 15;
