/** Two modes to choose from: each has a window, with a sign below it. */
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import { GIFT_ART } from "../../art/giftAndPrivilegeCardArt";
import { flat, stroke } from "../../art/scenery/buildingParts";
import { BURIED_ITEMS } from "../../art/scenery/buriedItems";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { cave } from "../../art/scenery/mineCells";
import { bamboo } from "../../art/scenery/props";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { type IconName, icon } from "../../art/skin/icons";
import { box, COLOR, paint, place, scaled, verticalGradient } from "../../art/svg";
import { openCasket, shutCasket } from "../ActFestival/eggAndCasketArt";

/**
 * Size of one window. Views are drawn from (0, 0) to this size, and the holes in the wall are cut
 * to it.
 */
const [WIDTH, HEIGHT] = [264, 232];
/**
 * Left edges of the windows. The second ends at 284 + 264 = 548, with 20 px of wall between the
 * two.
 */
const COLUMNS = [0, 284];

interface Choice {
  /** In the windows. */
  views: [string, string];
  /**
   * Colours of a vertical gradient by their position in percent.
   */
  wall: Record<number, string>;
  /** Lit and dark side of the windows' frames. */
  frame: [string, string];
  /**
   * Markup painted last, over the wall, the frames and the signs. The signs end at y 370, so
   * anything higher would cover them.
   */
  front: string;
}

/**
 * The views come first and the wall is laid over them with two holes, so whatever a view paints
 * past its window disappears behind the wall. The holes depend on direction: the outer outline
 * runs clockwise and the windows run anticlockwise, which cancels out under SVG's default nonzero
 * fill rule. Drawn the same way round, the windows would be filled with wall.
 */
const choice = ({ views, wall, frame, front }: Choice) =>
  sceneAround(476, () => [
    ...COLUMNS.map((x, i) => place(x, 0, views[i])),
    gradientShape(
      `M-29 -57H577V505H-29Z${COLUMNS.map((x) => `M${x} 0V${HEIGHT}H${x + WIDTH}V0Z`).join("")}`,
      wall,
    ),
    ...COLUMNS.map((x) =>
      place(
        x,
        0,
        box(WIDTH, HEIGHT, -7, 10, paint("none", COLOR.ink, 17)),
        box(WIDTH, HEIGHT, -7, 10, paint("none", verticalGradient(...frame), 11)),
        stroke(`M52 ${HEIGHT + 14}V262M212 ${HEIGHT + 14}V262`, COLOR.ink, 4),
        place(0, 256, box(WIDTH, 114, 1.5, 12, paint(verticalGradient("#FFF8E4", "#EBD3A4"), COLOR.ink, 3))),
      ),
    ),
    front,
  ]);

/**
 * The icon is centred on x 62 and its lower edge stays at y 58 for any size: 72 is placed at (26,
 * -14), and 44 at (40, 14).
 */
const prize = (name: IconName, size: number) =>
  glow(62, 40, 64, 56, "#FFFBE0/90") + place(62 - size / 2, 58 - size, icon(name, size));

/**
 * Prizes are in reading order, and undefined leaves a casket shut. A window has room for four.
 */
const shelves = (prizes: (string | undefined)[]) =>
  [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#5A3226", 100: "#8E5436" }),
    ...prizes.map((inside, i) => {
      // Index 3 gives (132, 116). The rows are 112 px apart, the same distance as the two shelf
      // boards below.
      const at = [10 + (i % 2) * 122, 4 + Math.floor(i / 2) * 112] as const;
      // Only the casket is scaled. The prize shares its corner but keeps its full size, and is
      // painted afterwards to appear in front.
      return inside
        ? scaled(...at, 0.68, openCasket) + place(...at, inside)
        : scaled(...at, 0.68, shutCasket);
    }),
    ...[110, 222].map((y) => draw(`shape #C88A50 M-6 ${y}L270 ${y}L270 ${y + 9}L-6 ${y + 9}Z`)),
  ].join("");

/**
 * Uses the coordinates of the whole scene, including the 29 px beyond the windows at each side.
 * The blue drift lies 14 to 20 px higher than the white one over it and so remains as a shaded
 * rim.
 */
const SNOW = draw(`
  patch snow M-29 -57L577 -57L577 -22Q560 -6 540 -18Q512 2 478 -16Q440 4 404 -18Q360 0 322 -18Q280 2 238 -16
    Q196 4 150 -18Q110 2 74 -16Q44 4 14 -18Q-8 -2 -29 -20Z
  patch #A8C0E0 M-29 392Q60 372 160 386Q290 368 420 386Q510 374 577 390L577 505L-29 505Z
  patch snow M-29 406Q80 388 190 400Q320 386 440 400Q520 390 577 404L577 505L-29 505Z`);

/** Of the stall with the caskets. */
export const casketModes = choice({
  views: [
    shelves([undefined, undefined, prize("sycee", 72), undefined]),
    shelves((["crystal", "feather", "pill", "petTicket"] as const).map((name) => prize(name, 44))),
  ],
  wall: { 0: "#2E4474", 50: "#5470A8", 100: "#7E96C4" },
  frame: ["#D89A5C", "#7E4E2C"],
  front: SNOW + scaled(58, 476, 0.74, GIFT_ART.gemBoxes) + scaled(490, 474, 0.62, figureMarkup(pet("fox"))),
});

/**
 * The same path is stroked three times, each narrower than the last, which makes a dark edge of 6
 * px and a bright middle. Both ways start at y -40 so that the end of the stroke is out of sight.
 */
const tunnel = (way: string, finds: string) =>
  [
    cave(WIDTH, HEIGHT, { 0: "#6A4A44", 100: "#3A2834" }, 7),
    stroke(way, "#241620", 84),
    stroke(way, "#F0B25A", 72),
    stroke(way, "#FFD88A", 44, 0.7),
    finds,
  ].join("");

/**
 * Eleven rungs from y 12 to 232. The rails lie 20 px to either side of x 132, the line of the
 * straight tunnel.
 */
const LADDER = `M112 0V232M152 0V232${times(11, (i) => `M112 ${12 + 22 * i}H152`).join("")}`;

/**
 * The left view leads straight down, the right one winds past four finds: the same two ways of
 * digging between which `takesFinds` decides in nextDigStep.
 */
export const mineModes = choice({
  views: [
    tunnel(
      "M132 -40V280",
      stroke(LADDER, COLOR.ink, 10) + stroke(LADDER, "#A8683C", 5) + place(150, 126, icon("pickaxe", 76)),
    ),
    tunnel(
      "M60 -40V60Q60 96 110 96H190Q222 96 222 130V150Q222 186 180 186H20",
      scaled(96, 14, 0.62, BURIED_ITEMS.cluster) +
        scaled(166, 58, 0.74, BURIED_ITEMS.chest) +
        scaled(70, 112, 0.62, BURIED_ITEMS.crystal) +
        scaled(8, 138, 0.84, BURIED_ITEMS.sycee),
    ),
  ],
  wall: { 0: "#4A3C5A", 50: "#5E4A5E", 100: "#3A2C44" },
  frame: ["#C89258", "#7A4E30"],
  front:
    draw(`
      patch #2E2238 M-29 398Q80 380 200 392Q330 378 450 392Q530 384 577 396L577 505L-29 505Z
      line #8A6A7A/60 4 M-29 398Q80 380 200 392Q330 378 450 392Q530 384 577 396`) +
    scaled(10, 396, 0.9, BURIED_ITEMS.crystal) +
    scaled(446, 396, 0.9, BURIED_ITEMS.cluster),
});

/**
 * The bamboo is rooted at y 250 and 260, below the window, and the floor from y 206 is painted
 * over its lower part. `things` come last and stand on that floor.
 */
const garden = (sky: Record<number, string>, things: string) =>
  [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, sky),
    scatter("34 250 0.62, 240 260 0.66", bamboo("#5F9C74")),
    flat(`M-4 206H${WIDTH + 4}V${HEIGHT}H-4Z`, "#9A6238"),
    things,
  ].join("");

export const researchModes = choice({
  views: [
    garden({ 0: "#8FC8B4", 100: "#F4F4CC" }, scaled(132, 212, 1.3, GIFT_ART.censer)),
    garden(
      { 0: "#F0B070", 100: "#FFF0BC" },
      scaled(96, 212, 1.1, GIFT_ART.censer) +
        place(150, 146, icon("sycee", 78)) +
        place(180, 108, icon("sycee", 58)),
    ),
  ],
  wall: { 0: "#3E7466", 60: "#2E5A54", 100: "#1E423E" },
  frame: ["#E0B078", "#8A5A34"],
  front:
    sceneBand(505, { 0: "#B07A4C", 100: "#6A4028" }, 396) +
    stroke("M-29 396H577", COLOR.ink, 4) +
    scaled(56, 476, 0.66, GIFT_ART.scrolls) +
    place(452, 398, icon("book", 72)),
});
