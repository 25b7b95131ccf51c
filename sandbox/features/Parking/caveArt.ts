/*
 * Paints cave scenery as strings of SVG markup: a full-screen grotto, a pedestal of rock, a pop-up
 * background that combines the two, and a small cavern for list rows. Each picture is a list of
 * shapes joined from back to front, so an entry's position decides what it covers. Irregular
 * outlines come from seeded random numbers, which makes a picture the same each time. An
 * additional or moved call of random() changes what is drawn from the same generator afterwards.
 */
import { ellipse, flat, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, times } from "../../art/scenery/landscapePainting";
import { seededRandom } from "../../art/seededRandom";
import { COLOR, disc, paint, place, scaled, turned, verticalGradient } from "../../art/svg";

const GLINT = "#A8FFF0";

/** At the side of a cave, from top to bottom. `reach` returns how far it extends into the picture. */
function flank(seed: number, reach: (share: number) => number, isRight = false, height = 1100) {
  const random = seededRandom(seed);
  const points = times(26, (i) => {
    const share = i / 25;
    const x = reach(share) + (random() - 0.5) * 34;
    return `${(isRight ? 720 - x : x).toFixed(0)} ${(share * height).toFixed(0)}`;
  });
  const edge = isRight ? 740 : -20;
  return `M${edge} -420L${edge} 0L${points.join("L")}L${edge} ${height}Z`;
}

/** They grow upwards from (0, 0). */
function crystals(light: string, dark: string) {
  const one = ([x, half, height, turn]: number[]) => {
    const [left, tip] = [-half, -height];
    const body = `M${left} 0L${left} ${tip + 12}L0 ${tip}L${half} ${tip + 12}L${half} 0Z`;
    const lit = `M${left} 0L${left} ${tip + 12}L0 ${tip}L${left * 0.1} 0Z`;
    const shine = `M${left * 0.72} 0V${tip + 18}L${left * 0.45} ${tip + 14}V0Z`;
    return turned(x, 4, turn, flat(body, dark) + flat(lit, light) + flat(shine, "#FFFFFF", 0.7));
  };
  // Position, half the width, height and turn. Later rows stand in front, so the small last one
  // overlaps the tallest.
  const cluster = [
    [-30, 10, 40, -26],
    [30, 10, 46, 22],
    [0, 14, 74, -4],
    [14, 9, 52, 10],
  ];
  return glow(0, -26, 78, 70, `${light}/75`) + cluster.map(one).join("");
}
/**
 * Both clusters are built once and reused at different sizes.
 */
const CYAN = crystals(GLINT, "#3FB0B8");
const VIOLET = crystals("#F0D0FF", "#9A6AD0");

/**
 * A beam from a to b at the top, y = 90, down to c and d at `foot`. It fades in, is strongest at
 * 14% and fades out again: a strength of 62 falls to 28 at 60%.
 */
const shaft = (a: number, b: number, c: number, d: number, foot: number, strength: number) =>
  gradientShape(`M${a} 90H${b}L${d} ${foot}H${c}Z`, {
    0: "#FFFBE0/0",
    14: `#FFFBE0/${strength}`,
    60: `#E8FFF0/${Math.round(strength * 0.45)}`,
    100: "#E8FFF0/0",
  });

/** From the furthest to the nearest. */
const WALLS: [seed: number, wide: number, bulge: number, turns: number, rise: number, color: string][] = [
  [3, 190, 60, 3.4, 10, "#4F9AA2"],
  [5, 138, 84, 3.3, 30, "#337688"],
  [7, 84, 70, 3.1, 24, "#24566E"],
];

/**
 * Each outline starts at y = -420, far above the picture, and its lower edge is jagged. They are
 * painted in this order, and each ends higher up than the one before, so the roof gets darker
 * towards the top. `highest` lies completely above y = 0.
 */
const TEETH = {
  far: "M-10 -420H730V120L700 170L676 118L640 206L612 112L580 150L552 96L512 176L484 92L440 128L410 78L360 104L316 76L280 132L246 88L214 190L180 104L146 146L116 108L84 214L52 116L22 168L-10 120Z",
  near: "M-10 -420H730V84L690 122L664 78L620 140L590 74L540 108L500 60L440 88L380 54L320 84L262 58L216 124L184 70L130 112L96 72L60 146L26 78L-10 100Z",
  // For tall screens.
  higher:
    "M-10 -420H730V-30L700 14L668 -44L618 2L580 -52L528 -14L486 -62L424 -22L372 -70L318 -26L262 -60L212 -6L170 -50L122 8L80 -40L38 4L-10 -24Z",
  highest:
    "M-10 -420H730V-120L682 -88L640 -138L572 -96L520 -146L452 -112L392 -152L330 -116L284 -148L214 -94L160 -140L98 -90L52 -134L-10 -104Z",
};

/**
 * The walls reach furthest in at the top and curve back around the middle. The first one starts at
 * 190 and is about 135 wide at a share of 0.46, where the sine is 1. The right side's seed is one
 * higher than the left's, so the sides aren't mirror images.
 */
export function grotto() {
  const random = seededRandom(9);
  return [
    gradientShape("M0 0H720V1320H0Z", {
      0: "#BFEBDC",
      22: "#6FC0BE",
      48: "#3A8096",
      78: "#24506E",
      100: "#1A3450",
    }),
    // Landscape seen through the cave's opening.
    glow(360, 190, 330, 270, "#FFFBE0"),
    disc(360, 170, 70, 'fill="#FFFEF2"'),
    mountainRange(
      "210 140 170, 500 160 190, 330 110 90",
      400,
      { color: "#8FC8C0", haze: "#66B4B8" },
      44,
    ).join(""),
    glow(360, 396, 330, 120, "#D8FFF0/90"),
    ...WALLS.flatMap(([seed, wide, bulge, turns, rise, color]) =>
      [false, true].map((isRight) =>
        flat(
          flank(
            seed + Number(isRight),
            (share) => wide - bulge * Math.sin(share * turns) + share * rise,
            isRight,
          ),
          color,
        ),
      ),
    ),
    flat(TEETH.far, "#337688"),
    flat(TEETH.near, "#1F4A62"),
    flat(TEETH.higher, "#1A4058"),
    flat(TEETH.highest, "#15364C"),
    gradientShape("M338 330Q344 640 326 1010H396Q380 640 386 330Z", {
      0: "#FFFFFF/0",
      14: "#FFFFFF/95",
      50: "#C8FFF0/75",
      100: "#8FF0E0/55",
    }),
    stroke("M350 420Q354 640 344 990M366 400Q366 640 366 1000M378 430Q376 640 384 980", "#FFFFFF", 3, 0.7),
    shaft(300, 360, 40, 250, 800, 62),
    shaft(360, 430, 470, 690, 900, 62),
    shaft(330, 400, 240, 480, 1000, 40),
    gradientShape("M-10 930Q360 890 730 930V1330H-10Z", { 0: GLINT, 30: "#4FC0C4", 100: "#1F6080" }),
    glow(360, 960, 300, 80, "#F0FFF4/95"),
    stroke("M60 972h90M240 990h240M520 966h110M120 1010h70M560 1006h90M300 960h120", "#FFFFFF", 4, 0.65),
    scaled(70, 344, 0.9, CYAN),
    scaled(664, 420, 0.9, VIOLET),
    scaled(26, 640, 1.1, VIOLET),
    scaled(700, 730, 1.2, CYAN),
    scaled(20, 960, 1.1, CYAN),
    scaled(700, 972, 0.9, VIOLET),
    scaled(318, 936, 0.5, CYAN),
    ...times(46, () => {
      // Three random numbers for each speck of light: x across the whole width, y from 180 to 980
      // and a radius from 1.4 to 4. The glow around it is six times as large.
      const [x, y, radius] = [random() * 720, 180 + random() * 800, 1.4 + random() * 2.6];
      return glow(x, y, radius * 6, radius * 6, "#D8FFE8/80") + disc(x, y, radius, 'fill="#FFFFFF"');
    }),
  ].join("");
}

/** The middle of its top is at (0, 0). */
export function pedestalRock(light = GLINT, seed = 1) {
  const random = seededRandom(seed);
  // From y = 18 down to 138, narrowing by 15 at each step and by 20 more at the last, where x is
  // between 26 and 40. The left side is reversed below because the outline goes down on the right
  // and back up on the left.
  const side = (sign: number) =>
    times(
      7,
      (i) => `${(sign * (136 - i * 15 + random() * 14 - (i === 6 ? 20 : 0))).toFixed(0)} ${18 + i * 20}`,
    );
  return [
    glow(0, 30, 210, 90, `${light}/70`),
    solid(`M-140 0L140 0L${side(1).join("L")}L${side(-1).toReversed().join("L")}Z`, "#8FB0AE", "#2E566C", 4),
    flat("M40 14L128 14L96 96L60 130L20 138Z", "#1F4058", 0.32),
    stroke("M-90 34L-70 70L-78 100M-20 40L-10 84M50 36L40 76L52 108M96 32L84 60", "#1F4058", 4, 0.5),
    ellipse(0, 0, 142, 36, paint(verticalGradient("#E4F4D8", "#9CC8A8"), COLOR.ink, 4)),
    ellipse(0, -2, 112, 25, paint("none", light, 5)),
    ellipse(0, -2, 112, 25, 'fill="#FFFFFF" fill-opacity=".35"'),
    stroke("M-128 10q4 16 -2 24M-104 20q6 16 2 28M110 18q6 16 0 26M128 8q4 12 0 20", "#7FBF7A", 6),
  ].join("");
}

/** For pop-ups. */
export const nook = (width: number, height: number) =>
  [
    place((width - 720) / 2, -150, grotto()),
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#24566E/0", 100: "#1A3450/60" }),
    scaled(width / 2, height - 54, 1.3, pedestalRock(GLINT, 6)),
  ].join("");

/** For the rows of lists. */
export function cavern(width: number, height: number) {
  // The pillars draw from this generator first, then the roofs, the walls and the specks of light.
  // Another order would change all of them.
  const random = seededRandom(17);
  const roof = (depth: number, step: number) => {
    const teeth = times(Math.ceil(width / step) + 1, (i) => {
      // 0 in the middle and 1.4 times the depth at the walls. With a depth of 30, a long tooth
      // reaches 24 to 39 in the middle, but 66 to 81 at the left edge.
      const nearWall = Math.abs((2 * i * step) / width - 1) ** 3 * depth * 1.4;
      return `${i * step} ${(depth * (i % 2 ? 0.3 : 0.8 + 0.5 * random()) + nearWall).toFixed(0)}`;
    });
    return `M0 0L${teeth.join("L")}L${width} 0Z`;
  };
  const wall = (reach: number, isRight: boolean) => {
    const edge = isRight ? width : 0;
    // Widest at the top and the bottom: a reach of 15 gives 18 to 22.5 there, and 7.5 to 12
    // halfway down.
    const points = times(7, (i) => {
      const x = reach * (0.5 + 0.7 * Math.abs(i / 3 - 1) + 0.3 * random());
      return `${(isRight ? width - x : x).toFixed(0)} ${((i * height) / 6).toFixed(0)}`;
    });
    return `M${edge} 0L${points.join("L")}L${edge} ${height}Z`;
  };
  // One in each seventh of the width, up to 10 off its middle. They are thin at half height and
  // broad at the foot, as if grown together from roof and floor.
  const pillars = times(7, (i) => {
    const [x, half] = [((i + 0.5) * width) / 7 + 20 * (random() - 0.5), 12 + 14 * random()];
    return `M${x - half} 0L${x - half * 0.5} ${height * 0.5}L${x - half * 1.4} ${height}H${x + half * 1.4}L${x + half * 0.4} ${height * 0.45}L${x + half} 0Z`;
  });
  return [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#2F7488", 50: "#57AEB2", 100: "#2A6A84" }),
    flat(pillars.join(""), "#337F90", 0.55),
    glow(width / 2, height * 0.62, width * 0.46, height * 0.46, "#D8FFF0/60"),
    gradientShape(`M0 ${height - 40}Q${width / 2} ${height - 54} ${width} ${height - 40}V${height}H0Z`, {
      0: `${GLINT}/85`,
      40: "#4FC0C4",
      100: "#1F6080",
    }),
    stroke(
      `M${width * 0.12} ${height - 14}h50M${width * 0.44} ${height - 10}h70M${width * 0.8} ${height - 16}h40`,
      "#FFFFFF",
      3,
      0.5,
    ),
    flat(roof(30, 34), "#2A6478") + flat(roof(19, 23), "#1F4A62"),
    ...[false, true].map((isRight) => flat(wall(15, isRight), "#1F4A62")),
    scaled(12, height - 2, 0.4, VIOLET) + scaled(width - 12, height - 2, 0.44, CYAN),
    ...times(12, () =>
      disc(random() * width, height * (0.2 + 0.6 * random()), 1 + random(), 'fill="#E8FFF4" opacity=".8"'),
    ),
  ].join("");
}
