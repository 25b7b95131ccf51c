/*
 * Draws the artwork of the treasure screens from shared SVG painting helpers. The scene functions
 * return lists of layers from back to front, because SVG paints later shapes over earlier ones.
 * They are handed uncalled to `framed`, `popupScene` or `sharpPicture`, together with the
 * picture's size. A scene repeats that size in its own coordinates, so a change of 616 by 620, for
 * example, has to be made in both places. The results leave in two maps, one by picture name and
 * one by file path.
 */
import { draw } from "../../art/figures/figureNotation";
import { sharpPicture } from "../../art/SvgPicture";
import { stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { bamboo, lantern } from "../../art/scenery/props";
import { popupScene, signboard } from "../../art/scenery/signboard";
import { box, COLOR, disc, line, mix, paint, place, QUALITY, scaled, verticalGradient } from "../../art/svg";
import { TREASURE_SKILLS } from "../Battle/skills/catalogue";
import { drawingOf } from "./treasureArt";
import { treasures } from "./treasures";

/**
 * This has to stay a plain hex colour: it is spliced into drawing notation, where suffixes such as
 * "-15", "+10" or ">#4A2A1E" follow it directly.
 */
const WOOD = "#7A4428";
/** Numbers of the treasures behind which a selection is named. */
const SHELVED = [3, 0, 7];

/**
 * Rounding up carries the upright lines to the right edge when the width is no multiple of 56: 606
 * / 56 is 10.8, which gives 11 lines.
 */
const wall = (width: number, height: number) => [
  gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#1C3038", 100: "#35504C" }),
  ...times(Math.ceil(width / 56), (i) => line(`M${28 + 56 * i} 0V${height}`, "#182A30", 1.5)),
];

/**
 * `y` is the upper edge, where things stand, and the wood reaches 14 below it. The sign's cords on
 * the labelled shelf rely on this: that board lies at 182, so they begin at 196.
 */
const board = (left: number, right: number, y: number) =>
  draw(`shape ${WOOD} M${left} ${y}L${right} ${y}L${right} ${y + 14}L${left} ${y + 14}Z`);

/**
 * A round window with three shelves in front of a landscape, set on a wooden foot.
 */
function cabinet() {
  const [x, y, radius] = [308, 302, 284];
  // The view is painted as a full rectangle and cut to the circle later. Its boards are 162 apart,
  // and the floor starts at 547, just under the last board, which ends at 546.
  const view = [
    gradientShape("M0 0H616V620H0Z", { 0: "#9CC8C0", 55: "#F6EBCB", 100: "#E8D4A4" }),
    mountainRange("110 240 300, 330 220 220, 520 260 330", 470, { color: "#8CB4A8", haze: "#F2E8CC" }, 410),
    board(0, 616, 208),
    board(0, 616, 370),
    board(0, 616, 532),
    gradientShape("M0 547H616V620H0Z", { 0: "#5A2F22", 100: "#33181A" }),
  ];
  // The foot comes before the window, which therefore covers its top. The three rings share one
  // radius and differ in stroke width, so the widest must come first: ink of 24 under wood of 18
  // leaves a dark rim of 3 on either side. They also hide the cut edge of the view.
  return [
    wall(616, 620),
    gradientShape("M0 566H616V620H0Z", { 0: "#4A2A1E", 100: "#2A1614" }),
    glow(x, y, 380, 380, "#FFE19A/50"),
    draw(`shape ${WOOD}-15 M190 550L426 550Q436 590 486 594L486 610L130 610L130 594Q180 590 190 550Z`),
    `<clipPath id="round">${disc(x, y, radius, "")}</clipPath><g clip-path="url(#round)">${view.flat().join("")}</g>`,
    disc(x, y, radius, paint("none", COLOR.ink, 24)),
    disc(x, y, radius, paint("none", WOOD, 18)),
    disc(x, y, radius, paint("none", COLOR.bronze, 2)),
    scatter("44 0 1.5, 572 0 1.5", glow(0, 26, 44, 44, "#FFB060/60") + lantern),
  ];
}

/** For a single treasure. */
const alcove = () => [
  wall(548, 280),
  scatter("26 290 0.8, 526 290 0.8", bamboo("#3C6C58")),
  disc(274, 134, 116, paint(verticalGradient("#BCD8C8", "#F8ECC8"), WOOD, 8)),
  glow(274, 134, 200, 160, "#FFF3C4/55"),
  gradientShape("M0 252H548V280H0Z", { 0: "#4A2A1E", 100: "#2A1614" }),
  draw(`
    shape ${WOOD}-15 M176 238L372 238Q384 256 372 272L352 272Q360 254 340 252L208 252Q188 254 196 272L176 272Q164 256 176 238Z
    shape ${WOOD} M156 226L392 226L386 241L162 241Z
    shape red M232 226L316 226L316 252L274 266L232 252Z
    line bronze 2 M239 230L239 248L274 259L309 248L309 230`),
];

/** Treasures on a shelf, and below it the sign that names their selection. */
const labelledShelf = () => [
  wall(606, 420),
  disc(303, 122, 176, paint(verticalGradient("#9CC8C0", "#F8ECC8"), WOOD, 12)),
  glow(303, 130, 260, 170, "#FFF3C4/60"),
  scatter("52 0 1.2, 554 0 1.2", glow(0, 26, 44, 44, "#FFB060/60") + lantern),
  ...[143, 303, 463].map((x, i) => scaled(x, 128, i === 1 ? 1.15 : 0.92, drawingOf(SHELVED[i]))),
  board(40, 566, 182),
  gradientShape("M0 322H606V420H0Z", { 0: "#5A2F22", 100: "#33181A" }),
  stroke("M110 196V214M496 196V214", COLOR.ink, 8) + stroke("M110 196V214M496 196V214", COLOR.bronze, 4),
  place(303, 214, signboard(440, 84, "#8A5230", "#5A2F22")),
];

/** All treasures stand in it, each in a compartment of its own. */
const treasury = () => [
  wall(606, 966),
  scatter("34 970 0.9, 572 970 0.9", bamboo("#3C6C58")),
  glow(303, 60, 330, 130, "#FFC878/70"),
  draw(`
    shape #33181A M18 44L588 44L588 950L18 950Z
    shape ${WOOD}>#4A2A1E M14 44L28 44L28 954L14 954ZM578 44L592 44L592 954L578 954Z
    shape ${WOOD}+10 M0 28Q20 24 26 8L580 8Q586 24 606 28L596 50L10 50Z
    line bronze 2 M16 40L590 40
    shape ${WOOD}>#33181A M6 934L600 934L596 962L10 962Z`),
];

/**
 * Height of the board at the bottom of a compartment. Niche and label get the remaining 132 - 14 =
 * 118.
 */
const SHELF = 14;

/** Of the treasury: on the left a niche for the treasure, beside it a label that can be of any width. */
const compartment = (niche: [string, string], label: [string, string], edge: string) =>
  sharpPicture(
    180,
    132,
    () =>
      box(180, 132 - SHELF, 1.5, 6, paint(verticalGradient(...niche), COLOR.ink, 3)) +
      glow(62, 62, 58, 56, `${mix(niche[0], "#FFFFFF", 0.5)}/90`) +
      place(124, 0, box(56, 132 - SHELF, 1.5, 6, paint(verticalGradient(...label), edge, 3))) +
      gradientShape(`M0 ${132 - SHELF}H180V132H0Z`, { 0: "#C88A50", 100: "#6A3A26" }),
    [132, 20, 20, 20],
  );

/** An empty case for a treasure. */
const lined = (silk: string) =>
  sharpPicture(
    128,
    128,
    () =>
      box(128, 128, 1.5, 22, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)) +
      box(128, 128, 8, 16, paint(verticalGradient(mix(silk, COLOR.ink, 0.6), mix(silk, COLOR.ink, 0.2)))) +
      glow(64, 62, 54, 54, `${mix(silk, "#FFFFFF", 0.6)}/70`),
  );

/**
 * `place` is the treasure's index in `treasures` here and hides the imported function of that
 * name. Drawings are centred on their origin and scaled by size / 104, so a size of 200 enlarges
 * them about 1.92 times.
 */
const treasure = (place: number, size: number) =>
  sharpPicture(size, size, () => scaled(size / 2, size / 2, size / 104, drawingOf(place)));

/**
 * The owned, worn and missing compartments share one geometry and differ only in colours, so a
 * state can change without moving the layout.
 */
export const pictures = {
  collectionAlcove: framed(548, 280, alcove),
  collectionEmpty: lined("#5C5450"),
  collectionOwned: compartment(["#FFE9A8", "#E0963C"], ["#FFFAEC", "#F2E2BE"], "#84501F"),
  collectionWorn: compartment(["#B8FFE0", "#2C9A88"], ["#F0FFE8", "#C4E8CC"], "#1F7A6C"),
  collectionMissing: compartment(["#3C3844", "#1C1A24"], ["#B4A898", "#948678"], "#33221F"),
  /** Covers the slots of treasure types that the player hasn't found yet, except the first slot. */
  collectionCloth: sharpPicture(128, 128, () =>
    place(
      64,
      64,
      draw(`
        shape #6C8088 M-8 -44Q-36 -44 -42 -20Q-44 24 -56 60Q-40 56 -28 62Q-12 56 2 62Q20 56 32 62Q44 56 56 60Q44 24 42 -20Q36 -44 8 -44Z
        line #4A5C64 3 M-24 -16Q-24 24 -30 54M24 -16Q24 24 32 54M0 26L2 54
        oval bronze 0 -47 8`),
    ),
  ),
};

/**
 * Frames take their colour from the treasure type, not from a treasure's quality: type 2 gives
 * frame3.png in `QUALITY[2]`. Each treasure is drawn twice, at 96 for the item icon and at 200 for
 * the collection.
 */
export const files = {
  "UI/Collection/bgTexture.png": framed(616, 620, cabinet),
  "UI/Collection/naming.png": popupScene(420, labelledShelf),
  "UI/Collection/treasury.png": popupScene(966, treasury),
  ...Object.fromEntries([
    ...TREASURE_SKILLS.map(({ mainType }) => [
      `Icon/collectionFrame/frame${mainType + 1}.png`,
      lined(QUALITY[mainType]),
    ]),
    ...treasures.flatMap(({ item }, index) => [
      [`Icon/item/treasure${item}.png`, treasure(index, 96)],
      [`Icon/collection/${item}.png`, treasure(index, 200)],
    ]),
  ]),
};
