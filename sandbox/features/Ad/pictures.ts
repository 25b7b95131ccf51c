/*
 * Draws nine landscape banners, each with one animal standing before a pale disc, and maps their
 * paths to pictures. Each entry of `ANIMALS` is a function that runs only when a picture's `svg`
 * is called, and `portrait` fits whatever figure it returns into the same scene. The number in a
 * path is the index plus one, so inserting or moving an animal renumbers those after it.
 */
import { type Figure, figureBounds, figureMarkup } from "../../art/figures/figure";
import { mount } from "../../art/figures/mounts";
import { pet } from "../../art/figures/pets";
import type { SvgPicture } from "../../art/SvgPicture";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { box, COLOR, paint, scaled, svgDocument } from "../../art/svg";

const [WIDTH, HEIGHT] = [548, 340];
/** Y coordinate of the animal's feet, and its maximum height, in px. */
const [GROUND, TALL] = [286, 210];

const ANIMALS = [
  ...(["fox", "panda", "crane", "owl", "tiger", "turtle"] as const).map((kind) => () => pet(kind)),
  ...(["horse", "deer", "ox"] as const).map((kind) => () => mount(kind)),
];

/** Shown above a story of `t_DuanZi`. */
function portrait(figure: Figure) {
  const { left, top, width, height } = figureBounds(figure);
  // The width counts at 70%, so a figure is at most 210 px high and 300 px wide. One of 200 by 100
  // gives 210 / 140 = 1.5 and is drawn 300 by 150.
  const size = TALL / Math.max(height, width * 0.7);
  const view = [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#5FA0A6", 60: "#FBE7BE" }),
    glow(274, 150, 190, 190, "#FFFBEA/90"),
    `<circle cx="274" cy="150" r="92" fill="#FFFBEA"/>`,
    gradientShape("M0 230Q60 120 120 190Q170 130 240 236V340H0Z", { 0: "#9CC3BC", 60: "#F2E8CC" }),
    gradientShape("M330 240Q400 110 458 184Q510 140 548 200V340H330Z", { 0: "#5C9490", 70: "#F2E8CC" }),
    gradientShape("M0 258Q140 232 290 254T548 244V340H0Z", { 0: "#8DB565", 100: "#35706A" }),
    `<ellipse cx="274" cy="${GROUND}" rx="${(width * size) / 2.4}" ry="14" fill="${COLOR.ink}" opacity=".28"/>`,
    scaled(274 - (left + width / 2) * size, GROUND - (top + height) * size, size, figureMarkup(figure)),
  ];
  const clip = `<clipPath id="view">${box(WIDTH, HEIGHT, 1, 12, "")}</clipPath>`;
  // Added after the clipped group, so the scenery can't cover it.
  const edge = box(WIDTH, HEIGHT, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
  return svgDocument(WIDTH, HEIGHT, `${clip}<g clip-path="url(#view)">${view.join("")}</g>${edge}`);
}

export const files: Record<string, SvgPicture> = Object.fromEntries(
  ANIMALS.map((make, index) => [
    `UI/Ad/adPet_${index + 1}.png`,
    { svg: () => portrait(make()), width: WIDTH, height: HEIGHT, scale: 1.5 },
  ]),
);
