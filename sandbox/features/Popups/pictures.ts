/*
 * Draws the pictures that lie over a screen: text bubbles, bands, celebration banners, the
 * joystick and the treasury of rewards. Small functions return SVG markup, and shapes that come
 * later in a string or list cover the earlier ones. The two records at the end pair these
 * functions with their sizes, so the coordinates inside a function must fit the size given there.
 * One record is keyed by short names and the other by image paths, and the silk banner is the same
 * object in both.
 */
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { brackets, flat, roof, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, scatter } from "../../art/scenery/landscapePainting";
import { leaning } from "../../art/scenery/noticeBoard";
import { lantern } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { plaque, titleClouds } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import {
  box,
  COLOR,
  disc,
  line,
  mirrored,
  paint,
  place,
  ring,
  scaled,
  verticalGradient,
} from "../../art/svg";

/** Dark, to stand out from the paper-coloured windows. */
const tipsBackground = () =>
  box(64, 64, 1, 16, paint(COLOR.night)) + box(64, 64, 3, 14, paint("none", COLOR.bronze));

/** Of a text bubble. Its lower part covers the bubble's border. */
const pointer = () =>
  `<path d="M1 13L16 0L31 13Z" fill="${COLOR.ink}"/><path d="M2 18V15L16 3L30 15V18Z" fill="${COLOR.night}"/>` +
  line("M1 15H3L16 3.5L29 15H31", COLOR.bronze, 2);

/** Behind texts that appear over a screen. */
function band(width: number, height: number) {
  // `at % 1` is 0 for both 0 and 1, so the outer stops are transparent, while 0.2 and 0.8 keep the
  // given opacity. The band thus fades out to the left and right.
  const fadingGradient = (id: string, color: string, opacity: number) =>
    `<linearGradient id="${id}">${[0, 0.2, 0.8, 1]
      .map((at) => `<stop offset="${at}" stop-color="${color}" stop-opacity="${at % 1 ? opacity : 0}"/>`)
      .join("")}</linearGradient>`;
  // The gradient ids must match the references in the two fills. At a height of 96 the gold lines
  // cover 0 to 2 and 94 to 96.
  return (
    fadingGradient("night", COLOR.night, 1) +
    fadingGradient("gold", COLOR.bronzeLight, 1) +
    `<path d="M0 0H${width}V${height}H0Z" fill="url(#night)"/>` +
    `<path d="M0 0H${width}V2H0ZM0 ${height - 2}H${width}V${height}H0Z" fill="url(#gold)"/>`
  );
}

/** For the text of a celebration. */
function banner() {
  // Only the left ribbon, with its notched end at (24, 58). The right one comes from `mirrored`.
  const silk = `<path d="M112 26C80 12 44 40 4 26L24 58L6 90C46 102 78 72 112 86Z" ${paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabarDark), COLOR.ink, 3)} stroke-linejoin="round"/>`;
  const seam = line("M104 34C78 26 50 47 22 39M104 74C76 68 50 88 24 83", COLOR.bronzeLight, 2);
  // The plaque comes last to hide the inner ends of the silk, which reach x = 112 while the plaque
  // starts at 90. It is centred: 90 + 340 + 90 = 520.
  return mirrored(520, silk + seam) + place(90, 4, plaque(340, 88));
}

/**
 * The plaque fills the width of 360 with a margin of 10 on both sides, so another plaque width
 * needs new offsets here and a new size in `files`.
 */
const levelUpTitle = () =>
  place(10, 2, plaque(340, 88)) + scaled(20, 24, 0.8, titleClouds()) + place(146, 12, icon("up", 68, "gold"));

const halo = () =>
  ring(88, 88, 86, verticalGradient(COLOR.dusk, COLOR.night)) + glow(88, 88, 78, 78, "#FFE19A/45");

/**
 * One arrowhead with its tip at (150, 20) is turned about the centre: at 90 degrees the tip lands
 * at (280, 150). The low fill opacity lets the screen show through.
 */
const joystickBackground = () =>
  disc(150, 150, 147, `${paint(COLOR.night, COLOR.bronze, 3)} fill-opacity=".35"`) +
  [0, 90, 180, 270]
    .map(
      (turn) => `<g transform="rotate(${turn} 150 150)">${line("M138 32l12-12l12 12", COLOR.cream, 4)}</g>`,
    )
    .join("");

/**
 * The pointer is drawn first, so that the ring covers its base and only the tip sticks out.
 */
const joystickKnob = () =>
  `<path d="M56 2L70 20H42Z" ${paint(COLOR.bronzeLight)} stroke-linejoin="round"/>` +
  ring(56, 56, 40, verticalGradient(COLOR.jadeLight, COLOR.jade));

/** Its shelves hold the rewards. More of them make it higher. */
const treasury = popupScene(546, () => [
  gradientShape("M0 0H606V546H0Z", { 0: "#8E3234", 42: "#5E1E2C", 74: "#5E1E2C", 100: "#3A1220" }),
  glow(303, 130, 280, 110, "#FFB860/60"),
  [12, 594].map(
    (x) =>
      stroke(`M${x} 100V500`, COLOR.ink, 34) +
      stroke(`M${x} 100V500`, "#2E8F7C", 27) +
      stroke(`M${x - 6} 100V500`, "#8FE0C0", 4, 0.6),
  ),
  place(303, 104, brackets(303, 0, 26, "#3FA08E")),
  place(303, 104, roof({ eaves: 322, ridge: 220, height: 104, lift: 16, color: "#D89A3A", tiles: 16 })),
  scatter("52 126 0.6, 554 126 0.6", lantern),
  gradientShape("M0 490H606V546H0Z", { 0: "#C88A50", 100: "#7A4A2E" }),
  stroke("M0 490H606", COLOR.ink, 4) + stroke("M0 498H606", "#FFD8A0", 4, 0.6),
  place(34, 462, icon("chest", 72)) + place(504, 466, icon("crystal", 66)),
]);

/** The front edge of a shelf, for the name of what stands on it. */
const shelfEdge = (width: number, height: number) =>
  flat(`M0 ${height - 8}H${width}V${height}H0Z`, COLOR.ink, 0.35) +
  gradientShape(`M0 0H${width}V${height - 6}H0Z`, { 0: "#A8683C", 100: "#6A3A26" }) +
  stroke(`M0 1.500H${width}M0 ${height - 7}H${width}`, COLOR.ink, 3) +
  stroke(`M0 5H${width}`, "#F0B878", 3);

/**
 * Shared by `helpMaster`, which draws the body, and `masterHands`, which draws the hands as a
 * picture of their own. Both scale by 0.86; with different scales the hands would no longer fit
 * the body.
 */
const master = leaning({ style: "elder", robe: "#3E7A92", sash: "#B9A88E", x: 0 }, 0);

/** The moon rises behind him. */
const helpMaster = () =>
  glow(160, 150, 160, 150, "#FFE9A8/55") +
  disc(160, 150, 122, paint(verticalGradient("#FFFBE0", "#F0C878"), COLOR.bronzeDark, 4)) +
  scaled(160, 164, 0.86, master.body);

/**
 * The downward pointer reuses the upward one: its transform maps y to 18 - y, which moves the tip
 * from 0 to the bottom edge. The shift must equal the picture's height.
 */
export const pictures: Record<string, SvgPicture> = {
  tipsGround: sharpPicture(64, 64, tipsBackground, [20, 20, 20, 20]),
  tipsPointerUp: sharpPicture(32, 18, pointer),
  tipsPointerDown: sharpPicture(32, 18, () => `<g transform="translate(0 18) scale(1 -1)">${pointer()}</g>`),
  toastLine: sharpPicture(
    40,
    28,
    () => box(40, 28, 0.5, 10, paint(COLOR.night, COLOR.bronzeDark, 1)),
    [12, 12, 12, 12],
  ),
  newsBand: sharpPicture(640, 96, () => band(640, 96), [0, 8, 0, 8]),
  silkBanner: sharpPicture(520, 100, banner),
  thingHalo: sharpPicture(176, 176, halo),
  shelfEdge: sharpPicture(32, 42, shelfEdge, [4, 4, 4, 4]),
  masterHands: sharpPicture(240, 40, () => scaled(120, 14, 0.86, master.hands)),
  stick: sharpPicture(112, 112, joystickKnob),
};

export const files: Record<string, SvgPicture> = {
  "UI/AwardShow/gongxihuode.png": pictures.silkBanner,
  "UI/AwardShow/treasury.png": treasury,
  "UI/Common/helpMaster.png": sharpPicture(320, 190, helpMaster),
  "UI/Joystick/ground.png": sharpPicture(300, 300, joystickBackground),
  "UI/UpLevel/title.png": sharpPicture(360, 92, levelUpTitle),
};
