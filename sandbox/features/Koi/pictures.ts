import { figureMarkup, unarmed } from "../../art/figures/figure";
import { goldenCarp } from "../../art/figures/goldenCarp";
import { hero } from "../../art/figures/humans";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { CLOUD } from "../../art/scenery/battleMap";
import { backdrop, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern, maple } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { bannerOf, underPreviewPrizes } from "../Activity/banners";
import { pad } from "../ActTreasure/treasureHuntArt";
import { titlePictures } from "../Appearance/titleArt";
import { titles } from "./lampBingoPrizes";
import { bloom, leaf, pond, waterLamp } from "./pondArt";

const turned = (x: number, y: number, degrees: number, size: number, body: string) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees}) scale(${size})">${body}</g>`;

/** Banner of the rankings. */
const luck = () => [
  gradientShape("M0 0H280V280H0Z", { 0: "#F2A65A", 100: "#FFEFC0" }),
  gradientShape("M278 0H556V280H278Z", { 0: "#4A5A7A", 100: "#A8B4C0" }),
  glow(140, 110, 150, 130, "#FFFBE0/90"),
  disc(140, 84, 40, 'fill="#FFFDF0"'),
  mountainRange("30 120 70, 246 130 80", 244, { color: "#E08A5A", haze: "#FFE0A8" }, 77),
  mountainRange("320 120 80, 530 130 70", 244, { color: "#5E6E88", haze: "#98A6B4" }, 81),
  gradientShape("M0 236H278V280H0Z", { 0: "#E8C47A", 100: "#C8964A" }),
  gradientShape("M278 236H556V280H278Z", { 0: "#7A8894", 100: "#55636E" }),
  scatter("40 20 0.5, 244 16 0.5", lantern),
  scaled(246, 244, 0.5, maple("#E0743E")),
  scaled(140, 268, 0.78, figureMarkup(unarmed(hero({ style: "buns", robe: "#D8452E", sash: "#FFE19A" })))),
  turned(66, 214, -60, 0.26, goldenCarp()),
  scaled(
    416,
    268,
    0.78,
    `<g transform="scale(-1 1)">${figureMarkup(unarmed(hero({ style: "strawhat", robe: "#5A6A78", sash: "#8A96A0" })))}</g>`,
  ),
  scaled(416, 60, 0.9, CLOUD),
  `<path d="M372 92l-8 26M398 96l-8 26M424 92l-8 26M450 96l-8 26M476 92l-8 26" fill="none" stroke="#CFE0F0" stroke-width="4" stroke-linecap="round"/>`,
  `<path d="M278 0V280" stroke="${COLOR.bronzeDark}" stroke-width="4"/>`,
];

/** A complete line. `files` adds the lamps, the carp and the gift. */
const lampLine = () => [
  scaled(0, -104, 548 / 720, pond().flat().join("")),
  glow(250, 224, 300, 60, "#FFC060/60"),
  place(20, 198, goldenLine(380, 56)),
];

/** Where the window with the odds shows the prizes for the twelve lines. */
const STOPS = [86, 260].flatMap((y) => times(6, (i) => ({ x: 42 + i * 92, y })));

/** The path leads through all stops. `files` adds the carp. */
const leafPath = () => {
  const path = "M42 86H500C552 86 552 200 480 200H70C-4 200 -4 260 42 260H502";
  return [
    gradientShape("M0 0H548V352H0Z", { 0: "#3F8E94", 40: "#1F6674", 100: "#0F4252" }),
    line(
      "M30 30h50M120 20h30M420 26h60M380 44h30M150 190h30M330 212h40M60 344h60M250 340h50M430 342h40",
      "#9FE0D880",
      2.5,
    ),
    ...STOPS.map(({ x, y }, i) => leaf(x, y + 4, 1.14, 20 + (i % 3) * 130)),
    line(path, "#FFE9A830", 24),
    line(path, "#FFCF4A", 10),
    line(path, "#FFF6CC", 4),
    scatter("88 52 0.42, 456 56 0.42, 92 226 0.42, 456 232 0.42", bloom),
  ];
};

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

const unknown = () =>
  [
    box(112, 112, 2, 16, paint(verticalGradient("#3E7A92", "#1C3E52"), "#FFE19A", 4)),
    glow(56, 56, 50, 50, "#BFF0FF/50"),
    place(26, 26, icon("gift", 60, "gold")),
  ].join("");

export const files: Record<string, SvgPicture> = {
  ...titlePictures(titles),
  ...bannerOf("KoiDraw", "carp", pond, { x: 10, y: 200, width: 690 }),
  "UI/Koi/bg1.jpg": backdrop("#16284C", "#0C3442", () => [place(0, 160, ...pond().flat())]),
  "UI/Koi/rank_bg.png": framed(556, 280, luck),
  "UI/Koi/odds.png": framed(548, 280, lampLine, () =>
    [
      ...[48, 114, 180, 246, 312].map((x) =>
        scaled(x, 226, 0.66, waterLamp(true) + place(-20, -22, icon("lotus", 40, "cinnabar"))),
      ),
      turned(436, 216, -14, 0.4, goldenCarp()),
      place(480, 146, icon("gift", 60)),
    ].join(""),
  ),
  "UI/Koi/oddsPath.png": framed(548, 352, leafPath, () => turned(270, 200, 180, 0.34, goldenCarp())),
  "UI/Koi/choice.png": framed(606, 666, () => [scaled(0, -106, 606 / 720, pond().flat().join(""))]),
  "UI/Koi/banner_pic1.png": framed(600, 800, () => [
    place(-60, -60, ...pond().flat()),
    scatter("72 690 0.9, 532 706 0.9", waterLamp(true)),
    turned(306, 396, -14, 0.92, goldenCarp()),
    underPreviewPrizes(pad),
  ]),
};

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
    () => glow(210, 135, 210, 130, "#FFE9A8/70") + turned(220, 135, -18, 1.1, goldenCarp()),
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
