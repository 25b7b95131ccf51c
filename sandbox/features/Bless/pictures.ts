/*
 * Draws the pictures of the blessings as SVG. One helper paints a small lantern, lit or dark, and
 * a list of colours and signs supplies the variants. The shrine is painted into a night landscape,
 * and the large wish lantern is a scene of its own. The results leave in two maps: `files` is
 * keyed by image path, `pictures` by short name.
 */
import { draw } from "../../art/figures/figureNotation";
import { iconAt } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { house, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import type { IconName } from "../../art/skin/icons";
import { COLOR, place, scaled } from "../../art/svg";

/**
 * The order matters: the position plus 1 ends up in the picture's name, so "coins" gives
 * `blessLit_1` and `blessDark_1`. It follows the blessing types, of which type 1 raises gold.
 */
const LANTERNS: [color: string, sign: IconName][] = [
  ["#E9A83A", "coins"],
  ["#E2553A", "attack"],
  ["#9A6AD0", "skill"],
];

/**
 * Coordinates are relative to the point 70, 64. The drawing reaches from -62 to 70 in height, thus
 * from 2 to 134 of the 140 available. A dark lantern has the same outline, but loses the glow and
 * takes stone colours for body, ribs and sign.
 */
const lantern = (color: string, sign: IconName, isLit: boolean) =>
  sharpPicture(140, 140, () =>
    place(
      70,
      64,
      isLit ? glow(0, 0, 70, 64, "#FFC865/100") : "",
      draw(`
        line ink 3 M0 -62L0 -46
        rod red 4 M-8 48L-9 66M0 48L0 70M8 48L9 66
        shape ${isLit ? color : COLOR.stone} M-20 -42C-62 -38 -62 38 -20 42L20 42C62 38 62 -38 20 -42Z
        line ${isLit ? "#FFE9B0" : COLOR.stoneLight} 2 M-18 -38C-44 -24 -44 24 -18 38M18 -38C44 -24 44 24 18 38
        shape bronze M-22 -50L22 -50L22 -40L-22 -40ZM-22 40L22 40L22 49L-22 49Z`),
      iconAt(sign, 0, 0, 56, isLit ? "paper" : "stone"),
    ),
  );

/**
 * Later parts cover earlier ones: the house stands before the pine, and the sky lanterns float in
 * front of both.
 */
const shrine = () =>
  scaled(512, 162, 0.6, pine("#1F4C50")) +
  scaled(424, 158, 1, house({ levels: 2, width: 62, taper: 18 })) +
  scatter("300 100 0.34, 336 44 0.26, 496 36 0.22, 268 40 0.18", skyLantern);

/** A lantern, large enough to write on, rises from a lake with all the others. */
const wishLantern = sceneAround(560, () => [
  sceneBand(589, { 0: "#101C44", 45: "#3E3E7C", 72: "#C8708A" }),
  place(-29, -57, stars(606, 300, 70)),
  mountainRange(
    "0 180 130, 150 150 80, 420 160 90, 560 190 140",
    436,
    { color: "#4A3E74", haze: "#C8708A" },
    23,
  ),
  sceneBand(589, { 0: "#D88A8A", 30: "#5A4A80", 100: "#1A2048" }, 430),
  scatter(
    "-2 40 0.5, 14 330 0.7, 548 60 0.6, 530 350 0.8, 70 400 0.4, 470 404 0.36, 560 250 0.34",
    skyLantern,
  ),
  glow(274, 180, 360, 290, "#FFB650/75"),
  glow(274, 440, 190, 30, "#FFE9A8/90"),
  solid(
    "M120 350Q40 200 34 120Q34 -24 274 -24T514 120Q508 200 428 350Q274 378 120 350Z",
    "#F59A4A",
    "#FFF6D0",
    4,
  ),
  glow(274, 210, 220, 150, "#FFF8DC/95"),
  stroke("M200 -18Q70 40 84 160Q110 270 190 358M348 -18Q478 40 464 160Q438 270 358 358", "#D8702E", 2.5, 0.4),
  solid("M116 342Q274 372 432 342L428 362Q274 392 120 362Z", "#C8502E", "#8A2E22"),
  scaled(
    274,
    412,
    1.1,
    draw("glow #FFD27A/90 0 -8 60 40\nshape #FFE27A>#F2703A M0 -36Q26 -6 12 10Q0 18 -12 10Q-26 -6 0 -36Z"),
  ),
]);

export const files: Record<string, SvgPicture> = { "UI/Bless/wishLantern.png": wishLantern };

/**
 * Each lantern adds a lit and a dark entry, which makes six besides the shrine.
 */
export const pictures: Record<string, SvgPicture> = {
  blessShrine: vista(548, 176, "night", 0.78, shrine),
  ...Object.fromEntries(
    LANTERNS.flatMap(([color, sign], i) => [
      [`blessLit_${i + 1}`, lantern(color, sign, true)],
      [`blessDark_${i + 1}`, lantern(color, sign, false)],
    ]),
  ),
};
