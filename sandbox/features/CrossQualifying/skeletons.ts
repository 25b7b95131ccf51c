/*
 * Maps a `Spine/role/` path to a function that draws the figure, paired with `MASKS` by index.
 */
import type { Figure } from "../../art/figures/figure";
import { maskedAppearances } from "./maskedAppearances";
import { MASKS, maskedFighter } from "./maskedFighterFigures";

export const skeletons: Record<string, () => Figure> = Object.fromEntries(
  maskedAppearances.map(({ spine }, i) => [`Spine/role/${spine}`, () => maskedFighter(MASKS[i])]),
);
