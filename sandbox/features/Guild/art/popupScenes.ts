/*
 * Draws the scenery of the guild's popups as SVG markup in a space 606 wide. Scene builders take
 * the height of the picture and return a nested list of pieces that is not joined yet, while the
 * builders for figures return a finished string to lay over such a scene. The order of a list is
 * the order of painting: sky first, then hills and ground, then buildings and what hangs on them,
 * so moving an entry changes what hides what. Upper parts keep fixed distances from the top, and
 * extra height mostly goes to the ground.
 */
import { bystander } from "../../../art/figures/bystander";
import { figureMarkup } from "../../../art/figures/figure";
import { pet } from "../../../art/figures/pets";
import {
  brackets,
  flat,
  groundShadow,
  lamp,
  lattice,
  platform,
  postAt,
  railing,
  roof,
  solid,
  steps,
  stoneLamp,
  stroke,
} from "../../../art/scenery/buildingParts";
import { cloudSea } from "../../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  sunbeams,
  times,
} from "../../../art/scenery/landscapePainting";
import { BOARD_FOOT_COLOR } from "../../../art/scenery/noticeBoard";
import { crane, maple, needles, pine } from "../../../art/scenery/props";
import { brush, inscription, signboard } from "../../../art/scenery/signboard";
import { COLOR, disc, flipped, mirrored, place, scaled } from "../../../art/svg";
import { hall } from "./buildings";

/**
 * Changing this alone is not enough: many paths spell out numbers that only fit a width of 606.
 * The table in `signWriter`, for example, runs from 34 to 572, which add up to 606, and the inner
 * posts of `signWorkshop` stand at 157 and 449 for the same reason.
 */
const WIDTH = 606;
const MIDDLE = WIDTH / 2;

/**
 * `height` is the y of the lower edge, not the depth of the paving. Joints across lie 44 apart
 * from `top + 14` on: from 288 to 600 there are 8, at 302 to 610, and the last falls below the
 * edge, which does no harm. The seven joints in depth are 70 apart at the top and 150 at the
 * bottom, so they fan out from the upright middle one, and the outermost run from x 93 and 513 to
 * -147 and 753, off both sides.
 */
const paving = (top: number, height: number, light: string, dark: string) => [
  gradientShape(`M0 ${top}H${WIDTH}V${height}H0Z`, { 0: light, 100: dark }),
  stroke(
    times(Math.ceil((height - top) / 44), (i) => `M0 ${top + 14 + i * 44}H${WIDTH}`).join("") +
      times(7, (i) => `M${MIDDLE + (i - 3) * 70} ${top}L${MIDDLE + (i - 3) * 150} ${height}`).join(""),
    COLOR.ink,
    2,
    0.16,
  ),
];

/** A gate on a mountain at sunrise, still without a name. */
export const newGate = (height: number) => [
  gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#7FA8C0", 30: "#F8C8A0", 60: "#FFE9B8" }),
  sunbeams(MIDDLE, 330, 460, 14, "#FFF6D0"),
  disc(MIDDLE, 318, 104, 'fill="#FFFBE8"'),
  mountainRange(
    "60 210 190, 210 150 90, 400 160 110, 560 220 210",
    430,
    { color: "#A98A9C", haze: "#FFE0B0" },
    17,
  ),
  scatter("176 262 0.7, 436 236 0.6, 470 276 0.5", crane),
  gradientShape(`M0 410Q${MIDDLE} 396 ${WIDTH} 410V${height}H0Z`, { 0: "#A9B87A", 100: "#6E8A5A" }),
  scatter("20 424 0.9, 588 426 1", pine("#3E7258")),
  place(MIDDLE, 440, steps(126, 14, 15, 9)),
  [-216, 216].map((x) => postAt(MIDDLE + x, 446, 260, 34)),
  place(MIDDLE, 176, solid("M-256 0H256V26H-256Z", "#C2432E", "#8A2E22")),
  place(MIDDLE, 0, brackets(244, 84, 22)),
  place(MIDDLE, 84, roof({ eaves: 318, ridge: 220, height: 62, lift: 30, color: "#2E6A7C", tiles: 14 })),
  inscription(MIDDLE, 506, 270),
  stroke(`M${MIDDLE - 60} 200V228M${MIDDLE + 60} 200V228`, COLOR.ink, 7),
  stroke(`M${MIDDLE - 60} 200V228M${MIDDLE + 60} 200V228`, "#E0B45E", 3),
  place(MIDDLE, 112, signboard(372, 92)),
  [-150, 150].map((x) => place(MIDDLE + x, 204, lamp(1.1))),
];

/** The guild's old sign on a table inside the hall. */
export const signWorkshop = (height: number) => [
  solid(`M0 0H${WIDTH}V${height}H0Z`, "#8A3A28", "#6A2C24", 0),
  times(4, (i) => lattice(20 + i * 146, 44, 128, 206, 4, 5)),
  glow(MIDDLE, 170, 330, 200, "#FFF0C0/70"),
  [0, 157, 449, WIDTH].map((x) => postAt(x, 322, 322, 24)),
  place(MIDDLE, 0, brackets(MIDDLE, 0, 24)),
  gradientShape(`M0 318H${WIDTH}V${height}H0Z`, { 0: "#96593A", 100: "#4A2620" }),
  stroke(`M0 372H${WIDTH}M0 436H${WIDTH}`, "#4A2620", 2.4, 0.6),
];

/**
 * The elder comes first, so that the table hides part of him, and the sign last, so that it lies
 * in front of both. The legs precede the table top, which covers their ends between 352 and 356.
 * Nothing here depends on the height, because the floor of `signWorkshop` starts at a fixed 318
 * too; the scene must be higher than 452 to show the feet of the table.
 */
export const signWriter = () =>
  [
    bystander({ style: "elder", robe: "#2E7A78", sash: "#C9A04A", rarity: 4 }, 150, 318, 1.1, true),
    solid("M60 352H96L84 452H62ZM546 352H510L522 452H544Z", "#8A5230", "#5A2F22"),
    solid("M34 328H572L584 356H22Z", "#D89A5A", "#A8683C"),
    place(MIDDLE, 250, signboard(440, 92)),
  ].join("");

/** At night, with the great hall behind the cauldron. */
export const offeringYard = (height: number) => [
  gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#14243E", 55: "#4E7488" }),
  stars(WIDTH, 190, 50),
  disc(MIDDLE, 130, 118, 'fill="#FFF3CE"'),
  mountainRange("40 220 190, 570 220 210", 300, { color: "#3E6478", haze: "#7FA3A6" }, 31),
  paving(288, height, "#8C9E94", "#4A5E62"),
  scaled(MIDDLE, 312, 0.66, hall("")),
  scatter("22 322 0.8, 586 326 0.8", maple("#B8502E")),
  glow(MIDDLE, 400, 280, 130, "#FFC878/80"),
  mirrored(WIDTH, place(66, 432, scaled(0, 0, 1.3, stoneLamp()))),
  place(MIDDLE, 562, platform(210, 130, 26)),
];

/** A roofed notice board, of which only the part below the guild's name gets higher with the notice. */
export const noticeWall = (height: number) => [
  gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#6FB0B4", 40: "#E8F0CC" }),
  mountainRange("40 220 200, 300 200 140, 560 220 220", 300, { color: "#8CBAAE", haze: "#E8F0CC" }, 51),
  gradientShape(`M0 236Q30 252 60 290H546Q580 232 ${WIDTH} 226V${height}H0Z`, {
    0: "#B5D2A2",
    30: "#9CBF84",
  }),
  scatter("4 300 0.42, 600 292 0.46", pine("#5F9C74")),
  gradientShape(`M0 316Q20 296 60 290H546Q590 300 ${WIDTH} 330V${height}H0Z`, {
    0: "#A6C67C",
    30: "#8DB565",
    100: "#6E9A58",
  }),
  gradientShape(`M90 ${height - 140}H516L${WIDTH} ${height}H0Z`, { 0: "#F1D9A4", 100: "#D8B47A" }),
  [34, 572].map((x) => postAt(x, height - 116, height - 190, 26, "#8A5230")),
  solid(`M44 110H562V${height - 148}H44Z`, "#A8683C", "#7A4630"),
  stroke(
    `M130 112V${height - 150}M217 112V${height - 150}M303 112V${height - 150}M390 112V${height - 150}M476 112V${height - 150}`,
    "#5A2F22",
    2.4,
    0.55,
  ),
  place(MIDDLE, 0, brackets(270, 88, 20, "#3F7A5E")),
  place(MIDDLE, 88, roof({ eaves: 322, ridge: 230, height: 62, lift: 26, color: "#3D7F5F", tiles: 14 })),
  place(392, 176, signboard(320, 84)),
];

/** The way from the gate, on which visitors wait. It can get longer. */
export const visitorsWay = (height: number) => [
  gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#33486A", 22: "#B98A94", 34: "#FFC08A" }),
  mountainRange("50 190 170, 556 200 190", 232, { color: "#6E6A8A", haze: "#F7C9A0" }, 9),
  solid(`M-4 122H${WIDTH + 4}V244H-4Z`, "#F0DDB8", "#C9A888"),
  solid(`M-4 112H${WIDTH + 4}V130H-4Z`, "#35606A", "#1F4654", 2.6),
  gradientShape(`M0 240H${WIDTH}V${height}H0Z`, { 0: "#C9A27A", 100: BOARD_FOOT_COLOR }),
  gradientShape(`M210 240H396L${WIDTH - 20} 330V${height}H20V330Z`, { 0: "#F1D9B0/60", 100: "#F1D9B0/0" }),
  place(
    MIDDLE,
    242,
    solid("M-96 0V-140H96V0Z", "#FFF3C0", "#F8B24E"),
    glow(0, -62, 120, 84, "#FFFBE0/80"),
    solid("M-96 0V-140H-52L-64 -8ZM96 0V-140H52L64 -8Z", "#B8463A", "#7A2622"),
    ...[-106, 106].map((x) => postAt(x, 0, 148, 22)),
    brackets(122, -166, 16),
    place(0, -166, roof({ eaves: 168, ridge: 90, height: 40, lift: 22, color: "#2F6A74", tiles: 9 })),
    ...[-146, 146].map((x) => place(x, -146, lamp(0.95))),
  ),
];

/** They come out while nobody is waiting. */
export const rabbits = () => {
  // One drawing serves both animals: the second is smaller and flipped, so the two don't look
  // alike. Their shadows stand first in each `place`, which puts them under the rabbit, and have
  // to be resized by hand along with the scale.
  const rabbit = figureMarkup(pet("rabbit"));
  return (
    place(96, 176, groundShadow(52, 9), scaled(0, 0, 0.9, rabbit)) +
    place(216, 188, groundShadow(40, 8), flipped(scaled(0, 0, 0.66, rabbit)))
  );
};

/** The carpet on which a member stands before the officers. */
export const audience = (height: number) => [
  solid(`M0 0H${WIDTH}V${height}H0Z`, "#3E2A3E", "#2A1A2C", 0),
  times(3, (i) => lattice(44 + i * 184, 50, 150, 230, 5, 6)),
  glow(MIDDLE, 190, 200, 220, "#FFF6D0/85"),
  [18, 211, 395, 588].map((x) => postAt(x, 344, 344, 26, "#7A3A5E")),
  place(MIDDLE, 0, brackets(MIDDLE, 0, 26, "#7A52B0")),
  gradientShape(`M0 338H${WIDTH}V${height}H0Z`, { 0: "#6A4258", 100: "#33202E" }),
  solid(`M214 338H392L470 ${height + 4}H136Z`, "#C8402E", "#8A2622"),
  stroke(`M224 338L150 ${height}M382 338L456 ${height}`, "#FFD98A", 3),
  place(MIDDLE, 344, groundShadow(70, 10, 0.4)),
];

/** Above the clouds. Five banners hang side by side from its beam; the cords of the chosen one are let down. */
export const bannerTerrace = (height: number) => {
  // Two cords per banner, 35 to either side of its middle. The middles are 112 apart around 303,
  // that is 79, 191, 303, 415 and 527, so the first pair hangs at 44 and 114. The path is kept in
  // a constant because it is painted twice.
  const cords = times(5, (i) => [-35, 35].map((x) => `M${MIDDLE + 112 * (i - 2) + x} 70V130`).join("")).join(
    "",
  );
  // The cords are stroked in ink at 5 and again in gold at 2.2, which leaves a dark rim of 1.4 on
  // either side; swapped, the ink would hide the gold. The beam comes last, since it spans 56 to
  // 76 and has to cover the upper ends of the cords, which start at 70, and cross the posts. Only
  // the sky's gradient and the terrace floor stretch with `height`.
  return [
    gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#2F7FC0", 45: "#A8DCF0", 70: "#F4FAF4" }),
    glow(470, 120, 200, 160, "#FFFFFF/80"),
    mountainRange("90 200 250, 300 150 150, 520 220 280", 400, { color: "#6FA0BC", haze: "#E4F4F8" }, 13),
    cloudSea(WIDTH, 290, 420, "#FFFFFF"),
    gradientShape(`M0 396H${WIDTH}V${height}H0Z`, { 0: "#E8D8B4", 100: "#A88A68" }),
    railing(0, WIDTH, 398, 34),
    stroke(`M0 450H${WIDTH}M0 500H${WIDTH}`, COLOR.ink, 2, 0.16),
    stroke(cords, COLOR.ink, 5),
    stroke(cords, "#E0B45E", 2.2),
    mirrored(WIDTH, postAt(6, 420, 390, 26)),
    solid(`M-4 56H${WIDTH + 4}V76H-4Z`, "#C2432E", "#8A2E22"),
  ];
};

/**
 * Both are placed from the lower edge, so they stay in the foreground however high the scene gets:
 * at a height of 640 they are at 618 and 620. They belong on top of `bannerTerrace`, whose floor
 * starts at 396.
 */
export const bannerBearers = (height: number) =>
  [
    bystander({ style: "ponytail", robe: "#3A6EA8", sash: "#E0B04A" }, 86, height - 22, 0.62, true),
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 522, height - 20, 0.62),
  ].join("");

/**
 * `y` is the top of the thin rod, which is 14 high. The thicker roll painted over it reaches 4
 * further up and down but ends 16 earlier at both sides, so that the rod's ends stick out like
 * knobs. `pineScroll` puts the lower one at `height - 184`, whose thin rod thus ends at `height -
 * 170`, just where the cloth does.
 */
const scrollRod = (y: number) =>
  solid(`M20 ${y}H586V${y + 14}H20Z`, "#E0B45E", "#84501F") +
  solid(`M36 ${y - 4}H570V${y + 18}H36Z`, "#A8553A", "#6A2C24");

/**
 * Climbs from beyond the left edge and turns into a bough across the top. `pineScroll` strokes it
 * in ink at 30 and then in brown at 24, for an outline of 3 on either side. The cords of the
 * scroll start at y 70, on this bough, at x 130 and 476: whoever bends the curve there has to move
 * them too.
 */
const pineTrunk = "M-8 620Q40 300 8 170Q-8 66 90 60Q240 48 400 66Q500 78 560 50";

/** Painted on the paper, above (0, 0). */
const INK_HILLS =
  "M62 0V-40Q110 -96 150 -52Q190 -20 230 -64Q262 -90 300 -34Q350 -8 392 -70Q430 -130 470 -78Q510 -50 544 -92V0Z";

/** A scroll that hangs from a pine in the moonlight. */
export const pineScroll = (height: number) => [
  gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#16284A", 50: "#3E7088", 100: "#7FA8A0" }),
  stars(WIDTH, 300, 60),
  glow(420, 150, 280, 220, "#FFF6D0/70"),
  disc(420, 150, 106, 'fill="#FFF6D8"'),
  mountainRange("60 240 260, 560 220 200", 580, { color: "#2E566E", haze: "#6E9CA0" }, 19),
  gradientShape(`M0 560Q${MIDDLE} 540 ${WIDTH} 560V${height}H0Z`, { 0: "#7EAA7C", 100: "#2E5450" }),
  stroke(pineTrunk, COLOR.ink, 30),
  stroke(pineTrunk, "#7A4E3E", 24),
  scatter("70 60 1, 246 40 0.9, 410 62 0.8, 560 50 0.9, 16 160 0.6", needles("#2F6A5A")),
  scatter("62 48 0.8, 238 30 0.7, 404 52 0.6, 556 40 0.7, 10 150 0.45", needles("#4A8E72")),
  stroke("M130 70V164M476 70V164", COLOR.ink, 7),
  stroke("M130 70V164M476 70V164", "#E0B45E", 3.4),
  solid(`M46 160H560V${height - 170}H46Z`, "#4A8E92", "#2A566E"),
  solid(`M60 196H546V${height - 196}H60Z`, "#FFF9E8", "#F0DFBC", 2.4),
  place(0, height - 198, flat(INK_HILLS, "#B8A47A", 0.28)),
  scrollRod(160),
  scrollRod(height - 184),
];

/**
 * The brush is painted after the elder and lies 56 to his right and 72 above his own position, so
 * the two have to be moved together. As with the bearers, positions count from the lower edge and
 * follow the scene's height.
 */
export const noticeWriters = (height: number) =>
  [
    bystander({ style: "elder", robe: "#2E7A78", sash: "#C9A04A", rarity: 4 }, 90, height - 24, 0.72, true),
    place(146, height - 96, brush),
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, 524, height - 22, 0.62),
  ].join("");
