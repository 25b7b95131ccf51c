/*
 * Builds the card game's pictures and the level selection's backgrounds, and passes on those of
 * the river game. `pictures` is keyed by plain names, `files` by file paths. Large backgrounds are
 * designed on an area 720 wide and 1280 high, then shifted down by `ABOVE` so that the sky or wall
 * continues above it. Within a scene, markup is joined from back to front, so the order of the
 * pieces decides what covers what.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { pet } from "../../art/figures/pets";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { post, roof } from "../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { crane, lantern, maple, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, mix, paint, place, ring, scaled, verticalGradient } from "../../art/svg";
import { HERBS, type Herb } from "./cardArt";
import { riverFiles, riverPictures } from "./riverArt";

/**
 * cardLayout.ts has its own copy of this size for working out which cards cover each other, so
 * both must change together.
 */
const CARD = { width: 94, height: 102 };
/**
 * The light face ends 92 px down on a card 102 px high, so 10 px of brown remain at the bottom and
 * look like the card's thickness. The inner rectangles have fixed sizes and don't follow `CARD`.
 */
const card = () =>
  box(CARD.width, CARD.height, 1.5, 15, paint("#C08A4A", COLOR.ink, 3)) +
  `<rect x="3" y="3" width="88" height="89" rx="12" fill="${verticalGradient("#FFFBEE", "#F6E3BC")}"/>` +
  `<rect x="8.500" y="8.500" width="77" height="78" rx="8" fill="none" stroke="#DCC08C" stroke-width="2"/>`;

/**
 * The backgrounds are `ABOVE` + 1280 = 1680 px high. Inside the shifted group, y = 0 is the top of
 * the design, and values down to -400 still show.
 */
const WIDTH = 720;
/** Pixels beyond the design's height. */
const ABOVE = 400;

/** The wall behind the card game's table. */
const drawers = () =>
  times(10, (row) =>
    times(9, (column) =>
      place(
        column * 82 - 9,
        ABOVE + 200 - row * 58,
        box(78, 54, 1.5, 6, paint(verticalGradient("#A0643A", "#74422A"), COLOR.ink, 3)),
        box(78, 54, 8, 4, paint("none", "#C08850", 2)),
        place(25, 12, box(28, 16, 1, 3, paint("#FFF0CC", "#5A2F22", 2))),
        disc(39, 38, 5.5, paint("none", "#F0C05A", 3)),
      ),
    ).join(""),
  ).join("");

/**
 * The places are 99.4 px apart and 92 px wide. The seventh starts at 16 + 6 * 99.4 = 612.4 and
 * ends at 704.4, just inside the tray, which ends at 712. Another place would need a smaller step.
 */
const HAND = 7;

function herbTable() {
  // A fixed seed gives the same wood grain each time the table is drawn.
  const random = seededRandom(33);
  // All 22 strokes are joined into one path, so they share a single element and its opacity.
  const grain = times(22, () => {
    const [x, y] = [random() * WIDTH, 290 + random() * 760];
    return `M${x.toFixed(0)} ${y.toFixed(0)}q40 -6 90 0t80 2`;
  }).join("");
  // The herbs are drawn around (0, 0), so each turns about its own middle before it is moved to
  // its place.
  const lying = (x: number, y: number, turn: number, herb: Herb) =>
    `<g transform="translate(${x} ${y}) rotate(${turn}) scale(.9)">${HERBS[herb]}</g>`;
  // Painted from back to front: wood, mat, herbs, tray, then the lacquered edge. The herbs come
  // after the mat because some of them overlap its border.
  return [
    `<path d="M-10 262H730V1280H-10Z" fill="${verticalGradient("#C88A52", "#8A5230")}"/>`,
    line("M0 262H720", COLOR.ink, 6),
    line("M0 268H720", "#F0C084", 5),
    line("M0 420H720M0 610H720M0 800H720M0 960H720", "#7E4A2A", 3),
    `<path d="${grain}" fill="none" stroke="#7E4A2A" stroke-width="2.5" opacity=".35"/>`,
    place(44, 282, box(632, 450, 0, 26, `fill="#1A1014" opacity=".3"`)),
    place(
      40,
      276,
      box(640, 450, 1.5, 26, paint(verticalGradient("#2F8074", "#1C5652"), COLOR.ink, 3)),
      box(640, 450, 11, 18, paint("none", "#E8C070", 3)),
      box(640, 450, 19, 12, paint("none", "#5FB0A0", 2)),
    ),
    lying(20, 340, -30, "mint"),
    lying(704, 320, 24, "starfish"),
    lying(10, 560, 20, "conch"),
    lying(708, 520, -14, "lingzhi"),
    lying(12, 700, 12, "scallop"),
    lying(710, 700, 30, "snail"),
    place(10, 930, box(700, 126, 0, 22, `fill="#1A1014" opacity=".35"`)),
    place(
      8,
      922,
      box(704, 126, 1.5, 22, paint(verticalGradient("#8A5238", "#4A2620"), COLOR.ink, 3)),
      box(704, 126, 6, 18, paint("none", verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), 3)),
    ),
    times(HAND, (i) =>
      place(16 + i * 99.4, 934, box(92, 102, 1, 14, `fill="#1A0E12" fill-opacity=".5" stroke="#A8703E"`)),
    ).join(""),
    `<path d="M0 1086H720V1280H0Z" fill="${verticalGradient(COLOR.lacquer, COLOR.lacquerDark)}"/>`,
    line("M0 1086H720", COLOR.ink, 4),
    line("M0 1090H720", COLOR.bronze, 3),
  ].join("");
}

/** Behind the card game's table, visible from the waist up. */
const sorter = (width: number, height: number, scale: number, figure: Parameters<typeof figureMarkup>[0]) =>
  sharpPicture(width, height, () =>
    scaled(width / 2, height + 70 * scale, scale, figureMarkup(unarmed(figure))),
  );

/** The seven levels, on the path of the level selection. */
const STATIONS = [
  [150, 900],
  [380, 842],
  [588, 752],
  [392, 654],
  [150, 574],
  [330, 462],
  [570, 392],
];

/**
 * The pairs are read by position, the far or top colour first. `trees` needs three entries, since
 * each is scattered over its own set of spots. `lights` uses the design's coordinates, so a crane
 * at y = -70 appears 330 px down in the picture.
 */
interface Season {
  sky: Record<number, string>;
  light: string;
  hills: [far: string, near: string];
  haze: [far: string, near: string];
  ground: [top: string, low: string];
  trees: string[];
  /** SVG, in the sky. */
  lights?: string;
}

const cloud =
  glow(0, 0, 120, 20, "#FFF6E8/60") +
  glow(-36, -14, 56, 24, "#FFF6E8/60") +
  glow(34, -18, 66, 30, "#FFF6E8/60");
const CLOUDS = scatter("350 24 0.7, 600 -110 1, 250 -190 0.8, 130 -70 0.7", cloud);
const CRANES = scatter("300 118 0.5, 360 146 0.36, 396 -70 0.6, 470 -40 0.44", crane);

const AUTUMN: Season = {
  sky: { 0: "#5E4A6E", 20: "#C87A5E", 42: "#F8D49A", 60: "#F0B86A" },
  light: "#FFF0C0",
  hills: ["#8A6A78", "#A8623E"],
  haze: ["#F0C08A", "#E8A868"],
  ground: ["#C8843E", "#7A4A2E"],
  trees: [maple("#D9602E"), maple("#E8A23C"), maple("#C8443A")],
  lights: CLOUDS + CRANES,
};
/**
 * The stars start at the very top of the picture, at -`ABOVE`, and their 560 px reach down to y =
 * 160 in the design.
 */
const NIGHT: Season = {
  sky: { 0: "#0C1528", 22: "#1A2E4E", 40: "#3E6E8A", 60: "#5A8C98" },
  light: "#DCEBD8",
  hills: ["#2E5A70", "#274C60"],
  haze: ["#6A98A0", "#4E7E88"],
  ground: ["#2E5E5E", "#16323E"],
  trees: [pine("#1F5A50"), maple("#C8648A"), pine("#2A6A58")],
  lights:
    place(0, -ABOVE, stars(WIDTH, 560, 90)) +
    scatter(
      "96 96 0.5, 300 60 0.4, 420 170 0.34, 640 80 0.5, 210 190 0.3, 470 -60 0.34, 180 -110 0.3, 330 -210 0.24",
      skyLantern,
    ),
};

const SNOW: Season = {
  sky: { 0: "#3A4E7C", 20: "#7E96BC", 40: "#E8D4D0", 60: "#F4E4D8" },
  light: "#FFF6E4",
  hills: ["#8EA2C4", "#7C94B8"],
  haze: ["#E4DCE4", "#C8D4E4"],
  ground: ["#EEF2F6", "#A8BCD6"],
  trees: [pine("#3E6672", "#F2F7FA"), pine("#4E7682", "#F8FBFC"), pine("#35585F", "#E8F0F4")],
  lights: CLOUDS + CRANES,
};

/** At the end of the level selection's path. The middle of its threshold is at (0, 0). */
const gate = () =>
  [
    `<path d="M-32 -72H32V0H-32Z" ${paint(verticalGradient("#C2432E", "#7E2A22"), COLOR.ink, 3)}/>`,
    line("M0 -72V0", COLOR.ink, 3),
    ...times(12, (i) => disc([-22, -10, 10, 22][i % 4], -58 + 20 * Math.floor(i / 4), 3, 'fill="#FFE19A"')),
    place(-37, 0, post(86, 12)) + place(37, 0, post(86, 12)),
    place(0, -82, roof({ eaves: 62, ridge: 36, height: 34, lift: 14, color: "#2F6A74", tiles: 5 })),
    `<path d="M-50 0H50L58 13H-58Z" ${paint("#C8C4B4", COLOR.ink, 2.5)}/>`,
  ].join("");

/**
 * Draws the road from the stations' coordinates, so the road follows when a station is moved. The
 * gate, trees and hills have fixed places and don't. The scene is put together at once, when the
 * function is called; only the final assembly is left to the picture's own function.
 */
function levelPathBackground({ sky, light, hills, haze, ground, trees, lights = "" }: Season) {
  const [[x, y], ...others] = STATIONS;
  const bends = others.map(([toX, toY], i) => {
    // `others` lacks the first station, so index `i` in the full list is the station before this
    // one.
    const [fromX, fromY] = STATIONS[i];
    // Both control points share one x, 60% of the way along. From (150, 900) to (380, 842) that is
    // 288, with heights of 924 and 882. Lying below their stations, they make the road sag and
    // then climb into the next one.
    return `C${fromX + (toX - fromX) * 0.6} ${fromY + 24} ${toX - (toX - fromX) * 0.4} ${toY + 40} ${toX} ${toY}`;
  });
  // The road enters from beyond the left edge and runs on from the last station to the gate's
  // threshold near (652, 350).
  const path = `M-20 ${y + 50}Q60 ${y + 40} ${x} ${y}${bends.join("")}Q632 372 650 352`;
  // The road is one path stroked three times, ever narrower: 62 for the dark rim, 52 for the
  // surface and 26 for the bright middle. That leaves a rim of 5 px on each side.
  const view = [
    lights,
    mountainRange("60 250 190, 330 190 240, 600 230 200", 420, { color: hills[0], haze: haze[0] }, 7),
    mountainRange(
      "0 360 300, 260 330 260, 560 350 320, 740 300 200",
      560,
      { color: hills[1], haze: haze[1] },
      12,
    ),
    `<path d="M0 470Q160 430 290 436Q440 330 720 306V1280H0Z" fill="${verticalGradient(...ground)}"/>`,
    line(path, mix(ground[1], "#000000", 0.3), 62),
    line(path, "#E8C88E", 52),
    line(path, "#F8E4B8", 26),
    place(652, 350, gate()),
    scatter("36 790 0.75, 480 610 0.5, 690 680 0.7, 220 418 0.46, 470 322 0.4", trees[0]),
    scatter("560 950 0.6, 56 500 0.5, 640 570 0.5, 700 920 0.75", trees[1]),
    scatter("256 782 0.52, 300 1012 0.4, 120 460 0.36", trees[2]),
  ];
  // The sky and its light are placed in the picture's own coordinates, hence the added `ABOVE`.
  // They come first, so that hills can hide them.
  return pictureWithScale(
    WIDTH,
    ABOVE + 1280,
    () =>
      gradientShape("M0 0H720V1680H0Z", sky) +
      glow(560, ABOVE + 190, 190, 170, `${light}/90`) +
      disc(560, ABOVE + 190, 56, `fill="${light}"`) +
      place(0, ABOVE, ...view.flat()),
    1.5,
  );
}

/**
 * The shadow sits 4 px lower than the disc. The variants differ only in their colours, so they can
 * replace each other without shifting.
 */
const station = (top: string, low: string, edge: string) =>
  sharpPicture(
    84,
    84,
    () =>
      disc(42, 44, 36, `fill="#2A1A14" opacity=".35"`) +
      ring(42, 40, 36, verticalGradient(top, low)) +
      disc(42, 40, 30, paint("none", edge, 3)),
  );

/**
 * The river game's pictures are spread first, so an entry below with the same name would replace
 * one of them.
 */
export const pictures: Record<string, SvgPicture> = {
  ...riverPictures,
  stationOpen: station("#FFF6DC", "#F0CE8C", "#C8742E"),
  stationPassed: station("#5FC0A0", "#2A7A6A", "#D8FFE8"),
  stationLocked: station("#9A8A7E", "#5E5048", "#7E6E62"),
  stationChosen: sharpPicture(
    108,
    108,
    () => glow(54, 54, 54, 54, "#FFF3B0") + disc(54, 52, 45, paint("none", "#FFE19A", 5)),
  ),
  iconUndo: sharpPicture(62, 62, () => icon("swap", 62, "paper")),
  iconShuffle: sharpPicture(62, 62, () => icon("auto", 62, "paper")),
  cardFace: sharpPicture(CARD.width, CARD.height, card),
  handFull: sharpPicture(704, 126, () => box(704, 126, 4, 20, paint("none", "#FF5A3C", 6))),
  sorterElder: sorter(270, 160, 0.86, hero({ style: "elder", robe: "#3E7A92", sash: "#B9A88E", rarity: 10 })),
  sorterGirl: sorter(160, 150, 0.76, hero({ style: "buns", robe: "#7A52B0", sash: "#E0607A" })),
  sorterRabbit: sharpPicture(100, 100, () => scaled(50, 96, 0.8, figureMarkup(pet("rabbit")))),
};

/**
 * Each herb gets an icon of its own, so adding one to `HERBS` is enough to create its file.
 */
export const files: Record<string, SvgPicture> = {
  ...riverFiles,
  "Bg/smallgameAutumn.jpg": levelPathBackground(AUTUMN),
  "Bg/smallgameNight.jpg": levelPathBackground(NIGHT),
  "Bg/smallgameSnow.jpg": levelPathBackground(SNOW),
  ...Object.fromEntries(
    Object.entries(HERBS).map(([name, herb]) => [
      `Icon/SmallGame/${name}.png`,
      sharpPicture(80, 80, () => scaled(40, 40, 0.86, herb)),
    ]),
  ),
  "Bg/smallgame1202.jpg": pictureWithScale(
    WIDTH,
    ABOVE + 1280,
    () =>
      gradientShape("M0 0H720V1680H0Z", { 0: "#3A2018", 40: "#5A3626", 60: "#3E241E" }) +
      drawers() +
      glow(150, ABOVE + 140, 190, 130, "#FFD08A/50") +
      glow(580, ABOVE + 140, 190, 130, "#FFD08A/50") +
      place(0, ABOVE, scatter("60 78 0.7, 660 78 0.7", lantern), herbTable()),
    1.5,
  ),
};
