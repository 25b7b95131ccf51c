/**
 * The hunts take place on a mountain lake and on the sea. Prizes lie on lotus leaves (`pad`) or shells around an
 * island.
 */

import { draw } from "../../art/figures/figureNotation";
import { ellipse } from "../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { crane, house, pine, stone } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { flipped, line, paint, scaled, verticalGradient } from "../../art/svg";

/**
 * Height of the far shore, in px from the top. The water starts here, and the mountains and houses
 * stand on it or up to 2 px lower, where the water painted after them hides their lower edge.
 */
const SHORE = 322;
/** Of prizes, in px. */
export const RING = { x: 360, y: 572, rx: 300, ry: 266 };

export const lotus = draw(`
  patch #2E7C62 M-34 6C-34 -4 -12 -8 8 -7C24 -6 34 0 34 6C34 14 12 18 -6 17C-24 16 -34 13 -34 6Z
  patch #4FA37A M-28 4C-24 -3 -4 -5 10 -4C2 0 -10 4 -28 4Z
  patch #F08FA8 M-16 2C-26 -6 -24 -16 -18 -20C-10 -14 -8 -6 -8 2ZM16 2C26 -6 24 -16 18 -20C10 -14 8 -6 8 2Z
  patch #FFC4D0 M-12 3C-16 -10 -8 -22 0 -28C8 -22 16 -10 12 3Z
  patch #FFE9EC M-5 3C-8 -8 -3 -16 0 -20C3 -16 8 -8 5 3Z`);

/**
 * The white body widens from 0.72 of `width` at the top to the full `width` at the foot. Five
 * darker threads run down it, and a glow at the foot serves as spray.
 */
const waterfall = (x: number, top: number, width: number) => {
  // A little below the shore, so that no gap shows once the water is painted over it.
  const foot = SHORE + 4;
  // The threads are 0.2 of the width apart, with the third in the middle. Each starts 5 px lower
  // than the one before, and the remainder staggers their ends: 6, 13, 20, 8 and 15 px above the
  // foot.
  const threads = times(
    5,
    (i) => `M${x + (i - 2) * width * 0.2} ${top + 8 + i * 5}V${foot - 6 - ((i * 7) % 19)}`,
  );
  return (
    gradientShape(
      `M${x - width * 0.36} ${top}Q${x} ${top - 8} ${x + width * 0.36} ${top}L${x + width / 2} ${foot}H${x - width / 2}Z`,
      {
        0: "#FFFFFF/95",
        100: "#D8F3EE/80",
      },
    ) +
    line(threads.join(""), "#8CC7C688", 2.4) +
    glow(x, foot, width * 1.5, 20, "#FFFFFF/90")
  );
};

/** The player's figure stands on it. */
const bank = draw(`
  patch #B8E0CC/30 M-200 470L-200 0C-150 -30 -60 -40 8 -14C56 2 70 28 104 52C138 84 168 190 222 470Z
  patch #3D5A54 M-200 470L-200 -6C-160 -34 -120 -22 -96 -34C-60 -50 -30 -28 0 -20C40 -10 52 20 88 44C120 74 148 180 200 470Z
  patch #7FA06A>#3F6A50 M-200 470L-200 -10C-160 -40 -120 -28 -96 -40C-60 -56 -30 -34 0 -26C40 -16 52 14 84 34C108 58 132 170 180 470Z
  patch #A9C27E M-190 0C-150 -24 -110 -16 -90 -28C-60 -40 -30 -24 -4 -16C-50 -14 -130 -8 -190 0Z`);

/** In the foreground. `SHORE` is the far one. */
const shores = (land: string, trees: string) => [
  scaled(30, 908, 1, land),
  scaled(700, 916, 0.96, flipped(land)),
  scatter("-4 890 0.62, 712 896 0.7", pine(trees)),
  scatter("126 936 0.7, 602 940 0.8", stone),
];

/**
 * The opacity is kept apart from the color because it is set as an attribute of the whole SVG
 * element.
 */
interface Stroke {
  color: string;
  width: number;
  opacity: number;
}

interface Water {
  /** From the far shore to the foreground. */
  depths: Record<number, string>;
  /** SVG paths, drawn with `shine`. */
  waves: string[];
  shine: Stroke;
  /** Around the island, each fainter than the one inside it. */
  rings: Stroke & { fades: number };
}

/**
 * Replaces only the first `<path`, so the drawing must consist of a single path. Others after it
 * would keep their full opacity.
 */
const faint = (path: string, opacity: number) => path.replace("<path", `<path opacity="${opacity}"`);

/**
 * Layers from the bottom up: the depth gradient, the reflected light, the waves and three rings.
 * The keys of `depths` are percentages of the 1138 px from the shore down to 1460, so 5 lies about
 * 57 px below the shore. All waves are joined into one path, as `faint` requires.
 */
const water = ({ depths, waves, shine, rings }: Water) => [
  gradientShape(`M0 ${SHORE}H720V1460H0Z`, depths),
  glow(360, 396, 150, 150, "#FFF6D0/75"),
  faint(line(waves.join(""), shine.color, shine.width), shine.opacity),
  times(3, (i) => {
    // For the lake this gives 0.34, 0.25 and 0.16 from the inside out. `fades` must stay below
    // half of `opacity`, or the outermost ring disappears.
    const attributes = `${paint("none", rings.color, rings.width)} opacity="${rings.opacity - i * rings.fades}"`;
    return ellipse(RING.x, RING.y + 60, 150 + i * 62, 62 + i * 34, attributes);
  }),
];

/**
 * Paints from back to front: sky, moon, mountains, buildings, water, then whatever floats or
 * stands before it. The order of the list is the order of painting, so moving an entry changes
 * what covers what.
 */
export function lake() {
  // A fixed seed gives the same picture on every run. Each ripple takes three numbers in turn, for
  // height, length and x, so one more call would shift all the ripples after it.
  const random = seededRandom(26);
  const ripples = times(46, () => {
    // The exponent below 1 pushes values upwards (0.5 becomes about 0.57), which puts more ripples
    // near the foreground. They lie between 346 and 966.
    const y = SHORE + 24 + random() ** 0.8 * 620;
    const depth = (y - SHORE) / 620;
    // Perspective: near the shore ripples are hardly longer than 16 px, while at depth 1 they
    // measure 46 to 106 px.
    const long = 16 + depth * 60 * (0.5 + random());
    return `M${(random() * 740 - 20).toFixed(0)} ${y.toFixed(0)}h${long.toFixed(0)}`;
  });
  return [
    gradientShape("M0 -180H720V340H0Z", { 0: "#16304C", 34: "#2C6078", 66: "#79B3AC", 100: "#FCE7B6" }),
    stars(720, 120, 30),
    glow(360, 262, 360, 220, "#FFF3C8/90"),
    ellipse(360, 236, 78, 78, 'fill="#FFFBE8"'),
    scatter("232 176 0.5, 190 196 0.36, 498 164 0.42", crane),
    mountainRange("210 150 120, 500 170 140, 360 150 80", SHORE, { color: "#A3CBBE", haze: "#F8E8C0" }, 140),
    mountainRange(
      "50 260 300, 668 270 280",
      SHORE + 2,
      { color: "#5E9C98", haze: "#D8E3C0", tree: pine("#2C6658") },
      171,
    ),
    waterfall(636, 120, 34),
    scaled(128, SHORE, 0.52, house({ levels: 3, width: 70, taper: 10, wall: "#B4533A", roof: "#2E5560" })),
    ...water({
      depths: { 0: "#F6E7B8", 5: "#B4D8BE", 16: "#5FB0A8", 36: "#2F8088", 60: "#1C4F62", 100: "#142E44" },
      waves: ripples,
      shine: { color: "#E8FFF4", width: 2.6, opacity: 0.3 },
      rings: { color: "#D8FFF0", width: 3, opacity: 0.34, fades: 0.09 },
    }),
    scatter("210 470 0.6, 520 486 0.56, 216 650 0.8, 508 668 0.84, 246 716 0.66", lotus),
    ...shores(bank, "#2F6A50"),
  ].flat();
}

/** The water's surface is at (0, 0). */
const junk = draw(`
  dot #0E2C3C/30 0 6 78 9
  rod wood 4 M-14 -16L-14 -132M36 -18L36 -96
  shape #D5452D M-10 -126C24 -116 34 -76 30 -30L-10 -26Z
  line #7E2A20 2.5 M-10 -100L24 -94M-10 -75L31 -71M-10 -50L31 -48
  shape #F6E2B4 M39 -90C58 -82 64 -54 60 -30L39 -28Z
  line #B8925A 2 M39 -70L59 -66M39 -50L62 -48
  shape #8A4A2E M-72 -18L72 -24C68 0 48 8 30 8L-34 8C-54 6 -66 -4 -72 -18Z
  line #F0C05A 3 M-64 -8Q0 -2 64 -12`);

/**
 * Has the same land outline as `bank`, so `shores` can place either at the same offsets. The white
 * patch is painted first and is wider than the sand, which leaves a rim of surf showing.
 */
const beach = draw(`
  patch #FFFFFF/70 M-200 470L-200 -14C-160 -48 -110 -34 -80 -40C-40 -50 0 -30 30 -16C70 2 100 30 118 56C150 88 180 190 236 470Z
  patch #C79A62 M-200 470L-200 -6C-160 -34 -120 -22 -96 -34C-60 -50 -30 -28 0 -20C40 -10 52 20 88 44C120 74 148 180 200 470Z
  patch #F2D49A>#C79A62 M-200 470L-200 -10C-160 -40 -120 -28 -96 -40C-60 -56 -30 -34 0 -26C40 -16 52 14 84 34C108 58 132 170 180 470Z`);

/**
 * The white patch lies beneath the rock and sticks out around its foot as foam.
 */
const reef = draw(`
  patch #FFFFFF/70 M-52 8C-56 -6 -30 -12 0 -10C34 -12 58 -4 52 8C40 16 -40 16 -52 8Z
  shape #6E7E86 M-38 4L-30 -26L-12 -38L4 -20L18 -30L36 4Z
  patch #9DB0B4 M-26 -22L-12 -34L0 -18L-14 -6Z`);

/**
 * Follows the same order from back to front as `lake`, with the junks, reefs and beaches painted
 * after the water because they stand in it or before it.
 */
export function sea() {
  const random = seededRandom(53);
  const crests = times(54, () => {
    const y = SHORE + 26 + random() ** 0.8 * 620;
    // Half the width of a crest. Halfway down, at 632, it is 21, so the crest is 42 px wide. A
    // quadratic curve rises to half the height of its control point, here about 5 px.
    const size = 8 + ((y - SHORE) / 620) * 26;
    return `M${(random() * 740 - 20).toFixed(0)} ${y.toFixed(0)}q${size.toFixed(0)} ${(-size * 0.5).toFixed(0)} ${(2 * size).toFixed(0)} 0`;
  });
  const cloud = (x: number, y: number, size: number) =>
    scaled(
      x,
      y,
      size,
      draw(
        "patch #FFFFFF/80 M-90 12C-96 -8 -70 -18 -54 -12C-44 -34 -8 -34 2 -16C20 -30 50 -22 54 -6C78 -12 96 0 88 12Z",
      ),
    );
  return [
    gradientShape("M0 -180H720V340H0Z", { 0: "#1F5E96", 34: "#3E8FBE", 66: "#9ED8DC", 100: "#FFE9BC" }),
    glow(360, 300, 420, 180, "#FFF3C8/95"),
    ellipse(360, 262, 70, 70, 'fill="#FFF9DC"'),
    cloud(130, 150, 1),
    cloud(590, 190, 0.8),
    cloud(470, 120, 0.5),
    scatter("232 186 0.5, 196 206 0.36, 520 240 0.4", crane),
    mountainRange("90 110 96, 180 60 50, 640 120 110", SHORE, { color: "#6FAEBC", haze: "#E8F0D8" }, 57),
    scaled(600, SHORE + 2, 0.44, house({ levels: 4, width: 60, taper: 8, wall: "#C8563E", roof: "#2E5560" })),
    ...water({
      depths: { 0: "#FFEFC0", 5: "#A4DCDC", 16: "#3EA4C4", 36: "#1D74A4", 60: "#134C7C", 100: "#0E2B4E" },
      waves: crests,
      shine: { color: "#F4FFFF", width: 3, opacity: 0.45 },
      rings: { color: "#E8FFFF", width: 3.4, opacity: 0.4, fades: 0.1 },
    }),
    scaled(214, 452, 0.62, junk),
    scaled(520, 440, 0.46, flipped(junk)),
    scatter("206 668 0.6, 516 676 0.7", reef),
    ...shores(beach, "#2F7A5A"),
  ].flat();
}

/** The path on the water along which the light runs from prize to prize. */
export function track(width: number, height: number) {
  // Starts at the bottom and runs clockwise round the ellipse to a point 1 px to the right, where
  // `Z` closes the gap. The two ends must differ, because SVG leaves out an arc that ends where it
  // starts.
  const round = `M${width / 2} ${height - 20}a${RING.rx} ${RING.ry} 0 1 1 1 0Z`;
  return [
    faint(line(round, "#FFE9A8", 22), 0.14),
    `<path d="${round}" ${paint("none", "#FFF3C4", 5)} stroke-dasharray="1 17" opacity=".85"/>`,
  ];
}

/** The centre of its top is at (0, 0). */
export function island(around = scatter("-168 64 0.9, 170 60 0.8", lotus)) {
  // A round slab: first the side wall, whose lower edge is the front half of an ellipse, then the
  // top surface, which covers the wall's straight upper edge. The factor 0.24 flattens both curves
  // alike, so that they stay parallel.
  const step = (y: number, rx: number, depth: number) =>
    `<path d="M${-rx} ${y}v${depth}A${rx} ${rx * 0.24} 0 0 0 ${rx} ${y + depth}v${-depth}Z" ${paint(verticalGradient("#C9BD9A", "#7E8878"), "#2A3A40", 3)}/>` +
    ellipse(0, y, rx, rx * 0.24, paint(verticalGradient("#F6ECCB", "#D9CBA2"), "#2A3A40", 3));
  // The shadow comes first, then the steps from the widest and lowest to the narrowest, so each
  // one covers the middle of the step below. `around` comes last and overlaps the edge of the
  // island.
  return [
    ellipse(0, 62, 186, 42, 'fill="#0E2C3C" opacity=".35"'),
    step(40, 166, 16),
    step(20, 134, 16),
    step(0, 102, 16),
    ellipse(0, 0, 80, 19, paint("none", "#C0504088", 3)),
    glow(0, -6, 96, 30, "#FFF0B0/95"),
    around,
  ];
}

export const seaIsland = () => island(scatter("-170 66 0.6, 172 62 0.5", reef));

/**
 * Centred on (0, 0) and 116 px wide like `pad`, so either fits the same spot under a prize.
 */
export const shell = draw(`
  dot #0E2C3C/30 2 9 58 15
  patch #E8A08C M-58 0C-58 -12 -30 -18 0 -18C32 -18 58 -12 58 0C58 12 30 18 0 18C-30 18 -58 12 -58 0Z
  patch #FFD9C4 M-52 -2C-50 -11 -26 -15 0 -15C28 -15 50 -11 52 -2C34 5 -30 7 -52 -2Z
  line #D98470 2.4 M0 17L-44 -4M0 17L-24 -12M0 17L0 -15M0 17L24 -12M0 17L44 -4`);

export const pad = draw(`
  dot #0E2C3C/30 2 8 60 17
  patch #2B7A60 M-58 0C-58 -10 -30 -16 0 -16C32 -16 58 -10 58 0C58 11 30 17 0 17C-30 17 -58 11 -58 0Z
  patch #57AD80 M-52 -2C-50 -9 -26 -13 0 -13C28 -13 50 -9 52 -2C34 4 -30 6 -52 -2Z
  line #2B7A60 2 M0 -2L-34 -10M0 -2L34 -10M0 -2L0 -13M0 -2L-48 -2M0 -2L48 -2`);
