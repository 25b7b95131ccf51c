/** What moves in the valleys besides people and beasts. */

import { effect, show } from "../../art/effects/effect";
import { glow, rise } from "../../art/effects/lights";
import type { Figure } from "../../art/figures/figure";
import { square } from "../../art/figures/notation";
import { icon } from "../../art/skin/icons";
import { COLOR } from "../../art/svg";

const SWORDS = 46;
const swing = (share: number) => Math.sin(2 * Math.PI * share);

export const skeletons: Record<string, () => Figure> = {
  // Over the head of whoever is fighting.
  "Spine/UI/zhanli_texiao": () =>
    effect({
      animation: show(1.2, glow("#FFC850", 44), [
        {
          drawing: square(SWORDS, icon("power", SWORDS)),
          at: (share) => ({ y: -3 * swing(share), turn: 4 * swing(share + 0.2) }),
        },
      ]),
    }),
  // The light of a torch on the road.
  "Spine/UI/torchlight": () =>
    effect({ animation: show(1.6, glow("#FFB050", 74), rise(COLOR.bronzeLight, 26, 70, 5)) }),
};
