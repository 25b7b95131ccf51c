/*
 * Composes the backgrounds of the equipment popups, and some smaller parts for them, as SVG
 * markup. A scene is a list of parts painted in order: bands of colour first, then light and
 * furniture, then what stands in front. Parts that recur or are drawn around their own origin,
 * such as claws, moss or flames, are built once and then moved into position with `place`,
 * `scatter` or `scaled`. The scenes made with sceneAround are painted from x = -29 to 577, so
 * their middle is at 274, and from y = -57 to 29 below the height they are given.
 */
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import { pictureWithScale } from "../../art/SvgPicture";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern, stone } from "../../art/scenery/props";
import { popupScene, sceneAround, sceneBand } from "../../art/scenery/signboard";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";

const bronze = verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark);

/**
 * A bronze disc with a dark one on top that is 9 smaller, so a rim stays visible: radius 62 leaves
 * a hollow of 53. The radius has to be greater than 9.
 */
const well = (x: number, y: number, radius: number) =>
  disc(x, y, radius, paint(bronze, COLOR.ink, 3)) + disc(x, y, radius - 9, paint("#0E1822", COLOR.ink, 3));

/**
 * Eight claws, 45 degrees apart. The first is turned by 22.5 degrees so that none points straight
 * up, down or sideways; on the gem bench this leaves room for the channels that come from the
 * left, the right and below. They reach from 84 to 112 from the centre, and the well painted after
 * them, with a radius of 88 or 90, covers their inner ends.
 */
const claws = times(
  8,
  (i) =>
    `<g transform="rotate(${45 * i + 22.5})">${draw("shape bronze M-15 -84Q-12 -106 0 -112Q12 -106 15 -84Z")}</g>`,
).join("");

/**
 * The origin is near the jaws and the handles hang down to y = 78. The handles come first, so that
 * the steel and its bronze rivet cover the place where they meet.
 */
const pliers = draw(`
  rod #7E4732 8 M-12 78Q-22 44 -3 22M12 78Q22 44 3 22
  shape steel M-9 24Q-12 2 -3 -12L0 8L3 -12Q12 2 9 24Q0 32 -9 24Z
  oval bronze 0 20 4`);
/**
 * The head is painted over the upper end of the handle, which starts at y = 6, inside the head.
 */
const hammer = draw(`
  rod #9A6238 7 M0 78L0 6
  shape steel M-24 -8L14 -10L26 0L14 10L-24 8Z`);

/** Three gems flow into the setting of a better one. */
export const gemBench = sceneAround(740, () => [
  sceneBand(170, { 0: "#2E1C2A", 100: "#8A4C34" }),
  line(times(7, (i) => `M${40 + i * 84} -57V170`).join(""), "#1E121C", 2),
  glow(486, 30, 300, 190, "#FFC060/70"),
  line("M330 18H430", COLOR.ink, 7),
  line("M330 17H430", COLOR.bronze, 3),
  place(352, 36, pliers),
  place(404, 36, hammer),
  scaled(500, -40, 1.25, lantern),
  sceneBand(496, { 0: "#D99A5C", 100: "#8E5530" }, 148),
  line("M-29 148H577M-29 250H577M-29 380H577", "#5A2F22", 2),
  glow(400, 170, 340, 130, "#FFE2A0/70"),
  draw(`
    patch ink/35 M34 170L514 170Q548 170 550 204L556 462Q556 492 524 492L24 492Q-8 492 -8 462L-2 204Q0 170 34 170Z
    shape #F0C05A>#84501F M34 158L514 158Q546 158 548 190L552 448Q552 480 520 480L28 480Q-4 480 -4 448L0 190Q2 158 34 158Z
    shape #1F5C60>#123840 M40 169L508 169Q536 169 537 196L541 442Q541 469 514 469L34 469Q7 469 7 442L11 196Q12 169 40 169Z
    glow #7FF0D0/40 274 270 250 170
    rod #CC8F42 17 M92 384Q96 266 274 268M456 384Q452 266 274 268M274 390L274 268
    line #FFF3B8 5 M92 384Q96 266 274 268M456 384Q452 266 274 268M274 390L274 268`),
  glow(274, 262, 150, 130, "#FFE9A0/90"),
  place(274, 262, claws),
  well(274, 262, 90),
  [92, 274, 456].map((x) => well(x, 392, 62)),
  sceneBand(769, { 0: "#6E3B2A", 100: "#2E1618" }, 496),
  sceneBand(506, { 0: "#F0B878", 100: "#A8683C" }, 490),
  line("M-29 490H577M-29 507H577", COLOR.ink, 2.5),
  draw("line #CC8F42/60 2 M-14 522L562 522L562 754L-14 754Z"),
]);

/**
 * The lighter patch lies on the darker one and is smaller, which leaves a dark edge below. The
 * base is close to the origin, so the points given to `scatter` are where the moss grows.
 */
const moss = draw(`
  patch #2F6A54 M-60 8Q-58 -12 -36 -14Q-16 -28 8 -18Q40 -24 60 8Z
  patch #5C9A62 M-50 0Q-40 -14 -22 -14Q-8 -24 12 -16Q0 -8 -20 -6Q-38 -4 -50 0Z`);

/**
 * Nine waves at fixed places, 42 apart in height, from y = 176 to 512. This keeps them between the
 * upper edge of the water at 150 and the shore, which starts below 600.
 */
const ripples = times(9, (i) => {
  // The remainder spreads the waves sideways without random numbers, so the picture stays the
  // same: the first five are at x = 0, 173, 346, 519 and 172.
  const [x, y] = [(i * 173) % 520, 176 + i * 42];
  // A wave is 120 wide. Its control point is 9 above the ends, which lifts the middle of the curve
  // by 4.5.
  return `M${x - 60} ${y}Q${x} ${y - 9} ${x + 60} ${y}`;
}).join("");

/** A waterfall washes what lies beside it. */
export const washingSpring = sceneAround(736, () => [
  sceneBand(170, { 0: "#17323E", 100: "#2F6470" }),
  draw(`
    patch #21444E M-29 -57L330 -57Q350 -10 332 40Q348 90 330 166L-29 166Z
    patch #2F5A62 M-29 40Q40 6 120 26Q220 6 300 60Q330 110 322 166L-29 166Z
    patch #21444E M577 -57L540 -57Q520 0 540 60Q524 110 546 166L577 166Z
    line #17323E/70 4 M40 -50Q60 -20 44 10M190 -50Q176 -24 200 4M286 -40Q300 0 284 40`),
  gradientShape("M346 -57H532Q520 40 540 170H322Q350 60 346 -57Z", {
    0: "#7FD8D8",
    60: "#D8FFF6",
    100: "#FFFFFF",
  }),
  line(
    "M372 -50Q378 60 356 150M410 -57Q412 50 402 156M448 -50Q446 60 452 150M492 -57Q488 40 500 156",
    "#58B4BC",
    5,
  ),
  sceneBand(765, { 0: "#3CB4B4", 30: "#1F7C88", 100: "#0E3848" }, 150),
  glow(436, 156, 190, 60, "#FFFFFF/90"),
  glow(436, 210, 240, 150, "#B8FFF0/60"),
  line(ripples, "#9FF0E8", 3),
  scatter("0 160 0.9, 100 158 0.6, 566 166 0.8, 312 160 0.5", moss),
  gradientShape("M-29 650Q60 622 160 640Q280 618 400 640Q500 624 577 648V765H-29Z", {
    0: "#7C8E8C",
    100: "#2E4650",
  }),
  line("M-29 650Q60 622 160 640Q280 618 400 640Q500 624 577 648", "#D8F0E4", 4),
  scatter("20 746 1.5, 70 758 1, 530 748 1.6, 476 760 1", stone),
  scatter("4 762 0.9, 556 764 0.9", moss),
]);

/** On the water, behind a rerollable attribute. */
export const washSlat = (width: number, height: number) =>
  draw(`
    patch #06303C/45 M8 12L${width - 8} 12L${width - 2} ${height}L2 ${height}Z
    shape #FBF6DC>#DDD6A4 M6 4Q2 ${height / 2} 6 ${height - 6}L${width - 6} ${height - 6}Q${width - 2} ${height / 2} ${width - 6} 4Z
    line white/90 3 M12 9L${width - 12} 9`);

/**
 * It has to end at (568, 112), because forgeMouth appends V549 to continue it as the right post.
 * The wall around the fire repeats these points in the opposite direction to its outer edge, which
 * leaves the opening unfilled, so a change here is needed there too. For the stones the arch is
 * drawn in dashes of 38 with gaps of 5; round line ends would close these gaps at a width of 34,
 * so they are replaced.
 */
const ARCH = "M-20 112C-20 28 84 -22 274 -22C464 -22 568 28 568 112";
/**
 * Three tongues, each smaller and lighter than the one behind it. Their base is at y = 60: a flame
 * placed at y = 424 with scale 0.8 ends at 472, behind the sill that starts at 460. With a lower
 * sill the flat bases would show.
 */
const flame = draw(`
  patch #F2603A M-44 60C-54 10 -26 6 -22 -34C-6 -20 -4 -8 0 0C4 -30 16 -40 14 -66C44 -40 52 10 44 60Z
  patch #FFB84A M-28 60C-34 24 -14 18 -12 -6C0 8 4 12 8 -22C30 4 34 30 26 60Z
  patch #FFF0B0 M-14 60C-18 40 -4 34 0 16C12 30 18 44 12 60Z`);

/** The pieces come out of its fire. More rows make it higher. */
export const forgeMouth = sceneAround(520, () => [
  sceneBand(549, { 0: "#4A1C1E", 40: "#B0422A", 75: "#F2944A", 100: "#FFE08A" }),
  glow(274, 440, 340, 200, "#FFF0B0/90"),
  scatter(
    "60 86 2.4, 168 20 1.6, 236 62 2, 352 30 1.8, 412 84 2.4, 488 60 1.4, 130 128 1.6, 300 120 1.4",
    draw("dot #FFD87A 0 0 2"),
  ),
  scatter("30 420 1, 112 424 0.8, 190 416 1.1, 280 424 0.9, 362 414 1.1, 442 424 0.8, 522 418 1", flame),
  gradientShape("M-29 -57H577V549H-29ZM568 549V112C568 28 464 -22 274 -22C84 -22 -20 28 -20 112V549Z", {
    0: "#3E3040",
    100: "#5E4448",
  }),
  line(`${ARCH}V549M-20 112V549`, COLOR.ink, 42),
  line("M-20 112V549M568 112V549", "#8A5A50", 34),
  line(ARCH, "#A8705A", 34).replace('stroke-linecap="round"', 'stroke-dasharray="38 5"'),
  draw(`
    shape #C8A08A M-34 106L2 106L2 124L-34 124ZM546 106L582 106L582 124L546 124Z
    shape #B8A6A0>#6A5A62 M-34 470L582 470L582 560L-34 560Z
    patch #FFE0B0 M-34 460L582 460L582 474L-34 474Z
    line ink 3 M-34 459L582 459M-34 475L582 475`),
]);

/**
 * Left and right sockets mirror each other around x = 274. `as const` makes each entry a pair, so
 * that x and y are known to be numbers when it is taken apart.
 */
const SOCKETS = [
  [100, 62],
  [448, 62],
  [100, 300],
  [448, 300],
] as const;
/**
 * As a tuple it can be spread into the x and y arguments of `disc`, `glow`, `place` and `well`;
 * TypeScript wouldn't accept that for an array of unknown length.
 */
const MIDDLE = [274, 176] as const;
/**
 * In the template the tuple becomes "274,176", so the first ray reads M274,176L100 62. The rays
 * are drawn three times, with widths of 20, 14 and 5, for edge, metal and shine; the wells painted
 * later cover both ends.
 */
const rays = SOCKETS.map(([x, y]) => `M${MIDDLE}L${x} ${y}`).join("");
/**
 * Without a fill, so that the disc and the glow below stay visible. The innermost ring, with
 * radius 128, passes outside the claws, which end at 112.
 */
const circle = (radius: number, color: string, width: number) =>
  disc(...MIDDLE, radius, paint("none", color, width));

/** Its sockets lie around the piece. */
export const gemCircle = sceneAround(580, () => [
  sceneBand(609, { 0: "#241A52", 50: "#43307E", 100: "#1A1238" }),
  line("M-29 -20L150 -57M577 -20L398 -57M-29 420L120 609M577 420L428 609M274 440V609", "#6A54B4", 2),
  disc(...MIDDLE, 270, paint(verticalGradient("#6A54B4", "#30235F"), COLOR.ink, 4)),
  glow(...MIDDLE, 270, 260, "#C8A0FF/55"),
  circle(260, "#F0C05A", 3) + circle(232, "#F0C05A", 2) + circle(128, "#F0C05A", 2),
  line(rays, COLOR.ink, 20) + line(rays, "#CC8F42", 14) + line(rays, "#FFF3B8", 5),
  place(...MIDDLE, claws),
  well(...MIDDLE, 88),
  SOCKETS.map(([x, y]) => glow(x, y, 90, 90, "#FFE0A0/70") + well(x, y, 60)).join(""),
]);

/** Around the chosen socket. */
export const gemHalo = glow(72, 72, 72, 72, "#FFF0A0") + disc(72, 72, 60, paint("none", "#FFF3B8", 6));

const coins = (from: number, to: number, count: number) => {
  // The fixed seed gives the same heap each time the scene is drawn. Both heaps start from this
  // seed, so the first 50 coins of the lower one have the same x as those of the upper one.
  const random = seededRandom(12);
  return times(count, () => {
    // Each coin uses two random numbers, first for x over the whole painted width, then for y
    // between `from` and `to`. Two values of 0.5 give (274, 160) for the heap from 142 to 178.
    const [x, y] = [random() * 606 - 29, from + random() * (to - from)].map(Math.round);
    // The line break separates two shapes of the notation. The highlight is moved by 3 to the left
    // and up, as if lit from there.
    return draw(`oval #F6CE5A ${x} ${y} 15 9\ndot #FFF0A8 ${x - 3} ${y - 3} 6 2.5`);
  }).join("");
};

/**
 * Name and position of each gem. The gap between x = 118 and 352 is for the dragon at 262, which
 * is painted before the gems.
 */
const GEMS = [
  ["sapphire", -6, 114],
  ["amethyst", 60, 96],
  ["emerald", 118, 118],
  ["ruby", 352, 114],
  ["topaz", 404, 90],
  ["emerald", 462, 114],
  ["sapphire", 514, 102],
] as const;

/** A dragon guards the trays with gems. */
export const gemHoard = sceneAround(700, () => [
  sceneBand(729, { 0: "#123A3C", 24: "#2A6A60", 50: "#1E4A4A", 100: "#102A30" }),
  glow(274, 40, 320, 170, "#FFE08A/80"),
  draw(`
    patch #0E2C30 M-29 -57L90 -57L64 -20L82 10L20 60L30 120L-29 180ZM577 -57L470 -57L488 -24L468 4L534 50L520 120L577 180Z
    shape #E8AE3C>#9A5E1E M-34 158Q40 108 150 126Q274 100 400 124Q510 108 582 158L582 186L-34 186Z`),
  coins(142, 178, 50),
  scaled(262, 142, 1.36, figureMarkup(pet("dragon"))),
  ...GEMS.map(([name, x, y]) => place(x, y, icon(name, 52))),
  draw(`
    shape #8FC4B0>#4A8478 M-34 176L582 176L582 192L-34 192Z
    shape #E8AE3C>#7A4A1E M-34 650Q80 622 200 640Q340 618 460 638Q540 626 582 644L582 740L-34 740Z`),
  coins(654, 724, 60),
  draw("shape #7E4732>#33181A M78 658L410 658L418 681L410 704L78 704L70 681Z"),
]);

/** For one gem. */
export const gemTray = (width: number, height: number) =>
  box(width, height, 1.5, 18, paint(bronze, COLOR.ink, 3)) +
  box(width, height, 8, 12, paint(verticalGradient("#8E2A44", "#4E1428"), COLOR.ink, 2)) +
  draw(`line #FFB0A0/35 2 M20 14L${width - 20} 14`);

/** Hangs on the wall, with room for the drawing of a piece. */
export const pattern = pictureWithScale(
  460,
  476,
  draw(`
    patch ink/35 M36 26L436 26L436 474L36 474Z
    shape #2F8A84>#1C5A62 M26 16L434 16L434 454L26 454Z
    line #F0C05A 3 M38 26L422 26L422 444L38 444Z
    shape #FFFAEC>#F0DFBC M50 34L410 34L410 436L50 436Z
    shape #6E3426>#33181A M66 286L394 286L386 327L394 368L66 368L74 327Z
    line #E8B45E 2.5 M78 294L382 294M78 360L382 360
    rod #8A4A30 14 M14 16L446 16
    rod #8A4A30 18 M14 456L446 456
    oval bronze 12 16 9 12
    oval bronze 448 16 9 12
    oval bronze 12 456 10 14
    oval bronze 448 456 10 14`),
  1.5,
);

/**
 * The scrolls are painted first and begin at y = -40, inside the jar, whose rim at -56 hides their
 * lower ends. The jar's foot is at the origin, so `scatter` gets points on the floor.
 */
const rolls = draw(`
  rod #F3E4C0 15 M-22 -40L-34 -118M0 -40L2 -136M20 -40L34 -108
  line #D5452D 16 M-29 -84L-31 -94M1 -92L1 -102M27 -74L29 -84
  dot ink/40 0 2 54 10
  shape #F4FAF8>#9FC4CC M-36 -56L36 -56Q52 -28 34 0L-34 0Q-52 -28 -36 -56Z
  line #3A78B0 4 M-42 -34Q-28 -46 -14 -34T14 -34T42 -34
  rod #D8ECEC 5 M-38 -57L38 -57`);

/** Where the smiths keep their drawings. The wall can be higher. */
export const patternRoom = popupScene(562, () => [
  gradientShape("M0 0H606V470H0Z", { 0: "#1C2C44", 100: "#3C5C74" }),
  line(times(10, (i) => `M${i * 66 + 6} 0V470`).join(""), "#14202E", 3),
  glow(303, 200, 330, 280, "#FFD890/70"),
  gradientShape("M0 470H606V562H0Z", { 0: "#A8683C", 100: "#5E3324" }),
  line("M0 470H606", COLOR.ink, 3),
  draw("line #F0C05A 4 M213 72L303 34L393 72\noval bronze 303 34 7"),
  scatter("31 540 0.56, 575 540 0.56", rolls),
]);
