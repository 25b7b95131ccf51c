import { anchors, shadow } from "./anchors";
import { bodyMotions, type Moves } from "./bodyMotions";
import { type Figure, figure } from "./figure";
import { type Colors, readLimbs } from "./notation";

export interface Animal {
  colors: Colors;
  limbs: string;
  moves?: Moves;
}

/** Puts an animal on its shadow; its head ends at `top`. */
export const animal = (
  { colors, limbs, moves = ["breathe", "gallop", "ram"] }: Animal,
  width: number,
  top: number,
): Figure => figure(readLimbs(`${shadow(width)} ${limbs} ${anchors(top)}`, colors), bodyMotions(moves));
