/** Also for the animals' den. */

import { draw } from "../figures/figureNotation";
import { seededRandom } from "../seededRandom";
import { disc, line, paint, verticalGradient } from "../svg";
import { glow, gradientShape, times } from "./landscapePainting";

/**
 * Side of a square cell. The block outlines keep between 3 and 98, so half of their 4 wide stroke
 * still fits inside.
 */
export const CELL = 101;

/**
 * The three paths of an entry share one cell's coordinates, so a changed outline needs its
 * highlight and cracks moved with it.
 */
const BRICKS = [
  {
    edge: "M8 6L46 3L92 7L98 40L95 92L60 98L12 95L4 60Z",
    top: "M12 12L46 9L88 12L89 20L46 17L13 22Z",
    cracks: "M20 34L38 42L34 60M66 70L82 64",
  },
  {
    edge: "M6 10L30 4L88 4L97 14L96 70L90 96L34 97L5 92L3 40Z",
    top: "M11 16L32 10L86 10L90 18L34 18L12 24Z",
    cracks: "M60 22L74 34L70 48M18 72L34 76",
  },
  {
    edge: "M10 4L70 6L96 8L97 58L98 90L78 97L20 96L4 90L5 30Z",
    top: "M14 10L70 12L91 14L91 22L68 20L13 19Z",
    cracks: "M26 20L40 28M60 60L78 70L74 84",
  },
  {
    edge: "M5 8L50 5L95 5L96 34L97 88L88 97L50 95L8 97L4 66Z",
    top: "M11 14L50 11L90 11L90 19L50 19L12 23Z",
    cracks: "M22 62L40 54L48 66M70 26L82 34",
  },
];

/**
 * Colours of one kind of ground: `top` and `low` are the ends of the block's gradient, `light` is
 * the strip along its upper edge.
 */
export interface Earth {
  top: string;
  low: string;
  /**
   * Outline of the block, and of the rivets in `bound`.
   */
  edge: string;
  /**
   * Cracks and spots, and in `bound` the two iron patches at the sides.
   */
  mark: string;
  light: string;
}

/** `kind`: from 0 to 3. */
export function brick(kind: number, { top, low, edge, mark, light }: Earth) {
  // Not checked: a kind outside 0 to 3 finds no entry, and reading its `edge` throws.
  const shape = BRICKS[kind];
  // The spots move with the kind so that blocks differ more: the larger one is at (30, 78) for
  // kind 0 and at (57, 63) for kind 3.
  return [
    `<path d="${shape.edge}" fill="${verticalGradient(top, low)}" stroke="${edge}" stroke-width="4" stroke-linejoin="round"/>`,
    `<path d="${shape.top}" fill="${light}" opacity=".7"/>`,
    line(shape.cracks, mark, 4),
    disc(30 + kind * 9, 78 - kind * 5, 5, `fill="${mark}"`),
    disc(74 - kind * 6, 40 + kind * 4, 4, `fill="${mark}"`),
  ].join("");
}

/** Reinforced with iron. */
export function bound(earth: Earth, rivet: string) {
  const rivets = [18, 84].flatMap((y) => [18, 82].map((x) => disc(x, y, 5, paint(rivet, earth.edge, 3))));
  return (
    brick(0, earth) +
    draw(`patch ${earth.mark} M4 30L18 26L20 40L5 42ZM97 30L82 26L80 40L96 42Z`) +
    rivets.join("")
  );
}

/**
 * One long crack with three branches. It is stroked twice, so the thin light line keeps a dark rim
 * on both sides.
 */
const SPLIT = "M50 8L44 30L58 44L42 60L54 78L48 94M44 30L24 38M58 44L80 52M42 60L22 70";
/** The crack in a block that was hit once. */
export const split = () => line(SPLIT, "#22282E", 7) + line(SPLIT, "#FFD890", 2.5);

/** Width and height of a row's floor. Slightly higher than the row, so that no gap is visible. */
export const FLOOR = [6 * CELL, CELL + 2] as const;

/** Of cells that were dug out. */
export function floor(color: string, dent: string, seed: number) {
  const random = seededRandom(seed);
  // A dent starts at x below 580 and is 24 wide, so it ends before 604 and its round cap still
  // fits in the 606 of the floor.
  const dents = times(
    9,
    () => `M${(random() * 580).toFixed(0)} ${(14 + random() * 78).toFixed(0)}q12 -10 24 0`,
  );
  return (
    `<rect width="${FLOOR[0]}" height="${FLOOR[1]}" fill="${color}"/>` +
    `<path d="${dents.join("")}" fill="none" stroke="${dent}" stroke-width="4" stroke-linecap="round" opacity=".4"/>`
  );
}

/**
 * Give plain colours without an opacity, because the drawing adds its own, such as `/80`. The two
 * deep crystals come first, so the pale one stands in front.
 */
export function crystals(pale: string, middle: string, deep: string) {
  return (
    glow(50, 54, 56, 52, `${deep}/80`) +
    draw(`
    shape ${deep} M30 76L18 50L28 34L42 48L44 78Z
    shape ${deep} M58 78L62 44L76 36L86 54L74 78Z
    shape ${pale}>${middle} M38 80L34 40L50 16L66 40L62 80Z
    patch ${pale}/85 M42 76L40 42L50 24L50 78Z
    patch white/70 M24 50L28 40L34 46L32 66Z`)
  );
}

/** The rock around the cells. */
export function cave(width: number, height: number, colors: Record<number, string>, seed: number) {
  const random = seededRandom(seed);
  // Each facet takes four random numbers in a fixed order: x, y, size, shade. One more call would
  // change all later facets of the same seed.
  const facets = times(120, () => {
    const [x, y, r] = [random() * width, random() * height, 14 + random() * 46];
    // Vertical steps of the outline: for r = 20 they are -10, 2, 10 and 6, so the facet reaches
    // from 10 above y to 8 below it.
    const steps = [-r * 0.5, r * 0.1, r * 0.5, r * 0.3].map((step) => step.toFixed(0));
    return `<path d="M${(x - r).toFixed(0)} ${y.toFixed(0)}l${(r * 0.6).toFixed(0)} ${steps[0]}l${r.toFixed(0)} ${steps[1]}l${(r * 0.3).toFixed(0)} ${steps[2]}l${(-r * 0.9).toFixed(0)} ${steps[3]}Z" fill="${random() < 0.5 ? "#FFE0B0" : "#140C14"}" opacity=".07"/>`;
  });
  return gradientShape(`M0 0H${width}V${height}H0Z`, colors) + facets.join("");
}
