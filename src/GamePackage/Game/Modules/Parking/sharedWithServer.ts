// What the game server goes by as well.

export const MOST_PARKED = 5;
/** Percents that an owner may ask of guests. */
export const FEE = { low: 5, high: 30 };
