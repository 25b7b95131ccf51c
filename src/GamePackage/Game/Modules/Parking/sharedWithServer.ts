// Values of the yards for mounts that the game server uses, too.

export const MAX_PARKED = 5;
/** Lowest and highest fee for guests in a yard, in percent of their income. */
export const FEE = { low: 5, high: 30 };
