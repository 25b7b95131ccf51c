/*
 * Combines the drawings of the skin and some of the scenery into one record of pictures by key,
 * each with its size and, if it stretches, the margins that keep their shape. `stretched` protects
 * all four edges, `wide` only the left and right ones. Families such as buttons or qualities go
 * through `picturesByKey`, which makes a picture from each item of a list. The progress fills do
 * so once for each bar height, and `Object.assign` merges these records into one. The order of the
 * spreads counts: `portraits` comes last, so its entries would replace others with the same key.
 */
import { portraits } from "./portraits";
import { picturesByKey, type SvgPicture, sharpPicture } from "./SvgPicture";
import { BOARD_FOOT_COLOR, cushion, pin, slip, step, stepLamp } from "./scenery/noticeBoard";
import { emptyScene } from "./scenery/screenBackgrounds";
import { priceTag, shelf } from "./scenery/shopFront";
import * as cells from "./skin/cellsAndBadges";
import { completionRays, completionSeal } from "./skin/completionSeal";
import * as controls from "./skin/controls";
import * as frames from "./skin/framesAndPanels";
import { ICON_NAMES, icon } from "./skin/icons";
import { hand } from "./skin/pointingHand";
import { COLOR, QUALITY, ring, scaled, verticalGradient } from "./svg";

/** Its plain middle stretches in both directions. */
const stretched = (
  width: number,
  height: number,
  margin: number,
  draw: (width: number, height: number) => string,
) => sharpPicture(width, height, draw, [margin, margin, margin, margin]);

/** Its middle stretches in width. In height it is scaled as a whole. */
const wide = (width: number, height: number, margin: number, draw: () => string) =>
  sharpPicture(width, height, draw, [margin, 0, margin, 0]);

/**
 * An even square for `dark` and `darkPopup`, which differ only in opacity. It has one colour
 * throughout, so stretching can't distort it. The path is fixed at 16 x 16 and has to match the
 * size given to `sharpPicture`; in a larger picture it would leave a transparent strip at the
 * right and at the bottom.
 */
const fill = (color: string, opacity: number) =>
  `<path d="M0 0H16V16H0Z" fill="${color}" opacity="${opacity}"/>`;

/**
 * Qualities count from 1, while `QUALITY` counts from 0: `qualityFrame` and `pedestal` subtract 1
 * again to find the colour, so a 0 in this list would find none. A colour added to `QUALITY` gets
 * its frame and pedestal without a change here. The frame's gems have to be checked then, because
 * from quality 10 on their number is quality - 10: 13 has three, and 14 would have four.
 */
const qualities = QUALITY.map((_, i) => i + 1);

/** Symbols on round buttons: path data around (32, 32). */
const SIGNS = {
  close: "M25 25l14 14m0-14l-14 14",
  back: "M36 23l-9 9l9 9",
  next: "M28 23l9 9l-9 9",
  plus: "M23 32h18m-9-9v18",
  minus: "M23 32h18",
  help: "M27 27C27 20 37 20 37 27C37 31 32 31 32 35M32 42v.1",
};
/**
 * Taken from the object, so a path added to `SIGNS` also becomes a round button. `Object.keys` is
 * typed as a list of plain strings, which couldn't be used to look up `SIGNS[sign]` under strict
 * types. Hence the cast to `Sign[]` where the buttons are made, which holds as long as `SIGNS` is
 * a plain literal.
 */
type Sign = keyof typeof SIGNS;

/**
 * Clockwise turns from an arrow that points to the right. In SVG y grows downwards, so 90 degrees
 * lead from right to down and 270 to up. `controls.arrow` gets only the number, and the name goes
 * into the picture's key, so a renamed direction changes the key but not the drawing.
 */
const ARROW_DEGREES = { right: 0, down: 90, left: 180, up: 270 };
/**
 * Like `Sign`, it is derived from the keys, so that the list of arrows and the table of their
 * angles can't drift apart. A direction without an angle would be a type error.
 */
type Direction = keyof typeof ARROW_DEGREES;

/** In px. Each has its own picture, so that the bar's ends stay round. */
const BAR_HEIGHTS = [14, 20, 28] as const;

/** Without text, except for the marker 新 ("new"). */
export const pictures: Record<string, SvgPicture> = {
  window: sharpPicture(144, 640, () => frames.windowFrame(144, 640), [64, 108, 64, 64]),
  windowTabs: sharpPicture(144, 640, () => frames.windowFrame(144, 640, 140), [64, 172, 64, 64]),
  windowTitle: sharpPicture(400, 56, frames.titleClouds),
  popup: stretched(88, 320, 36, frames.popupFrame),
  popupTitle: sharpPicture(280, 72, () => frames.plaque(280, 72), [28, 28, 28, 28]),
  sheet: stretched(64, 160, 24, frames.sheet),
  card: stretched(40, 40, 16, frames.card),
  cardChosen: stretched(40, 40, 16, (width, height) => frames.card(width, height, COLOR.jade, 4)),
  cardRaised: stretched(40, 40, 16, frames.raisedCard),
  row: stretched(40, 112, 16, frames.card),
  stamp: sharpPicture(104, 52, cells.stamp),
  completionSeal: sharpPicture(360, 132, completionSeal),
  completionRays: sharpPicture(300, 300, completionRays),
  milestone: sharpPicture(72, 72, cells.milestone),
  paperMist: wide(16, 48, 7, () => frames.mist(16, 48)),
  wallMist: wide(16, 24, 7, () => frames.mist(16, 24, "#2C191D")),
  boardMist: wide(16, 64, 7, () => frames.mist(16, 64, BOARD_FOOT_COLOR)),
  line: wide(16, 2, 2, () => `<path d="M0 0H16V2H0Z" fill="${COLOR.paperEdge}"/>`),
  panel: stretched(56, 56, 22, frames.panel),
  // The wall's picture is low, because the wall is low on some screens. There the graphics card would draw a high
  // picture from a copy below a quarter of its size (mipmap), in which neighbouring pictures mix.
  wall: wide(16, 240, 2, () => frames.wall(16, 240)),
  ledge: wide(16, 16, 2, () => frames.ledge(16)),
  foot: sharpPicture(16, 160, frames.foot, [2, 8, 2, 2]),
  shelf: wide(16, 30, 2, shelf),
  priceTag: stretched(48, 48, 16, priceTag),
  slip: stretched(40, 56, 16, slip),
  pin: sharpPicture(24, 24, pin),
  prizeCushion: sharpPicture(420, 92, () => cushion),
  step: stretched(64, 84, 26, (width, height) => step(width, height, false)),
  stepLit: stretched(64, 84, 26, (width, height) => step(width, height, true)),
  stepLamp: sharpPicture(64, 68, () => stepLamp(false)),
  stepLampLit: sharpPicture(64, 68, () => stepLamp(true)),
  toast: wide(96, 72, 24, () => frames.toast(96)),
  strip: wide(48, 40, 20, () => frames.pill(48, 40)),
  pill: wide(96, 72, 36, () => frames.pill(96, 72, COLOR.bronze)),
  bubble: sharpPicture(80, 72, () => frames.speechBubble(80, 72), [48, 20, 20, 36]),
  hand: sharpPicture(72, 80, hand),
  dark: sharpPicture(16, 16, () => fill(COLOR.night, 0.8), [4, 4, 4, 4]),
  darkPopup: sharpPicture(16, 16, () => fill(COLOR.night, 0.72), [4, 4, 4, 4]),

  ...picturesByKey("button", controls.BUTTON_STYLES, (style) =>
    sharpPicture(88, 80, () => controls.button(88, 80, style), [28, 24, 28, 28]),
  ),
  buttonSmall: wide(88, 52, 28, () => controls.button(88, 52, "secondary")),
  ...picturesByKey("round", Object.keys(SIGNS) as Sign[], (sign) =>
    sharpPicture(64, 64, () => controls.roundButton(SIGNS[sign])),
  ),
  spinner: sharpPicture(56, 56, controls.spinner),
  feature: sharpPicture(84, 84, () => ring(42, 42, 38, verticalGradient(COLOR.dusk, COLOR.night))),
  tab: wide(64, 64, 24, () => controls.tab(64, false)),
  tabOpen: wide(64, 68, 24, () => controls.tab(64, true)),
  chip: wide(64, 52, 26, () => controls.chip(64, false)),
  chipChosen: wide(64, 52, 26, () => controls.chip(64, true)),
  pageBar: wide(16, 128, 2, () => controls.pageBar(16)),
  pageOpen: sharpPicture(144, 128, () => controls.pagePlate(144), [0, 112, 0, 4]),
  toggleOff: sharpPicture(96, 48, () => controls.toggle(false)),
  toggleOn: sharpPicture(96, 48, () => controls.toggle(true)),
  bead: sharpPicture(40, 40, controls.bead),
  check: sharpPicture(40, 40, () => controls.checkBox(false)),
  checkOn: sharpPicture(40, 40, () => controls.checkBox(true)),
  radio: sharpPicture(40, 40, () => controls.radio(false)),
  radioOn: sharpPicture(40, 40, () => controls.radio(true)),
  input: stretched(64, 64, 16, controls.inputField),
  ...picturesByKey("arrow", Object.keys(ARROW_DEGREES) as Direction[], (direction) =>
    sharpPicture(40, 40, () => controls.arrow(ARROW_DEGREES[direction])),
  ),
  ...picturesByKey("progress", BAR_HEIGHTS, (height) =>
    wide(2 * height, height, height / 2, () => controls.trough(2 * height, height)),
  ),
  ...Object.assign(
    {},
    ...BAR_HEIGHTS.map((height) =>
      picturesByKey(`progress_${height}`, controls.PROGRESS_COLORS, (color) =>
        wide(2 * height - 12, height - 6, height / 2 - 3, () =>
          controls.progressFill(2 * height - 12, height - 6, color),
        ),
      ),
    ),
  ),

  ...picturesByKey("quality", qualities, (quality) =>
    sharpPicture(112, 112, () => cells.qualityFrame(quality)),
  ),
  ...picturesByKey("pedestal", qualities, (quality) => sharpPicture(344, 92, () => cells.pedestal(quality))),
  emptyCell: sharpPicture(112, 112, cells.emptyCell),
  paperSlot: sharpPicture(112, 112, cells.paperSlot),
  chosen: stretched(64, 64, 22, cells.selection),
  tick: sharpPicture(32, 32, cells.tick),
  cellShade: stretched(64, 64, 22, cells.lockedShade),
  glints: sharpPicture(112, 112, cells.glints),
  star: sharpPicture(20, 20, () => cells.star("gold")),
  starEmpty: sharpPicture(20, 20, () => cells.star("empty")),
  starCinnabar: sharpPicture(20, 20, () => cells.star("cinnabar")),
  starViolet: sharpPicture(20, 20, () => cells.star("violet")),
  starLarge: sharpPicture(34, 34, () => scaled(0, 0, 1.7, cells.star("gold", 2.4))),
  starLargeEmpty: sharpPicture(34, 34, () => scaled(0, 0, 1.7, cells.star("empty", 2.4))),
  emptyScene: sharpPicture(360, 200, emptyScene),
  battery: sharpPicture(56, 28, cells.battery),
  padlock: sharpPicture(26, 32, cells.padlock),
  badge: sharpPicture(30, 30, () => cells.redDot()),
  badgeNew: sharpPicture(30, 30, cells.newSeal),
  badgeWide: wide(44, 30, 15, () => cells.redDot(44)),
  better: sharpPicture(28, 28, () => cells.comparison(true)),
  worse: sharpPicture(28, 28, () => cells.comparison(false)),
  ribbon: sharpPicture(64, 64, () => cells.ribbon(COLOR.cinnabarLight, COLOR.cinnabar)),
  ribbonJade: sharpPicture(64, 64, () => cells.ribbon(COLOR.jadeLight, COLOR.jade)),
  money: sharpPicture(180, 56, () => cells.moneyPill(180), [60, 0, 40, 0]),
  moneyPlus: sharpPicture(32, 32, cells.moneyPlus),
  portraitGround: sharpPicture(88, 88, cells.portraitGround),
  portraitRing: sharpPicture(88, 88, cells.portraitRing),
  level: wide(44, 26, 13, () => cells.levelPlate(44)),
  ...picturesByKey("medal", [1, 2, 3, 4], (rank) => sharpPicture(56, 56, () => cells.medal(rank))),

  ...picturesByKey("icon", ICON_NAMES, (name) => sharpPicture(80, 80, () => icon(name, 80))),
  ...portraits,
};
