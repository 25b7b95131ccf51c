/*
 * Paints the backdrops of several windows as SVG, together with the loose pieces that belong in
 * front of them. A scene is a list of layers from back to front, so sky and glow come first and
 * moving an entry changes what covers what. Scenes made with `framed` use coordinates 682 wide,
 * those made with `popupScene` use 606, and both take the height as a number that the lowest
 * shapes have to reach. `mirrored` gets the width of the scene too, because it needs that to place
 * the second half.
 */
import { draw } from "../../art/figures/figureNotation";
import { solid, stoneLamp } from "../../art/scenery/buildingParts";
import { cloudSea, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { crane, pine } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { disc, line, mirrored, paint } from "../../art/svg";

/** Fills a `SceneFrame` that is as wide as a window. */
const WIDTH = 682;

/**
 * One waving band of light, with `y` as its rough top and `y + height` as its rough bottom.
 * `curtain(30, 300, ...)` starts at y 90 on the left edge and returns there at y 330. The path
 * runs from -10 to 692, ten units past both sides of the window, so its upright ends stay out of
 * sight. The opacity is appended to the colours, so they must be passed without one, and it is 0
 * at both ends of the gradient, so the band has no hard rim.
 */
const curtain = (y: number, height: number, color: string, edge: string) =>
  gradientShape(
    `M-10 ${y + 60}Q110 ${y - 40} 230 ${y + 50}T460 ${y + 20}T692 ${y + 40}V${y + height}Q560 ${y + height - 70} 440 ${y + height}T200 ${y + height - 20}T-10 ${y + height}Z`,
    { 0: `${color}/0`, 45: `${color}/75`, 100: `${edge}/0` },
  );

/** The light effects lie on plinths before the player. */
export const aurora = framed(WIDTH, 1010, () => [
  gradientShape(`M0 0H${WIDTH}V520H0Z`, { 0: "#0C1440", 50: "#1E4A7A", 100: "#6CC0B4" }),
  stars(WIDTH, 260, 70),
  curtain(30, 300, "#58F0B8", "#7A6CF0"),
  curtain(110, 290, "#B07AF8", "#58F0D0"),
  ...mountainRange(
    "40 240 230, 640 260 260, 200 220 130, 480 240 120",
    470,
    { color: "#24507A", haze: "#8CD8C8", tree: pine("#1E4466") },
    8,
  ),
  glow(341, 400, 380, 110, "#D8FFE8/80"),
  gradientShape(`M0 440Q341 396 ${WIDTH} 440V1010H0Z`, { 0: "#5E94A4", 22: "#2E5676", 100: "#101C3C" }),
  line(`M0 440Q341 396 ${WIDTH} 440`, "#D8FFF0", 4),
  scatter("76 970 1.1, 606 970 1.1", stoneLamp()),
]);

/**
 * The shadow comes first and is wider and lower than the front (0 to 148 against 8 to 140, down to
 * 176 against 170), so a rim of it shows around the stone.
 */
export const plinth = draw(`
  patch #081028/50 M6 122L142 122L148 176L0 176Z
  shape #F0F8F4>#B8D0D8 M16 104L132 104L146 124L2 124Z
  shape #D8E8EA>#8CAABC M4 124L144 124L140 170L8 170Z`);

/**
 * The left pan with its cords, which `balance` mirrors for the right one. The cords meet at x 177,
 * and the mirrored ones at 682 - 177 = 505. The beam in `balance` is drawn between just these two
 * points, so it must move along with them.
 */
const side = draw(`
  rod #E8A83A 5 M177 78L26 122M177 78L328 122
  shape #FFE08A>#B0702A M20 118L330 118L330 136L20 136L10 127Z
  oval #F6CE6A 177 74 15`);

/** Both pieces hang on it. The cards can be of any height. */
export const balance = framed(WIDTH, 960, () => [
  gradientShape(`M0 0H${WIDTH}V960H0Z`, { 0: "#F08A6A", 30: "#FFC08A", 65: "#FFE6B8", 100: "#F8C8A8" }),
  glow(341, 60, 380, 200, "#FFF6D0"),
  scatter("90 56 0.6, 590 44 0.7, 636 84 0.4", crane),
  mirrored(WIDTH, side),
  solid("M332 50H350V960H332Z", "#FFE08A", "#B0702A"),
  cloudSea(WIDTH, 830, 960, "#FFF4E4"),
  draw(`
    rod #F0B850 13 M177 74Q260 74 341 44Q422 74 505 74
    oval #FF8A6A 341 46 18
    shape #FFF8E4>#F0D8A8 M150 805L532 805L542 826L532 847L150 847L140 826Z`),
]);

/** Unworn pieces rest on clouds before it. */
export const moon = popupScene(620, () => [
  gradientShape("M0 0H606V620H0Z", { 0: "#12204E", 45: "#2E5A94", 100: "#7AB4D0" }),
  stars(606, 236, 60),
  glow(303, 150, 280, 210, "#FFF0B8/80"),
  draw(`
    dot #FFF6D6 303 142 112
    dot #F0DCA4/60 262 112 24 18
    dot #F0DCA4/60 344 176 32 22
    dot #F0DCA4/60 340 92 14 10`),
  scatter("96 96 0.8, 520 76 0.6, 560 116 0.4", crane),
  cloudSea(606, 500, 620, "#EAF6FF"),
]);

/**
 * The first two outlines are the same cloud, the second 6 units higher, so the first remains
 * visible as a shadow beneath it. The smaller white one leaves a blue rim.
 */
export const cloudSeat = draw(`
  patch #3A6C9C/40 M8 138C-4 120 18 108 30 114C38 96 98 96 106 114C120 106 142 122 128 138Q68 156 8 138Z
  patch #B8D8EE M8 132C-4 114 18 102 30 108C38 90 98 90 106 108C120 100 142 116 128 132Q68 148 8 132Z
  patch white M14 124C6 112 22 106 34 112C42 96 94 96 102 112C114 104 130 114 122 124Q68 134 14 124Z`);

/** White, for a window to tint in the colour of the piece's quality. */
export const halo = () =>
  glow(150, 150, 150, 150, "#FFFFFF/95") + disc(150, 150, 112, paint("none", "#FFFFFF", 3));

/** A single piece floats above its stand. Below it, the figures can take any height. */
export const swordStand = popupScene(900, () => [
  gradientShape("M0 0H606V900H0Z", { 0: "#2A1038", 24: "#8A2E5C", 42: "#5A2450", 100: "#241030" }),
  mirrored(
    606,
    draw(`
      patch #1E0C2C M0 0L112 0Q70 60 84 130Q60 190 76 260L0 300Z
      patch #4A1C48 M0 60Q44 90 40 150Q56 210 40 290L0 300Z
      shape #FFB0D0>#A83C7C M58 268L44 176L66 132L88 180L84 268Z
      shape #FFD8E8>#C85C98 M94 268L90 214L106 186L122 218L118 268Z`),
  ),
  gradientShape("M236 0H370L480 250H126Z", { 0: "#FFF3C4/85", 100: "#FFD890/10" }),
  glow(303, 214, 270, 50, "#FFE9B0/80"),
  draw(`
    shape #7E3048>#3A1428 M150 214L456 214L440 300L166 300Z
    shape #FFF0C0>#D8933C M128 196L478 196L468 218L138 218Z
    line #F0C05A 2 M166 226L440 226`),
]);
