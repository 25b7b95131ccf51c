/*
 * Draws the den in which the marten is sought: the cells of the ground, the page's background and
 * the picture for the help. Cells come in three light levels, with matching entries in `EARTH` and
 * `ROCK`, and share the dark backing of `cell`. The background is built from back to front: the
 * cave, then the `lair` with its treasures, then the dark field on which the cells lie. Mushrooms,
 * ferns, rock teeth and the marten's face are reused between these scenes at different sizes.
 */
import { draw } from "../../art/figures/figureNotation";
import { martenFace } from "../../art/figures/marten";
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { BURIED_ITEMS } from "../../art/scenery/buriedItems";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { bound, brick, CELL, cave, type Earth, FLOOR, floor } from "../../art/scenery/mineCells";
import { pin, slip } from "../../art/scenery/noticeBoard";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { box, COLOR, line, paint, place, scaled, verticalGradient } from "../../art/svg";

const DARK = "#140E28";

/** By light level: beside open cells, up to two cells further, and in the dark. */
const EARTH: Earth[] = [
  { top: "#A08CDC", low: "#6A58A8", edge: "#241A48", mark: "#4A3E86", light: "#E2D8FF" },
  { top: "#76669E", low: "#4C4280", edge: "#1E163E", mark: "#3A3068", light: "#A89CD4" },
  { top: "#4C4474", low: "#322C5C", edge: "#161030", mark: "#282250", light: "#766CA8" },
];
/**
 * The same three light levels as `EARTH`, for the cells that show bound rock.
 */
const ROCK: Earth[] = [
  { top: "#86A4C4", low: "#4C6690", edge: "#1A2440", mark: "#36486E", light: "#D4E8FF" },
  { top: "#5E7496", low: "#38486E", edge: "#161E38", mark: "#283654", light: "#92A8C8" },
  { top: "#40506E", low: "#283250", edge: "#121830", mark: "#1E2844", light: "#66789A" },
];

/**
 * The square is filled with the dark colour first, so that it shows wherever the body leaves a
 * gap, such as the margin of 4 and the rounded corners of `frame`.
 */
const cell = (body: string) => sharpPicture(CELL, CELL, box(CELL, CELL, 0, 0, `fill="${DARK}"`) + body);
/** For a cell whose content is visible. */
const frame = (top: string, low: string, edge: string) =>
  cell(box(CELL, CELL, 4, 12, paint(verticalGradient(top, low), edge, 3)));

/**
 * The same three scratches twice: wide and red, then thin and pale on top as a bright core. There
 * is no dark backing, so the picture can lie over another cell of the same size without hiding it.
 */
const claws = draw(`line #FF8A7A/85 6 M26 22Q36 50 30 82M48 16Q58 48 52 88M70 22Q80 50 74 82
  line #FFE0D0 2 M26 22Q36 50 30 82M48 16Q58 48 52 88M70 22Q80 50 74 82`);

/** Notice with a picture of the marten that the player must find. */
const goal = () =>
  slip(192, 128) +
  glow(96, 48, 92, 50, "#B48AFF/70") +
  scaled(96, 47, 0.58, martenFace()) +
  place(12, 4, scaled(0, 0, 0.8, pin())) +
  place(160, 4, scaled(0, 0, 0.8, pin()));

const WIDTH = 720;
/** Px by which the background extends above the design's screen. */
const ABOVE = 400;
/**
 * 1680 in all. Whatever is meant for the design's screen has to be moved down by `ABOVE`, as
 * `files` does.
 */
const HEIGHT = ABOVE + 1280;

const ROCK_EDGE = "#2A2056";
/**
 * A tooth hangs from its origin: it starts 14 above, to overlap the rock, and its tip is 58 below.
 * In `places`, the third number is the size, so 0.8 gives a tip about 46 below.
 */
const teeth = (places: string, color: string) =>
  scatter(places, draw(`patch ${color} M-18 -14C-10 -6 -8 30 0 58C8 30 10 -6 18 -14Z`));
/**
 * The origin is at the foot of the plant, as with `shroom` and `coins`. Scaling therefore leaves
 * them standing on the ledge, whatever their size.
 */
const fern = draw(
  `line #3FA48E 5 M0 0Q-20 -26 -44 -24M0 0Q-10 -34 -24 -48M0 0Q4 -36 2 -56M0 0Q14 -32 30 -44M0 0Q22 -22 44 -18`,
);
const shroom = draw(`
  glow #7FF0E0/70 0 -26 34 30
  shape #E8F6EE M-6 0L-4 -22L4 -22L6 0Z
  shape #4FD0C4 M-22 -20C-20 -44 20 -44 22 -20Z
  dot white/80 -8 -30 3 3
  dot white/80 8 -27 2.5 2.5`);
const coins = draw(`
  shape #D89A34 M-74 0C-60 -26 -30 -44 0 -44C30 -44 60 -26 74 0Z
  oval #FFD75A -40 -12 13 8
  oval #FFE28A -12 -22 13 8
  oval #FFD75A 18 -14 13 8
  oval #FFE28A 44 -10 12 7
  oval #FFE28A 4 -38 13 8`);

/**
 * `lair` is placed 438 below the picture's top, so a start at -440 lies 2 outside the picture and
 * the roots seem to come from above it.
 */
const ROOTS = "M330 -440Q286 -260 304 -120Q312 -20 312 60M388 -440Q436 -280 414 -120Q406 -20 408 60";
/**
 * A slanting ray of light that fades towards the ledge. `inset` narrows it from both sides: the
 * upper edge is 130 wide with 0 and 78 with 26. `lair` lays the two over each other, which makes
 * the middle brighter than the borders.
 */
const beam = (inset: number) =>
  gradientShape(`M${430 + inset} -440L${560 - inset} -440L${470 - inset} 302L${210 + inset} 302Z`, {
    0: "#D8C8FF/20",
    60: "#D8C8FF/12",
    100: "#D8C8FF/0",
  });

/** The marten peeks out of the hole in the back wall. */
const lair = () =>
  [
    beam(0),
    beam(26),
    scaled(18, -140, 0.6, BURIED_ITEMS.crystal) + scaled(640, -120, 0.7, BURIED_ITEMS.cluster),
    `<path d="M24 304V196C34 158 66 156 88 132C124 98 186 112 228 92C300 66 420 66 492 92C540 110 598 98 632 130C658 152 686 158 696 196V304Z" ${paint(verticalGradient("#7E68C4", "#A88CE0"), ROCK_EDGE, 8)} stroke-linejoin="round"/>`,
    glow(360, 236, 320, 120, "#F0DCFF/90"),
    draw(`patch #6A54B0/80 M40 304L84 216L118 250L150 190L186 304ZM534 304L566 196L600 246L640 204L684 304Z
      patch #8C74CC/80 M196 304L232 236L262 270L300 304ZM420 304L452 262L486 228L528 304Z`),
    draw(`oval #1E1642 330 262 66 44
      patch #3A2C74 M274 270C288 300 372 300 386 270C386 312 274 312 274 270Z`),
    teeth(
      "70 172 0.8, 112 140 1, 156 126 0.7, 214 114 0.9, 520 118 0.9, 572 128 0.7, 610 138 1, 656 176 0.8",
      ROCK_EDGE,
    ),
    scaled(586, 298, 1, coins) +
      scaled(622, 214, 0.62, BURIED_ITEMS.crystal) +
      scaled(532, 222, 0.56, BURIED_ITEMS.cluster),
    scaled(52, 300, 0.9, shroom) + scaled(86, 302, 0.6, shroom) + scaled(668, 302, 0.8, shroom),
    scaled(20, 306, 0.9, fern) + scaled(704, 306, 0.8, fern),
    gradientShape("M20 290H700V306H20Z", { 0: "#5E4CA8", 100: "#2A2056" }),
    // The board with the depth hangs on these roots.
    line(ROOTS, COLOR.ink, 9),
    line(ROOTS, "#6E4E3A", 5),
  ].join("");

/**
 * In the keys, light levels and kinds count from 1, while the arrays and `brick` count from 0:
 * `den_2_1` is kind 0 in the colours of `EARTH[1]`. A level beyond 3 would need colours in both
 * lists.
 */
export const pictures: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    [1, 2, 3].flatMap((light) => [
      ...times(4, (kind) => [`den_${light}_${kind + 1}`, cell(brick(kind, EARTH[light - 1]))] as const),
      [`denRock_${light}`, cell(bound(ROCK[light - 1], ROCK[light - 1].light))] as const,
    ]),
  ),
  ...picturesByKey("denFloor", [1, 2, 3], (seed) =>
    pictureWithScale(...FLOOR, floor("#7C66BE", "#54448E", seed), 1),
  ),
  denPrize: frame("#5E4CA8", "#3A2C74", "#D8CCFF"),
  denBeast: frame("#7A2E58", "#3A1A3E", "#FF9C8A"),
  denClaws: sharpPicture(CELL, CELL, claws),
  denGoal: sharpPicture(192, 128, goal),
};

/** The marten looks over a stone tablet. */
const helpDen = sceneAround(500, () => [
  place(-29, -57, cave(606, 586, { 0: "#3A2E70", 50: "#5E4CA8", 100: "#1E1642" }, 6)),
  glow(274, 120, 300, 170, "#C8A8FF/90"),
  draw("shape #1E1642 M84 220C70 60 150 -8 274 -8C398 -8 478 60 464 220Z"),
  glow(274, 130, 170, 120, "#B48AFF/70"),
  teeth("-4 -44 1.3, 44 -50 0.9, 504 -50 0.9, 552 -44 1.3", ROCK_EDGE),
  draw(`shape #E8B244 M178 224C182 150 366 150 370 224Z
    patch #FFF3D0 M226 224C232 176 316 176 322 224Z`),
  scaled(274, 112, 1.55, martenFace()),
  scaled(-14, 118, 1, BURIED_ITEMS.crystal) + scaled(466, 118, 1, BURIED_ITEMS.cluster),
  sceneBand(529, { 0: "#5E4CA8", 100: "#1E1642" }, 388),
  draw(`shape #F0E6FF>#C0AEE8 M-8 214L270 204L556 212L562 392L-14 396Z
    line #FFFFFF/80 4 M4 222L270 213L544 221
    shape #F6C24A M164 222C158 196 206 194 204 220C200 232 170 232 164 222ZM344 220C342 194 390 196 384 222C378 232 348 232 344 220Z
    line ink 2.5 M178 228L178 218M190 229L190 219M358 229L358 219M370 228L370 218`),
  scaled(22, 470, 1.5, shroom) + scaled(74, 478, 1, shroom) + scaled(520, 474, 1.4, shroom),
  scaled(474, 484, 0.9, fern),
]);

/**
 * The dark field is painted last. It starts at y 736, while the ledge of `lair` reaches down to
 * 744, so the field covers the ledge's last 8 units and no gap shows between them. It is 630 wide
 * from x 45, which leaves 45 of cave on both sides of the 720.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Tunnel/helpDen.png": helpDen,
  "Bg/Tunnel_bg_1.jpg": pictureWithScale(
    WIDTH,
    HEIGHT,
    () =>
      cave(WIDTH, HEIGHT, { 0: "#241E48", 24: "#4A3C84", 62: "#2E2458", 100: "#16122E" }, 8) +
      place(0, ABOVE + 38, lair()) +
      place(45, ABOVE + 336, box(630, 727, 0, 16, `fill="${DARK}"`)),
    1.5,
  ),
};
