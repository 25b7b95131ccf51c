/*
 * Paints the desert scenery of the run as SVG. Strings in drawing notation and small functions
 * build single figures, and larger functions combine them into lists or strings of SVG parts.
 * Parts are painted in list order, so a later one covers an earlier one, and every scene goes from
 * the sky forward to the nearest object. The sky, ground and gate use a design 720 units wide and
 * share HORIZON, which joins them. The podium reuses that scene scaled to 606 units.
 */
import { panorama } from "../../art/backgrounds";
import { draw } from "../../art/figures/figureNotation";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { inscription } from "../../art/scenery/signboard";
import { box, COLOR, disc, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";

const HORIZON = 470;
const SAND = "#F0B264";

/**
 * Each line is a chain of eight arcs of 90 units, 720 in all; `t` mirrors the previous control
 * point, so the arcs bend up and down in turn. Every further line starts 40 units to the right and
 * 14 lower: with `top` 372 they lie at 372 to 428, just above the horizon.
 */
const heatWaves = (top: number) =>
  line(
    times(5, (i) => `M${-20 + i * 40} ${top + i * 14}q45 -9 90 0t90 0t90 0t90 0t90 0t90 0t90 0t90 0`).join(
      "",
    ),
    "#FFF3D044",
    4,
  );

/**
 * The rod's foot is at 0 0, so the positions given to `scatter` are points on the ground.
 */
const pennon = draw(`rod wood 5 M0 0L0 -150
  shape #D5452D M2 -150L70 -138L52 -120L70 -98L2 -104Z
  line #FFE19A 4 M12 -138L44 -132M12 -122L40 -117`);

/**
 * Centred on x = 0 with its feet at y = 0, so it can be scaled without leaving the ground.
 */
const gate = draw(`
  rod #A2452F 16 M-176 0L-176 -210M176 0L176 -210
  shape #7A2A20 M-214 -236L214 -236L198 -198L-198 -198Z
  shape #C8963E M-232 -250L232 -250L218 -232L-218 -232Z
  line #FFE19A 5 M-190 -216L190 -216`);

/**
 * The gradient starts at -400 because the tall banner shows 400 units above the design, and it
 * runs on to 520, below the horizon, so no gap can appear where the ground begins. The second
 * mountain range is nearer and covers the feet of the first.
 */
const sky = () => [
  gradientShape("M0 -400H720V520H0Z", {
    0: "#6E2436",
    34: "#B83A32",
    62: "#F0803E",
    84: "#FFC46A",
    100: "#FFE3A0",
  }),
  glow(360, 250, 330, 300, "#FFE9A8/90"),
  disc(360, 250, 104, paint("#FFF8DC", "none", 0)),
  mountainRange(
    "60 300 150, 660 320 170, 210 200 96, 520 190 90",
    HORIZON,
    { color: "#C8663E", haze: "#FFC078" },
    31,
  ),
  mountainRange("-30 260 110, 756 270 120", HORIZON + 6, { color: "#94402E", haze: "#E08A54" }, 47),
  heatWaves(372),
];

/**
 * Reaches down to 1340, a little more than the 1320 that the tall banner shows. Six lines bound
 * five lanes: they are 24 units apart at the horizon and 200 at the bottom, so the third runs from
 * x = 348 to x = 260.
 */
const ground = () => [
  gradientShape(`M0 ${HORIZON}H720V1340H0Z`, { 0: "#FFD890", 24: SAND, 62: "#D98A48", 100: "#A85A34" }),
  // The lanes narrow towards the gate.
  gradientShape(`M300 ${HORIZON}H420L860 1340H-140Z`, { 0: "#FFE6AC", 30: "#F6C47C", 100: "#C87A42" }),
  line(
    [-140, 60, 260, 460, 660, 860].map((x, i) => `M${300 + i * 24} ${HORIZON}L${x} 1340`).join(""),
    "#FFF6DC99",
    5,
  ),
  scatter("52 560 0.9, 668 560 0.9", pennon),
  scatter("118 500 0.5, 604 500 0.5", pennon),
];

/**
 * At scale 0.92 the gate's posts stand at about x = 198 and x = 522, so the lanes, 300 to 420 wide
 * at the horizon, pass between them.
 */
const finish = () => [...sky(), ...ground(), scaled(360, HORIZON + 4, 0.92, gate)];

export const desertTrack = () => [
  ...finish(),
  // The first three players stand on these rocks.
  rock(122, 600, 224),
  rock(598, 616, 224),
  rock(360, 568, 236),
];

/**
 * `x` and `y` are the centre of the top face, where a figure stands, not a corner. The shadow
 * reaches 60 units below `y` and 12 beyond each side, so a picture needs that much room.
 */
export function rock(x: number, y: number, width: number) {
  const half = width / 2;
  // The shadow comes first and the top face last, to cover the upper edge of the body. The body
  // narrows by 12 on each side: at width 224 it goes from 112 to 100 on either side of the centre.
  return place(
    x,
    y,
    `<ellipse cx="0" cy="44" rx="${half + 12}" ry="16" fill="${COLOR.ink}" fill-opacity=".28"/>
    <path d="M${-half} 0L${half} 0L${half - 12} 42L${-half + 12} 42Z" ${paint(verticalGradient("#C8744A", "#7A3A2A"), COLOR.ink, 3)}/>
    <ellipse cx="0" cy="0" rx="${half}" ry="17" ${paint(verticalGradient("#FFD9A0", "#E0985A"), COLOR.ink, 3)}/>`,
  );
}

/** For a reward box, with a carpet for what is in it. */
export const podium = () => [
  scaled(0, -96, 606 / 720, finish().join("")),
  glow(303, 250, 250, 190, "#FFF3C0/90"),
  draw(`patch ink/25 M84 410L522 410L574 532L32 532Z
    shape #D5452D>#8E2420 M84 400L522 400L574 522L32 522Z
    line #FFE19A 4 M98 410L508 410L554 512L52 512Z`),
  rock(303, 354, 330),
  rock(303, 314, 250),
  inscription(303, 559, 520),
];

/** A caravan, as a shadow on a dune. */
const camel = draw(`line #7A3428 5 M-14 -16L-16 0M-8 -16L-7 0M10 -16L9 0M16 -16L18 0
  patch #7A3428 M-20 -14Q-18 -28 -8 -26Q-4 -38 2 -28Q8 -38 13 -26Q20 -24 20 -14ZM16 -22Q26 -16 28 -34L38 -35L37 -30L32 -29Q30 -10 18 -12Z`);

/**
 * The second patch shades the right side of the wall, and the third adds three battlements on the
 * ledge.
 */
const beaconTower = draw(`patch #B0583C M-26 0L-18 -62L18 -62L26 0ZM-24 -72L24 -72L24 -62L-24 -62Z
  patch #8A3E30/60 M6 0L6 -62L18 -62L26 0Z
  patch #B0583C M-24 -80L-14 -80L-14 -70L-24 -70ZM-5 -80L5 -80L5 -70L-5 -70ZM14 -80L24 -80L24 -70L14 -70Z`);

const desertStone = draw("shape #B8684A M-34 2L-26 -24L2 -34L28 -20L36 2Z");

/** The segment of the run, from the last distance mark on the left to the next on the right. */
export const road = (width: number, height: number) => [
  gradientShape(`M0 0H${width}V320H0Z`, { 0: "#8E2C3A", 40: "#E0653A", 75: "#FFC46A", 100: "#FFE7AE" }),
  glow(210, 230, 260, 220, "#FFF0B8"),
  disc(210, 214, 92, paint("#FFF8DC", "none", 0)),
  ...mountainRange("40 200 120, 330 190 90, 560 230 110", 300, { color: "#C8663E", haze: "#FFC078" }, 31),
  gradientShape(`M0 290Q150 236 310 278T${width} 270V380H0Z`, { 0: "#F2A65A", 100: "#D98A48" }),
  scaled(556, 272, 1, beaconTower),
  scatter("330 277 0.9, 388 282 0.9, 446 281 0.8", camel),
  gradientShape(`M0 ${height}V326Q190 300 360 322T${width} 316V${height}Z`, {
    0: "#FFD48A",
    50: "#E09A58",
    100: "#A85A34",
  }),
  gradientShape(`M0 362Q150 346 310 357T${width} 351V416Q430 430 260 418T0 420Z`, {
    0: "#FFF0C8",
    100: "#F0BC78",
  }),
  line(times(9, (i) => `M${20 + i * 50} ${i % 2 ? 404 : 386}q-10 -1 -10 6t10 6`).join(""), "#C88A4E", 4),
  scatter("34 350 0.6, 300 344 0.44", desertStone),
];

/** With room for the distance on its cloth. */
export const recordFlag = draw(`shape #B8684A M0 248L6 232L24 230L32 248Z
  rod wood 7 M14 240L14 8
  shape #D5452D M16 12Q56 2 98 12T184 10L168 42L184 74Q140 66 98 76T16 74Z
  line #FFE19A 3 M24 21Q58 12 98 21T168 19M24 66Q58 76 98 67T168 65`);

/** For the window of the run team. */
export const start = () => [scaled(0, 340 - 540 * 0.72, 0.72, panorama("desert"))];

/**
 * Only the gradient depends on `isOwn`, so both plates have the same outline and can replace each
 * other.
 */
export const plate = (width: number, height: number, isOwn: boolean) =>
  box(
    width,
    height,
    2,
    14,
    paint(
      isOwn ? verticalGradient("#D5452D", "#84201A") : verticalGradient("#6A3A2E", "#33181A"),
      COLOR.bronzeLight,
      3,
    ),
  );

/**
 * The glass bulb is an arc of radius 16 whose centre comes to about 22 74, where the disc of fluid
 * lies. The column starts at 70, inside that disc, so that no gap shows between them.
 */
export const thermometer = () =>
  `<path d="M14 14a8 8 0 0 1 16 0V60a16 16 0 1 1 -16 0Z" ${paint(verticalGradient("#FFFFFF", "#E8D8C0"), COLOR.ink, 3)}/>` +
  disc(22, 74, 11, paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar), "none", 0)) +
  line("M22 70V30", COLOR.cinnabar, 8) +
  line("M34 22H40M34 34H40M34 46H40", COLOR.ink, 2.5);

/**
 * Strong at the top and bottom edges and weak in between, so the middle stays nearly clear.
 */
export const glare = (width: number, height: number) =>
  gradientShape(`M0 0H${width}V${height}H0Z`, {
    0: "#FF5A2A/70",
    40: "#FF8A3A/18",
    70: "#FF8A3A/14",
    100: "#FF4A1E/75",
  });

/**
 * `rank` must be 1 to 5, as there is one colour for each. `horseshoe` is finished SVG, already
 * placed for a badge centred on 80 80.
 */
export function badge(rank: number, horseshoe: string) {
  const color = ["#8C969B", "#3F9A5A", "#2F7AC8", "#8A3FC6", "#E0592E"][rank - 1];
  // Higher ranks have more rays: 8 at rank 1 and 24 at rank 5.
  const rays = times(4 + 4 * rank, (i) => {
    const angle = (2 * Math.PI * i) / (4 + 4 * rank);
    // Angle 0 points up and angles grow clockwise, hence the sine for x and the negative cosine
    // for y. At rank 1 the ray with `i` = 2 points right, from 138 80 to 154 80.
    const at = (radius: number) => `${80 + radius * Math.sin(angle)} ${80 - radius * Math.cos(angle)}`;
    return `M${at(58)}L${at(74)}`;
  }).join("");
  // The wide dark rays under the narrow bright ones leave an outline of 3 units. The discs follow,
  // to cover the inner ends of the rays.
  return (
    line(rays, COLOR.ink, 12) +
    line(rays, COLOR.bronzeLight, 6) +
    disc(80, 80, 58, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 4)) +
    disc(
      80,
      80,
      48,
      paint(verticalGradient(mix(color, "#FFFFFF", 0.25), mix(color, COLOR.ink, 0.3)), COLOR.ink, 3),
    ) +
    horseshoe
  );
}
