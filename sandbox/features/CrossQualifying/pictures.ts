/*
 * Paints the contest's scenery, banners and masked fighters as SVG and gathers them in two tables,
 * one keyed by picture name and one by file path. Small painters return markup strings, and the
 * scenes join these from back to front, because in SVG later shapes cover earlier ones. Irregular
 * forms come from a fixed seed or from arithmetic on the index. Masks, avatars and file names are
 * matched by index alone, so their lists must keep the same order.
 */
import { figureMarkup } from "../../art/figures/figure";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { arenaStage } from "../../art/scenery/arena";
import { countingScene } from "../../art/scenery/countingTable";
import { cloudSea, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane, lantern, pine } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { box, COLOR, disc, flipped, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import { avatarPicture } from "../Appearance/botAvatars";
import { podium } from "../Rank/pictures";
import { step } from "../SingleArena/pictures";
import { maskedAvatars } from "./maskedAppearances";
import { MASKS, maskedFighter } from "./maskedFighterFigures";

/** How far the background extends beyond the designed screen, in px. */
const [ABOVE, BELOW] = [400, 40];

/**
 * Six colours for eight banners, so the last two repeat the first two.
 */
const CLOTHS = ["#D5452D", "#2E8F7C", "#E8A23A", "#3A78C8", "#8A5AB8", "#E07A9A"];

/**
 * The origin is the foot of the pole, and the banner grows upwards into negative y. With a height
 * of 92 the cloth hangs from -88 to about -32.
 */
const banner = (color: string, height: number) =>
  [
    line(`M0 0V${-height}`, COLOR.ink, 8) + line(`M0 0V${-height}`, "#C98A4A", 4),
    `<path d="M2 ${-height + 4}H36L30 ${-height + 30}L38 ${-height + 58}L20 ${-height + 50}L2 ${-height + 60}Z" ${paint(verticalGradient(mix(color, "#FFFFFF", 0.22), mix(color, COLOR.ink, 0.2)), COLOR.ink, 3)}/>`,
    disc(0, -height, 6, paint(COLOR.bronzeLight, COLOR.ink, 2.6)),
  ].join("");

/** The servers' banners, along the far edge of the platform. */
const banners = (rx: number, ry: number) =>
  times(8, (i) => {
    // The half step keeps the row symmetric and off the very tips of the ellipse: the angles run
    // from 11.25° to 168.75°. With radii of 262 and 46 the first banner stands at about (-257,
    // -9).
    const angle = (Math.PI * (i + 0.5)) / 8;
    const color = CLOTHS[i % CLOTHS.length];
    // Both signs are negated: the cosine so that the row runs from left to right, the sine so that
    // it stays on the upper, far half of the ellipse.
    return place(-Math.cos(angle) * rx, -Math.sin(angle) * ry, banner(color, 92));
  }).join("");

/** The rock that carries the platform. */
function pillar(width: number, height: number) {
  // Edges and seams draw from this one sequence in turn, so an additional call in between changes
  // the shape of everything after it.
  const random = seededRandom(41);
  // Nine points from top to bottom; the side is -1 for the left edge and 1 for the right.
  const edge = (side: number) =>
    times(9, (i) => {
      const part = i / 8;
      // The sine narrows the rock most at five eighths of its height. For a width of 400 the half
      // width is 200 at the top, 132 there and about 160 at the foot, each give or take 11.
      const half = (width / 2) * (1 - 0.34 * Math.sin(part * Math.PI * 0.8)) + (random() - 0.5) * 22;
      return `${(side * half).toFixed(0)} ${(part * height).toFixed(0)}`;
    });
  // The right edge is reversed so that the path goes down the left side and back up the right one.
  // Otherwise the outline would cross itself.
  const outline = `M${[...edge(-1), ...edge(1).reverse()].join("L")}Z`;
  const seams = times(7, (i) => {
    // Seven seams spread evenly around the middle, from -132 to 132 for a width of 400, which
    // keeps their starting points well inside the outline.
    const x = (i - 3) * width * 0.11;
    return `M${x} ${20 + random() * 40}q${(random() - 0.5) * 30} ${height * 0.16} ${(random() - 0.5) * 16} ${height * (0.24 + random() * 0.3)}`;
  });
  // The outline's 8 px stroke comes first, and the filled shape then covers its inner half, so
  // about 4 px of ink remain visible.
  return [
    `<path d="${outline}" ${paint("none", COLOR.ink, 8)} stroke-linejoin="round"/>`,
    gradientShape(outline, { 0: "#A8788A", 45: "#7A4E6A", 100: "#4E3350" }),
    line(seams.join(""), "#3A243E88", 4),
  ].join("");
}

/**
 * The sag is how far the middle hangs below the straight line between both ends. From (20, 372) to
 * (150, 330) with a sag of 30, the middle is at (85, 381).
 */
function bridge(x1: number, y1: number, x2: number, y2: number, sag: number) {
  // The term 4t(1 - t) is 0 at both ends and 1 in the middle. It describes exactly the curve drawn
  // below, so ropes and lanterns meet the deck.
  const at = (t: number) => [x1 + (x2 - x1) * t, y1 + (y2 - y1) * t + sag * 4 * t * (1 - t)];
  // A quadratic curve reaches only halfway to its control point, hence twice the sag. The shift dy
  // serves to draw the handrail parallel to the deck.
  const curve = (dy: number) =>
    `M${x1} ${y1 + dy}Q${(x1 + x2) / 2} ${(y1 + y2) / 2 + 2 * sag + dy} ${x2} ${y2 + dy}`;
  // Thirteen ropes at steps of a twelfth include both ends. Their length of 26 must equal the
  // handrail's shift, or they would miss it.
  const ropes = times(13, (i) => {
    const [x, y] = at(i / 12);
    return `M${x} ${y - 26}V${y}`;
  });
  // At a quarter, half and three quarters of the way, so none hangs at an end.
  const lights = times(3, (i) => {
    const [x, y] = at((i + 1) / 4);
    return scaled(x, y + 4, 0.5, lantern);
  });
  return [
    line(curve(0), COLOR.ink, 15) + line(curve(0), "#C98A4A", 9),
    line(ropes.join(""), "#4A2A30", 3),
    line(curve(-26), COLOR.ink, 6) + line(curve(-26), "#E8C07A", 3),
    lights.join(""),
  ].join("");
}

/**
 * The bank fades in below its top and reaches down to 1330, just past the 1320 at which the
 * backdrops end, so no gap shows at the bottom.
 */
const clouds = (top: number, light: string, shade: string) =>
  gradientShape(`M0 ${top}H720V1330H0Z`, { 0: `${shade}/0`, 14: shade, 100: shade }) +
  times(10, (i) => {
    // Varies the puffs without a random source: the sizes begin 54, 62, 70, 78, 57 and are the
    // same for each bank. Their centres run from -20 to 736, beyond both sides of the 720 px
    // width.
    const size = 54 + ((i * 37) % 29);
    return glow(i * 84 - 20, top + 44 + (i % 3) * 16, 1.9 * size, 0.62 * size, `${light}/70`);
  }).join("");

/** Behind the positioning matches and the group's ranking. */
const summit = () =>
  [
    gradientShape(`M0 ${-ABOVE}H720V1330H0Z`, {
      0: "#2C2E56",
      22: "#4E4272",
      32: "#B0688A",
      41: "#F7B07E",
      47: "#FFE0A8",
      70: "#8A5A7C",
    }),
    glow(360, 250, 460, 260, "#FFF0C0/80"),
    disc(360, 176, 118, 'fill="#FFF3D0" fill-opacity=".9"'),
    scatter("120 150 0.7, 176 122 0.5, 590 168 0.6", crane),
    mountainRange(
      "70 200 250, 640 220 280, 230 150 150, 500 170 170",
      420,
      { color: "#D69A9A", haze: "#FAD3A8" },
      210,
    ),
    cloudSea(720, 330, 700, "#F6C6A4"),
    mountainRange(
      "-10 230 250, 735 240 270",
      560,
      { color: "#9A6480", haze: "#E8A890", tree: pine("#5A4060") },
      521,
    ),
    bridge(20, 372, 150, 330, 30),
    bridge(700, 366, 570, 330, 30),
    place(360, 300, pillar(400, 560)),
    place(360, 280, arenaStage(272, 50, 30)),
    place(360, 280, banners(262, 46)),
    clouds(500, "#FFE0C0", "#D69A9C"),
    clouds(640, "#F2B8A8", "#A8708C"),
    clouds(800, "#C88A9C", "#7A5078"),
    clouds(980, "#8E6284", "#543A5E"),
  ]
    .flat()
    .join("");

/** Behind the duels, and behind the screen on which the player waits for the next stage. */
const viewFromPlatform = () =>
  [
    gradientShape(`M0 ${-ABOVE}H720V1330H0Z`, {
      0: "#2C2E56",
      24: "#4E4272",
      44: "#B0688A",
      58: "#F7B07E",
      68: "#FFE0A8",
    }),
    glow(360, 560, 560, 380, "#FFF0C0/80"),
    disc(360, 520, 190, 'fill="#FFF3D0" fill-opacity=".9"'),
    scatter("110 330 0.9, 186 288 0.6, 610 360 0.8", crane),
    mountainRange(
      "40 230 420, 690 240 470, 190 170 260, 560 180 290",
      800,
      { color: "#D69A9A", haze: "#FAD3A8" },
      240,
    ),
    clouds(640, "#FFE0C0", "#D69A9C"),
    mountainRange(
      "-20 240 360, 740 250 380",
      900,
      { color: "#9A6480", haze: "#E8A890", tree: pine("#5A4060") },
      521,
    ),
    clouds(760, "#F2B8A8", "#A8708C"),
    clouds(900, "#C88A9C", "#7A5078"),
    place(360, 924, scaled(0, 0, 1.3, banners(256, 74)), arenaStage(350, 108, 44)),
  ]
    .flat()
    .join("");

/** On the steps of the ranking. It separates the players who will be promoted, stay or be demoted. */
const landing = (color: string) => (width: number, height: number) =>
  [
    `<path d="M2 0H${width - 2}V${height}H2Z" ${paint(verticalGradient("#D8C8A0", "#A8977A"), COLOR.ink, 3)}/>`,
    line(`M8 6H${width - 8}`, "#FFF6DE90", 3),
    place(
      width / 2 - 110,
      0,
      `<path d="M0 1.5H220V${height - 1.5}H0Z" ${paint(verticalGradient(mix(color, "#FFFFFF", 0.2), mix(color, COLOR.ink, 0.2)), COLOR.ink, 3)}/>`,
      line(`M9 2V${height - 2}M211 2V${height - 2}`, "#FFE19A", 3),
    ),
  ].join("");

/**
 * Four px longer than the 548 px painting at either end, so that the outlines of its ends fall
 * outside.
 */
const beam = `<path d="M-4 0H552V12H-4Z" ${paint(verticalGradient("#B85A3A", "#6E2E26"), COLOR.ink, 3)}/>${line("M0 3.5H548", "#FFD9A088", 2)}`;

/** Behind the rewards. The rank tiers' icons hang from its beams. */
const danWall = framed(548, 464, () => [
  gradientShape("M0 0H548V464H0Z", { 0: "#3A3566", 45: "#8E5C8C", 80: "#E8A090" }),
  mountainRange("60 170 250, 290 200 220, 490 170 270", 470, { color: "#8A5C84", haze: "#E0A096" }, 240),
  [16, 240].map((y) => place(0, y, beam)),
  [4, 530].map((x) =>
    place(x, 0, `<path d="M0 -4H14V470H0Z" ${paint(verticalGradient("#C2432E", "#8E2C24"), COLOR.ink, 3)}/>`),
  ),
]);

/** For the player's rank tier and the time until the next stage or its sign-up begins. */
const danBanner = () => {
  // The hem zigzags between 452 and 476. The golden trim below repeats these corners about 20 px
  // higher, so both paths have to change together.
  const cloth = "M20 22H420V452L370 476L320 452L270 476L220 452L170 476L120 452L70 476L20 452Z";
  return [
    line("M70 0L40 16M370 0L400 16", COLOR.ink, 7) + line("M70 0L40 16M370 0L400 16", "#E8C07A", 3),
    `<path d="${cloth}" ${paint(verticalGradient("#8E3A5A", "#4A2A5E"), COLOR.ink, 4)} stroke-linejoin="round"/>`,
    glow(220, 140, 180, 130, "#FFD98F/60"),
    line("M32 436V34H408V436", "#FFD98F", 3),
    line("M32 436L70 456L120 433L170 456L220 433L270 456L320 433L370 456L408 436", "#FFD98F", 3),
    box(440, 30, 1.5, 12, paint(verticalGradient("#C98A52", "#7A4428"), COLOR.ink, 4)),
    line("M14 10H426", "#F2C890", 3),
    disc(12, 15, 10, paint(COLOR.bronzeLight, COLOR.ink, 3)) +
      disc(428, 15, 10, paint(COLOR.bronzeLight, COLOR.ink, 3)),
  ].join("");
};

/**
 * The three zone pictures differ only in colour: landing takes the colour first and returns the
 * painter that receives width and height. The wall is already a finished picture and needs no size
 * here.
 */
export const pictures: Record<string, SvgPicture> = {
  danBanner: sharpPicture(440, 480, danBanner),
  danWall,
  qualifyingOwnStep: sharpPicture(704, 122, (width, height) => step(width, height, true)),
  zoneUp: sharpPicture(704, 38, landing("#2E8F7C")),
  zoneStay: sharpPicture(704, 38, landing("#8A6A3E")),
  zoneDown: sharpPicture(704, 38, landing("#C2432E")),
};

/** Two masked fighters on the summit, at dusk. */
const duel = countingScene(() => [
  gradientShape("M0 0H606V706H0Z", { 0: "#2E2A5A", 18: "#B0688A", 32: "#FFD8A8", 100: "#5A3A6E" }),
  glow(303, 130, 210, 150, "#FFE8B8"),
  disc(303, 130, 74, 'fill="#FFF3D0" fill-opacity=".9"'),
  mountainRange(
    "60 150 240, 546 160 260",
    270,
    { color: "#9A6480", haze: "#F4C8A8", tree: pine("#5A4060") },
    61,
  ),
  cloudSea(606, 190, 280, "#F8DCC4"),
  place(303, 222, banners(270, 44), arenaStage(290, 44, 500, ["#A88AB0", "#4A3A6A"])),
  scaled(206, 240, 0.82, figureMarkup(maskedFighter(MASKS[0]))),
  scaled(400, 240, 0.82, flipped(figureMarkup(maskedFighter(MASKS[1])))),
]);

/**
 * Each avatar takes the mask at its own index, so there must be at least as many masks as avatars.
 * Both arena backdrops are 400 + 1280 + 40 = 1720 high and shifted down by 400, which puts y = 0
 * of a scene at the top of the designed screen and leaves the sky above it.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Arena/maskedDuel.png": duel,
  ...Object.fromEntries(
    maskedAvatars.map(({ icon }, i) => [
      `Icon/appearance/${icon}.png`,
      avatarPicture(() => maskedFighter(MASKS[i]), "#B49BE0"),
    ]),
  ),
  ...Object.fromEntries(
    MASKS.map((mask, i) => [
      `UI/Arena/masked_${i + 1}.png`,
      sharpPicture(140, 128, () => scaled(64, 122, 0.52, figureMarkup(maskedFighter(mask)))),
    ]),
  ),
  "UI/Arena/arena_banner2.png": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, summit()),
    1.25,
  ),
  "UI/Arena/arena_battle2.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, viewFromPlatform()),
    1.25,
  ),
  "UI/Arena/cq_podium.png": podium({ 0: "#3A3566", 40: "#B0688A", 72: "#FFD8A8" }, "#F8DCC4", () => [
    mountainRange(
      "90 170 230, 520 180 240",
      330,
      { color: "#9A6480", haze: "#F4C8A8", tree: pine("#5A4060") },
      61,
    ),
    place(308, 236, banners(250, 60)),
  ]),
};
