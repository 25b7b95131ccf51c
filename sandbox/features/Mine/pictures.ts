/*
 * Paints the art of the mine as SVG and offers it in two tables, one by short picture name and one
 * by file path. Small helpers build bricks, halls, shadows and wooden beams as strings, which are
 * joined in painting order, the background first. Larger scenes reuse them together with the
 * shared buried items. `pictures` is filled while the module loads, so the constants it reads
 * directly must stand above it, while function declarations such as `shaftView` may follow.
 */
import { draw } from "../../art/figures/figureNotation";
import { martenFace } from "../../art/figures/marten";
import { clipped } from "../../art/portraits";
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { BURIED_ITEMS, glitter } from "../../art/scenery/buriedItems";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { bound, brick, CELL, cave, type Earth, FLOOR, floor, split } from "../../art/scenery/mineCells";
import { lantern } from "../../art/scenery/props";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, mirrored, paint, place, scaled, verticalGradient } from "../../art/svg";
import { casketModes, mineModes, researchModes } from "./autoModeScenes";

/** The gaps between bricks, and shadows. */
const DARK = "#140E18";

/** By light level: beside dug cells, up to two cells further, and in the dark. */
const EARTH: Earth[] = [
  { top: "#B0764A", low: "#7E4C32", edge: "#3A2220", mark: "#5A3426", light: "#E2AE74" },
  { top: "#74505A", low: "#4C3444", edge: "#241822", mark: "#3A2634", light: "#A47E84" },
  { top: "#4E4060", low: "#322A48", edge: "#1A1626", mark: "#282040", light: "#766A90" },
];
/**
 * Same light levels in the same order as `EARTH`.
 */
const ROCK: Earth[] = [
  { top: "#93A6B0", low: "#566872", edge: "#22282E", mark: "#3E4C56", light: "#D8E6EA" },
  { top: "#66727E", low: "#3E4856", edge: "#1C2028", mark: "#2C3642", light: "#A0AEB8" },
  { top: "#464C62", low: "#2C3046", edge: "#161828", mark: "#20243A", light: "#70788E" },
];
/**
 * One colour for each entry of `ROCK`, read with the same index.
 */
const RIVETS = ["#C8D6DA", "#8E9CA6", "#626C82"];

/**
 * The dark square lies under the whole cell, so it shows wherever the brick leaves its edges free.
 */
const cell = (body: string) => sharpPicture(CELL, CELL, box(CELL, CELL, 0, 0, `fill="${DARK}"`) + body);
/**
 * Picture names count from 1 but the colour tables from 0, hence `light - 1`. A further level
 * needs an entry in `EARTH`, `ROCK` and `RIVETS`.
 */
const lights = [1, 2, 3];

/**
 * A hall two cells high. Only the width varies, so everything inside is either measured from
 * `width` or fixed to the left edge.
 */
function room(cells: number) {
  const [width, height] = [cells * CELL, 2 * CELL];
  const [x, y] = [width / 2, 96];
  // Fourteen rays, one every π/7, each 0.2 wide in radians, so the gaps are a little wider than
  // the rays. Ray 0 runs from (x, 96) to about (x + 398, 56) and (x + 398, 136).
  const rays = times(14, (i) => {
    const tip = (angle: number) =>
      `${(x + Math.cos(angle) * 400).toFixed(0)} ${(y + Math.sin(angle) * 400).toFixed(0)}`;
    const middle = (i * Math.PI) / 7;
    return `M${x} ${y}L${tip(middle - 0.1)}L${tip(middle + 0.1)}Z`;
  });
  // Drawn for the left side only. `mirrored` gets the hall's width, so these x values hold for any
  // number of cells.
  const pillar = draw(`shape #C8503A M22 40L46 40L44 166L24 166Z
    shape #E8C04A M16 28L52 28L48 42L20 42ZM16 160L52 160L52 172L16 172Z`);
  // The pillars come after the floor on which they stand, and the roof last. The roof reaches 6 px
  // past both sides and relies on the clipping below.
  const inside = [
    `<path d="${rays.join("")}" fill="#FFFBE0" opacity=".5"/>`,
    draw(`patch #B86A2E M0 168L${width} 168L${width} 202L0 202Z
      patch #D88A42 M0 162L${width} 162L${width} 172L0 172Z`),
    mirrored(width, pillar),
    draw(`shape #35705A M-6 4L${width + 6} 4L${width - 4} 28L4 28Z
      line #FFE19A 3 M4 26L${width - 4} 26`),
  ];
  // The clip is inset by 5 px, within the frame's 5 px line, so rays, floor and roof end at the
  // frame and leave it visible.
  return (
    box(width, height, 0, 0, `fill="${DARK}"`) +
    box(width, height, 3, 20, paint(verticalGradient("#FFE9A8", "#E09A3E"), "#3A2220", 5)) +
    clipped(box(width, height, 5, 18, ""), inside.join(""))
  );
}

/**
 * Ten nested squares, each 2 px further in, add up: 13% dark at the rim and about 75% in the
 * middle. earthShade is 40 px larger than a cell, so the soft rim of 18 px falls outside the cell,
 * which is itself evenly dark.
 */
const shade = (size: number) =>
  times(10, (i) => box(size, size, 2 * i, 34 - 2 * i, `fill="${DARK}" fill-opacity=".13"`)).join("");

/** Shadows of the pit's walls. */
const walls = (size: number) =>
  times(14, (i) => {
    // The opacity drops quickly at first and then slowly: 0.70 at the edge, 0.25 at ring 7 and
    // 0.01 at ring 13.
    const look = `fill="none" stroke="${DARK}" stroke-width="2.4" stroke-opacity="${(0.7 * (1 - i / 14) ** 1.5).toFixed(2)}"`;
    // Rings are 2 px apart but 2.4 wide, so no gaps show between them. The last ends about 28 px
    // in, which keeps the shadow inside the 32 px borders given for pitShade.
    return box(size, size, 1 + 2 * i, 0, look);
  }).join("");

/**
 * The spokes end 26 px from the centre, within the wheel's radius of 29. The hub is painted last
 * to cover their crossing.
 */
const winch = () =>
  disc(32, 32, 29, paint("#9A683E", COLOR.ink, 4)) +
  disc(32, 32, 18, paint("#5A3426", COLOR.ink, 3)) +
  line("M32 6V58M6 32H58M14 14L50 50M50 14L14 50", "#C89258", 6) +
  disc(32, 32, 8, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3));

/**
 * The keys combine light and kind, from `brick_1_1` to `brick_3_4`, with kinds passed to `brick`
 * from 0 but named from 1. In the two cell markers, `replace` changes only the first `fill=`,
 * which makes the fill faint and leaves the border at full strength.
 */
export const pictures: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    lights.flatMap((light) => [
      ...times(4, (kind) => [`brick_${light}_${kind + 1}`, cell(brick(kind, EARTH[light - 1]))] as const),
      [`rock_${light}`, cell(bound(ROCK[light - 1], RIVETS[light - 1]))] as const,
    ]),
  ),
  brickSplit: sharpPicture(CELL, CELL, split),
  ...picturesByKey("prize", Object.keys(BURIED_ITEMS) as (keyof typeof BURIED_ITEMS)[], (name) =>
    sharpPicture(100, 100, BURIED_ITEMS[name] + glitter),
  ),
  ...picturesByKey("floor", [1, 2, 3, 4, 5, 6, 7], (seed) =>
    pictureWithScale(...FLOOR, floor("#B06C3A", "#7E4222", seed), 1),
  ),
  ...picturesByKey("hall", [2, 3, 4, 6], (cells) => sharpPicture(cells * CELL, 2 * CELL, () => room(cells))),
  /** White, so that the client can tint it. */
  lamplight: pictureWithScale(400, 400, glow(200, 200, 200, 200, "#FFFFFF"), 0.5),
  pitShade: sharpPicture(96, 96, walls, [32, 32, 32, 32]),
  /** On dug cells. */
  earthShade: pictureWithScale(CELL + 40, CELL + 40, shade, 0.5),
  cellAllowed: sharpPicture(
    CELL,
    CELL,
    box(CELL, CELL, 4, 14, paint("#8FE3B5", "#8FE3B5", 5)).replace("fill=", 'fill-opacity=".22" fill='),
  ),
  cellDenied: sharpPicture(
    CELL,
    CELL,
    box(CELL, CELL, 4, 14, paint("#FF6A4A", "#FF8A6E", 5)).replace("fill=", 'fill-opacity=".22" fill='),
  ),
  autoShaft: sharpPicture(584, 180, () => shaftView(584, 180)),
  denDoor: sharpPicture(
    192,
    64,
    () =>
      box(192, 64, 1.5, 18, paint(verticalGradient("#6E5EB4", "#2E2458"), COLOR.ink, 3)) +
      box(192, 64, 6, 14, paint("none", COLOR.bronze)) +
      clipped(box(192, 64, 4, 14, ""), scaled(42, 38, 0.52, martenFace())),
  ),
  winch: sharpPicture(64, 64, winch),
  toolPlate: sharpPicture(
    148,
    128,
    box(148, 128, 1.5, 18, paint(verticalGradient("#8A5238", "#4A2620"), COLOR.ink, 3)) +
      box(148, 128, 6, 14, paint("none", COLOR.bronzeDark)),
  ),
  toolChosen: sharpPicture(
    148,
    128,
    glow(74, 54, 70, 56, "#FFD88A/70") + box(148, 128, 6, 14, paint("none", COLOR.bronzeLight, 4)),
  ),
};

/**
 * The shaft with its ladder, cut to a rounded rectangle. `body` is painted last, in front of
 * everything; autoShaft goes without it.
 */
function shaftView(width: number, height: number, body = "") {
  const middle = width / 2;
  // Twelve rungs, 24 px apart, reach down to y 264. That is enough for the heights in use, 180 and
  // 240, and the clip cuts off the rest. A picture of 288 or more would need further rungs.
  const rungs = times(12, (i) => `M${middle - 26} ${i * 24}H${middle + 26}`);
  return clipped(
    box(width, height, 0, 14, ""),
    cave(width, height, { 0: "#7A5640", 100: "#241A2C" }, 9) +
      `<path d="M${middle - 90} 0H${middle + 90}L${middle + 70} ${height}H${middle - 70}Z" fill="${verticalGradient("#E8A854", "#4A2C2A")}"/>` +
      line(`M${middle - 26} 0V${height}M${middle + 26} 0V${height}${rungs.join("")}`, "#5A3426", 7) +
      glow(middle, 10, 190, 120, "#FFE9A0/90") +
      scaled(22, 100, 0.8, BURIED_ITEMS.crystal) +
      scaled(width - 100, 96, 0.8, BURIED_ITEMS.cluster) +
      body,
  );
}

const WIDTH = 720;
/** Px by which the background extends above the design's screen. */
const ABOVE = 400;
/**
 * 1680 in all. Whatever is positioned by the screen has to add `ABOVE` to its y.
 */
const HEIGHT = ABOVE + 1280;

/**
 * Three strokes along one path: outline, wood and a highlight in the middle. A width of 26 gives
 * 33, 26 and 7.8, so the outline is 3.5 px on both sides for any width.
 */
const beam = (d: string, width = 26) =>
  line(d, COLOR.ink, width + 7) + line(d, "#9A683E", width) + line(d, "#C89258", width * 0.3);

/**
 * The origin lies between the wheels near their lower edge, so callers pass roughly the height of
 * the rail: 287 for the rail at 288. The load is painted before the body, which hides its lower
 * part.
 */
const cart = draw(`
  shape #E8C04A M-34 -62L-20 -82L-4 -66L12 -86L30 -64L38 -58L-38 -58Z
  shape #6E7B84 M-50 -54L50 -54L40 -12L-40 -12Z
  shape #93A6B0 M-55 -60L55 -60L53 -50L-53 -50Z
  line #3E4C56 3 M-22 -48L-19 -16M22 -48L19 -16
  oval #4A3A38 -24 -7 12
  oval #4A3A38 24 -7 12
  dot #C8924E -24 -7 4
  dot #C8924E 24 -7 4`);

/**
 * Drawn for the full width of 720 and layered from the lit opening through the heaps to the timber
 * and the cart. Its base ends at y 304. The background places it at 38 and the dark pit at 336
 * below the screen's top, so the pit overlaps the base by 6 px and no gap appears; keep that when
 * moving either.
 */
const pithead = () =>
  [
    `<path d="M40 302V148H680V302Z" fill="${verticalGradient("#7A4A30", "#E8A854")}"/>`,
    glow(360, 220, 330, 130, "#FFE09A/90"),
    draw(
      "patch #7A4630/60 M60 302L110 220L160 250L210 200L270 250L330 214L390 252L450 206L510 248L570 214L620 260L664 302Z",
    ),
    beam("M74 304V150M646 304V150"),
    beam("M44 146H676", 30),
    beam("M80 210L140 152M640 210L580 152", 16),
    scatter("190 164 0.62, 530 164 0.62", lantern),
    `<path d="M40 290H680V304H40Z" fill="#4A2C22"/>`,
    line("M84 288H640", "#93A6B0", 5),
    scaled(560, 287, 1, cart),
    scaled(552, 214, 0.3, BURIED_ITEMS.crystal),
    // These two rods carry the board with the depth.
    line("M310 96V134M410 96V134", COLOR.ink, 6),
    line("M310 96V134M410 96V134", COLOR.bronze, 2.5),
  ].join("");

/** The board with the text hangs from the shaft's frame. */
const helpShaft = sceneAround(430, () => [
  place(-29, -57, cave(606, 516, { 0: "#5A3E3A", 60: "#3E2A34", 100: "#241A2C" }, 4)),
  gradientShape("M150 -57H398L500 330H48Z", { 0: "#FFE09A/80", 100: "#FFB45A/25" }),
  glow(274, 250, 280, 130, "#FFC870/85"),
  beam("M2 330V-57M546 330V-57", 30),
  beam("M-29 -22H577", 32),
  line("M84 -8V22M464 -8V22", COLOR.ink, 9) + line("M84 -8V22M464 -8V22", "#E0B070", 4),
  place(32, 14, box(484, 122, 1.5, 10, paint(verticalGradient("#FFE8BC", "#E2B478"), COLOR.ink, 4))),
  line("M48 75H76M472 75H500M120 22H180M370 128H440", "#B07A44", 3),
  scatter("36 184 1.1, 512 184 1.1", lantern),
  sceneBand(459, { 0: "#8A5838", 100: "#3A2430" }, 318),
  line("M-29 318H577", COLOR.ink, 5),
  line("M-29 328H577", "#93A6B0", 7),
  scaled(168, 142, 1, BURIED_ITEMS.crystal) + scaled(268, 138, 1.1, BURIED_ITEMS.cluster),
  scaled(274, 324, 1.75, cart),
  place(400, 208, icon("pickaxe", 124)),
  scaled(24, 238, 0.9, BURIED_ITEMS.crystal),
]);

/**
 * Keyed by the path of the image. In the background the dark pit is painted last, with 45 px of
 * rock left at either side: 45 + 630 + 45 = 720.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Mine/helpShaft.png": helpShaft,
  "UI/Mine/casketModes.png": casketModes,
  "UI/Mine/mineModes.png": mineModes,
  "UI/Mine/researchModes.png": researchModes,
  // Offers a video for digging tools.
  "UI/Summon/ad_act_811.png": sharpPicture(548, 240, () =>
    shaftView(
      548,
      240,
      place(150, 84, icon("shovel", 116)) +
        place(222, 100, icon("rocket", 104)) +
        place(300, 96, icon("bomb", 104)),
    ),
  ),
  "Bg/Mine_bg.jpg": pictureWithScale(
    WIDTH,
    HEIGHT,
    () =>
      cave(WIDTH, HEIGHT, { 0: "#6A4C3E", 30: "#4A3030", 62: "#33222C", 100: "#1C1628" }, 5) +
      place(0, ABOVE + 38, pithead()) +
      place(45, ABOVE + 336, box(630, 727, 0, 16, `fill="${DARK}"`)),
    1.5,
  ),
};
