/*
 * Paints the birthday event's window: the courtyard behind it, two speech bubbles, and a title, a
 * laid table and a round door icon for each stage. The stage pictures all come from one list of
 * objects, whose position gives the stage number in the file name. The rows of `t_Wive` name their
 * pictures by the same numbers, so the list needs an entry for every stage.
 */
import { draw } from "../../art/figures/figureNotation";
import { iconAt } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { house, lantern, pine } from "../../art/scenery/props";
import { plaque } from "../../art/skin/framesAndPanels";
import { type IconName, icon } from "../../art/skin/icons";
import { COLOR, disc, line, paint, place, ring, scaled, verticalGradient } from "../../art/svg";

/** Objects on the table in each stage. The first is also the stage's icon. */
const TABLES: IconName[][] = [
  ["mail", "scroll", "edit"],
  ["purse", "peach", "tea"],
  ["tea", "gift", "blessingLantern"],
  ["drum", "fan", "bell"],
  ["peach", "gourd", "meat"],
];

/**
 * Drawn around the origin, with the table top near y = 0, so that objects can be set on it by
 * small offsets.
 */
const table = draw(`
  dot ink/26 0 84 124 12
  rod wood 9 M-96 20L-100 82M96 20L100 82
  shape #C8322A M-116 -2L116 -2L122 46Q60 62 0 48Q-60 62 -122 46Z
  shape #E8503A M-116 -12L116 -12L122 4L-122 4Z
  line #FFD98A 3 M-118 36Q-60 52 0 38Q60 52 118 36`);

/**
 * Expects three objects. The first stands in the middle at size 84, the others at 66 on either
 * side. They come after the table because later shapes lie on top.
 */
const tableWithObjects = (things: IconName[]) =>
  place(
    135,
    100,
    table,
    ...[
      [0, -46, 84],
      [-76, -36, 66],
      [76, -36, 66],
    ].map(([x, y, size], i) => iconAt(things[i], x, y, size)),
  );

/**
 * Painted from back to front: sky, mountains, house, ground, carpet, then the strings of lanterns.
 * The ground must follow the house, whose foot it covers from y = 420 down. The sparks at the end
 * only look random: the remainders spread them the same way each time, for instance number 8 at
 * 80, 234.
 */
const court = () => [
  gradientShape("M0 0H696V548H0Z", { 0: "#3A2A5A", 45: "#C8604A", 75: "#FFC98A" }),
  mountainRange(
    "90 150 190, 600 170 210",
    330,
    { color: "#8A5A7A", haze: "#F0A880", tree: pine("#5A4A3A") },
    41,
  ),
  glow(348, 300, 320, 200, "#FFE0A0/80"),
  scaled(348, 436, 1.7, house({ levels: 2, width: 190, taper: 40, roof: "#3E5A66", wall: "#B4432E" })),
  gradientShape("M0 420H696V548H0Z", { 0: "#D8A468", 100: "#A86A42" }),
  `<path d="M286 424H410L500 548H196Z" ${paint(verticalGradient("#D8402E", "#8A1E22"), COLOR.ink, 3)}/>`,
  line("M298 426L214 546M398 426L482 546", "#FFD98A", 3),
  line("M-10 40Q170 120 348 44Q526 120 706 40", COLOR.ink, 3),
  scatter("70 84 0.9, 176 104 1, 274 82 0.9, 422 82 0.9, 520 104 1, 626 84 0.9", lantern),
  times(26, (i) => disc((i * 97) % 696, 60 + ((i * 53) % 250), 2.4, 'fill="#FFE9B0" opacity=".7"')).join(""),
];

/** For a figure below it, on the left or the right. */
const speechBubble = (tip: number) =>
  sharpPicture(
    300,
    88,
    () =>
      `<path d="M18 2H282Q298 2 298 18V54Q298 70 282 70H${tip + 14}L${tip} 86L${tip - 8} 70H18Q2 70 2 54V18Q2 2 18 2Z" ${paint(verticalGradient("#FFFFFF", "#FBE9CC"), COLOR.ink, 3)} stroke-linejoin="round"/>`,
  );

/**
 * The number is the x of the tail's point on a bubble 300 wide, left of the middle for one figure
 * and right of it for the other. It has to stay between 26 and 268, because the tail starts 8
 * before the point and ends 14 after it, and the round corners begin at 18 and 282.
 */
export const pictures: Record<string, SvgPicture> = {
  wiveWords: speechBubble(110),
  wiveWordsRight: speechBubble(196),
};

/**
 * Calls `make` once for each stage, counted from 1, and collects the pairs of file name and
 * picture into an object.
 */
const each = (make: (things: IconName[], stage: number) => [string, SvgPicture]) =>
  Object.fromEntries(TABLES.map((things, i) => make(things, i + 1)));

/**
 * Title and door icon both show the stage's first object, so the player can recognise the stage by
 * it.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/WiveBg.png": framed(696, 548, court),
  ...each((things, stage) => [
    `UI/Wive/title_${stage}.png`,
    sharpPicture(340, 100, () => place(0, 4, plaque(340, 92)) + place(18, 16, icon(things[0], 68))),
  ]),
  ...each((things, stage) => [
    `UI/Wive/desc_${stage}.png`,
    sharpPicture(270, 190, () => tableWithObjects(things)),
  ]),
  ...each((things, stage) => [
    `UI/Wive/door_${stage}.png`,
    sharpPicture(
      56,
      56,
      () =>
        ring(28, 28, 26, verticalGradient(COLOR.dusk, COLOR.night)) +
        place(11, 11, icon(things[0], 34, "gold")),
    ),
  ]),
};
