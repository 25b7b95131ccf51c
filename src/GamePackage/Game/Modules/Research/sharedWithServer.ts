// What the game server goes by as well.

/** Things to shorten a research with, at once. */
export const MAX_SPEED_UPS_AT_ONCE = 1000;
