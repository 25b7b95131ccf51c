/*
 * Draws the talent screen: small orbs, connecting lines and a marker, and two large backgrounds.
 * The small pictures are made from tables of colours, whose keys become part of the picture names.
 * Both backgrounds come from `night` and differ only in their colours and in what is painted at
 * the sides.
 */
import { meditatorChart } from "../../art/figures/meditator";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { cloudSea, framed } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { bamboo, crane } from "../../art/scenery/props";
import { COLOR, disc, paint, ring, scaled, verticalGradient } from "../../art/svg";

/**
 * Upper and lower colour of the gradient. A new key here adds a picture named `talentOrb_` plus
 * the key.
 */
const ORBS = {
  locked: ["#5E6A70", "#2C363C"],
  open: ["#3F8A86", "#12343F"],
  full: ["#FFE9A8", "#D98A2C"],
};

const LINES = { dim: 'fill="#0E1A22" opacity=".66"', lit: 'fill="#FFE19A"' };

function night(sky: string, horizon: string, light: string, beside: string) {
  // Radii of 170, 232, 294 and 356, fading outwards from an opacity of 0.3 to 0.12.
  const rings = times(4, (i) =>
    disc(308, 290, 170 + 62 * i, `${paint("none", light, 2)} stroke-opacity="${0.3 - 0.06 * i}"`),
  );
  // Painted from back to front: the clouds come last and veil the foot of the figure and of
  // `beside`.
  return [
    gradientShape("M0 0H616V604H0Z", { 0: sky, 100: horizon }),
    stars(616, 420, 70),
    glow(308, 290, 330, 330, `${light}/28`),
    rings,
    mountainRange("10 170 330, 610 180 380", 620, { color: sky, haze: horizon }, 53),
    `<g opacity=".3">${scaled(308, 580, 3.1, meditatorChart(horizon, light))}</g>`,
    beside,
    `<g opacity=".4">${cloudSea(616, 520, 604, light)}</g>`,
  ];
}

export const pictures: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    Object.entries(ORBS).map(([state, [top, bottom]]) => [
      `talentOrb_${state}`,
      sharpPicture(88, 88, () => ring(44, 44, 42, verticalGradient(top, bottom))),
    ]),
  ),
  // The sides are transparent, so that the lines have smooth edges when rotated.
  ...Object.fromEntries(
    Object.entries(LINES).map(([state, style]) => [
      `talentLine_${state}`,
      sharpPicture(12, 24, () => `<rect x="3" width="6" height="24" rx="3" ${style}/>`, [0, 8, 0, 8]),
    ]),
  ),
  talentChosen: sharpPicture(
    128,
    128,
    () => glow(64, 64, 64, 64, "#FFE19A/90") + disc(64, 64, 48, paint("none", COLOR.cream, 4)),
  ),
};

export const files: Record<string, SvgPicture> = {
  "Bg/talent_1.png": framed(616, 604, () =>
    night("#10282F", "#2F6A66", "#8FE3B5", scatter("24 620 0.9, 596 620 0.8", bamboo("#1F5A4C"))),
  ),
  "Bg/talent_2.png": framed(616, 604, () =>
    night("#1A1436", "#5A3F86", "#D8B8FF", scatter("70 110 0.7, 110 76 0.5, 556 170 0.6", crane)),
  ),
};
