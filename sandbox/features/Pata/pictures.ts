/*
 * Lists the tower's pictures: backgrounds, banner and buttons by file path, and two smaller ones
 * by name. Both backgrounds are drawn in the screen's coordinates, with y 0 at its top, and then
 * moved down by ABOVE to fit a picture 1720 px high. The foot in the summit's art, 1320, has to
 * equal 1280 + BELOW.
 */
import { mapFiles } from "../../art/backgrounds";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { CLOUD } from "../../art/scenery/battleMap";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { pagoda } from "../../art/scenery/pagoda";
import { crane, lanternPost, pine } from "../../art/scenery/props";
import { type IconName, icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, ring, scaled, verticalGradient } from "../../art/svg";
import { landscapeCard } from "../Copy/dungeonArt";
import { summit } from "./art/summit";

/** Px by which the background extends beyond the design's screen. */
const [ABOVE, BELOW] = [400, 40];
/**
 * Must stay a plain hex colour, because the terrace appends "/0" to it to fade into the sky's
 * haze.
 */
const HAZE = "#F4DCD8";

/**
 * Expects a colour without opacity, as "/55" is appended for the lower end.
 */
const cloud = (color: string) => gradientShape(CLOUD, { 0: color, 60: color, 100: `${color}/55` });

/**
 * The tower stands between two groups of clouds: those listed before the pagoda lie behind it, the
 * last ones cover the terrace's lower part.
 */
function towerInTheClouds() {
  // The origin is the middle of the terrace's surface. A darker ellipse 12 px lower shows as its
  // rim, and the rock below fades out.
  const terrace = [
    gradientShape("M-250 0C-240 120 -150 200 -130 420H130C150 200 240 120 250 0Z", {
      0: "#6E7A9C",
      100: `${HAZE}/0`,
    }),
    `<ellipse cy="12" rx="256" ry="66" fill="#8E8CA8"/><ellipse rx="256" ry="66" fill="${verticalGradient("#EFE8E2", "#C4BECC")}"/>`,
    `<ellipse cy="8" rx="170" ry="40" ${paint("none", "#A8A2BA", 3)}/><ellipse cy="8" rx="110" ry="25" ${paint("none", COLOR.bronze, 3)}/>`,
  ];
  // The outline repeats the arch without closing it, so no line crosses the threshold.
  const gate = `<path d="M-38 0V-40Q0 -76 38 -40V0Z" fill="${verticalGradient("#FFF3C4", "#F0A848")}"/>${line("M-38 0V-40Q0 -76 38 -40V0", "#6E2A22", 6)}`;
  // The right lantern post is the left one mirrored about the middle: x 196 becomes 720 - 196 =
  // 524.
  return [
    gradientShape(`M0 ${-ABOVE}H720V${1280 + BELOW}H0Z`, {
      0: "#26306A",
      24: "#5A74B8",
      56: "#FFDCC8",
      72: HAZE,
      100: "#B8A8CC",
    }),
    place(0, -ABOVE, stars(720, 520, 60)),
    glow(560, 330, 300, 300, "#FFFBEA/85"),
    disc(560, 330, 58, 'fill="#FFFBEA"'),
    mountainRange(
      "40 190 300, 160 130 170, 600 140 190, 700 190 330",
      760,
      { color: "#9A9CC8", haze: HAZE },
      17,
    ),
    scatter("-120 600 1.3, 420 590 1.3", cloud("#FFEEE4")),
    scaled(360, 728, 1.9, pagoda(13, 76, 2.6)),
    scatter("-40 250 1.15, 400 60 1.1, 60 -90 1.3, 330 -250 1.2", cloud("#FFF6EE")),
    scatter("140 430 0.6, 96 466 0.45, 600 470 0.5", crane),
    place(360, 760, ...terrace),
    place(360, 716, glow(0, -30, 110, 90, "#FFD887/70"), gate),
    scatter("130 752 0.62, 596 748 0.56", pine("#3E6672")),
    scaled(196, 728, 0.7, lanternPost),
    `<g transform="translate(720 0) scale(-1 1)">${scaled(196, 728, 0.7, lanternPost)}</g>`,
    scatter("-150 770 1.2, 500 780 1.2, 100 880 1.6, -100 1020 1.7, 380 1080 1.5", cloud("#FFF6EE")),
  ]
    .flat()
    .join("");
}

/**
 * The icon is centred: 16 + 52 + 16 = 84. The ring's radius of 38 leaves 4 px to the edge.
 */
const roundButton = (name: IconName) =>
  sharpPicture(
    84,
    84,
    () => ring(42, 42, 38, verticalGradient(COLOR.dusk, COLOR.night)) + place(16, 16, icon(name, 52, "gold")),
  );

/**
 * The shared map files come first, so an entry below would replace one with the same path.
 */
export const files: Record<string, SvgPicture> = {
  ...mapFiles("clouds"),
  "Bg/pata_bg.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, towerInTheClouds()),
    1.5,
  ),
  "Bg/pata_summit.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, summit(ABOVE)),
    1.5,
  ),
  "UI/Pata/banner.png": landscapeCard("clouds", 616, 380, undefined, 720),
  "UI/Pata/rank.png": roundButton("rank"),
  "UI/Pata/dailyReward.png": roundButton("treasure"),
};

/**
 * The veil has the same colour as the clouds in front of the tower; change both together.
 */
export const pictures: Record<string, SvgPicture> = {
  /** For the tower's name, above the gate. */
  towerBoard: sharpPicture(
    184,
    64,
    () =>
      box(184, 64, 2, 8, paint(verticalGradient("#3A5AA0", "#1E2E62"), COLOR.ink, 4)) +
      box(184, 64, 8, 4, paint("none", COLOR.bronze, 2.5)),
  ),
  towerVeil: sharpPicture(16, 16, () => '<path d="M0 0H16V16H0Z" fill="#FFF6EE"/>', [4, 4, 4, 4]),
};
