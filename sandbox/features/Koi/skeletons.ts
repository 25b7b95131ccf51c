/** A lamp lights up, a carp swims along a line, and the full pond shines. */

import { effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  during,
  flash,
  moved,
  pulsingGlow,
  shockwave,
  sparks,
  twinkle,
} from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { goldenCarp } from "../../art/figures/goldenCarp";
import { scaled } from "../../art/svg";

const GOLD = "#FFE19A";

/** `length`: px. */
const swim = (length: number): Light[] => [
  {
    drawing: draw(`line #FFC850/100 30 M0 0L${length} 0`),
    // The trail grows from its left end as `share` goes from 0 to 1, with a minimum width that
    // keeps it from collapsing to nothing. It fades during the last quarter: at 0.875, half of its
    // strength is left.
    at: (share) => ({
      x: -length / 2,
      scale: [Math.max(0.02, share), 1],
      alpha: 0.5 * Math.min(1, (1 - share) * 4),
    }),
  },
  {
    drawing: draw(`line #FFF9D0 9 M0 0L${length} 0`),
    // The same motion for a thinner, brighter core, so both layers stay aligned.
    at: (share) => ({
      x: -length / 2,
      scale: [Math.max(0.02, share), 1],
      alpha: Math.min(1, (1 - share) * 4),
    }),
  },
  {
    drawing: scaled(0, 0, 0.6, goldenCarp()),
    // Keeps the carp at the growing tip of the trail: both are at length * (share - 0.5). The turn
    // is the cosine to the sway's sine, so it follows the slope of the path.
    at: (share) => ({
      x: length * (share - 0.5),
      y: 8 * Math.sin(share * 14),
      turn: 4 * Math.cos(share * 14),
      alpha: Math.min(1, share * 8, (1 - share) * 8),
    }),
  },
];

/**
 * Each entry is a function, so nothing is drawn until its effect is asked for.
 */
export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/haoyunjingli_texiao": () =>
    effect({
      h_1: effectAnimation(0.5, flash("#FFF0A8", 150), sparks(GOLD, 120, 6)),
      h_2: effectAnimation(0.75, swim(500)),
      h_3: effectAnimation(0.9, swim(700)),
      h_4: effectAnimation(1.2, flash(GOLD, 760), shockwave(GOLD, 700), sparks(GOLD, 640, 22, 4)),
      h_5: effectAnimation(
        0.9,
        pulsingGlow(GOLD, 620),
        during(0, 0.8, moved(0, 0, twinkle(GOLD, 460, 460, 14))),
      ),
    }),
};
