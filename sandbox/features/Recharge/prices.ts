/** All prices in yuan, each with its price abroad in US cents. */
export const CENTS = {
  1: 19,
  3: 49,
  6: 99,
  12: 199,
  18: 299,
  30: 499,
  68: 999,
  98: 1499,
  128: 1999,
  328: 4999,
  648: 9999,
};

export type Price = keyof typeof CENTS;

export const PRICES = Object.keys(CENTS).map(Number) as Price[];

export const DIAMONDS_PER_YUAN = 10;

/** Of the diamond packs and of the coupon packs. */
export const TIERS: Price[] = [6, 30, 68, 128, 328, 648];
