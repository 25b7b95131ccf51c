/**
 * Turns elapsed time into progress along named curves. The powers from 2 to 5 share one factory,
 * the other curves are written out. `easeOf` takes a function, a name or nothing, and falls back
 * to linear when the lookup finds nothing.
 */
export type Ease = (progress: number) => number;
export type EaseName = keyof typeof eases;

const power = (exponent: number) => ({
  in: (t: number) => t ** exponent,
  out: (t: number) => 1 - (1 - t) ** exponent,
  // Two mirrored halves that meet at 0.5: squared, 0.25 gives 0.125 and 0.75 gives 0.875.
  inOut: (t: number) => (t < 0.5 ? (2 * t) ** exponent / 2 : 1 - (2 - 2 * t) ** exponent / 2),
});
const quad = power(2);
const cubic = power(3);
const quart = power(4);
const quint = power(5);

/**
 * Map the elapsed part of the time (0 to 1) to the progress. "back" and "elastic" leave the range from 0 to 1 for a
 * while.
 */
export const eases = {
  linear: (t: number) => t,
  quadIn: quad.in,
  quadOut: quad.out,
  quadInOut: quad.inOut,
  cubicIn: cubic.in,
  cubicOut: cubic.out,
  cubicInOut: cubic.inOut,
  quartIn: quart.in,
  quartOut: quart.out,
  quartInOut: quart.inOut,
  quintIn: quint.in,
  quintOut: quint.out,
  quintInOut: quint.inOut,
  sineIn: (t: number) => 1 - Math.cos((t * Math.PI) / 2),
  sineOut: (t: number) => Math.sin((t * Math.PI) / 2),
  sineInOut: (t: number) => (1 - Math.cos(t * Math.PI)) / 2,
  circIn: (t: number) => 1 - Math.sqrt(1 - t * t),
  circOut: (t: number) => Math.sqrt(1 - (t - 1) ** 2),
  // The formula gives 2 ** -10 at 0, so the start is pinned to exactly 0.
  expoIn: (t: number) => (t === 0 ? 0 : 2 ** (10 * t - 10)),
  expoOut: (t: number) => (t === 1 ? 1 : 1 - 2 ** (-10 * t)),
  // Negative until about 0.63 (1.70158 / 2.70158): the swing back before the start.
  backIn: (t: number) => t * t * (2.70158 * t - 1.70158),
  backOut: (t: number) => 1 + (t - 1) ** 2 * (2.70158 * (t - 1) + 1.70158),
  elasticOut: (t: number) =>
    t === 0 || t === 1 ? t : 2 ** (-10 * t) * Math.sin(((t * 10 - 0.75) * 2 * Math.PI) / 3) + 1,
  bounceOut,
};

/**
 * As 7.5625 is 2.75 squared, all four arcs reach 1 at their ends; the bounces dip to 0.75, 0.9375
 * and 0.984375.
 */
function bounceOut(t: number): number {
  if (t < 1 / 2.75) return 7.5625 * t * t;
  if (t < 2 / 2.75) return 7.5625 * (t - 1.5 / 2.75) ** 2 + 0.75;
  if (t < 2.5 / 2.75) return 7.5625 * (t - 2.25 / 2.75) ** 2 + 0.9375;
  return 7.5625 * (t - 2.625 / 2.75) ** 2 + 0.984375;
}

export function easeOf(ease: Ease | EaseName | string = "linear"): Ease {
  return typeof ease === "function" ? ease : (eases[ease as EaseName] ?? eases.linear);
}
