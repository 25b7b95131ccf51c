/*
 * Paints the landscapes behind the boss feature as SVG markup, in four moods whose colours and
 * tree kind come from one table. The valley map, the fight background and the popup vista all
 * start with the same sky and mountains, fitted to their own horizon, then lay ground, grass and
 * objects over it. Roads, the stream and the bridge share one spline outline function. Since later
 * markup covers earlier markup, the order of the entries in each returned list is the depth order.
 * Grass comes from fixed seeds and everything else from fixed coordinates.
 */
import { pictureWithScale, type SvgPicture } from "../../../art/SvgPicture";
import { CLOUD } from "../../../art/scenery/battleMap";
import { ellipse, flat, groundShadow, solid, stroke } from "../../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../../art/scenery/landscapePainting";
import { bamboo, crane, maple, pine, stone } from "../../../art/scenery/props";
import { seededRandom } from "../../../art/seededRandom";
import { COLOR, disc, mix, place, scaled, verticalGradient } from "../../../art/svg";
import { CLEARINGS, type Mood, ROAD, VALLEY_MAP } from "../valleys";

/** `sky`, `ground` and `water` are gradients from top to bottom. */
interface Palette {
  /**
   * The first colour also fills the strip that withExtraSky adds on top, so both meet in the same
   * colour.
   */
  sky: string[];
  light: string;
  haze: string;
  far: string;
  near: string;
  /**
   * Needs five colours: valleyMap derives its fold colour from the fifth, field mixes the third
   * and fourth, and vista uses the first four.
   */
  ground: string[];
  grass: string;
  bare: string;
  water: string[];
  /**
   * Pictures cycle through these by index, but vista reads the first two directly, so a mood needs
   * at least two.
   */
  trees: string[];
  /**
   * valleyMap and field compare this with the bamboo function itself to draw bamboo smaller.
   * Wrapping bamboo in an arrow function, as snow does with pine, would lose that reduction.
   */
  plant(color: string): string;
}

const PALETTES: Record<Mood, Palette> = {
  dusk: {
    sky: ["#3E3560", "#7A4C74", "#D9796A", "#FFC27E", "#FFD79A"],
    light: "#FFF4CC",
    haze: "#FFC79A",
    far: "#A06E90",
    near: "#6E4A74",
    ground: ["#F4BE84", "#DBA468", "#B08C54", "#77744E", "#475248"],
    grass: "#4E5E3A",
    bare: "#F3CD94",
    water: ["#FFD9A0", "#E8927A", "#6E5A92"],
    trees: ["#B8402E", "#D0622E", "#9A3A4A", "#C98236"],
    plant: maple,
  },
  night: {
    sky: ["#101C34", "#1C3450", "#3A6474", "#7FA3A6", "#A8C0B4"],
    light: "#F4F6E4",
    haze: "#8FB0AC",
    far: "#4A7484",
    near: "#2F5668",
    ground: ["#7FA39A", "#5E8A80", "#48726E", "#33585E", "#24404C"],
    grass: "#1F4C50",
    bare: "#B4C0A8",
    water: ["#D8ECE4", "#7FB4BE", "#34607E"],
    trees: ["#2A6258", "#357062", "#2A5A66"],
    plant: pine,
  },
  snow: {
    sky: ["#6F98B8", "#9CBCD0", "#D0DEE6", "#F4F1EA", "#FFF6E4"],
    light: "#FFFFFF",
    haze: "#F4F4F0",
    far: "#A8C2D2",
    near: "#7C9CB4",
    ground: ["#FFFFFF", "#EEF4F6", "#DCE8EE", "#C4D6E2", "#A4BCCE"],
    grass: "#8AA9BA",
    bare: "#D8CDBC",
    water: ["#E4F4F8", "#A8D0E0", "#6E9CBC"],
    trees: ["#4E7A80", "#5A868C", "#46707A"],
    // Callers pass just a leaf colour, so the wrapper supplies pine's second argument, white.
    plant: (leaf) => pine(leaf, "#FFFFFF"),
  },
  bamboo: {
    sky: ["#4F8A6E", "#7FB088", "#B8D4A0", "#E4EFC0", "#F4F4CC"],
    light: "#FDFBE0",
    haze: "#E4EFC8",
    far: "#9CC79C",
    near: "#5F9C74",
    ground: ["#D8E4AC", "#B4CC84", "#8CB068", "#5E8A54", "#3A6448"],
    grass: "#34703C",
    bare: "#E8DCAC",
    water: ["#EAF6DC", "#9CD0B4", "#4E9088"],
    trees: ["#2C6B3C", "#3C7A44", "#2E6250"],
    plant: bamboo,
  },
};

/**
 * Turns a colour list into gradient stops keyed by percentage: five colours give 0, 25, 50, 75 and
 * 100, four give 0, 33, 67 and 100. It needs at least two colours, because one would divide zero
 * by zero and give the key NaN.
 */
const evenly = (colors: readonly string[]) =>
  Object.fromEntries(colors.map((color, i) => [Math.round((100 * i) / (colors.length - 1)), color]));

/**
 * The width is measured from the centre line to one edge, so a ribbon is twice as wide as its
 * number.
 */
type Knot = readonly [x: number, y: number, width: number];

/** Outline of a road or stream, foreshortened where it runs sideways. */
export function ribbon(knots: readonly Knot[], grow = 0) {
  // Repeats the first and last knot beyond the ends, so that the curve has four control points
  // even in its outermost sections.
  const at = (i: number) => knots[Math.max(0, Math.min(knots.length - 1, i))];
  // Catmull-Rom interpolation between knots i and i + 1. At t = 0 it gives exactly knot i, so the
  // ribbon passes through each knot, and the width is blended in the same way as the position.
  const between = (i: number, t: number): Knot => {
    const [a, b, c, d] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    const mixed = (axis: 0 | 1 | 2) =>
      0.5 *
      (2 * b[axis] +
        (c[axis] - a[axis]) * t +
        (2 * a[axis] - 5 * b[axis] + 4 * c[axis] - d[axis]) * t ** 2 +
        (3 * b[axis] - a[axis] - 3 * c[axis] + d[axis]) * t ** 3);
    return [mixed(0), mixed(1), mixed(2)];
  };
  // Ten steps per section plus the final knot: four knots give 31 points.
  const line = times((knots.length - 1) * 10 + 1, (i) => between(Math.floor(i / 10), (i % 10) / 10));
  // Shifts each point at right angles to the direction between its neighbours. With a width of 50
  // and no growth, a stretch running straight down gets edges 50 to the left and right, but one
  // running sideways only 27.5 above and below.
  const side = (sign: number) =>
    line.map(([x, y, width], i) => {
      const [a, b] = [line[Math.max(0, i - 1)], line[Math.min(line.length - 1, i + 1)]];
      const [dx, dy] = [b[0] - a[0], b[1] - a[1]];
      // The fallback of 1 avoids a division by zero where the neighbouring points coincide.
      const reach = (sign * (width + grow)) / (Math.hypot(dx, dy) || 1);
      return `${(x - reach * dy).toFixed(1)} ${(y + 0.55 * reach * dx).toFixed(1)}`;
    });
  // One edge forwards, then the other backwards, makes a closed outline. The bridge relies on this
  // order to find opposite points.
  return `M${[...side(1), ...side(-1).toReversed()].join("L")}Z`;
}

const { width: WIDTH, height: HEIGHT, horizon: HORIZON } = VALLEY_MAP;
/**
 * Starts and ends beyond the sides of the map, so that the ribbon's cut ends stay out of view.
 */
const STREAM: Knot[] = [
  [-40, 880, 50],
  [200, 925, 47],
  [420, 945, 42],
  [620, 950, 42],
  [880, 985, 48],
  [1120, 960, 52],
  [1480, 1010, 60],
];

/**
 * The sky reaches 40 below the horizon because the callers' ground has a curved upper edge that
 * dips under it by up to 14. Less overlap could leave a gap. The cranes lie between the two
 * mountain ranges, so the nearer range can cover them.
 */
function skyWithPeaks(
  palette: Palette,
  mood: Mood,
  width: number,
  horizon: number,
  sun: { x: number; y: number; r: number },
) {
  const { sky, light, haze, far, near, trees, plant } = palette;
  const scale = horizon / HORIZON;
  // Scales every number in the list, x positions included: with a horizon half as high as the
  // map's, "60 240 330" becomes "30 120 165". Clouds and cranes keep their coordinates.
  const peaks = (list: string) => list.replace(/[\d.-]+/g, (value) => `${Math.round(Number(value) * scale)}`);
  return [
    gradientShape(`M0 0H${width}V${horizon + 40}H0Z`, evenly(sky)),
    mood === "night" ? stars(width, horizon * 0.7, 90) : "",
    scatter(
      "160 120 0.7, 900 70 0.7, 520 210 0.6, 1280 170 0.6",
      gradientShape(CLOUD, { 0: `${haze}/70`, 100: `${far}/10` }),
    ),
    glow(sun.x, sun.y, sun.r * 4.4, sun.r * 3.2, `${light}/80`),
    disc(sun.x, sun.y, sun.r, `fill="${light}"`),
    mountainRange(
      peaks("60 240 330, 330 190 190, 560 200 150, 1060 200 170, 1360 230 300"),
      horizon + 20,
      { color: far, haze },
      12,
    ),
    mood === "dusk" || mood === "bamboo" ? scatter("376 250 0.5, 430 226 0.36, 330 214 0.32", crane) : "",
    mountainRange(
      peaks("-20 210 250, 190 170 120, 1240 190 130, 1440 220 260"),
      horizon + 44,
      { color: near, haze, tree: plant(trees[0]) },
      61,
    ),
  ]
    .flat()
    .join("");
}

/**
 * Returns path data for three blades per tuft, so a whole meadow is a single stroke. The exponent
 * below 1 shifts tufts towards the front: a random 0.5 lands at 0.57 of the way down. Size grows
 * with nearness, from 0.5 at `from` to 1.5 at `to`, making blades 5 to 15 high.
 */
function tufts(width: number, from: number, to: number, count: number, seed = 41) {
  const random = seededRandom(seed);
  return times(count, () => {
    const down = random() ** 0.8;
    const [x, y, k] = [random() * width, from + down * (to - from), 0.5 + down];
    const blade = (dx: number, lean: number) =>
      `M${(x + dx * k).toFixed(0)} ${y.toFixed(0)}q${-k} ${-6 * k} ${lean * k} ${-10 * k}`;
    return blade(0, -5) + blade(5, 1) + blade(9, 6);
  }).join("");
}

/**
 * An ellipse flattened to 0.36 of its half width: 290 gives a vertical radius of about 104. The
 * cracks start at places relative to that size but keep their lengths.
 */
const clearing = (x: number, y: number, half: number, { bare }: Palette) =>
  place(
    x,
    y,
    ellipse(0, 5, half + 9, half * 0.36 + 7, `fill="${mix(bare, COLOR.ink, 0.6)}" fill-opacity=".4"`),
    ellipse(0, 0, half, half * 0.36, `fill="${verticalGradient(bare, mix(bare, COLOR.ink, 0.26))}"`),
    stroke(
      `M${-half * 0.5} ${-half * 0.06}l20 10l-8 12l26 8M${half * 0.3} ${half * 0.12}l24 -8l6 -12l30 -4M${-half * 0.1} ${half * 0.2}l16 8l28 -2M${half * 0.55} ${-half * 0.08}l18 6`,
      mix(bare, COLOR.ink, 0.6),
      3,
      0.5,
    ),
  );

/**
 * Draws the bridge from the same outline as a road. The four knots give 62 points, 31 for each
 * edge.
 */
function bridge() {
  const path: Knot[] = [
    [748, 1064, 60],
    [690, 1000, 56],
    [632, 946, 52],
    [588, 896, 48],
  ];
  // Drops the leading M and closing Z, leaving plain "x y" strings. Any other command in ribbon's
  // output would break this parsing.
  const points = ribbon(path).slice(1, -1).split("L");
  const half = points.length / 2;
  // The second edge is stored backwards, so point i lies opposite point 61 - i, and each plank
  // joins such a pair.
  const planks = times(half, (i) => `M${points[i]}L${points[points.length - 1 - i]}`).join("");
  const rail = (side: string[]) => {
    const feet = side.map((point) => point.split(" ").map(Number));
    // A post stands at every fifth point, which makes seven per rail. Posts rise to 24 above the
    // edge and the beam runs at 18, so their tops stick out.
    const posts = feet.flatMap(([x, y], i) => (i % 5 ? [] : `M${x} ${y + 2}V${y - 24}`)).join("");
    const beam = `M${feet.map(([x, y]) => `${x} ${y - 18}`).join("L")}`;
    return (
      stroke(posts, COLOR.ink, 8) +
      stroke(beam, COLOR.ink, 7) +
      stroke(posts, "#C8452E", 4) +
      stroke(beam, "#E0603C", 3.4)
    );
  };
  return [
    solid(`M${points.join("L")}Z`, "#E8BC80", "#B57E48"),
    stroke(planks, "#7A4A2E", 2, 0.6),
    rail(points.slice(half).toReversed()),
    rail(points.slice(0, half)),
  ].join("");
}

/**
 * The foot is at (0, 0), so it can be scattered by its standing point. The bowl comes last to
 * cover the lower end of the flame and the top of the pole.
 */
export const torch = [
  groundShadow(12, 4),
  solid("M-4 0L-3 -52H3L4 0Z", "#8A5230", "#4A2E26", 2.4),
  glow(0, -66, 64, 64, "#FFB050/85"),
  solid("M-9 -52C-14 -64 -4 -68 -2 -84C6 -74 14 -64 9 -52Z", "#FFE08A", "#F0602E", 2.4),
  solid("M-10 -54H10L7 -46H-7Z", "#CC8F42", "#84501F", 2.2),
].join("");

/** x, y and size of each. None stands on the road, in the stream or where a boss is. */
const GROVES =
  "40 640 0.5, 150 600 0.42, 250 660 0.5, 330 590 0.38, 60 780 0.62, 690 600 0.36, 1010 590 0.4, 1110 650 0.46, 1220 600 0.42, 1390 660 0.54, 1300 760 0.6, 1410 860 0.66, 150 860 0.5, 60 1060 0.78, 120 1330 0.82, 40 1480 0.92, 240 1560 0.9, 130 1740 1, 330 1800 1, 1400 1160 0.8, 1420 1420 0.9, 1240 1560 0.92, 1390 1700 1, 1200 1830 1, 560 1900 1.06";
const STONES =
  "300 800 0.6, 980 700 0.5, 360 1400 0.9, 1000 1420 0.8, 420 1700 1, 1060 1740 1, 240 1020 0.6, 1330 1060 0.7";
const TORCHES = "640 1150 1, 470 880 0.8, 960 1480 1.1, 1040 1080 1, 320 1300 1.1";

/** The client draws all players over it, also those behind a tree. */
export function valleyMap(mood: Mood) {
  const palette = PALETTES[mood];
  const { ground, grass, bare, water, trees, plant, light } = palette;
  // The ground's last colour, darkened, for the folds that should look shaded.
  const dark = mix(ground[4], COLOR.ink, 0.3);
  const road = ROAD as readonly Knot[];
  // Keeps each tree's y beside its markup for the depth sorting below. Colours follow the position
  // in GROVES, so inserting a spot recolours the trees after it.
  const standing = GROVES.split(", ").map((spot, i) => {
    const [x, y, size] = spot.split(" ").map(Number);
    return {
      y,
      body: place(
        x,
        y,
        groundShadow(60 * size, 12 * size),
        scaled(0, 0, size * (plant === bamboo ? 0.62 : 1), plant(trees[i % trees.length])),
      ),
    };
  });
  // Stones and torches get the same form as the trees, with y read from the second number of the
  // spot, so that all three kinds can be sorted together.
  const others = [
    ...STONES.split(", ").map((spot) => [spot, stone]),
    ...TORCHES.split(", ").map((spot) => [spot, torch]),
  ].map(([spot, thing]) => ({
    y: Number(spot.split(" ")[1]),
    body: scatter(spot, thing),
  }));
  // The order matters: banks under water, the road over the stream, clearings over the road, and
  // the bridge over both road and stream. Standing things come last, sorted by y, so that a nearer
  // one covers those behind it.
  return [
    skyWithPeaks(palette, mood, WIDTH, HORIZON, { x: 820, y: 400, r: 84 }),
    gradientShape(
      `M0 ${HORIZON + 14}Q360 ${HORIZON - 10} 720 ${HORIZON}T${WIDTH} ${HORIZON + 10}V${HEIGHT}H0Z`,
      evenly(ground),
    ),
    [200, 720, 1240].map((x) => glow(x, HORIZON + 10, 420, 50, `${palette.haze}/80`)).join(""),
    // Folds in the meadow.
    flat("M0 640Q300 600 520 690T460 830Q240 880 0 830Z", dark, 0.14),
    flat("M1440 610Q1200 600 1130 660T1300 800L1440 820Z", dark, 0.14),
    flat("M0 1180Q300 1150 560 1300T640 1560Q300 1640 0 1590Z", light, 0.12),
    flat("M1440 1290Q1220 1300 1120 1440T1260 1740L1440 1770Z", dark, 0.16),
    flat("M300 1960Q420 1720 760 1760T1180 1960Z", dark, 0.14),
    stroke(tufts(WIDTH, HORIZON + 60, HEIGHT, 520), grass, 2.4, 0.42),
    glow(820, HORIZON + 70, 460, 170, `${light}/50`),
    `<path d="${ribbon(STREAM, 10)}" fill="${mix(bare, COLOR.ink, 0.6)}" fill-opacity=".7"/>`,
    gradientShape(ribbon(STREAM), evenly(water)),
    stroke(
      "M30 900h64M240 930h90M360 958h70M560 944h50M840 988h80M980 968h60M1140 962h90M1300 990h70M120 880h40M700 976h40",
      "#FFFFFF",
      3,
      0.6,
    ),
    `<path d="${ribbon(road, 7)}" fill="${mix(bare, COLOR.ink, 0.6)}" fill-opacity=".38"/>`,
    gradientShape(ribbon(road), { 0: mix(bare, "#FFFFFF", 0.3), 40: bare, 100: mix(bare, COLOR.ink, 0.3) }),
    CLEARINGS.map(({ x, y }, i) => clearing(x, -y, i === 0 ? 290 : 190, palette)).join(""),
    bridge(),
    [...standing, ...others]
      .sort((a, b) => a.y - b.y)
      .map(({ body }) => body)
      .join(""),
  ].join("");
}

/** Above a picture, for tall screens. */
const MORE_SKY = 420;

/**
 * Moves the drawing down by MORE_SKY and fills the space above it. The strip is 2 higher than
 * needed and is painted first, so the picture overlaps it without a visible seam. A 1027 high
 * field becomes 1447 high.
 */
export const withExtraSky = (
  mood: Mood,
  size: { width: number; height: number },
  draw: (mood: Mood) => string,
): SvgPicture =>
  pictureWithScale(
    size.width,
    size.height + MORE_SKY,
    () =>
      flat(`M0 0H${size.width}V${MORE_SKY + 2}H0Z`, PALETTES[mood].sky[0]) +
      (mood === "night" ? stars(size.width, MORE_SKY, 40) : "") +
      place(0, MORE_SKY, draw(mood)),
    1.25,
  );

/**
 * `ground` is the y of the horizon, which leaves 227 of the height for the ground.
 */
export const FIELD = { width: 720, height: 1027, ground: 800 };

/** The background of fights. */
export function field(mood: Mood) {
  const palette = PALETTES[mood];
  const { ground, grass, bare, trees, plant } = palette;
  const { width, height, ground: foot } = FIELD;
  const tree = (x: number, y: number, size: number, i: number) =>
    scaled(x, y, size * (plant === bamboo ? 0.7 : 1), plant(trees[i % trees.length]));
  // The trees come before the ground, whose upper edge then hides the lowest part of their trunks.
  return [
    skyWithPeaks(palette, mood, width, foot, { x: 430, y: 520, r: 200 }),
    tree(44, foot + 22, 0.86, 0),
    tree(120, foot + 14, 0.56, 1),
    tree(690, foot + 20, 0.9, 1),
    gradientShape(
      `M0 ${foot + 6}Q200 ${foot - 8} 400 ${foot}T${width} ${foot + 4}V${height}H0Z`,
      evenly([bare, mix(bare, ground[2], 0.5), mix(ground[3], bare, 0.3)]),
    ),
    stroke(tufts(width, foot + 14, height, 60, 7), grass, 2.4, 0.4),
    scatter("20 868 0.6, 706 872 0.7, 420 846 0.4", stone),
  ].join("");
}

/** `foot`: height of the ground. */
export function vista(mood: Mood, width: number, height: number, foot: number) {
  const palette = PALETTES[mood];
  const { ground, grass, trees, plant } = palette;
  // A vista 596 high with a foot of 320 has its horizon at 276. The sun, clearing and trees are
  // placed from there, so they move along when a popup has other proportions.
  const horizon = height - foot;
  return [
    skyWithPeaks(palette, mood, width, horizon, { x: width * 0.62, y: horizon * 0.62, r: width * 0.13 }),
    gradientShape(
      `M0 ${horizon + 8}Q${width / 4} ${horizon - 8} ${width / 2} ${horizon}T${width} ${horizon + 6}V${height}H0Z`,
      evenly(ground.slice(0, 4)),
    ),
    stroke(tufts(width, horizon + 20, height, 70, 9), grass, 2.4, 0.4),
    scaled(30, horizon + 34, 0.7, plant(trees[0])),
    scaled(width - 20, horizon + 30, 0.62, plant(trees[1])),
    clearing(width / 2, horizon + foot * 0.42, Math.min(width * 0.42, 290), palette),
  ].join("");
}
