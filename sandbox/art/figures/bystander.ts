import { flipped, scaled } from "../svg";
import { figureMarkup, unarmed } from "./figure";
import { hero } from "./humans";

/** Somebody in a landscape who stands there with empty hands, and looks to the left. */
export function bystander(
  look: Parameters<typeof hero>[0],
  x: number,
  y: number,
  size: number,
  looksRight = false,
) {
  const body = figureMarkup(unarmed(hero(look)));
  return scaled(x, y, size, looksRight ? body : flipped(body));
}
