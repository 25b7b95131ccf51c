/*
 * Paints the backgrounds of six windows as SVG markup. Each exported scene hands popupScene or
 * countingScene a callback that lists its pieces from back to front, and since later pieces cover
 * earlier ones, the order of the list is the depth of the picture. Sky, mountains and ground come
 * first, then figures, with boards or table items near the end. Two scenes shift everything by 5
 * px and measure in the 596 px inside the frame; the others draw straight into the full 606 px.
 * The helpers share no changing state, so scenes can be built in any order.
 */
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { flat, groundShadow, platform, solid, stroke } from "../../art/scenery/buildingParts";
import { countingScene, TABLE, woodenTable } from "../../art/scenery/countingTable";
import { BASKET, bed, scarecrow, wheel, wheelStand } from "../../art/scenery/garden";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  sunbeams,
  times,
} from "../../art/scenery/landscapePainting";
import { house, maple, pine } from "../../art/scenery/props";
import { brush, popupScene } from "../../art/scenery/signboard";
import { box, COLOR, disc, paint, place, scaled, verticalGradient } from "../../art/svg";

/** Without the 5 px on each side that the frame's edge covers. */
const WIDTH = 596;
/**
 * Equals 298, and is the centre only inside `place(5, 5, ...)`. A scene drawn without that shift
 * has to add 5, as manuringBed does to reach 303, half of 606.
 */
const MIDDLE = WIDTH / 2;

/**
 * `x` and `y` are the top left corner. The first box is inset by 1.5, half of its 3 px outline, so
 * the outline stays within the given size. The second has no fill and only adds a thin, partly
 * transparent line inside the edge, so it must come after the first.
 */
const board = (x: number, y: number, width: number, height: number, top: string, foot: string) =>
  place(
    x,
    y,
    box(width, height, 1.5, 10, paint(verticalGradient(top, foot), COLOR.ink, 3)),
    box(width, height, 6, 7, paint("none", "#FFF3D999", 1.5)),
  );
/**
 * Keeps the pale boards of three scenes in the same colours. The dark lacquer board in seedShed
 * calls `board` directly instead.
 */
const lightBoard = (x: number, y: number, width: number, height: number) =>
  board(x, y, width, height, "#FFF0CC", "#E8C890");

/**
 * Ten drawers in two columns and five rows: `i % 2` picks the column and `i / 2`, rounded down,
 * the row. Drawer 7 stands at x + 56, y + 174 and has label colour 7 % 3 = 1. As three colours run
 * over two columns, neighbouring rows differ. The cabinet goes from x - 8 to x + 116, so the calls
 * with 18 and 470 leave 10 px free at either side of the 596.
 */
const drawers = (x: number, y: number) =>
  solid(`M${x - 8} ${y - 10}H${x + 116}V${y + 300}H${x - 8}Z`, "#6E4029", "#4A281E") +
  times(10, (i) =>
    place(
      x + (i % 2) * 56,
      y + Math.floor(i / 2) * 58,
      box(52, 52, 1, 5, paint(verticalGradient("#C98A52", "#94592F"), COLOR.ink, 2.5)),
      flat("M14 9H38V25H14Z", "#FFF0CC"),
      flat("M19 15H33V19H19Z", ["#5FA85A", "#A06ADC", "#D8603A"][i % 3]),
      disc(26, 37, 5, paint(COLOR.bronzeLight, COLOR.ink, 2)),
    ),
  ).join("");

/** Dried plants, hanging from (0, 0). */
const bunch = (leaf: string) =>
  draw(`
    line #E8C890 3 M0 -20L0 6
    shape ${leaf} M-4 4C-30 20 -34 58 -22 76L-10 62L0 84L11 62L23 74C34 56 28 20 4 4Z
    line ${leaf}-26 3 M-2 14L-12 54M2 14L1 66M4 14L14 52
    shape #D5452D M-9 6L9 6L10 16L-10 16Z`);

/**
 * `x` is the centre of the tray, and the height is fixed so that trays stand in one row. The first
 * ellipse is a shadow, 12 px lower and slightly larger, which shows only below the rim painted
 * over it. The seeds keep to the sides and the lower edge, leaving the middle free. Trays are 192
 * px apart and their shadows 184 wide, so there is little room to enlarge them. The rim ends at
 * 476 + 74 = 550, exactly where seedShed starts the boards beneath.
 */
const tray = (x: number, seed: string) =>
  place(
    x,
    476,
    '<ellipse cy="12" rx="92" ry="76" fill="#4A281E" opacity=".35"/>',
    `<ellipse rx="90" ry="74" ${paint(verticalGradient("#F0CE8C", "#B47A40"), COLOR.ink, 3.5)}/>`,
    `<ellipse cy="3" rx="78" ry="63" ${paint(verticalGradient("#B98348", "#E2B670"), "#8A5A30", 2.5)}/>`,
    scatter(
      "-68 4 1, -60 -18 1, -60 22 1, 68 -4 1, 60 -20 1, 62 20 1, -36 54 1, -14 60 1, 12 58 1, 36 52 1, 0 66 1",
      draw(`dot ${seed} 0 0 5 3.6`),
    ),
  );

/**
 * The clip path and the three rings of the frame all use these values, so they move together. The
 * view behind is painted on a fixed area, x 130 to 470 and y 40 to 360; beyond a radius of 158 the
 * sky would no longer fill the top of the circle. The widest ring reaches 157 px from the centre,
 * that is x 141 to 455, which just fits between the cabinets ending at 134 and starting at 462.
 */
const [WINDOW_Y, WINDOW_RADIUS] = [198, 146];

/** A shed with a round window to the bed, and a tray for each kind of seed. */
export const seedShed: SvgPicture = popupScene(710, () => [
  place(
    5,
    5,
    gradientShape(`M-5 -5H${WIDTH + 5}V420H-5Z`, { 0: "#5E3626", 60: "#A86E42", 100: "#8A5632" }),
    stroke(times(9, (i) => `M${i * 74} 0V420`).join(""), "#4A281E", 3, 0.4),
    drawers(18, 110),
    drawers(470, 110),
    `<clipPath id="window"><circle cx="${MIDDLE}" cy="${WINDOW_Y}" r="${WINDOW_RADIUS}"/></clipPath>`,
    `<g clip-path="url(#window)">`,
    gradientShape(`M130 40H470V360H130Z`, { 0: "#7FC4C8", 60: "#FFF0C4" }),
    glow(370, 110, 90, 90, "#FFFFFF"),
    disc(370, 110, 24, 'fill="#FFFEF2"'),
    ...mountainRange(
      "180 130 120, 410 150 110",
      214,
      { color: "#8FC0B4", haze: "#F4EBCB", tree: pine("#5C9484") },
      21,
    ),
    gradientShape("M130 206Q298 178 470 206V360H130Z", { 0: "#D4E898", 100: "#7FB256" }),
    place(MIDDLE, 238, bed()),
    "</g>",
    disc(MIDDLE, WINDOW_Y, WINDOW_RADIUS, paint("none", COLOR.ink, 22)),
    disc(MIDDLE, WINDOW_Y, WINDOW_RADIUS, paint("none", "#B4683A", 15)),
    disc(MIDDLE, WINDOW_Y, WINDOW_RADIUS + 4, paint("none", "#F0B878", 2.5)),
    scatter("44 44 1, 154 46 0.8", bunch("#7FA84E")),
    scatter("98 40 1.05, 500 40 1", bunch("#A878C0")),
    scatter("446 46 0.8, 556 42 1.05", bunch("#C98A4A")),
    stroke(`M-5 30H${WIDTH + 5}`, COLOR.ink, 13),
    stroke(`M-5 29H${WIDTH + 5}`, "#B4683A", 7),
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 84, 432, 0.94, true),
    gradientShape(`M-5 400H${WIDTH + 5}V566H-5Z`, { 0: "#F2CC90", 100: "#C98A50" }),
    stroke(`M-5 400H${WIDTH + 5}`, COLOR.ink, 4),
    stroke(`M-5 434H${WIDTH + 5}M-5 486H${WIDTH + 5}M-5 530H${WIDTH + 5}`, "#94592F", 2.5, 0.4),
    flat("M190 402H406L520 564H76Z", "#FFF8D8", 0.35),
    gradientShape(`M-5 566H${WIDTH + 5}V705H-5Z`, { 0: "#8A5030", 100: "#4A281E" }),
    stroke(`M-5 566H${WIDTH + 5}`, COLOR.ink, 4),
    stroke(`M-5 572H${WIDTH + 5}`, "#F0B878", 3, 0.7),
    tray(106, "#6FBF5A"),
    tray(MIDDLE, "#A878E0"),
    tray(490, "#F0B030"),
    ...[106, MIDDLE, 490].map((x) => lightBoard(x - 80, 550, 160, 40)),
    board(126, 348, 344, 44, COLOR.lacquerLight, COLOR.lacquerDark),
  ),
]);

/**
 * Enlarges the bed around its own origin. The other scenes with a bed choose their own size, so
 * this changes ripeningBed alone.
 */
const BED_SIZE = 1.8;
/**
 * The stems start at y 0 and grow upwards, so a position given to `scatter` is the foot of the
 * plant, whatever its scale. At 1.2 the middle blossom sits 28.8 px above that point instead of
 * 24. Three scenes share this one string, and a change here shows in all of them.
 */
const FLOWERS = draw(`
  line #4E7E40 4 M-10 0L-14 -14M0 0L0 -20M10 0L14 -14
  dot #FFF6E0 -14 -17 5
  dot #FFC0A0 0 -24 6
  dot #FFF6E0 14 -17 5`);

/** In the evening, close to the bed. */
export const ripeningBed: SvgPicture = popupScene(674, () => [
  place(
    5,
    5,
    gradientShape(`M-5 -5H${WIDTH + 5}V669H-5Z`, { 0: "#E88A5A", 18: "#FFC878", 36: "#FFF0C0" }),
    sunbeams(420, 190, 620, 14, "#FFF6D0"),
    glow(420, 190, 170, 150, "#FFFBE0"),
    disc(420, 190, 46, 'fill="#FFFDF0"'),
    ...mountainRange(
      "70 260 190, 300 190 110, 560 220 150",
      270,
      { color: "#D89A7C", haze: "#FFE6B4", tree: pine("#A8705E") },
      21,
    ),
    gradientShape(`M-5 250Q${MIDDLE} 214 ${WIDTH + 5} 252V669H-5Z`, {
      0: "#E4DC84",
      40: "#94B452",
      100: "#4E7E40",
    }),
    scaled(566, 290, 0.9, maple("#E8703A")),
    scaled(500, 326, 0.84, scarecrow),
    scaled(MIDDLE, 356, BED_SIZE, bed()),
    scatter("34 350 1, 52 424 1.2, 552 420 1.2, 120 636 1.2, 480 642 1.2, 40 610 1, 556 600 1", FLOWERS),
    stroke("M52 140V300M352 140V250M60 520V556M262 520V556M334 520V556M536 520V556", COLOR.ink, 15),
    stroke("M52 140V300M352 140V250M60 520V556M262 520V556M334 520V556M536 520V556", "#A8703E", 8),
    lightBoard(24, 48, 360, 106),
    lightBoard(28, 452, 264, 88),
    lightBoard(304, 452, 264, 88),
  ),
]);

/**
 * `x` is the middle of the sack; the height is fixed so that sacks stand level. `content` is
 * pasted in front of `-20` and `+20` to get three tones of one colour, so pass a plain hex colour
 * without a suffix. Its dots follow the oval of the mouth and are narrower, 58 against 72, which
 * leaves a rim visible. manuringBed lays a board 160 wide over the foot of each sack, starting 80
 * px left of its centre: 174 gives 94, and 432 gives 352. Move both together.
 */
const sack = (x: number, content: string) =>
  place(
    x,
    372,
    draw(`
      dot ink/35 0 88 96 12
      shape #D8B078 M-64 -76C-92 -20 -98 56 -80 86L80 86C98 56 92 -20 64 -76Z
      line #A87C48/70 3 M-72 -40L72 -40M-84 0L84 0M-88 40L88 40M-46 -60L-58 84M46 -60L58 84
      oval #F0D09A 0 -76 72 17
      dot ${content}-20 0 -78 58 11
      dot ${content} -20 -82 26 8
      dot ${content}+20 24 -80 20 6`),
  );

/** At noon beside the water wheel, with a sack for each kind of manure. */
export const manuringBed: SvgPicture = popupScene(742, () => [
  gradientShape("M0 0H606V742H0Z", { 0: "#5FB0C0", 34: "#FFF6D4" }),
  glow(450, 70, 140, 110, "#FFFFFF"),
  ...mountainRange(
    "250 190 150, 420 170 110, 570 200 170",
    200,
    { color: "#7FB8B0", haze: "#F4F0D0", tree: pine("#5C9484") },
    21,
  ),
  gradientShape("M0 176Q303 140 606 178V742H0Z", { 0: "#CFE48C", 34: "#8CBB58", 100: "#5E8E48" }),
  scaled(66, 152, 0.94, wheelStand + wheel()),
  scaled(MIDDLE + 5, 208, 1.3, bed()),
  bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 534, 268, 0.86),
  gradientShape("M0 292Q303 262 606 294V742H0Z", { 0: "#A8744A", 100: "#5A3826" }),
  stroke("M0 292Q303 262 606 294", COLOR.ink, 3),
  stroke(
    times(9, (i) => `M${303 + (i - 4) * 74} 296L${303 + (i - 4) * 118} 742`).join(""),
    "#4A2C1E",
    7,
    0.35,
  ),
  sack(174, "#6FBF8A"),
  sack(432, "#D8603A"),
  lightBoard(94, 432, 160, 40),
  lightBoard(352, 432, 160, 40),
]);

/**
 * Three uprights, three rails and a brace in a single path, because buildingSite strokes it twice:
 * 10 px of ink, then 5 px of colour, which leaves an outline of 2.5 px on both sides. In the
 * reverse order the ink would hide the colour.
 */
const poles = "M168 60V270M300 40V270M438 60V270M150 96H456M150 166H456M150 232H456M168 232L300 166L438 96";

/** A house grows behind its scaffold. */
export const buildingSite: SvgPicture = countingScene(() => [
  gradientShape(`M0 0H606V${TABLE}H0Z`, { 0: "#F0A070", 60: "#FFE8B0" }),
  glow(120, 110, 150, 130, "#FFFBE0"),
  disc(120, 110, 34, 'fill="#FFFDF0"'),
  ...mountainRange(
    "60 190 130, 540 200 180",
    240,
    { color: "#D8A088", haze: "#FFE6BC", tree: pine("#A8705E") },
    21,
  ),
  gradientShape(`M0 226Q303 206 606 228V${TABLE}H0Z`, { 0: "#D8D880", 100: "#A0B85A" }),
  scaled(303, 262, 1.7, house({ levels: 2, width: 78, taper: 16, wall: "#C8785A" })),
  stroke(poles, COLOR.ink, 10),
  stroke(poles, "#C8A458", 5),
  bystander({ style: "shaven", robe: "#9A6A3A", sash: "#2E8F7C" }, 74, TABLE + 30, 0.94, true),
  bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 532, TABLE + 30, 0.9),
  woodenTable(606, TABLE, 706, "#D8AC6C", "#8A5A34"),
]);

/** In spring, with a stone base for any of the manor's buildings. */
export const buildingTerrace: SvgPicture = popupScene(706, () => [
  gradientShape("M0 0H606V706H0Z", { 0: "#7FC0C8", 38: "#FFF0E0" }),
  glow(303, 150, 250, 170, "#FFFDF0"),
  ...mountainRange(
    "70 190 170, 300 240 90, 540 200 190",
    250,
    { color: "#8FBDB8", haze: "#FBEFE0", tree: pine("#5C9484") },
    21,
  ),
  gradientShape("M0 240Q303 208 606 242V706H0Z", { 0: "#C8DE8C", 30: "#84B45C", 100: "#4E7E48" }),
  scatter("48 276 1, 566 274 1.1", maple("#F2A0B6")),
  place(303, 330, groundShadow(226, 14), platform(196, 36, 44)),
  bystander({ style: "shaven", robe: "#9A6A3A", sash: "#2E8F7C" }, 62, 336, 0.74, true),
  scatter("110 680 1.1, 500 684 1.1, 40 660 1.1, 566 656 1.1", FLOWERS),
  bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 546, 336, 0.7),
]);

/** At sunset, on a table before the garden. */
export const diary: SvgPicture = popupScene(646, () => [
  gradientShape("M0 0H606V180H0Z", { 0: "#7A4A8A", 50: "#F08A70", 100: "#FFD898" }),
  glow(150, 120, 190, 130, "#FFF0B8"),
  disc(150, 112, 40, 'fill="#FFF6D0"'),
  ...mountainRange(
    "60 190 80, 330 220 90, 560 200 120",
    150,
    { color: "#A86A90", haze: "#FFC8A0", tree: pine("#7A4A78") },
    21,
  ),
  gradientShape("M0 140Q303 118 606 142V200H0Z", { 0: "#B8A058", 100: "#6E7A40" }),
  scaled(500, 176, 0.62, scarecrow),
  scatter("250 160 1, 330 164 1.1, 410 162 1, 40 164 1.1", FLOWERS),
  woodenTable(606, 164, 646, "#A8623E", "#5E3226"),
  solid("M20 186H586V606H20Z", "#3E7A78", "#245056"),
  solid("M32 194H574V592H32Z", "#FFF6DC", "#F0DDB4", 2.4),
  stroke(times(9, (i) => `M${63 + i * 60} 180V204`).join(""), COLOR.ink, 9),
  stroke(times(9, (i) => `M${63 + i * 60} 180V204`).join(""), "#E8C070", 4.5),
  scaled(598, 646, 0.52, draw(BASKET)),
  place(74, 596, brush),
]);
