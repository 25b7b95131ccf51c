/*
 * Builds an animal's figure by joining the shadow's rows, its own limb rows and the marker bones
 * into one notation, and adds its stand, run and attack motions.
 */
import { bodyMotions, type Moves } from "./bodyMotions";
import { type Figure, figure } from "./figure";
import { type Colors, readLimbs } from "./figureNotation";
import { markerBones, shadow } from "./shadowAndMarkerBones";

export interface Animal {
  colors: Colors;
  limbs: string;
  moves?: Moves;
}

/** `top`: y of the top of the head. */
export const animal = (
  { colors, limbs, moves = ["breathe", "gallop", "ram"] }: Animal,
  width: number,
  top: number,
): Figure => figure(readLimbs(`${shadow(width)} ${limbs} ${markerBones(top)}`, colors), bodyMotions(moves));
