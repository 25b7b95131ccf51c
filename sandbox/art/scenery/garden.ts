/*
 * Draws a garden as SVG text: the crops at each stage, their bed, a water wheel, a scarecrow and
 * other objects, and the terraced landscape behind them. Small drawings are made around their own
 * origin, and `scaled` or `place` moves them into position. Some helpers return only notation,
 * which has to pass through `draw` before it is SVG. The terraces are built from functions that
 * give a y for each x, so that a wall, the lawn above it and the next lawn follow the same curve.
 * `gardenScene` joins everything from back to front.
 */
import { draw } from "../figures/figureNotation";
import { seededRandom } from "../seededRandom";
import { COLOR, disc, line, mix, paint, place, scaled, verticalGradient } from "../svg";
import { glow, gradientShape, mountainRange, scatter, times } from "./landscapePainting";
import { bamboo, crane, maple, pine, stone } from "./props";

// Plants. They have their foot at (0, 0).

const sprout = draw(`line #4E8A3A 4 M0 0Q-1 -10 0 -16
  shape #A8D86A M0 -15C-6 -28 -22 -28 -26 -20C-20 -10 -8 -10 0 -15Z
  shape #8FCB58 M0 -15C6 -30 22 -30 27 -22C20 -10 8 -10 0 -15Z`);

/**
 * `leaf` must be a bare colour, because suffixes such as -12 and +18 are appended to it. The lower
 * leaves come first, so that the upper pair and the tip overlap them.
 */
const young = (leaf: string) =>
  draw(`line #3F7A34 5 M0 0L0 -30
  shape ${leaf}-12 M0 -12C-12 -30 -34 -26 -40 -14C-30 -2 -12 -2 0 -12Z
  shape ${leaf}-12 M0 -12C12 -30 34 -26 40 -14C30 -2 12 -2 0 -12Z
  shape ${leaf} M0 -28C-8 -48 -28 -48 -34 -38C-26 -24 -10 -22 0 -28Z
  shape ${leaf} M0 -28C8 -48 28 -48 34 -38C26 -24 10 -22 0 -28Z
  shape ${leaf}+18 M0 -30C-12 -44 -8 -58 0 -66C8 -58 12 -44 0 -30Z`);

/**
 * Returns notation and not a drawing, so that buds or fruit can be appended and drawn in the same
 * `draw` call. Whatever is appended has to begin with a line break, because this text ends without
 * one.
 */
const bush = (leaf: string) => `
  line #6E4A30 7 M0 0L0 -30
  shape ${leaf}-14 M-44 -26C-56 -46 -42 -66 -26 -64C-20 -88 20 -88 26 -64C44 -66 56 -46 44 -26C36 -10 -36 -10 -44 -26Z
  patch ${leaf}+22 M-36 -42C-38 -54 -28 -60 -20 -56C-14 -74 8 -78 16 -68C4 -66 -4 -58 -8 -50C-18 -54 -26 -46 -36 -42Z`;

const RIPE = "#F0603C";
const BLUSHING = "#F58A5A";
const LILAC = "#B98AE8";

/**
 * (x, y) is the fruit's centre and isn't multiplied by `size`; the offsets from it are. At size 1
 * the leaf starts 12 above the centre, just inside the radius of 13, so that no gap shows between
 * them.
 */
export const fruit = (x: number, y: number, color = RIPE, size = 1) => `
  oval ${color} ${x} ${y} ${13 * size} ${13 * size}
  shape #8FCB58 M${x} ${y - 12 * size}C${x + 4 * size} ${y - 22 * size} ${x + 16 * size} ${y - 20 * size}
    ${x + 16 * size} ${y - 15 * size}C${x + 10 * size} ${y - 11 * size} ${x + 4 * size} ${y - 10 * size} ${x} ${y - 12 * size}Z
  dot white/75 ${x - 5 * size} ${y - 4 * size} ${3.4 * size}`;

/**
 * The leading \n separates this shape from the notation before it. Without it, two buds in a row
 * would run together on one line.
 */
const bud = (x: number, y: number, color: string) =>
  `\nshape ${color} M${x} ${y - 12}C${x + 8} ${y - 4} ${x + 7} ${y + 6} ${x} ${y + 8}C${x - 7} ${y + 6} ${x - 8} ${y - 4} ${x} ${y - 12}Z`;

/**
 * (x, y) is the point where the petals meet, not the centre. The tip is 42 * size higher: with y =
 * -30 and size 0.62 it is at about -56. The middle petal is painted after the outer ones and
 * covers their inner edges.
 */
export const bloom = (x: number, y: number, color = LILAC, size = 1) => {
  const at = (right: number, down: number) => `${x + right * size} ${y + down * size}`;
  return `
  shape ${color}-10 M${at(0, 0)}C${at(-34, 2)} ${at(-36, -22)} ${at(-30, -28)}C${at(-16, -26)} ${at(-6, -14)} ${at(0, 0)}
    C${at(6, -14)} ${at(16, -26)} ${at(30, -28)}C${at(36, -22)} ${at(34, 2)} ${at(0, 0)}Z
  shape ${color}+22 M${at(0, 0)}C${at(-18, -10)} ${at(-16, -32)} ${at(0, -42)}C${at(16, -32)} ${at(18, -10)} ${at(0, 0)}Z
  dot #FFE19A ${at(0, -14)} ${4 * size} ${6 * size}`;
};

/**
 * (x, y) is the foot of the stalk. The stalk ends at 26 * size, above the cap's rim at 22 * size,
 * and the cap is painted over it to hide the join. Even the stripes' line width is multiplied by
 * `size`, so that small mushrooms keep their proportions.
 */
const cap = (x: number, y: number, size: number) => {
  const at = (right: number, down: number) => `${x + right * size} ${y + down * size}`;
  return `
  shape #F3E0BC M${at(-7, 0)}L${at(-6, -26)}L${at(6, -26)}L${at(7, 0)}Z
  shape #D8432E M${at(-36, -22)}C${at(-36, -58)} ${at(36, -58)} ${at(36, -22)}C${at(18, -14)} ${at(-18, -14)} ${at(-36, -22)}Z
  line #FFD98A ${4 * size} M${at(-24, -28)}Q${at(0, -20)} ${at(24, -28)}M${at(-17, -38)}Q${at(0, -31)} ${at(17, -38)}`;
};

/**
 * Only the two low leaves, which meet at (0, -3). The callers draw the stem lines themselves and
 * put them first, so that the leaves cover the stem's foot.
 */
const lotusStem = (leaf: string, other: string) => `
  shape ${leaf} M0 -3C-8 -18 -26 -18 -32 -7C-22 3 -8 2 0 -3Z
  shape ${other} M0 -3C8 -18 26 -18 32 -7C22 3 8 2 0 -3Z`;

/** By plant id: mushrooms, lotus, peaches. Each list begins with the youngest stage. */
const PLANTS = [
  [
    sprout,
    young("#8FB84A"),
    draw(cap(-16, 2, 0.62) + cap(14, 4, 0.74)),
    draw(cap(-26, 0, 0.82) + cap(27, 0, 0.78) + cap(0, 6, 1.16)),
  ],
  [
    sprout,
    young("#4FB09C"),
    draw(
      `line #2E7A5A 5 M0 0L0 -44
      line #2E7A5A 4 M0 -14Q-10 -20 -16 -30M0 -14Q10 -18 17 -24` +
        lotusStem("#4FA88C", "#5FB896") +
        bud(18, -30, LILAC) +
        bud(0, -56, LILAC) +
        bud(-20, -36, LILAC),
    ),
    draw(
      "line #2E7A5A 5 M0 0L0 -40M0 -8L-26 -34M0 -8L26 -34" +
        lotusStem("#4FA88C", "#5FB896") +
        bloom(-27, -30, "#A06ADC", 0.62) +
        bloom(27, -30, "#A06ADC", 0.62) +
        bloom(0, -42, LILAC, 0.95),
    ),
  ],
  [
    sprout,
    young("#7CC05A"),
    draw(bush("#5FA84E") + bud(-20, -46, "#F58AA8") + bud(14, -60, "#F58AA8") + bud(26, -34, "#F58AA8")),
    draw(
      bush("#4E9A48") +
        fruit(-26, -38, RIPE, 1.05) +
        fruit(3, -60, BLUSHING, 1.1) +
        fruit(28, -36, RIPE, 1.05) +
        fruit(0, -24, RIPE, 1.05),
    ),
  ],
];

/**
 * The list's order is the order of painting: the back row at y = -10 comes first, then the larger
 * front row at 20 to 22, which may overlap it. Positions are relative to the bed's centre.
 */
const YOUNGEST: [x: number, y: number, size: number][] = [
  [-60, -10, 0.86],
  [0, -10, 0.86],
  [60, -10, 0.86],
  [-68, 20, 1.05],
  [0, 22, 1.05],
  [68, 20, 1.05],
];
/**
 * Used for every stage but the first. There are five places instead of six, as the later drawings
 * are bigger; here too the front plants come last.
 */
const GROWN: [x: number, y: number, size: number][] = [
  [-36, -6, 0.83],
  [38, -6, 0.83],
  [-70, 18, 0.98],
  [70, 18, 0.98],
  [0, 22, 1.06],
];

/** Around the bed's centre. */
export const crop = (plantId: number, stage: number) =>
  (stage === 1 ? YOUNGEST : GROWN)
    .map(([x, y, size]) => scaled(x, y, size, PLANTS[plantId - 1][stage - 1]))
    .join("");

/** About 220 wide and 86 deep, around (0, 0). */
export function bed() {
  // Wider at the front (220) than at the back (about 202), so that the bed seems to be seen from
  // above at an angle. The soil's outline below repeats this shape further in; change both
  // together, or the wooden rim gets uneven.
  const rim = "M-84 -40H84Q98 -40 101 -28L110 26Q112 44 94 44H-94Q-112 44 -110 26L-101 -28Q-98 -40 -84 -40Z";
  const soil = "M-78 -32H78Q88 -32 90 -24L97 20Q98 32 86 32H-86Q-98 32 -97 20L-90 -24Q-88 -32 -78 -32Z";
  // Each furrow is 3 longer on both sides than the one behind it, to follow the widening soil: the
  // first goes from -84 to 84, the last from -90 to 90.
  const furrows = [-14, 4, 22].map((y, i) => `M${-84 - i * 3} ${y}Q0 ${y + 7} ${84 + i * 3} ${y}`).join("");
  return [
    '<ellipse cy="42" rx="122" ry="16" fill="#1F4A3A" opacity=".3"/>',
    `<path d="${rim}" ${paint(verticalGradient("#C99A62", "#8A5A36"), COLOR.ink, 4)} stroke-linejoin="round"/>`,
    '<path d="M-107 28Q-106 40 -94 40H94Q106 40 107 28" fill="none" stroke="#6E4226" stroke-width="4"/>',
    `<path d="${soil}" ${paint(verticalGradient("#6A4230", "#8A5A40"), COLOR.ink, 3)}/>`,
    `<path d="${furrows}" fill="none" stroke="#4A2C22" stroke-width="5" stroke-linecap="round" opacity=".6"/>`,
  ].join("");
}

// Buildings and objects

const WHEEL = 84;
/**
 * A point at a distance of `far` from the hub, as "x y" for path data. Since y points down, the
 * angle grows clockwise: 0 degrees is on the right, and 90 degrees is straight below the hub.
 */
const spokeAt = (degrees: number, far: number) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(Math.cos(angle) * far).toFixed(1)} ${(Math.sin(angle) * far).toFixed(1)}`;
};

/** The turning part of the water wheel. After a quarter turn it looks the same. */
export function wheel() {
  // Eight spokes are 45 degrees apart and the twelve buckets below 30 degrees. Both divide 90,
  // which is why the wheel's outline repeats after a quarter turn. Other counts must be multiples
  // of 4 to keep that.
  const spokes = times(8, (i) => `M0 0L${spokeAt(8 + i * 45, WHEEL - 6)}`).join("");
  const buckets = times(12, (i) => {
    // `shift` is in degrees from the bucket's middle, `far` is the distance beyond the wheel's
    // radius. A bucket thus reaches from 72 to 99 and is a little wider outside, 16 degrees
    // instead of 14.
    const at = (shift: number, far: number) => spokeAt(8 + i * 30 + shift, WHEEL + far);
    return `<path d="M${at(-7, -12)}L${at(-8, 15)}L${at(8, 15)}L${at(7, -12)}Z" ${paint(verticalGradient("#B47A48", "#8A5230"), COLOR.ink, 3)}/>`;
  });
  // The ink ring is 6 wider than the coloured one on top of it, which leaves an outline of 3 on
  // either side. The spokes get the same outline from their widths of 13 and 7.
  const hoop = (radius: number, width: number) =>
    disc(0, 0, radius, paint("none", COLOR.ink, width + 6)) +
    disc(0, 0, radius, paint("none", "#C08A54", width));
  // The buckets come first, so that the hoop at radius 78 covers their inner ends. All spokes are
  // drawn in ink before any is drawn in colour; otherwise dark lines would cross the wood near the
  // hub.
  return [
    buckets.join(""),
    line(spokes, COLOR.ink, 13),
    line(spokes, "#B47A48", 7),
    hoop(WHEEL - 6, 8),
    hoop(44, 6),
    disc(0, 0, 14, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze), COLOR.ink, 4)),
  ].join("");
}
/**
 * Fits the wheel when both have the same origin: the post ends 8 above the hub, and the base
 * reaches down to 110, beyond the buckets' 99.
 */
export const wheelStand = draw("shape wood M-18 108L-8 -8L8 -8L18 108ZM-70 110L-60 96L60 96L70 110Z");

/** 262 high. The foot is at (0, 0). */
export const scarecrow = draw(`
  dot ink/28 0 2 60 10
  rod wood 9 M0 0L0 -150M-84 -120L84 -120
  shape #D8B060 M-104 -120L-122 -136L-100 -132L-114 -112L-96 -116L-104 -98L-82 -112L-80 -130Z
  shape #D8B060 M104 -120L122 -136L100 -132L114 -112L96 -116L104 -98L82 -112L80 -130Z
  shape #3E7A92 M-30 -146L-88 -138L-86 -100L-40 -106L-46 -40L-30 -50L-18 -38L0 -50L18 -38L32 -50L46 -40L40 -106L86 -100
    L88 -138L30 -146Z
  shape #E8B84A M-22 -92L-4 -96L-2 -76L-20 -74Z
  line #FFF3D9 3 M-24 -88L-2 -92M-18 -98L-14 -70
  shape #D5452D M-40 -84Q0 -72 40 -84L41 -70Q0 -58 -42 -70Z
  shape #F0D8A0 M-36 -186C-38 -158 -20 -144 0 -144C20 -144 38 -158 36 -186C32 -216 -32 -216 -36 -186Z
  dot ink -13 -176 5.4 7
  dot ink 15 -176 5.4 7
  line #A8483A 4 M-18 -164Q1 -152 20 -164
  line ink 2.5 M-10 -165L-9 -157M1 -162L1 -154M12 -165L11 -157
  dot #F08A6A/50 -24 -168 6 4
  dot #F08A6A/50 26 -168 6 4
  shape #D5452D M-30 -150C-12 -138 14 -138 32 -150C40 -140 32 -132 20 -130L34 -102L18 -108L8 -130C-8 -128 -22 -130 -30 -136
    C-38 -142 -36 -148 -30 -150Z
  shape #D8AE62 M-82 -200C-50 -216 -22 -250 0 -262C22 -250 52 -220 84 -204C52 -188 -48 -186 -82 -200Z
  line #9C7134 3 M0 -258L-42 -200M0 -258L2 -196M0 -258L46 -202
  line #D5452D 5 M-36 -221Q0 -208 38 -223`);

/** For exercises in balance. The ground is at (0, 0). */
export const stakes = (() => {
  // (x, y) is the middle of the foot, and the top's centre is `height` above it. The light top is
  // painted over the post's straight upper end to make it look round. The red band is at two
  // thirds of the height: for (42, -18) and 104, the top is at -122 and the band at about -87.
  const stake = (x: number, y: number, height: number) => `
    shape #A8703E M${x - 15} ${y}L${x - 14} ${y - height}L${x + 14} ${y - height}L${x + 15} ${y}Z
    shape #E8C080 M${x - 14} ${y - height}C${x - 14} ${y - height - 9} ${x + 14} ${y - height - 9} ${x + 14} ${y - height}
      C${x + 14} ${y - height + 9} ${x - 14} ${y - height + 9} ${x - 14} ${y - height}Z
    line #D5452D 7 M${x - 13} ${y - height * 0.66}L${x + 13} ${y - height * 0.66}`;
  // The stakes with a negative y stand further back and come before the others, so that the front
  // ones can cover them. The shadow has to be first.
  return draw(
    `dot ink/24 0 4 116 14${stake(-34, -14, 74)}${stake(42, -18, 104)}${stake(-78, 0, 50)}${stake(4, 0, 92)}${stake(84, 2, 62)}`,
  );
})();

/**
 * The foot is at (0, 0), and the roof is 256 wide. The roof comes after the walls and covers their
 * upper ends; the things hanging from the eaves come last, or the roof would hide their strings.
 */
export const hut = draw(`
  dot ink/28 0 4 128 14
  shape #E8D2A4 M-92 0L-92 -86L92 -86L92 0Z
  shape wood M-100 -8L100 -8L100 4L-100 4Z
  shape #A8703E M-92 -86L-80 -86L-80 -6L-92 -6Z
  shape #A8703E M92 -86L80 -86L80 -6L92 -6Z
  shape #A8703E M14 -86L24 -86L24 -6L14 -6Z
  oval #7E4732 -32 -48 30
  oval #FFE6A0 -32 -48 22
  line #7E4732 4 M-54 -48L-10 -48M-32 -70L-32 -26
  shape #2E8F7C M30 -78L74 -78L74 -14L63 -22L52 -14L41 -22L30 -14Z
  patch #FFE19A M52 -62C40 -52 40 -40 52 -32C64 -40 64 -52 52 -62Z
  line #2E8F7C 3 M52 -58L52 -34
  shape #C99A4E M-128 -76C-104 -92 -84 -128 -62 -158L62 -158C84 -128 104 -92 128 -76C100 -64 -100 -64 -128 -76Z
  shape #B4823C M-70 -152Q0 -176 70 -152L64 -140Q0 -162 -64 -140Z
  line #9A6A30 3 M-92 -84L-62 -136M-58 -78L-40 -140M-20 -74L-14 -144M20 -74L14 -144M58 -78L40 -140M92 -84L62 -136
  line #E8C07A 4 M-118 -77Q0 -62 118 -77
  line #5A3A2A 2.5 M-74 -72L-74 -58M-4 -68L-4 -54M82 -72L82 -58
  shape #5FA85A M-84 -58L-64 -58L-68 -36L-74 -30L-80 -36Z
  shape #D8603A M-13 -54L5 -54L2 -34L-4 -28L-10 -34Z
  shape #8A5AC0 M73 -58L91 -58L88 -38L82 -32L76 -38Z`);

/** Full of harvested plants, on the ground or on a thief's back. */
export const BASKET = `
  shape #5FA85A M-96 -154C-112 -176 -94 -194 -82 -180C-80 -206 -54 -206 -50 -184C-38 -202 -18 -192 -24 -170L-28 -148L-92 -146Z
  line #3F7A34 3 M-84 -152L-80 -176M-52 -152L-50 -180M-34 -152L-30 -172
  ${fruit(-84, -168, RIPE, 1.15)}
  ${fruit(-34, -170, BLUSHING, 1.15)}
  ${bloom(-60, -158, LILAC, 0.85)}
  shape #C9964E M-104 -150L-14 -150L-22 -76Q-24 -66 -34 -66L-82 -66Q-92 -66 -94 -76Z
  line #8A5230 3 M-100 -130L-18 -130M-98 -110L-20 -110M-94 -90L-22 -90M-82 -148L-76 -68M-59 -148L-59 -68M-36 -148L-42 -68
  rod #E2B96E 9 M-107 -151L-11 -151`;
/**
 * `BASKET` has its bottom at y = -66 and its middle at x = -59, halfway between -104 and -14.
 * Moving it by (59, 66) puts the foot at (0, 0), so that it can be scaled without drifting away
 * from its place.
 */
const basket = place(59, 66, draw(BASKET));

// Landscape

type Rim = (x: number) => number;

/**
 * A gentle curve that is lowest on the screen at x = `middle`, where y is base + bulge. For the
 * first terrace, y is 532 at x = 400 and about 497 at x = 0.
 */
const wave =
  (base: number, bulge: number, middle: number): Rim =>
  (x) =>
    base + bulge * Math.cos((x - middle) / 230);
/**
 * The same curve, moved down by `by`. It makes the back of a lawn from the edge and wall height of
 * the terrace above.
 */
const below =
  (rim: Rim, by: number): Rim =>
  (x) =>
    rim(x) + by;
/**
 * 37 points, 20 apart, so that both x = 0 and x = 720 are included. The points stay a list and
 * aren't joined yet, because closed shapes need one of their two sides in reverse.
 */
const along = (rim: Rim, by = 0) => times(37, (i) => `${i * 20} ${(rim(i * 20) + by).toFixed(1)}`);

/** Front edges of the three terraces: y for each x. */
const EDGES = [wave(502, 30, 400), wave(712, 32, 330), wave(934, 30, 420)];

/**
 * Only path data, so that many tufts can share one path element. The roots are 4 below y, to
 * overlap the ground. Of the two blades, the second is higher: with a height of 10, the tips are
 * 10 and 13 above the roots.
 */
const tuft = (x: number, y: number, height: number) =>
  `M${x.toFixed(0)} ${(y + 4).toFixed(0)}q-2 ${-height * 0.5} -6 ${-height}q6 3 7 ${height * 0.5}q1 -5 6 ${-height * 0.8}q0 6 0 ${height * 1.2}Z`;

/** A lawn between two lines, and the stone wall that supports it. */
function terrace(back: Rim, edge: Rim, wall: number, [light, dark]: [string, string], seed: number) {
  // One random sequence serves the stones, fringe, meadow and flowers, in this order. An
  // additional call of `random` changes everything that is made after it. The seed is also part of
  // the clip path's id, so each terrace of a scene needs its own.
  const random = seededRandom(seed);
  // Runs along the front edge and back along a line below it, to close the shape. The extra 14
  // continue the wall behind the next lawn, which starts 4 above the wall's nominal foot, so that
  // no gap opens between them.
  const face = `M${along(edge).join("L")}L${along(edge, wall + 14)
    .toReversed()
    .join("L")}Z`;
  // Rows of about 17 each. A wall of 50 gets 3 rows of 16.7, with stones 12.7 high and gaps of 4.
  // The row height comes from the rounded count, so the rows fill the wall.
  const count = Math.round(wall / 17);
  const stones = times(count, (row) =>
    times(14, (i) => {
      // The stones start left of the picture and end right of it: 14 of them, 56 apart, reach
      // beyond 720. Every second row is shifted by 28, half that distance, so that the joints
      // don't line up.
      const x = i * 56 + (row % 2) * 28 - 20 + random() * 8;
      const [width, height] = [50 - random() * 10, wall / count - 4];
      // The stone's middle decides its height, and is limited to 0 to 720, so that stones sticking
      // out at the sides keep the level of the picture's border. The 7 leave room for the grassy
      // line on the edge.
      const y = edge(Math.max(0, Math.min(720, x + width / 2))) + 7 + row * (wall / count);
      // Lower rows get a larger share of the dark green: 0, 0.16 and 0.32 in a wall of three rows.
      const color = mix(["#B4BCA4", "#A0AE9C", "#C4C4A8"][Math.floor(random() * 3)], "#4F7A70", row * 0.16);
      return `<rect x="${x.toFixed(0)}" y="${y.toFixed(0)}" width="${width.toFixed(0)}" height="${height.toFixed(0)}" rx="6" fill="${color}"/>`;
    }).join(""),
  ).join("");
  // A random place on the lawn, at least 14 in front of its back and 10 behind its front edge. The
  // lawn has to be deeper than 24 for that. At x = 400 on the first terrace, with the back at 424
  // and the edge at 532, y is between 438 and 522.
  const somewhere = () => {
    const x = random() * 720;
    return [x, back(x) + 14 + random() * (edge(x) - back(x) - 24)] as const;
  };
  const fringe = times(70, () => {
    const x = random() * 720;
    return tuft(x, edge(x), 8 + random() * 10);
  });
  const meadow = times(34, () => tuft(...somewhere(), 6 + random() * 7));
  const flowers = times(30, () => {
    const [x, y] = somewhere();
    const color = ["#FFF6DC", "#FFC8D4", "#FFE9A0"][Math.floor(random() * 3)];
    return `<circle cx="${x.toFixed(0)}" cy="${y.toFixed(0)}" r="${(1.8 + random() * 2.2).toFixed(1)}" fill="${color}"/>`;
  });
  // The plain face shows as mortar between the stones, which are clipped to it. The lawn then
  // starts 4 higher than `back` to cover the foot of the wall behind, and the fringe comes last to
  // break up the line along the edge.
  return [
    gradientShape(face, { 0: "#7C9A8C", 100: "#3F6A62" }),
    `<clipPath id="terrace${seed}"><path d="${face}"/></clipPath><g clip-path="url(#terrace${seed})">${stones}</g>`,
    gradientShape(`M${along(back, -4).join("L")}L${along(edge).toReversed().join("L")}Z`, {
      0: light,
      100: dark,
    }),
    `<path d="${meadow.join("")}" fill="${mix(dark, "#4E8450", 0.35)}" opacity=".7"/>`,
    flowers.join(""),
    line(`M${along(edge).join("L")}`, "#5C8E4A", 8),
    `<path d="${fringe.join("")}" fill="#6FA050"/>`,
  ].join("");
}

/**
 * (x, y) is the middle of the upper end. Each tread is 2 wider on both sides than the one above,
 * so the stairs seem to come closer. With a height of 50, the treads are about 14 apart.
 */
const stairs = (x: number, y: number, width: number, height: number) => {
  const [left, right] = [x - width / 2, x + width / 2];
  const treads = times(4, (i) => `M${left - i * 2} ${y + 4 + (i * height) / 3.6}H${right + i * 2}`);
  return (
    `<path d="M${left} ${y - 6}H${right}L${right + 8} ${y + height + 8}H${left - 8}Z" fill="${verticalGradient("#E0D8B8", "#A8AC94")}"/>` +
    line(treads.join(""), "#7C8878", 3)
  );
};

/** Its lower three waterfalls are at the terraces' front edges (`EDGES`). */
function stream() {
  const pool = (d: string) => `<path d="${d}" fill="${verticalGradient("#B0E0EA", "#62ACCC")}"/>`;
  // (x, y) is the middle of the upper edge. The four threads run from 8 inside the left side to 6
  // inside the right one, and every second starts 8 lower. The foam at the foot is drawn last,
  // over the water.
  const fall = (x: number, y: number, width: number, height: number) => {
    const [left, right] = [x - width / 2, x + width / 2];
    const threads = times(
      4,
      (i) => `M${left + 8 + (i * (width - 14)) / 3} ${y + 6 + (i % 2) * 8}V${y + height - 6}`,
    );
    return (
      `<path d="M${left} ${y}Q${x} ${y - 5} ${right} ${y}L${right + 6} ${y + height}H${left - 6}Z" fill="${verticalGradient("#D4F2F8", "#7FC4DC")}"/>` +
      line(threads.join(""), "#FFFFFF", 3) +
      glow(x, y + height, width * 0.9, 18, "#FFFFFF/95")
    );
  };
  // From top to bottom, each piece overlapping the one before by 2 to 6: the first fall ends at
  // 428 and its pool starts at 426. These are fixed numbers, so a change to `EDGES` needs matching
  // changes here.
  return [
    fall(48, 372, 40, 56),
    pool("M26 426Q50 434 72 428Q86 470 60 506H20Q10 470 26 426Z"),
    fall(40, 500, 42, 62),
    pool("M18 560H64Q84 640 100 716H18Q0 640 18 560Z"),
    fall(58, 712, 80, 64),
    pool("M14 774H104Q116 860 84 938H0V820Q2 790 14 774Z"),
    fall(40, 934, 90, 68),
    `<path d="M0 1000H92Q196 1030 164 1082Q100 1126 0 1116Z" fill="${verticalGradient("#A4DCE8", "#4F98C0")}"/>`,
    line("M18 600h24M50 676h26M26 820h30M56 890h24M14 1046h40M60 1084h36M110 1050h24", "#FFFFFF", 3),
    scatter("150 1090 0.5, 176 1040 0.42, 112 800 0.4, 96 1006 0.4, 108 736 0.36", stone),
  ].join("");
}

/**
 * Posts only. The rails are separate paths in `gardenScene`, from x = 140 to 392, and have to be
 * moved together with the posts.
 */
const FENCE = "M150 404V430M196 402V428M242 402V428M288 404V430M334 408V432M380 412V436";

/** For a screen of 720 × 1280, without the parts that move or can be tapped. `above`: additional height of the sky. */
export function gardenScene(above: number) {
  const haze = "#F4EBCB";
  // Each wall height appears twice below: as a terrace's `wall`, and in `below` for the back of
  // the next lawn. The two must agree. The meadow under the third wall starts at 54 instead of 58,
  // the same overlap of 4 that the lawns have.
  const [first, second, third] = EDGES;
  // Three wide glows overlap to cover the whole width. Each strip is painted after the ground at
  // its height, so that it lies over the foot of the wall there.
  const mist = (y: number, opacity: number) =>
    [80, 400, 700].map((x) => glow(x, y, 300, 34, `#FFFBE8/${opacity}`)).join("");
  // The sky's percentages count from its upper end, so additional height also moves the colours:
  // the 42% stop is at y = 554 when `above` is 0, and at 392 when it is 280.
  return [
    gradientShape(`M0 ${-above}H720V1320H0Z`, { 0: "#4F929A", 30: "#6FAAAE", 42: "#FBE7BE", 100: "#FBE7BE" }),
    glow(300, 288, 360, 300, "#FFFBEA/95"),
    disc(300, 282, 58, 'fill="#FFFBEA"'),
    scatter("186 262 0.5, 142 236 0.4, 116 268 0.34", crane),
    mountainRange(
      "60 220 290, 220 170 130, 440 190 170, 690 240 330",
      430,
      { color: "#9CC3BC", haze },
      11,
    ).join(""),
    glow(360, 384, 460, 60, "#FFF8E4/90"),
    mountainRange(
      "-10 240 210, 740 240 230",
      450,
      { color: "#6FA098", haze: "#DDE2C2", tree: pine("#3A7466") },
      131,
    ).join(""),
    scaled(704, 430, 0.5, bamboo("#3F8A54")),
    scaled(14, 430, 0.56, bamboo("#3F8A54")),
    gradientShape("M340 430Q440 372 590 366T760 396V470H340Z", { 0: "#CFE094", 100: "#A8CC70" }),
    terrace(wave(414, 10, 360), first, 50, ["#CCE090", "#98C266"], 3),
    line("M548 404Q590 436 640 452T684 514", "#C8B880", 30),
    line("M548 404Q590 436 640 452T684 514", "#EAD9A8", 24),
    terrace(below(first, 50), second, 54, ["#B8D47A", "#88B65C"], 4),
    mist(570, 45),
    terrace(below(second, 54), third, 58, ["#AACB6C", "#7AAA52"], 5),
    mist(786, 40),
    gradientShape(`M${along(third, 54).join("L")}V1320H0Z`, { 0: "#A8C868", 30: "#7DAA54", 100: "#4E8450" }),
    mist(1010, 35),
    stairs(676, first(676) - 2, 48, 50),
    stream(),
    line(FENCE, "#8A6240", 7),
    line("M140 412Q250 404 392 420M140 422Q250 414 392 430", "#A87848", 5),
    scaled(138, 436, 0.74, maple("#F2A0B6")),
    scaled(436, 424, 0.5, maple("#F2A0B6")),
    scaled(566, 398, 0.82, hut),
    scaled(392, 1106, 0.78, basket),
  ].join("");
}
