/*
 * Draws the art of the speed-up: plates in two colour pairs, a double arrow, and a wide morning
 * landscape with a hero dashing through the wind. Small pictures are exported by name, the
 * landscape by its file path.
 */
import { figureMarkup } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { shadow } from "../../art/giftAndPrivilegeCardArt";
import { sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { scatter } from "../../art/scenery/landscapePainting";
import { crane } from "../../art/scenery/props";
import { box, COLOR, line, paint, place, verticalGradient } from "../../art/svg";

/**
 * The bronze line lies 2.5 further in than the ink edge and has a smaller radius, so the two
 * curves run side by side.
 */
const plate = (top: string, bottom: string) =>
  sharpPicture(
    124,
    44,
    () =>
      box(124, 44, 1.5, 21, paint(verticalGradient(top, bottom), COLOR.ink, 3)) +
      box(124, 44, 4, 18, paint("none", COLOR.bronze, 1.5)),
  );

export const pictures = {
  speedPlate: plate(COLOR.dusk, COLOR.night),
  speedPlateOn: plate(COLOR.jade, COLOR.jadeDark),
  speedArrows: sharpPicture(
    28,
    24,
    () =>
      `<path d="M2 3L14 12L2 21ZM14 3L26 12L14 21Z" ${paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze))} stroke-linejoin="round"/>`,
  ),
};

const wind = (x: number, y: number, length: number) => `M${x} ${y}h${length}`;

/**
 * The hero is drawn three times, at x 196, 242 and 288. The faint copies come first, so the opaque
 * one covers them and they look like a trail behind it. The shadow belongs to the last copy only.
 */
const dash = () =>
  `<g opacity=".85">${line([wind(96, 96, 110), wind(60, 128, 130), wind(110, 160, 90), wind(76, 192, 120)].join(""), "#FFFDF0", 6)}</g>` +
  scatter("430 52 0.6, 474 82 0.42", crane) +
  place(296, 222, shadow(60)) +
  [0.14, 0.3, 1]
    .map(
      (opacity, i) =>
        `<g opacity="${opacity}" transform="translate(${196 + 46 * i} 212) rotate(12) scale(.8)">${figureMarkup(hero())}</g>`,
    )
    .join("");

export const files = { "UI/Summon/act_speed.png": vista(548, 240, "morning", 0.6, dash) };
