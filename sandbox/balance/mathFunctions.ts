/** Steps begin at 1. */
export function exponentialCurve(first: number, last: number, steps: number) {
  const growth = (last / first) ** (1 / (steps - 1));
  return (step: number) => roundToSignificant(first * growth ** (step - 1));
}

/** The first and last lines continue beyond the ends. */
export function piecewiseLinear(points: readonly (readonly [x: number, y: number])[]) {
  return (x: number) => {
    // Binary search for the two points around `x`, because some functions have a point for every chapter.
    let [next, last] = [1, points.length - 1];
    while (next < last) {
      const middle = (next + last) >> 1;
      if (points[middle][0] >= x) last = middle;
      else next = middle + 1;
    }
    const [[x0, y0], [x1, y1]] = [points[next - 1], points[next]];
    return y0 + ((y1 - y0) * (x - x0)) / (x1 - x0);
  };
}

/** To an integer, so that people can read and compare the numbers. */
export function roundToSignificant(value: number, digits = 2) {
  const unit = 10 ** Math.max(0, Math.floor(Math.log10(value)) + 1 - digits);
  return Math.round(value / unit) * unit;
}

export const oneTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);

/** Base attributes of equipment, and special attributes of spirits, grow by this factor with each quality. */
export const QUALITY_STEP = 1.25;

/**
 * For the qualities from 1 to `qualities`; they add up to `whole`. Each step away from `mostFrequent` is three times
 * rarer, and qualities more than `reach` above it (rounded) never occur.
 */
export function qualityChances(mostFrequent: number, qualities: number, whole: number, reach = qualities) {
  const weightOf = (quality: number) =>
    quality > Math.round(mostFrequent) + reach ? 0 : 3 ** -Math.abs(quality - mostFrequent);
  return splitByWeight(oneTo(qualities).map(weightOf), whole);
}

/** Into integers that add up to `whole`. */
export function splitByWeight(weights: number[], whole: number) {
  const sum = weights.reduce((total, weight) => total + weight);
  const shares = weights.map((weight) => Math.floor((whole * weight) / sum));
  shares[weights.indexOf(Math.max(...weights))] += whole - shares.reduce((total, share) => total + share);
  return shares;
}
