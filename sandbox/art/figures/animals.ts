import { anchors, shadow } from "./anchors";
import { type Figure, figure } from "./figure";
import { type Moves, moving } from "./movements";
import { type Colors, read } from "./notation";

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
): Figure => figure(read(`${shadow(width)} ${limbs} ${anchors(top)}`, colors), moving(moves));
