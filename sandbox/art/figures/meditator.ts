/** Seen from the front. 180 high, with the seat at (0, 0). */
import { type Colors, draw } from "./figureNotation";

/**
 * Painted from back to front: scarf tails, crossed legs, torso, sleeves, then the hands over the
 * sleeves and the head last. Most shapes are mirrored around x 0, so a change to one sleeve or
 * scarf tail needs the same change with the sign of x reversed on the other side.
 */
const SITTER = `
  shape sash M-26 -150C-50 -140 -44 -112 -62 -92L-50 -94L-46 -84C-32 -102 -34 -124 -22 -136Z
  shape sash M26 -150C50 -140 44 -112 62 -92L50 -94L46 -84C32 -102 34 -124 22 -136Z
  shape robe M-68 -8C-78 -32 -44 -42 0 -40C44 -42 78 -32 68 -8C48 5 -48 5 -68 -8Z
  line trim 5 M-60 -9Q-30 1 -4 -8M60 -9Q30 1 4 -8
  shape robe M-24 -88C-34 -74 -36 -48 -33 -26L33 -26C36 -48 34 -74 24 -88Z
  line ink 13 M15 -86L0 -64M-15 -86L14 -44
  line trim 7 M15 -86L0 -64M-15 -86L14 -44
  shape sash M-33 -48Q0 -40 33 -48L33 -32L-33 -32Z
  shape robe M-24 -88C-46 -80 -58 -52 -54 -30Q-34 -18 -12 -22L-14 -42Q-30 -46 -28 -66Z
  shape robe M24 -88C46 -80 58 -52 54 -30Q34 -18 12 -22L14 -42Q30 -46 28 -66Z
  line trim 5 M-18 -40L-16 -24M18 -40L16 -24
  oval skin 0 -31 13 9
  shape sash M-27 -88Q0 -76 27 -88C32 -80 26 -74 18 -72Q0 -68 -18 -72C-26 -74 -32 -80 -27 -88Z
  oval hair 0 -166 15 13
  shape skin M-35 -120C-37 -94 -20 -80 0 -80C20 -80 37 -94 35 -120C32 -150 -32 -150 -35 -120Z
  shape hair M-34 -98C-50 -130 -36 -160 0 -160C36 -160 50 -130 34 -98C32 -110 28 -118 22 -122C12 -122 4 -128 0 -136
    C-4 -128 -12 -122 -22 -122C-28 -118 -32 -110 -34 -98Z
  line hair+45 4 M-26 -140Q-18 -151 -6 -153
  rod metal 3 M-24 -164L24 -164
  line ink 3.5 M-23 -108Q-16 -102 -9 -108M9 -108Q16 -102 23 -108
  dot #F08A6A/45 -21 -97 6 4
  dot #F08A6A/45 21 -97 6 4
  line #A8483A 2.5 M-4 -92Q0 -89 4 -92`;

/**
 * The default for `meditator`. It sets no `skin`, although the drawing uses that name;
 * GOLDEN_COLORS does set it.
 */
const NATURAL_COLORS = {
  robe: "#2C8E86",
  sash: "#D5452D",
  metal: "#F0C05A",
  hair: "#33262F",
  trim: "#F6E6C4",
};
/**
 * Has the same keys as the natural set plus `skin`, so the face and hands turn golden along with
 * the clothes.
 */
export const GOLDEN_COLORS = {
  robe: "#FFD878",
  sash: "#F0A83A",
  metal: "#FFF6D0",
  hair: "#D8902E",
  trim: "#FFFBE6",
  skin: "#FFFBE6>#FFE9A8",
};

/**
 * Returns markup as a string. `meditatorChart` recolours that string by pattern, relying on
 * double-quoted attributes, and skips `fill="none"` so that open lines don't become filled areas.
 */
export const meditator = (colors: Colors = NATURAL_COLORS) => draw(SITTER, colors);

/** For the background of the player's talents. */
export const meditatorChart = (fill: string, stroke: string) =>
  meditator()
    .replace(/fill="(?!none)[^"]+"/g, `fill="${fill}"`)
    .replace(/stroke="[^"]+"/g, `stroke="${stroke}"`)
    .replace(/stroke-width="[^"]+"/g, 'stroke-width="1.6"');
