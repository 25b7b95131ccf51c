// Values that the game server uses, too.

export const MOST_PARKED = 5;
/** Lowest and highest fee for guests, in percent. */
export const FEE = { low: 5, high: 30 };
