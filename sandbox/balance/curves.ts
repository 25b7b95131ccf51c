/** The arithmetic of the balance sheet. */

/** A curve names its value at the first and at the last step and grows by the same share in between. */
export function exponentialCurve(first: number, last: number, steps: number) {
  const growth = (last / first) ** (1 / (steps - 1));
  return (step: number) => roundToSignificant(first * growth ** (step - 1));
}

/** Straight lines through the points; the first and the last run on beyond their ends. */
export function piecewiseLinear(points: readonly (readonly [x: number, y: number])[]) {
  return (x: number) => {
    // Some lines have a point for every chapter, so the next one is found by halving.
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

/** Two digits that count, so that people can read and compare prices. */
export function roundToSignificant(value: number, digits = 2) {
  const unit = 10 ** Math.max(0, Math.floor(Math.log10(value)) + 1 - digits);
  return Math.round(value / unit) * unit;
}

/** 1, 2, … `last`. */
export const oneTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);

/** Each quality is worth this much more than the one below. */
export const QUALITY_STEP = 1.25;

/**
 * Chances of the qualities 1 to `qualities`, together `whole`. `luck` is the quality that comes most often; each one
 * further from it is three times rarer than the last, and none comes that is more than `reach` above it.
 */
export function qualityChances(luck: number, qualities: number, whole: number, reach = qualities) {
  const weightOf = (quality: number) =>
    quality > Math.round(luck) + reach ? 0 : 3 ** -Math.abs(quality - luck);
  return splitByWeight(oneTo(qualities).map(weightOf), whole);
}

/** Whole numbers that add up to `whole`; the largest takes what is left over. */
export function splitByWeight(weights: number[], whole: number) {
  const sum = weights.reduce((total, weight) => total + weight);
  const shares = weights.map((weight) => Math.floor((whole * weight) / sum));
  shares[weights.indexOf(Math.max(...weights))] += whole - shares.reduce((total, share) => total + share);
  return shares;
}
