/*
 * Builds two tables of pictures: `pictures` by short name and `files` by path. Small parts are SVG
 * strings drawn around an origin of their own, then moved, scaled and joined from back to front.
 * Fish, file names and gauge bands come from the same lists as the rules, so a new fish in
 * `allFish` gets its pictures here without further code, provided that its drawing is in `FISH`.
 * The paintings of the fishing places serve as backgrounds, as cards in the list and, for the near
 * shore, as the scene of the rod's window.
 */
import { HOOKED_FISH_PICTURE } from "../../../src/GamePackage/Game/Modules/FishGame/hookedFishPictureSize";
import { figureMarkupAt } from "../../art/figures/figure";
import { bounds, draw, type Pair } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { stone } from "../../art/scenery/props";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { ANGLER_SIZE, angler, BAMBOO, FEET, type RodColors } from "./anglerArt";
import { FISH, type FishName, leaping, silhouette } from "./fishes";
import { ABOVE, SEA, SEAS, SKYLINE, SMALL } from "./fishingPlaceArt";
import { allFish } from "./fishKindsPlacesAndBaits";
import { GREEN, RED } from "./lineTensionZones";

/**
 * The trough inside the edge is 656 - 2 * 8 = 640 px wide, the same as the picture
 * `fishGaugeFill`. Change both together.
 */
const GAUGE = { width: 656, height: 52, edge: 8 };

/** The client draws the value and the float over it. */
function gauge() {
  const { width, height, edge } = GAUGE;
  // Maps a value from 0 to 100 to the trough: 50 gives 328, 80 gives 520 and 90 gives 584.
  const at = (value: number) => edge + ((width - 2 * edge) * value) / 100;
  const band = (from: number, to: number, top: string, low: string) =>
    `<path d="M${at(from)} ${edge}H${at(to)}V${height - edge}H${at(from)}Z" fill="${verticalGradient(top, low)}"/>`;
  // The dark band covers the whole range and must come first. It stays visible below 50 and from
  // 80 to 90. The end of the red band needs no mark, as the trough ends there.
  const bands = [
    band(0, 100, "#2E4450", "#3E5A66"),
    band(GREEN.start, GREEN.end, "#8FF0A8", "#2FAE6A"),
    band(RED.start, RED.end, "#E8503A", "#B82A1E"),
    line([GREEN.start, GREEN.end, RED.start].map((value) => `M${at(value)} 4V48`).join(""), COLOR.cream, 3),
  ];
  // The bands have square corners, so the clip path rounds them off at the ends of the trough. Its
  // height of 36 is 52 - 2 * 8 and has to follow `GAUGE`.
  return [
    box(width, height, 1.5, 24, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)),
    box(width, height, 6, 20, paint(verticalGradient("#1A1114", "#3A2A2C"))),
    `<clipPath id="trough"><rect x="${edge}" y="${edge}" width="${width - 2 * edge}" height="36" rx="18"/></clipPath>`,
    `<g clip-path="url(#trough)">${bands.join("")}</g>`,
  ].join("");
}

/**
 * The origin lies on the line between the white and the red half. At (22, 54) in its picture of 92
 * px height, it reaches from about 8 to 84.
 */
const float = draw(`
  rod #FFF3D9 3 M0 -46L0 -26
  shape #FFFFFF M-17 0C-17 -18 -10 -28 0 -28C10 -28 17 -18 17 0Z
  shape #E8452E M-17 0C-17 18 -10 30 0 30C10 30 17 18 17 0Z
  patch white/70 M-10 -6C-10 -16 -6 -22 -2 -23C-4 -16 -5 -10 -5 -6Z`);

/**
 * The discs lie on top of each other from the largest to the smallest. The first is 6 px lower
 * than the others, so that it shows as a thick lower rim. Both states of the button share this
 * shape and differ only in colour.
 */
const rodButton = (rim: string, top: string, low: string) =>
  [
    disc(118, 122, 114, paint(rim, COLOR.ink, 4)),
    disc(118, 116, 112, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 4)),
    disc(118, 116, 99, paint(verticalGradient(top, low), COLOR.ink, 3)),
    disc(118, 116, 91, paint("none", "#FFD98F")),
    place(60, 30, icon("fishingRod", 116, "paper")),
  ].join("");

/**
 * The origin is at the middle of the lower edge, and the points reach up to -34.
 */
const crown = draw(`
  shape #FFD24A M-26 0L-30 -28L-14 -14L0 -34L14 -14L30 -28L26 0Z
  oval #E8452E 0 -8 5
  dot #FFF3C0 -14 -6 3
  dot #FFF3C0 14 -6 3`);

/**
 * The legs come first, so that the body covers where they join it.
 */
const grasshopper = draw(`
  rod #4E8A34 4 M8 -2L30 -34L40 10M-6 2L-18 22M14 4L18 24
  shape #8CCB4E M-38 4C-34 -14 -10 -18 6 -16L30 -10C24 4 -4 14 -38 8Z
  shape #A8DE66 M10 -14C12 -28 36 -28 38 -12C38 2 24 6 16 0Z
  line ink 2.5 M30 -22Q36 -36 46 -36
  eye ink 28 -13 0.6`);

/**
 * Two strands from almost the same root: the second starts 14 px to the right, is thinner and
 * reaches 0.72 of the height.
 */
const weed = (x: number, y: number, height: number, color: string) =>
  line(
    `M${x} ${y}C${x - 18} ${y - height * 0.3} ${x + 20} ${y - height * 0.6} ${x - 4} ${y - height}`,
    color,
    9,
  ) +
  line(
    `M${x + 14} ${y}C${x + 30} ${y - height * 0.25} ${x} ${y - height * 0.5} ${x + 22} ${y - height * 0.72}`,
    color,
    7,
  );

/**
 * The origin is at the foot, so that scaling keeps the coral on the ground.
 */
const coral = (color: string) =>
  draw(`shape ${color} M-8 0C-6 -20 -10 -30 -24 -36C-36 -42 -38 -60 -30 -64C-22 -64 -24 -50 -12 -46C-8 -60 -14 -76 -6 -84
    C4 -86 6 -72 4 -54C16 -56 18 -72 28 -74C38 -70 30 -50 18 -42C8 -36 10 -20 12 0Z`);

/**
 * Used for several sizes. The ground and the plants are measured from `height`, the surface and
 * the beams of light from the top. In a low picture the beams simply run out of it.
 */
function depths(width: number, height: number) {
  // The fixed seed keeps the bubbles the same on every run, while their positions stretch with the
  // size.
  const random = seededRandom(9);
  // Each T mirrors the previous bend, so crests and troughs alternate. The last point is 20 px
  // beyond the right edge, which keeps the line's end out of sight.
  const waves = `M0 28Q40 12 82 26T164 24T246 28T328 24T410 28T492 24T574 28T${width + 20} 24`;
  const bubbles = times(34, () => {
    // From 2 to 10 px. The centres lie between 60 and `height - 40`, below the surface and off the
    // lower edge.
    const radius = (2 + random() * 8).toFixed(1);
    return `<circle cx="${(random() * width).toFixed(0)}" cy="${(60 + random() * (height - 100)).toFixed(0)}" r="${radius}" fill="#E8FBFF" fill-opacity=".14" stroke="#E8FBFF" stroke-opacity=".5" stroke-width="2"/>`;
  });
  // The wave line is used twice: closed along the top edge it fills the air above the water, which
  // also hides the upper ends of the beams, and left open it is the white line of the surface.
  return [
    gradientShape(`M0 0H${width}V${height}H0Z`, {
      0: "#BFEFE0",
      10: "#7CD0CE",
      40: "#3A9FB2",
      75: "#1F6F8E",
      100: "#1A5674",
    }),
    gradientShape("M60 0L180 0L40 620L-120 620ZM270 0L350 0L300 700L170 700ZM450 0L570 0L640 640L480 640Z", {
      0: "#FFFFFF/34",
      100: "#FFFFFF/0",
    }),
    gradientShape(`${waves}V0H0Z`, { 0: "#FFF3D0", 100: "#E8F7E0" }),
    `<path d="${waves}" fill="none" stroke="#fff" stroke-width="4" stroke-opacity=".8"/>`,
    gradientShape(
      `M0 ${height - 66}Q120 ${height - 98} 260 ${height - 74}T520 ${height - 78}T${width} ${height - 86}V${height}H0Z`,
      {
        0: "#F2D9A0",
        100: "#C89E64",
      },
    ),
    weed(26, height - 40, 190, "#2E8F6A"),
    weed(width - 40, height - 46, 230, "#2A8060"),
    weed(width * 0.52, height - 54, 120, "#3FA47A"),
    scaled(width * 0.46, height - 32, 0.7, coral("#F07A7A")),
    scaled(width - 22, height - 20, 0.66, coral("#F2A24A")),
    scatter(`${width * 0.36} ${height - 16} 0.7, 70 ${height - 16} 0.8`, stone),
    ...bubbles,
  ].join("");
}

/** Position in the fish's drawing, if it isn't `FRONT`. */
const MOUTHS: Partial<Record<FishName, Pair>> = {
  needle: [108, -2],
  mirror: [58, 12],
  seahorse: [60, -35],
  lantern: [66, 6],
  ribbon: [90, -10],
  ironhead: [60, 22],
  sunfish: [74, 0],
  swordfish: [54, 4],
  puffer: [70, 10],
  peacock: [70, 5],
  coralbird: [73, 5],
};
/**
 * The x is positive because the drawings face right. A fish whose mouth is elsewhere needs an
 * entry in `MOUTHS`, or it will hang beside the hook.
 */
const FRONT: Pair = [82, 6];

function fishIcon(fish: FishName) {
  const { x, y, width, height } = bounds(FISH[fish]);
  // The longer side becomes 76 px, which leaves 2 px on both sides of the 80 px icon: a fish of
  // 190 x 100 gets a zoom of 0.4.
  const zoom = 76 / Math.max(width, height);
  // Moves the middle of the bounds, not the drawing's origin, to (40, 40), as a drawing needn't be
  // centred around its origin.
  return scaled(40 - (x + width / 2) * zoom, 40 - (y + height / 2) * zoom, zoom, FISH[fish]);
}

/**
 * Four pictures for each fish: icon, full drawing, silhouette and leap. Paths use `code`, and the
 * item rows name the same icon, `fish` with the code. The full drawing and the silhouette share
 * size and position, so one can replace the other. In the leap the mouth is put exactly where
 * `HOOKED_FISH_PICTURE` says.
 */
const fishFiles = allFish.flatMap(({ code, drawing }): [string, SvgPicture][] => [
  [`Icon/item/fish${code}.png`, sharpPicture(80, 80, () => fishIcon(drawing))],
  [`UI/Fish/${code}.png`, sharpPicture(250, 200, () => place(125, 100, FISH[drawing]))],
  [
    `UI/Fish/${code}_unknown.png`,
    pictureWithScale(250, 200, () => place(125, 100, silhouette(drawing, "#14435C")), 1.5),
  ],
  [
    `UI/Fish/${code}_leap.png`,
    sharpPicture(HOOKED_FISH_PICTURE.width, HOOKED_FISH_PICTURE.height, () =>
      scaled(
        HOOKED_FISH_PICTURE.mouth.x,
        HOOKED_FISH_PICTURE.mouth.y,
        1.55,
        leaping(drawing, MOUTHS[drawing] ?? FRONT),
      ),
    ),
  ],
]);

/** Covers a locked fishing place. */
const mist = (width: number, height: number) =>
  `<clipPath id="mist">${box(width, height, 2, 12, "")}</clipPath><g clip-path="url(#mist)">${times(14, (i) =>
    glow((i * 97) % width, 40 + ((i * 61) % (height - 40)), 190, 62, "#E4EEF0/44"),
  ).join("")}</g>`;

/** In its window, the rod's look changes with its level. */
const RODS: RodColors[] = [
  BAMBOO,
  { wood: "#C8443A", light: "#FFB49A", grip: "#33181A", ring: COLOR.bronzeLight },
  { wood: "#4FB59A", light: "#D8FFE8", grip: "#E8A83A", ring: "#FFF3D9" },
];

/** In the fishing rod's window. `above` and `zoom` cut the pier out of the near shore's picture. */
const PIER = { width: 606, height: 376, above: 376, zoom: 606 / SEA.width };
/**
 * The zoom is 606 / 720, about 0.84. The window's 376 px therefore show the painting from y = 376
 * to about 823, which includes the deck at 770.
 */
const atPier = (body: string) => scaled(0, -PIER.above * PIER.zoom, PIER.zoom, body);

function anglerWithRod(rod: RodColors) {
  const figure = angler(rod);
  // The fishing hook is under water.
  const parts = figure.parts.filter(({ slot }) => slot !== "barb");
  // The angler goes through the same crop as the scenery, so `FEET` is a position in the near
  // shore's painting and not in the window.
  return sharpPicture(PIER.width, PIER.height, () =>
    atPier(scaled(FEET.x, FEET.y, ANGLER_SIZE, figureMarkupAt({ ...figure, parts }, "diaoyv"))),
  );
}

/** The planks in front lead to the pier. */
const pier = sceneAround(632, () => [
  place(-29, -57, atPier(SEAS[1].day())),
  sceneBand(661, { 0: "#C98E58", 100: "#7A4A30" }, 296),
  line(times(5, (i) => `M-29 ${366 + 72 * i}H577`).join(""), "#5A3424", 3),
  line("M-29 297H577", COLOR.ink, 3),
  line("M-29 301H577", "#FFE0A8", 4),
  ...[-4, 552].flatMap((x) =>
    [330, 402, 474, 546, 618].map((y) => disc(x, y, 5, paint("#4A2A22", COLOR.bronze, 1.5))),
  ),
]);

/** In the list of fishing places. */
const CARD = { width: 616, height: 230, zoom: 616 / SEA.width };
/**
 * The zoom is 616 / 720, about 0.86, so a card of 230 px shows the painting from `SKYLINE`, 268,
 * to about 537, with the horizon at 470.
 */
const fromAfar = (sea: string) => scaled(0, -SKYLINE * CARD.zoom, CARD.zoom, sea);

/**
 * Two backgrounds and one card for each place. `ABOVE` moves the painting's top from -400 to 0.
 * The backgrounds are called without a scale and show the island at full size; the card passes
 * `SMALL`.
 */
const seaFiles = Object.entries(SEAS).flatMap(([id, hours]): [string, SvgPicture][] => [
  ...(["day", "night"] as const).map((hour): [string, SvgPicture] => [
    `Bg/fish_${id}_${hour}.jpg`,
    pictureWithScale(SEA.width, SEA.height, () => place(0, ABOVE, hours[hour]()), 1.5),
  ]),
  [`UI/Fish/place${id}.png`, framed(CARD.width, CARD.height, () => [fromAfar(hours.day(SMALL))])],
]);

/**
 * The soft glows and the mist use a scale of 1, the shapes with clear edges `sharpPicture`.
 */
export const pictures: Record<string, SvgPicture> = {
  fishGauge: sharpPicture(GAUGE.width, GAUGE.height, gauge),
  fishGaugeFill: sharpPicture(
    640,
    14,
    () => line("M7 7H633", COLOR.ink, 14) + line("M7 7H633", "#FFD76A", 9) + line("M7 5H633", "#FFF6C8", 2.5),
  ),
  fishFloat: sharpPicture(44, 92, () => place(22, 54, float)),
  fishGlow: pictureWithScale(200, 140, () => glow(100, 70, 100, 70, "#C8FFD8"), 1),
  fishThumb: sharpPicture(236, 240, () => rodButton(COLOR.cinnabarDark, COLOR.cinnabarLight, COLOR.cinnabar)),
  fishThumbRest: sharpPicture(236, 240, () => rodButton(COLOR.jadeDark, COLOR.jadeLight, COLOR.jade)),
  fishName: sharpPicture(
    48,
    36,
    () => box(48, 36, 1, 17, paint(COLOR.lacquerDark, COLOR.bronze)),
    [18, 0, 18, 0],
  ),
  fishNameUnknown: sharpPicture(
    48,
    36,
    () => box(48, 36, 1, 17, `${paint(COLOR.night, "#5A8A9A")} fill-opacity=".8"`),
    [18, 0, 18, 0],
  ),
  /** Behind a caught fish in the handbook. It is white, so that the client can tint it. */
  fishHalo: pictureWithScale(300, 170, () => glow(150, 85, 150, 85, "#FFFFFF/60"), 1),
  fishMist: pictureWithScale(CARD.width, CARD.height, () => mist(CARD.width, CARD.height), 1),
  fishCrown: sharpPicture(72, 48, () => place(36, 40, crown)),
  fishBite: sharpPicture(92, 100, () =>
    draw(`shape #FFF6D0 M46 4C74 4 88 20 88 42C88 62 74 74 56 76L46 96L38 76C18 74 4 62 4 42C4 20 18 4 46 4Z
      shape #E8452E M38 18L54 18L51 48L41 48Z
      oval #E8452E 46 60 7`),
  ),
};

/**
 * If two entries had the same path, the later one would win without an error. The underwater scene
 * is drawn larger than the frames that crop it: for the pool, 656 * 0.84 is 551 px for a width of
 * 548, and 520 * 0.84 - 130 is about 307 px for a height of 300.
 */
export const files: Record<string, SvgPicture> = Object.fromEntries([
  ...fishFiles,
  ...seaFiles,
  ["UI/Fish/depths.png", framed(656, 812, () => [depths(656, 812)])],
  ["UI/Fish/contestDepths.png", framed(656, 920, () => [depths(656, 920)])],
  ["UI/Fish/pool.png", framed(548, 300, () => [scaled(0, -130, 0.84, depths(656, 520))])],
  ["UI/Fish/pier.png", pier],
  ...RODS.map((look, i) => [`UI/Fish/rod${i + 1}.png`, anglerWithRod(look)]),
  ["UI/Fish/shared.png", framed(374, 116, () => [scaled(-20, -30, 0.6, depths(700, 246))])],
  ["Icon/item/baitWorm.png", sharpPicture(80, 80, () => icon("bait", 80))],
  ["Icon/item/baitHopper.png", sharpPicture(80, 80, () => place(37, 46, scaled(0, 0, 0.92, grasshopper)))],
  ["Icon/item/baitGolden.png", sharpPicture(80, 80, () => icon("bait", 80, "gold"))],
  ["Icon/item/baitSilver.png", sharpPicture(80, 80, () => icon("bait", 80, "steel"))],
]);
