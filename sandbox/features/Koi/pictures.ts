/*
 * Draws the art of the koi event as SVG: the pond, the ranking and odds windows, the banners, and
 * the small parts of the board. Helpers return markup, either as a string or as a list of layers
 * from back to front, and the two exported maps wrap it into pictures of a fixed size. `files` is
 * keyed by image path, `pictures` by short name. Pond, leaf and lamp come from `pondArt`, so that
 * the windows and the board share one look.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { goldenCarp } from "../../art/figures/goldenCarp";
import { hero } from "../../art/figures/humans";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { CLOUD } from "../../art/scenery/battleMap";
import { solid } from "../../art/scenery/buildingParts";
import { backdrop, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern, maple } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, flipped, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { bannerOf, underPreviewPrizes } from "../Activity/banners";
import { pad } from "../ActTreasure/treasureHuntArt";
import { titlePictures } from "../Appearance/titleArt";
import { titles } from "./lampBingoPrizes";
import { leaf, pond, waterLamp } from "./pondArt";

/**
 * SVG applies these transforms from right to left: the body is scaled, then rotated around its own
 * origin, and moved last. So `x` and `y` say where that origin ends up, whatever the angle and
 * size.
 */
const turned = (x: number, y: number, degrees: number, size: number, body: string) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees}) scale(${size})">${body}</g>`;

/** The luckiest player's shore and the unluckiest one's, with signs for their names. */
const luck = () => [
  gradientShape("M0 0H303V380H0Z", { 0: "#F2A65A", 100: "#FFEFC0" }),
  gradientShape("M303 0H606V380H303Z", { 0: "#4A5A7A", 100: "#A8B4C0" }),
  glow(152, 170, 150, 160, "#FFFBE0/90"),
  disc(152, 150, 52, 'fill="#FFFDF0"'),
  mountainRange("50 140 130, 226 140 150", 366, { color: "#E08A5A", haze: "#FFE0A8" }, 77),
  mountainRange("384 140 150, 556 140 130", 366, { color: "#5E6E88", haze: "#98A6B4" }, 81),
  gradientShape("M0 352H303V430H0Z", { 0: "#E8C47A", 100: "#C8964A" }),
  gradientShape("M303 352H606V430H303Z", { 0: "#7A8894", 100: "#55636E" }),
  gradientShape("M0 424Q150 412 303 424V700H0Z", { 0: "#7CCBB0", 100: "#1F6E74" }),
  gradientShape("M303 424Q456 412 606 424V700H303Z", { 0: "#6E8496", 100: "#22384A" }),
  scatter("40 40 0.8, 226 34 0.8", lantern),
  scaled(252, 374, 0.52, maple("#E0743E")),
  scaled(152, 400, 1.16, figureMarkup(unarmed(hero({ style: "buns", robe: "#D8452E", sash: "#FFE19A" })))),
  turned(50, 330, -60, 0.38, goldenCarp()),
  scaled(
    456,
    400,
    1.16,
    flipped(figureMarkup(unarmed(hero({ style: "strawhat", robe: "#5A6A78", sash: "#8A96A0" })))),
  ),
  line("M376 116l-12 38M416 122l-12 38M456 116l-12 38M496 122l-12 38M536 116l-12 38", "#CFE0F0", 5),
  scaled(324, 58, 0.8, gradientShape(CLOUD, { 0: "#76889E", 100: "#3E4C62" })),
  nameSign(20, "#FFF4D4", "#F0CE8C"),
  nameSign(322, "#E8EEF0", "#B0BEC8"),
  line("M303 0V700", COLOR.bronzeDark, 5),
];

const nameSign = (x: number, top: string, bottom: string) =>
  place(
    x,
    416,
    solid("M34 90H50V132H34ZM214 90H230V132H214Z", "#8A5A3A", "#5A3A2A"),
    solid("M4 0H260L264 100H0Z", top, bottom, 3.5),
  );

/** The first and the last of the leaves on which the window with the odds shows the prizes for lines. */
const [FIRST_LEAF, LAST_LEAF] = [71, 531];

/**
 * Two rows of six leaves, each with a golden line across it. The step of 92 has to fit the two
 * constants above: 71 + 5 * 92 = 531. The line starts 28 to the left of the first leaf's centre
 * and is 531 - 71 + 56 = 516 wide, so it reaches 28 beyond the last one too. With a height of 56,
 * starting at `y - 28` centres it on 605 or 773. The pond is joined to a single string because
 * `scaled` gets it as one body.
 */
const oddsPond = () => [
  scaled(0, -84, 606 / 720, pond().flat().join("")),
  gradientShape("M0 520H606V886H0Z", { 0: "#165464/0", 18: "#165464", 100: "#0E3E4C" }),
  ...[605, 773].flatMap((y) => [
    ...times(6, (i) => leaf(FIRST_LEAF + i * 92, y + 4, 1.1, 20 + (i % 3) * 130)),
    place(FIRST_LEAF - 28, y - 28, goldenLine(LAST_LEAF - FIRST_LEAF + 56, 56)),
  ]),
];

/** Through five lit lamps. */
const goldenLine = (width: number, height: number) =>
  place(
    0,
    height / 2,
    line(`M${height / 2} 0H${width - height / 2}`, "#FFC23E38", height - 4),
    line(`M${height / 2} 0H${width - height / 2}`, "#FFD25A60", height / 2),
    line(`M16 0H${width - 16}`, "#FFCF4A", 13),
    line(`M16 0H${width - 16}`, "#FFF6CC", 5),
  );

/**
 * The icon of 60 starts at 26, which puts its centre at 56, the middle of the square of 112.
 */
const unknown = () =>
  [
    box(112, 112, 2, 16, paint(verticalGradient("#3E7A92", "#1C3E52"), "#FFE19A", 4)),
    glow(56, 56, 50, 50, "#BFF0FF/50"),
    place(26, 26, icon("gift", 60, "gold")),
  ].join("");

/**
 * The heights belong to the drawings: `luck` paints down to y = 700 and `oddsPond` down to 886, so
 * a taller window needs longer shapes there as well. The factor 606 / 720 shrinks the pond to the
 * width of the windows. This map has to stay below the helpers, since `luck` and `oddsPond` use
 * `nameSign` and `goldenLine`, constants that are declared after them and can't be read any
 * earlier.
 */
export const files: Record<string, SvgPicture> = {
  ...titlePictures(titles),
  ...bannerOf("KoiDraw", "carp", pond, { x: 10, y: 200, width: 690 }),
  "UI/Koi/bg1.jpg": backdrop("#16284C", "#0C3442", () => [place(0, 160, ...pond().flat())]),
  "UI/Koi/rank_bg.png": popupScene(700, luck),
  "UI/Koi/odds.png": popupScene(886, oddsPond, () => turned(303, 696, 180, 0.3, goldenCarp())),
  "UI/Koi/choice.png": popupScene(730, () => [scaled(0, -106, 606 / 720, pond().flat().join(""))]),
  "UI/Koi/banner_pic1.png": framed(600, 800, () => [
    place(-60, -60, ...pond().flat()),
    scatter("72 690 0.9, 532 706 0.9", waterLamp(true)),
    turned(306, 396, -14, 0.92, goldenCarp()),
    underPreviewPrizes(pad),
  ]),
};

/**
 * The lit and the unlit lamp have the same size and position, so exchanging them doesn't move the
 * lamp. `goldenLine` is passed as it is and gets the size of the picture: for `koiLine`, the wide
 * strokes run from x = 28 to 512 and the thin ones from 16 to 524. `koiDiagonal` only differs in
 * its length of 740. The pole's opacity is appended to the result of `paint`, because both end up
 * as attributes of the same shape.
 */
export const pictures: Record<string, SvgPicture> = {
  koiLamp: sharpPicture(97, 97, () => place(48.5, 47, waterLamp(false))),
  koiLampLit: sharpPicture(97, 97, () => place(48.5, 47, waterLamp(true))),
  koiLine: sharpPicture(540, 56, goldenLine),
  koiDiagonal: sharpPicture(740, 56, goldenLine),
  koiPole: sharpPicture(108, 610, () =>
    box(108, 610, 1, 20, `${paint(COLOR.night, COLOR.bronze)} fill-opacity=".72"`),
  ),
  koiPad: sharpPicture(180, 64, () => scaled(90, 30, 1.46, pad)),
  koiCarp: sharpPicture(
    420,
    270,
    () => glow(210, 135, 210, 130, "#FFE9A8/70") + turned(226, 135, -18, 1, goldenCarp()),
  ),
  koiOddsLamp: sharpPicture(
    103,
    120,
    () =>
      solid("M2 12Q2 2 12 2H91Q101 2 101 12V106Q101 118 89 118H14Q2 118 2 106Z", "#FFDB90", "#EE7A34") +
      solid("M8 8H95V110H8Z", "#FFFDEB", "#FFE2A0", 1.5),
    [20, 0, 20, 0],
  ),
  koiUnknown: sharpPicture(112, 112, unknown),
  koiSwap: sharpPicture(
    44,
    44,
    () =>
      disc(22, 22, 20, paint(verticalGradient("#4FB09C", "#277A6D"), COLOR.ink, 3)) +
      place(8, 8, icon("swap", 28, "paper")),
  ),
  koiTab_rank: sharpPicture(56, 56, () => icon("rank", 56, "gold")),
  koiTab_search: sharpPicture(56, 56, () => icon("search", 56, "gold")),
};
