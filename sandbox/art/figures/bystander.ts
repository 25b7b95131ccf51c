/*
 * Draws a hero at rest, without the part in slot `wuqi`, as SVG markup scaled and placed at a
 * point.
 */
import { flipped, scaled } from "../svg";
import { figureMarkup, unarmed } from "./figure";
import { hero } from "./humans";

export function bystander(
  look: Parameters<typeof hero>[0],
  x: number,
  y: number,
  size: number,
  looksRight = false,
) {
  const body = figureMarkup(unarmed(hero(look)));
  // Figures look to the right, so only the default of `looksRight` needs the mirrored picture.
  // Flipping comes before scaling, so `x` and `y` still apply to the mirrored figure.
  return scaled(x, y, size, looksRight ? body : flipped(body));
}
