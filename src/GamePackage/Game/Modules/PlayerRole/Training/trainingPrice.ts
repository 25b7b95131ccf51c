/**
 * A range of training levels. `costGoldParam`: factor by which the price in gold grows with each level, in
 * ten-thousandths.
 */
interface Band {
  minLevel: number;
  costGoldParam: number;
}

/** If a range begins with exactly this price, all its levels have the same price. */
export const FIXED_PRICE = 10_000n;

/** The gold needed to train further from this level. The power of the factor is rounded down to eleven decimals. */
export function priceInBand(base: bigint, { minLevel, costGoldParam }: Band, level: number) {
  if (base === FIXED_PRICE) return base;
  const [whole, fraction = ""] = String((costGoldParam / 10_000) ** (level - minLevel) * 1e8).split(".");
  return (base * BigInt(whole + fraction.slice(0, 3).padEnd(3, "0"))) / 10n ** 11n;
}
