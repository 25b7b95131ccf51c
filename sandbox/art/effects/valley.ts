/** What moves in the valleys besides people and beasts. */
import type { Figure } from "../figures/figure";
import { square } from "../figures/notation";
import { icon } from "../skin/icons";
import { COLOR } from "../svg";
import { effect, show } from "./effect";
import { glow, rise } from "./lights";

const SWORDS = 46;
const swing = (share: number) => Math.sin(2 * Math.PI * share);

export const VALLEY_EFFECTS: Record<string, () => Figure> = {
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
