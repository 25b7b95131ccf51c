/** The opponents in the positioning matches. */
import { type Hero, hero } from "../../art/figures/humans";

/**
 * The colour fills the mask, and the markings are drawing lines in the notation of the figure's
 * extra.
 */
type Mask = [mask: string, markings: string, look: Hero];

/**
 * The order matters: pictures.ts pairs these with the avatars by index and numbers the files from
 * it, so index 0 becomes masked_1.
 */
export const MASKS: Mask[] = [
  [
    "#FFF6E6",
    "shape #D5452D M-3 -47L9 -47L4 -22L1 -22Z",
    { robe: "#7A3A4A", sash: "#E8A23A", style: "topknot" },
  ],
  [
    "#F2C04A",
    "shape #7A3A1E M-30 -40L-8 -32L-30 -26ZM36 -40L14 -32L36 -26Z",
    { robe: "#3A5A8A", style: "braid" },
  ],
  [
    "#4FB09C",
    "line #FFF6E6 5 M-26 -12Q4 2 32 -12M-18 -44L26 -44",
    { robe: "#4A3A6A", sash: "#FFE19A", style: "buns" },
  ],
  ["#D5452D", "shape #FFE19A M-14 -48L4 -36L22 -48L4 -42Z", { robe: "#2E6A5A", style: "ponytail" }],
  [
    "#3A3448",
    "line #E8B04A 4 M-30 -18Q-16 -6 -4 -12M38 -18Q24 -6 12 -12M-3 -46L3 -38L9 -46",
    { robe: "#8A2E2A", sash: "#2A2440", metal: "#FFE19A", style: "shaven" },
  ],
];

/**
 * The look is spread first, so the mask replaces any extra of its own. Markings stand between face
 * and eye holes.
 */
export const maskedFighter = ([mask, markings, look]: Mask) =>
  hero({
    ...look,
    extra: `mask: head 0 -120 0
        shape ${mask} M-34 -42C-36 -14 -20 3 4 3C30 3 42 -16 38 -42C26 -52 -22 -52 -34 -42Z
        ${markings}
        shape ink M-16 -30C-10 -35 0 -33 1 -26C-5 -21 -13 -23 -16 -30ZM28 -30C22 -35 12 -33 11 -26C17 -21 25 -23 28 -30Z`,
  });
