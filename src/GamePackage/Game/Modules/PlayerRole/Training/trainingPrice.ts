/** Levels of one attribute whose prices grow by the same factor, in ten-thousandths. */
interface Band {
  minLevel: number;
  costGoldParam: number;
}

/** A band that begins with just this price keeps it on all its levels. */
export const FIXED_PRICE = 10_000n;

/** The gold that it takes to leave a level. The factor counts to its eleventh decimal. */
export function priceInBand(base: bigint, { minLevel, costGoldParam }: Band, level: number) {
  if (base === FIXED_PRICE) return base;
  const [whole, fraction = ""] = String((costGoldParam / 10_000) ** (level - minLevel) * 1e8).split(".");
  return (base * BigInt(whole + fraction.slice(0, 3).padEnd(3, "0"))) / 10n ** 11n;
}
