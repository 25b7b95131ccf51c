import type { Figure } from "../../art/figures/figure";
import { maskedAppearances } from "./maskedAppearances";
import { MASKS, maskedFighter } from "./maskedFighters";

export const skeletons: Record<string, () => Figure> = Object.fromEntries(
  maskedAppearances.map(({ spine }, i) => [`Spine/role/${spine}`, () => maskedFighter(MASKS[i])]),
);
