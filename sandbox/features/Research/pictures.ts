/*
 * Draws the research tree's building blocks (floor, scrolls, links, animals) and collects the
 * larger scenes and subject icons. One map is keyed by plain picture names, the other by image
 * paths under `UI/Research`. Most entries wrap a drawing function that returns SVG markup together
 * with the picture's size. Keys for scrolls, links and icons are assembled from the constants, so
 * renaming a state or reordering the subjects changes which picture a name stands for.
 */
import { figureMarkup } from "../../art/figures/figure";
import { pet } from "../../art/figures/pets";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { type IconName, icon } from "../../art/skin/icons";
import {
  box,
  COLOR,
  disc,
  flipped,
  line,
  mirrored,
  paint,
  place,
  scaled,
  verticalGradient,
} from "../../art/svg";
import { mastered, reader, shelf, study } from "./study";

/** In the order of `t_Research`. */
const SUBJECTS: IconName[] = [
  "innerForce",
  "health",
  "lotus",
  "purse",
  "monthCard",
  "eye",
  "tiger",
  "pickaxe",
];
/**
 * Top and bottom colour of each scroll's gradient. The keys become name suffixes, as in
 * `researchScroll_open`.
 */
const SCROLLS = {
  locked: ["#77706A", "#4A4440"],
  open: ["#3F7A86", "#16343F"],
  full: ["#FFE9A8", "#D98A2C"],
};
const LINKS = { dim: "#A8927A", lit: COLOR.bronzeLight };
/** Half the distance between two nodes on a floor of the tree. */
const HALF_STEP = 96;

/** The library behind the tree consists of stacked floors like this one. */
const storey = () =>
  [
    gradientShape("M0 0H656V184H0Z", { 0: "#24161A", 100: "#452A24" }),
    place(20, 0, shelf(66, 3), shelf(116, 8)),
    glow(328, 84, 320, 100, "#FFC865/16"),
    mirrored(
      656,
      gradientShape("M0 0H44V184H0Z", { 0: "#7A2418", 100: "#B03E28" }) + scatter("72 0 0.5", lantern),
    ),
    gradientShape("M0 164H656V184H0Z", { 0: "#8A5634", 100: "#4A281E" }),
    line("M0 164H656", COLOR.bronze, 2),
    ...times(14, (i) => disc(16 + i * 48, 175, 2.5, `fill="${COLOR.bronze}"`)),
  ].join("");

/** Behind a subject's icon. */
const scroll = ([top, bottom]: string[]) =>
  place(6, 6, box(92, 92, 1, 4, paint(verticalGradient(top, bottom), COLOR.ink, 2.5))) +
  [2, 90]
    .map((y) => place(0, y, box(104, 12, 1, 5, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark)))))
    .join("");

/**
 * A link runs down, sideways by 0 to 3 half steps, and down again. With 2 steps it turns at x = 8
 * + 2 * 96 = 200; with 3 it reaches 296, which still fits the width of 304.
 */
export const pictures: Record<string, SvgPicture> = {
  researchStorey: pictureWithScale(656, 184, storey, 1.5),
  researchInkling: sharpPicture(120, 112, () => scaled(56, 108, 1, figureMarkup(pet("inkling")))),
  researchOwl: sharpPicture(120, 112, () => scaled(62, 108, 1, flipped(figureMarkup(pet("owl"))))),
  ...Object.fromEntries(
    Object.entries(SCROLLS).map(([state, colors]) => [
      `researchScroll_${state}`,
      sharpPicture(104, 104, () => scroll(colors)),
    ]),
  ),
  ...Object.fromEntries(
    Object.entries(LINKS).flatMap(([name, color]) =>
      times(4, (steps) => [
        `researchLink_${name}${steps}`,
        sharpPicture(304, 64, () => line(`M8 3V20H${8 + steps * HALF_STEP}V61`, color, 5)),
      ]),
    ),
  ),
};

/**
 * Icon numbers start at 1 and follow `SUBJECTS`, which has to keep the order in which `t_Research`
 * numbers its eight repeated subjects.
 */
export const files: Record<string, SvgPicture> = Object.fromEntries([
  ["UI/Research/study.png", study],
  ["UI/Research/library.png", reader],
  ["UI/Research/mastered.png", mastered],
  ...SUBJECTS.flatMap((name, i) => [
    [`UI/Research/research_icon${i + 1}.png`, sharpPicture(80, 80, () => icon(name, 80))],
    [`UI/Research/research_iconB${i + 1}.png`, sharpPicture(160, 160, () => icon(name, 160))],
  ]),
]);
