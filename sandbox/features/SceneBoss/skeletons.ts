/** Shown on the map. */

import { effect, effectAnimation } from "../../art/effects/effect";
import { pulsingGlow, risingStreaks } from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { embedMarkup } from "../../art/figures/figureNotation";
import { icon } from "../../art/skin/icons";
import { COLOR } from "../../art/svg";

const SWORDS = 46;
/**
 * One full wave per loop, from -1 to 1. It is 0 at both ends, so the animation repeats without a
 * jump.
 */
const swing = (share: number) => Math.sin(2 * Math.PI * share);

export const skeletons: Record<string, () => Figure> = {
  // Over the head of a player who is fighting.
  "Spine/UI/zhanli_texiao": () =>
    effect({
      animation: effectAnimation(1.2, pulsingGlow("#FFC850", 44), [
        {
          drawing: embedMarkup(SWORDS, icon("power", SWORDS)),
          // The turn runs a fifth of a loop ahead of the lift: it peaks at share 0.05, the lift at
          // 0.25. The swords therefore sway instead of moving stiffly up and down.
          at: (share) => ({ y: -3 * swing(share), turn: 4 * swing(share + 0.2) }),
        },
      ]),
    }),
  "Spine/UI/torchlight": () =>
    effect({
      animation: effectAnimation(
        1.6,
        pulsingGlow("#FFB050", 74),
        risingStreaks(COLOR.bronzeLight, 26, 70, 5),
      ),
    }),
};
