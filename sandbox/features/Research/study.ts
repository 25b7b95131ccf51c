/*
 * Paints the three large research scenes: the study with its desk, the moonlit reading room and
 * the morning one. Both reading rooms share one function that layers wall, shelves and a round
 * window whose view is clipped to the glass, and they differ in colours, light and animal. Later
 * entries of a scene cover earlier ones, so the table comes after the person behind it and the
 * things standing on it come last.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { pet } from "../../art/figures/pets";
import { clipped } from "../../art/portraits";
import type { SvgPicture } from "../../art/SvgPicture";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { countingScene, TABLE, woodenTable } from "../../art/scenery/countingTable";
import { framed } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  sunbeams,
  times,
} from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { brushPot, candle } from "../../art/scenery/writingDesk";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, flipped, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * `DESK` is the y of the desk's top edge. The desk fills the picture from there down to `HEIGHT`,
 * and the shadow above it and the things on it are placed relative to it.
 */
const [WIDTH, HEIGHT, DESK] = [664, 1012, 572];
/**
 * Centre of the round window. With its radius of 122 the lower rim is at 262, the same number that
 * `readingRoom` passes to `mountainRange`, so the two belong together.
 */
const WINDOW_Y = 140;
const BINDINGS = ["#5E7F86", "#8A5A48", "#A8905E", "#4E6A5A", "#7A4A52"];

/**
 * Draws twelve piles of one to four books on a board just below `y`. The same seed gives the same
 * shelf, as long as the order of the `random()` calls stays: pile height, then offset and colour
 * for each book.
 */
export function shelf(y: number, seed: number, opacity = 0.4) {
  const random = seededRandom(seed);
  // Books are 8 high and 9 apart: on a shelf at y = 66 they start at 57, 48, 39 and 30. The last
  // pile ends before x = 584, within the board, which reaches 592.
  const piles = times(12, (i) =>
    times(1 + Math.floor(random() * 4), (book) =>
      place(
        36 + i * 46 + random() * 6,
        y - 9 * (book + 1),
        box(
          36,
          8,
          0,
          2,
          `fill="${BINDINGS[Math.floor(random() * BINDINGS.length)]}" fill-opacity="${opacity}"`,
        ),
      ),
    ).join(""),
  );
  return piles.join("") + line(`M24 ${y + 2}H592`, "#5A3A2C", 4);
}

/** Before the shelves, with a window at `x`. `light` is the sun or the moon. */
const readingRoom = (x: number, [above, below]: [string, string], light: string) => [
  gradientShape(`M0 0H606V${TABLE}H0Z`, { 0: "#24161A", 100: "#5A382C" }),
  ...times(4, (i) => place(0, 70 + 60 * i, shelf(0, 5 + 3 * i, 0.9))),
  disc(x, WINDOW_Y, 122, paint(verticalGradient(above, below), COLOR.ink, 22)),
  clipped(
    disc(x, WINDOW_Y, 112, ""),
    light +
      mountainRange(
        `${x - 80} 130 110, ${x} 120 70, ${x + 80} 120 130`,
        262,
        { color: mix(above, below, 0.3), haze: below },
        7,
      ).join(""),
  ),
  disc(x, WINDOW_Y, 122, paint("none", "#B4683A", 14)),
];

/**
 * Centre of the window, and of the glow and the incense in front of it. The moon is 44 further
 * right, at 374, and still lies wholly within the clipped circle of radius 112.
 */
const MOON_X = 330;

/** Between the reader and the incense, the scroll that is being studied can hang. */
export const reader: SvgPicture = countingScene(() => [
  readingRoom(MOON_X, ["#1E4A5E", "#8FB8A8"], disc(MOON_X + 44, 84, 24, 'fill="#FFF6D8"')),
  bystander({ style: "buns", robe: "#3E6A8A", sash: "#E8B45E" }, 108, TABLE + 36, 1, true),
  woodenTable(606, TABLE, 706, "#9A6248", "#4A2820"),
  glow(MOON_X, TABLE + 40, 300, 80, "#FFD08A/50"),
  place(MOON_X - 42, TABLE - 70, icon("incense", 84)),
  scaled(516, TABLE + 6, 1.25, figureMarkup(pet("inkling"))),
  scatter("40 34 1, 566 34 1", lantern),
]);

/** In the morning, with room for the mastered scroll before the rising sun. */
export const mastered: SvgPicture = popupScene(560, () => [
  readingRoom(303, ["#3F93A8", "#FFF0C0"], sunbeams(303, WINDOW_Y, 300, 16, "#FFFBE0")),
  glow(303, WINDOW_Y, 220, 190, "#FFF0B0/80"),
  bystander({ style: "buns", robe: "#3E6A8A", sash: "#E8B45E" }, 96, TABLE + 36, 1, true),
  woodenTable(606, TABLE, 560, "#C88A54", "#7A4830"),
  glow(303, TABLE + 30, 330, 90, "#FFF0B0/70"),
  scaled(510, TABLE + 4, 1.3, flipped(figureMarkup(pet("owl")))),
]);

/** The desk, and the beam above the bookshelves, which are visible in between. */
export const study: SvgPicture = framed(WIDTH, HEIGHT, () => [
  solid(`M-4 -4H${WIDTH + 4}V22H-4Z`, "#C2432E", "#7A2420"),
  stroke(`M0 15H${WIDTH}`, COLOR.bronzeLight, 2.5),
  gradientShape(`M0 ${DESK - 26}H${WIDTH}V${DESK}H0Z`, { 0: "#1C1012/0", 100: "#1C1012/70" }),
  woodenTable(WIDTH, DESK, HEIGHT),
  glow(WIDTH / 2, DESK + 120, 380, 110, "#FFD08A/50"),
  scaled(40, DESK + 2, 1.25, candle),
  scaled(624, DESK + 2, 1.25, brushPot),
]);
