export const MAX_PARKED = 5;
/** For guests, in percent of their income. */
export const FEE = { low: 5, high: 30 };
