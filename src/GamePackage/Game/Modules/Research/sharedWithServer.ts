// Values for research that the game server uses, too.

/** Maximum number of speed-up items for research that can be bought at once. */
export const MAX_SPEED_UPS_AT_ONCE = 1000;
