/*
 * Draws the warrior spirits in two sizes from one shared set of likenesses, and separately a flame
 * tinted in a given colour. The bust reuses the full apparition at scale 0.54 with its foot at y
 * 143 of a 100 px picture, so the lowest 43 / 0.54 ≈ 80 units fall outside and the upper body
 * fills the disc.
 */
import { draw } from "../../../art/figures/figureNotation";
import { pictureWithScale, sharpPicture } from "../../../art/SvgPicture";
import { disc, mix, place, scaled, verticalGradient } from "../../../art/svg";
import { ATTACKERS } from "./attackSpirits";
import { DEFENDERS } from "./defenseSpirits";
import { MYSTICS } from "./mysticSpirits";
import { apparition } from "./spiritFigure";

/**
 * The three groups share one set of names; if two used the same name, the later group would win.
 */
const LIKENESSES = { ...ATTACKERS, ...DEFENDERS, ...MYSTICS };
export type LikenessName = keyof typeof LIKENESSES;

type Portrayed = { likeness: LikenessName; flame: string };

/** Standing on (0, 0), 280 high. */
export const soulFire = (flame: string) =>
  draw(
    `patch flame/55 M0 -6C-70 -6 -116 -56 -108 -124C-104 -156 -116 -172 -108 -204C-96 -186 -88 -182 -78 -180
       C-84 -216 -60 -232 -58 -264C-44 -246 -36 -242 -24 -242C-22 -262 -2 -268 8 -288C16 -262 40 -258 46 -232
       C58 -238 64 -246 68 -258C84 -228 78 -206 82 -186C94 -190 100 -198 104 -210C118 -176 106 -154 108 -124C114 -56 70 -6 0 -6Z
     patch flame+45/60 M0 -20C-54 -20 -88 -62 -80 -118C-76 -160 -52 -190 -40 -222C-24 -206 -8 -216 6 -246
       C22 -214 66 -190 78 -130C88 -66 54 -20 0 -20Z`,
    { flame },
  );

/** On a disc in the colour of the spirit's school. */
export const bust = ({ likeness, flame }: Portrayed) =>
  sharpPicture(
    100,
    100,
    () => `<clipPath id="bust">${disc(50, 50, 50, "")}</clipPath><g clip-path="url(#bust)">
      ${disc(50, 50, 50, `fill="${verticalGradient(mix(flame, "#15212B", 0.7), mix(flame, "#15212B", 0.4))}"`)}
      ${scaled(48, 143, 0.54, apparition(LIKENESSES[likeness], flame))}</g>`,
  );

/**
 * The origin of the figure lies at y 292, which leaves 38 px below it for whatever reaches under
 * its base.
 */
export const fullFigure = ({ likeness, flame }: Portrayed) =>
  pictureWithScale(340, 330, () => place(170, 292, apparition(LIKENESSES[likeness], flame)), 1.5);
