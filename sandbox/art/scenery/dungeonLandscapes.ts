/** For fights against monsters outside the chapters, such as those in the tower. */

import { draw } from "../figures/figureNotation";
import { seededRandom } from "../seededRandom";
import { COLOR, line, mix, place, scaled } from "../svg";
import { CLOUD, type Mood } from "./battleMap";
import {
  glow,
  gradientShape,
  MAP_WIDTH,
  mountainRange,
  outline,
  parseRows,
  scatter,
  times,
  wrapAround,
} from "./landscapePainting";
import { house, maple, pine } from "./props";

// Mountain shapes

type Shape = (half: number, height: number, random: () => number) => { body: string; shade: string };

/**
 * Turns a shape into a function with the signature of `mountainRange`, so either can serve as a
 * landscape's `heights`. A shape draws around x = 0 with its base at y = 0 and upward as negative
 * y; it gets half the width from the row. Each mountain has its own generator, seeded with seed +
 * 7 * i, so how many numbers one shape draws doesn't alter the next.
 */
const heightsOf =
  (shape: Shape): typeof mountainRange =>
  (list, base, { color, haze }, seed) =>
    parseRows(list).map(([x, width, height], i) => {
      const { body, shade } = shape(width / 2, height, seededRandom(seed + 7 * i));
      const dark = mix(color, COLOR.night, 0.4);
      // The shade lies over the body and fades out towards the foot, where the body itself has
      // turned into haze.
      const painted =
        gradientShape(body, { 0: color, 40: mix(color, haze, 0.25), 100: haze }) +
        gradientShape(shade, { 0: `${dark}/50`, 100: `${dark}/0` });
      // The extent is twice the row's width because shapes spread beyond it: dunes and downs reach
      // a full width to either side. A shape that reaches farther needs a larger value here.
      return wrapAround(x, 2 * width, place(0, base, painted));
    });

/**
 * The tip leans by at most a quarter of `half` to either side. The lean is multiplied by each
 * point's height share, so the feet stay where they are while the upper parts shift. The numbers
 * are drawn in a fixed order, lean, left flank, right flank; changing it reshapes the mountains of
 * every seed.
 */
const crags = heightsOf((half, height, random) => {
  const lean = (random() - 0.5) * half * 0.5;
  // Pairs of distance from the middle and height, from foot to top. The small drops, such as 0.42
  // to 0.36, make ledges. The random factor stays below 1.15, so the highest flank point reaches
  // at most 0.874 of the height and never passes the tip.
  const flank = (side: number) =>
    parseRows("1.15 0, 0.74 0.42, 0.6 0.36, 0.4 0.76, 0.26 0.68").map(([out, up]) => [
      side * half * out + lean * up,
      -height * up * (0.85 + 0.3 * random()),
    ]);
  // The right flank is reversed so that the outline runs up the left side, over the tip and down
  // the right without crossing itself.
  const [left, right, tip] = [flank(-1), flank(1).toReversed(), [lean, -height]];
  // Runs from the foot back up towards the tip. With the right flank it encloses the shaded side,
  // and the closing Z joins its last point to the tip.
  const ridge = parseRows("0.2 0, -0.04 0.3, 0.12 0.6").map(([out, up]) => [
    half * out + lean * up,
    -height * up,
  ]);
  return { body: `M${outline([...left, tip, ...right])}Z`, shade: `M${outline([tip, ...right, ...ridge])}Z` };
});

const dunes = heightsOf((half, high) => {
  // The height is limited by the width, so that a narrow row doesn't become a spike: with half =
  // 100 and high = 300, 186 is cut to 150. The random numbers aren't used, so the seed has no
  // effect on dunes.
  const [reach, top] = [2 * half, -Math.min(high * 0.62, half * 1.5)];
  // The slope from crest to right foot is shared by body and shade, so their edges coincide. The
  // shade then returns to the crest along an S-shaped curve.
  const lee = `C${reach * 0.3} ${top * 0.8} ${reach * 0.5} ${top * 0.2} ${reach} 0`;
  return {
    body: `M${-reach} 0C${-reach * 0.6} ${top * 0.2} ${-reach * 0.3} ${top} 0 ${top}${lee}Z`,
    shade: `M0 ${top}${lee}H${-half * 0.3}C${half * 0.6} ${top * 0.3} ${-half * 0.3} ${top * 0.6} 0 ${top}Z`,
  };
});

const downs = heightsOf((half, high) => {
  const [reach, top] = [2 * half, -Math.min(high * 0.6, half * 1.4)];
  // Each control point lies level with its end of the curve, so the slope is flat at both crest
  // and foot and a hill runs into the plain without a corner.
  const fall = `C${reach * 0.45} ${top} ${reach * 0.55} 0 ${reach} 0`;
  return {
    body: `M${-reach} 0C${-reach * 0.55} 0 ${-reach * 0.45} ${top} 0 ${top}${fall}Z`,
    shade: `M0 ${top}${fall}H${half * 0.4}Q${half * 0.6} ${top * 0.7} 0 ${top}Z`,
  };
});

const billows = heightsOf((half, high, random) => {
  const top = Math.min(high * 0.55, half * 1.3);
  const puffs = parseRows("-1 0.1, -0.55 0.45, 0 0.66, 0.55 0.42, 1 0.1").map(([out, up]) => {
    // At least 0.34 of `half`, while neighbouring puffs are at most 0.605 of it apart. Two radii
    // make 0.68, so they overlap whatever the random numbers are and the bank has no gaps.
    const radius = half * (0.34 + 0.14 * random());
    const [x, y] = [out * half * 1.1, Math.min(-up * top, 0)];
    // Half an ellipse on top of a block that goes down to the base. All puffs run in the same
    // direction, so their overlaps stay filled under SVG's default fill rule.
    return `M${x - radius} ${y}a${radius} ${Math.min(radius, top * 0.5)} 0 0 1 ${2 * radius} 0V0H${x - radius}Z`;
  });
  // The shade is a path without area: clouds get none, but `heightsOf` expects one.
  return { body: puffs.join(""), shade: "M0 0Z" };
});

// Objects. Those that stand on the ground have their foot at about (0, 0).

const flame = draw(`
  glow #FFB650/80 0 -16 70 70
  patch #F0603C M-18 0C-26 -18 -10 -24 -8 -42C0 -34 2 -28 4 -22C8 -28 10 -30 10 -38C26 -22 24 -8 18 0Z
  patch #FFE08A M-9 0C-12 -10 -2 -14 0 -24C8 -14 12 -8 9 0Z`);

/**
 * The flame is painted before the bowl, whose rim at -80 hides the flame's flat foot at -78.
 */
const brazier =
  place(0, -78, flame) +
  draw(`rod #4A3430 4 M-18 0L10 -66M18 0L-10 -66
  shape #6A5450 M-26 -80L26 -80Q22 -58 0 -58Q-22 -58 -26 -80Z`);

const deadTree = (color: string) =>
  draw(`patch ${color} M-12 4Q-4 -50 -12 -88L-48 -116L-58 -150L-40 -124L-8 -106L-2 -150L-18 -186L8 -156L10 -112L36 -134
    L42 -170L48 -130L66 -136L14 -88Q8 -44 16 4Z`);

const banner = (color: string) =>
  draw(`line #5A3A2A 6 M0 4L0 -206
  patch #E8C07A M0 -226L7 -204L-7 -204Z
  patch ${color} M3 -200C30 -208 50 -190 82 -196L68 -182L80 -166L64 -156L72 -138C46 -134 28 -150 3 -142Z
  dot #FFE9B8 34 -172 13
  dot ${color} 34 -172 7`);

/**
 * Each stake is 24 wide and they stand 26 apart, from -117 to 115, which leaves slits of 2. Their
 * feet go 8 below the ground line so that none seems to float. Every second one has a different
 * tone.
 */
const stakes = times(9, (i) =>
  draw(
    `patch #4A2A26+${(i % 2) * 10} M${i * 26 - 117} 8L${i * 26 - 117} -70L${i * 26 - 105} -96L${i * 26 - 93} -70L${i * 26 - 93} 8Z`,
  ),
).join("");

/** A rock with a flat top at y = 0, on which something can stand. */
const bluff = (color: string, haze: string) =>
  gradientShape("M-210 430L-160 170L-176 90L-140 0H140L166 80L150 160L215 430Z", {
    0: color,
    45: color,
    100: haze,
  });

/**
 * The bluff's top is flat from -140 to 140, and the stakes and banners stand within that. The
 * stakes come after the house and so cover its lower part.
 */
const stronghold =
  bluff("#5E2C34", "#C8603E") +
  place(0, -50, house({ levels: 2, width: 84, taper: 28, wall: "#6E2A22", roof: "#2A1A24" })) +
  stakes +
  scatter("-124 0 1, 112 0 1", banner("#C8322A"));

const crystals = (color: string) =>
  draw(`glow ${color}/55 0 -50 96 96
  patch ${color}-25 M-14 4L-52 -56L-46 -84L-22 -66L4 4ZM4 4L26 -76L50 -92L54 -62L22 4Z
  patch ${color} M-18 4L-22 -100L-2 -132L18 -100L14 4Z
  patch ${color}+45 M-18 4L-22 -100L-2 -132L-4 4Z`);

const ingot = draw(`shape #F6C544 M-30 -24Q-16 -16 -12 -18Q0 -38 12 -18Q16 -16 30 -24Q24 2 0 2Q-24 2 -30 -24Z
  line #FFF3B8 3 M-14 -11Q0 -6 14 -11`);

/**
 * Painted as glow, heap, coin edges and finally ingots. Like the other constants here it is
 * computed when the module loads, so `ingot` has to be declared above it.
 */
const hoard =
  glow(0, -30, 110, 70, "#FFD870/70") +
  gradientShape("M-78 4Q-50 -22 -30 -34Q-6 -72 18 -44Q50 -30 80 4Z", { 0: "#FFE9A0", 100: "#D8962E" }) +
  scatter(
    "-40 -10 1, -14 -34 1, 10 -14 1, 36 -16 1, -16 -6 1, 14 -36 1",
    line("M-7 0q7 5 14 0", "#B8741E", 2.5),
  ) +
  scatter("-2 -50 0.7, 52 2 0.6", ingot);

function stalactites(color: string, reach: number, seed: number) {
  const random = seededRandom(seed);
  // Four points for each tooth, 60 wide: a gap at 24, a shoulder, the tip and another shoulder.
  // With reach = 90 a tip hangs between 50 and 140, while the shoulders stay under 54.
  const teeth = times(24, (i) => [
    [i * 60, 24],
    [i * 60 + 14, 34 + random() * 20],
    [i * 60 + 30, 50 + random() * reach],
    [i * 60 + 46, 30 + random() * 20],
  ]);
  // The added last point has the height of the first, 24, so the edge is level where the map's
  // right end meets its left.
  const edge = outline([...teeth.flat(), [MAP_WIDTH, 24]]);
  return gradientShape(`M0 0L${edge}V0Z`, { 0: "#24161C", 100: color });
}

const column = (color: string) =>
  draw(`patch ${color} M-20 -12L-17 -150L-6 -140L2 -162L17 -146L20 -12ZM-30 4L-28 -16L28 -16L30 4Z
  patch ${color}-22 M6 -16L6 -156L17 -146L20 -16Z
  line ${color}-35 2.5 M-18 -60L19 -60M-17 -104L18 -104M-8 -104L-2 -88L-9 -76`);

const brokenGate = draw(`
  patch #A8683E M-110 30L-104 -110L-120 -118L-112 -140L10 -150L22 -128L40 -132L44 -104L96 -92L104 -40L120 30L48 30L44 -50
    Q0 -100 -44 -50L-48 30Z
  line #7A4630 3 M-104 -110L44 -112M-104 -70L-50 -70M54 -56L100 -56M-80 -110L-80 -70`);

const stele = draw(`shape #C8A070 M-22 2L-26 -66Q-4 -92 18 -72L24 2Z
  line #7A4630 3 M-12 -58L8 -60M-11 -44L9 -46M-10 -30L10 -32`);

const tent = (cloth: string) =>
  draw(`patch ${cloth} M-84 6L-76 -50L0 -104L76 -50L84 6Z
  patch ${cloth}-18 M0 -104L76 -50L84 6L30 6Z
  patch #3A2A2C M-20 6L0 -52L20 6Z
  line #C8452E 7 M-76 -50L76 -50`);

const warDrum = draw(`rod wood 5 M-30 0L-16 -50M30 0L16 -50M-24 -18L24 -18
  oval #C8452E 0 -66 34
  oval #F3E4C0 0 -66 24
  dot #C8452E 0 -66 8`);

const fence =
  line("M-70 -40H70M-70 -20H70", "#A87848", 6) + line("M-56 2V-52M0 2V-52M56 2V-52", "#7A5230", 8);

const poplar = (leaf: string) =>
  draw(`line #E8E0CC 8 M0 4L0 -70
  patch ${leaf} M0 -200C34 -160 46 -90 26 -56Q0 -40 -26 -56C-46 -90 -34 -160 0 -200Z
  patch ${leaf}+25 M0 -200C-2 -150 -4 -100 -22 -62C-42 -92 -32 -160 0 -200Z`);

const flowers = scatter(
  "-18 0 1, 6 -8 0.8, 22 2 1",
  draw(`line #4A8A3A 3 M0 4L0 -18
  dot #FFF6F0 0 -22 9
  dot #F1C232 0 -22 4`),
);

const swallowKite = draw(`line #FFFFFF/70 2 M0 20Q-30 160 -84 300
  patch #D5452D M0 -26C14 -30 20 -20 16 -8C44 -30 78 -30 100 -8C74 -8 50 6 14 20L30 70L8 46L0 60L-8 46L-30 70L-14 20
    C-50 6 -74 -8 -100 -8C-78 -30 -44 -30 -16 -8C-20 -20 -14 -30 0 -26Z
  patch #FFD98A M0 2C8 6 10 20 0 34C-10 20 -8 6 0 2ZM36 -12Q58 -20 78 -12Q56 -8 40 2ZM-36 -12Q-58 -20 -78 -12Q-56 -8 -40 2Z
  dot #2A1A1C -6 -14 2.6
  dot #2A1A1C 6 -14 2.6`);
const carpKite = draw(`line #FFFFFF/70 2 M-20 14Q-10 150 30 280
  patch #F0A83A M60 0C40 -26 -10 -28 -40 -6C-56 -24 -76 -30 -96 -28C-84 -14 -82 8 -92 26C-74 24 -56 16 -42 6C-10 26 40 24 60 0Z
  patch #FFF3D9 M8 -18Q18 0 8 18Q-2 0 8 -18ZM-14 -16Q-4 0 -14 16Q-24 0 -14 -16Z
  patch #D5452D M40 -14Q32 0 40 13Q54 10 60 0Q54 -10 40 -14Z
  dot #2A1A1C 46 -4 3`);
const diamondKite = draw(`line #FFFFFF/70 2 M0 0Q40 120 90 260
  patch #2E8F7C M0 -40L32 0L0 48L-32 0Z
  patch #6CCBAE M0 -40L32 0L0 0ZM0 0L0 48L-32 0Z
  line #FFE19A 3 M0 48Q-22 70 -6 92Q8 112 -16 132
  patch #F58AA8 M-16 62L-4 70L-18 76ZM-2 92L10 98L-4 106Z`);
const cloud = `<path d="${CLOUD}" fill="#FFFFFF" fill-opacity=".8"/>`;
const kites =
  scatter("-30 150 0.9, 430 214 1, 760 120 0.8, 1080 190 1.05", cloud) +
  scatter("150 92 0.8, 900 150 0.74", swallowKite) +
  scatter("560 70 0.8, 1250 96 0.76", carpKite) +
  scatter("350 150 0.72, 1090 70 0.8", diamondKite);

const stoneLamp = draw(`glow #FFD887/70 0 -84 56 56
  shape #C4C8CC M-16 2L-9 -60L-22 -68L22 -68L9 -60L16 2Z
  shape #FFE9A8 M-13 -68L-13 -94L13 -94L13 -68Z
  shape #8A96A8 M-30 -90Q-10 -98 0 -118Q10 -98 30 -90Z`);

/** Paved, with a railing at its far edge. */
const terrace = [
  gradientShape(`M0 428H${MAP_WIDTH}V548H0Z`, { 0: "#E6E0DC", 100: "#A8A4B8" }),
  line(
    `M0 462H${MAP_WIDTH}M0 504H${MAP_WIDTH}${times(13, (i) => `M${i * 120 + 14} 430l-28 118`).join("")}`,
    "#9A96AC",
    2,
  ),
  line(
    `M0 384H${MAP_WIDTH}M0 412H${MAP_WIDTH}${times(48, (i) => `M${i * 30 + 15} 384V412`).join("")}`,
    "#B4533A",
    6,
  ),
  ...times(12, (i) =>
    place(i * 120 + 60, 432, draw("patch #9A3E2E M-7 0L-7 -60L7 -60L7 0Z\n dot #E8C07A 0 -65 9")),
  ),
  scatter("120 446 0.85, 840 446 0.85", stoneLamp),
].join("");

/** Paving stones that continue those of a map towards the viewer. */
const slabs = (light: string, dark: string, seam: string, joints: [x: number, lean: number]) => {
  // `x` and `lean` have to carry on the joints of the map above. The terrace's start at 14 and
  // move 28 to the left, ending at -14, which is the value passed for the clouds. The light colour
  // likewise repeats the lower colour of that ground, so no seam shows in the tone.
  const [x, lean] = joints;
  // The rows grow from 60 to 70 in depth, which makes the floor seem to come closer.
  const across = [6, 66, 136].map((y) => `M0 ${y}H${MAP_WIDTH}`);
  const along = times(14, (i) => `M${i * 120 + x} 0l${lean * 1.1} 176`);
  return (
    gradientShape(`M0 0H${MAP_WIDTH}V176H0Z`, { 0: light, 100: dark }) +
    line([...across, ...along].join(""), seam, 2)
  );
};

/**
 * The weapons are listed before the rails, which then cross in front of them.
 */
const weaponRack = draw(`rod #C9925A 3 M-30 -4L-22 -118M-10 -4L-6 -126M12 -4L10 -124M32 -4L24 -116
  patch #D8E4E8 M-26 -112L-21 -142L-15 -113ZM5 -120L9 -150L15 -120ZM19 -112L25 -140L30 -113Z
  patch #C8452E M-12 -120L-2 -120L-7 -104Z
  rod wood 6 M-48 2L-48 -72M48 2L48 -72
  rod wood 5 M-54 -30L54 -30M-54 -64L54 -64`);

/**
 * The rings are full discs of shrinking radius, 30, 22, 14 and 7, each covering the middle of the
 * one before, so their order matters.
 */
const target = draw(`rod wood 4 M-22 2L0 -90M22 2L0 -90
  oval #F3E4C0 0 -84 30
  dot #C8452E 0 -84 22
  dot #F3E4C0 0 -84 14
  dot #C8452E 0 -84 7
  line #5A3A2A 3 M4 -82L34 -98`);

/** The guild's. */
const trainingGround = [
  gradientShape(`M0 426H${MAP_WIDTH}V548H0Z`, { 0: "#E9DDB8", 100: "#93A596" }),
  line(
    `M0 452H${MAP_WIDTH}M0 486H${MAP_WIDTH}M0 528H${MAP_WIDTH}${times(12, (i) => `M${i * 120 + 20} 427l-14 25M${i * 120 + 70} 452l-20 34M${i * 120 + 8} 486l-24 42`).join("")}`,
    "#7E9086",
    2,
  ),
  gradientShape(`M0 420H${MAP_WIDTH}V430H0Z`, { 0: "#B4533A", 100: "#6E2A22" }),
  scatter("120 440 0.9, 840 440 0.9", weaponRack),
  scatter("470 438 0.8, 1190 438 0.8", target),
  scatter("300 438 0.8, 1020 438 0.8", warDrum),
  scatter("650 440 0.85, 1370 440 0.85", stoneLamp),
].join("");

const raven = draw(
  "patch #221A2A M0 0C-10 -14 -26 -16 -42 -8C-24 -6 -10 2 0 12C10 2 24 -6 42 -8C26 -16 10 -14 0 0Z",
);

const wayMark = draw(`rod wood 5 M0 4L0 -96
  shape #C8322A M2 -96L56 -84L38 -70L56 -52L2 -58Z
  line #FFE19A 4 M10 -84L32 -79M10 -72L28 -68`);

const noticeBoard = draw(`rod wood 5 M-26 0L-26 -110M26 0L26 -110
  shape wood M-40 -108L40 -108L40 -44L-40 -44Z
  patch #F3E4C0 M-24 -102L22 -100L24 -48L-22 -50Z
  dot #3E8A96 0 -80 12
  line #C8322A 4 M-14 -60L14 -59
  shape #4A3550 M-50 -106L0 -128L50 -106Z`);

/**
 * `satisfies` checks each entry against `Mood` but keeps the exact keys, from which
 * `DungeonLandscape` is taken. `colors` holds ten values in each landscape. The bluffs of
 * stronghold, cave, camp, moor and dream repeat the sixth and fourth of these as literals, so
 * recolouring one means changing both places. A building is either a finished drawing or the
 * measurements and colours of a house.
 */
export const DUNGEON_LANDSCAPES = {
  stronghold: {
    colors: "#3A1E2E #E8703E #FFD0A0 #C8603E #8A4440 #5E2C34 #3E2028 #24161C #6A3E34 #B8825E",
    heights: crags,
    tree: deadTree,
    building: stronghold,
    wayside: brazier,
    fliers: raven,
  },
  cave: {
    colors: "#24161C #9A6428 #FFE9A0 #B87C34 #6E4628 #523220 #3A2420 #F0B83E #6A4A2E #D8B070",
    heights: crags,
    tree: crystals,
    building: bluff("#523220", "#B87C34") + scaled(0, 0, 1.5, crystals("#F0B83E")),
    wayside: hoard,
    boulder: ingot,
    starry: true,
    bare: true,
    foreground: stalactites("#5A3A24", 90, 5),
  },
  ruins: {
    colors: "#4F9AB8 #FFE2B0 #FFFBEA #FBDCA8 #E8B880 #D89A5E #C07E48 #C8A070 #E2B474 #F6DCA4",
    heights: dunes,
    isOpen: true,
    tree: column,
    building: scaled(0, 300, 1.5, brokenGate),
    wayside: stele,
    bare: true,
    fliers: raven,
  },
  camp: {
    colors: "#3E4E78 #F4C8A0 #FFF0D0 #DDB8A4 #9A8CA4 #6A6488 #4A4A66 #C8452E #8A8A5A #D8BC8E",
    tree: banner,
    building: bluff("#6A6488", "#DDB8A4") + house({ levels: 3, width: 56, taper: 8 }),
    wayside: warDrum,
    heights: crags,
    foreground: scatter("420 428 0.7, 560 426 0.55, 1150 428 0.7", tent("#EADCC0")),
  },
  pasture: {
    colors: "#4A9AD8 #E4F4F4 #FFFFF0 #DFF0DC #9CC4D4 #7DB88A #5FA452 #7AA83A #9CCB58 #C8DC84",
    heights: downs,
    peaks: mountainRange,
    tree: poplar,
    building: place(0, 196, tent("#FBF6EA")),
    wayside: fence,
    boulder: flowers,
    aloft: kites,
  },
  clouds: {
    colors: "#5A74B8 #FFDCC8 #FFFBEA #D8C4DC #FFEEE4 #FFF6EE #FFFFFF #FFFFFF #FFFFFF #FFFFFF",
    heights: billows,
    tree: () => "",
    wayside: "",
    boulder: "",
    bare: true,
    foreground: terrace,
    floor: slabs("#A8A4B8", "#7C7894", "#8A86A0", [-14, -42]),
    building:
      scaled(0, 220, 1.5, house({ levels: 7, width: 70, taper: 6 })) +
      scaled(-250, 150, 1.5, `<path d="${CLOUD}" fill="#FFF6EE"/>`),
  },
  moor: {
    colors: "#1E1A3A #8A6A9E #F4E4F4 #7A6496 #54467A #3C325E #2A2444 #1A162C #4A4466 #8E82A0",
    heights: crags,
    tree: deadTree,
    building: bluff("#3C325E", "#7A6496") + deadTree("#1A162C"),
    wayside: noticeBoard,
    starry: true,
  },
  temple: {
    colors: "#14303A #6AB0A0 #E4FFF0 #5E9C94 #3E7478 #2A565E #1C3E46 #C89A3A #3E6A5E #93A89C",
    tree: maple,
    wayside: stoneLamp,
    starry: true,
    building: { levels: 2, width: 110, taper: 36, wall: "#C89A4A", roof: "#1E3947" },
  },
  dream: {
    colors: "#161032 #7A4FC0 #F0D8FF #5A3F96 #4A3A86 #33285E #231B44 #B070F0 #4A3F7A #8E7CC0",
    heights: crags,
    tree: crystals,
    wayside: crystals("#5BE8E0"),
    boulder: "",
    bare: true,
    starry: true,
    building: bluff("#33285E", "#5A3F96") + scaled(0, 0, 1.6, crystals("#F0A8FF")),
  },
  dojo: {
    colors: "#1F4460 #FBDFA6 #FFF1CC #E8DDB4 #8DB5B2 #5F929C #3F7880 #2A5A5E #C9CFA0 #D9CBA0",
    tree: pine,
    wayside: "",
    boulder: "",
    bare: true,
    starry: true,
    foreground: trainingGround,
    floor: slabs("#93A596", "#5E7470", "#6E8278", [-26, -80]),
    building: { levels: 2, width: 120, taper: 40, wall: "#A2452F", roof: "#2F6A74" },
  },
  desert: {
    colors: "#C2402C #FFC46A #FFF6D0 #FBB46C #E88A4E #CC6436 #9C3E26 #7A3420 #DC8C4C #F8CE8E",
    heights: dunes,
    isOpen: true,
    tree: deadTree,
    wayside: wayMark,
    bare: true,
    fliers: raven,
    building: bluff("#9C3E26", "#F0A060") + scaled(0, 0, 1.4, brazier),
  },
} satisfies Record<string, Mood>;

/**
 * Follows the keys above, so a new landscape extends this type by itself.
 */
export type DungeonLandscape = keyof typeof DUNGEON_LANDSCAPES;
