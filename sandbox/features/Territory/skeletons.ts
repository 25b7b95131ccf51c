/** What moves at the territory's places. */

import { effect, type Light, show } from "../../art/effects/effect";
import { glow, moved, rise, sparks, turn, twinkle } from "../../art/effects/lights";
import type { Figure } from "../../art/figures/figure";
import { square } from "../../art/figures/notation";
import { icon } from "../../art/skin/icons";
import { COLOR } from "../../art/svg";
import { PLACES } from "./places";

const [GOLD, JADE, VIOLET] = [COLOR.bronzeLight, "#8FE3B5", "#C79BFF"];
/** Lights at one of the territory's places, so far above its ground. */
const over = ({ x, y }: { x: number; y: number }, height: number, ...lights: Light[][]) =>
  moved(x, y - height, lights.flat());

const pickaxe: Light = {
  drawing: square(40, icon("pickaxe", 40)),
  at: (share) => ({ x: -56, turn: 25 * Math.sin(turn * share) }),
};

export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/jindi_texiao": () =>
    effect({
      animation: show(
        3,
        over(PLACES.tower, 250, glow(GOLD, 90)),
        over(PLACES.tower, 130, twinkle(GOLD, 170, 250, 7)),
      ),
    }),
  "Spine/UI/xuelian_texiao": () =>
    effect({
      xuelian: show(3, over(PLACES.research, 14, moved(54, 0, glow(VIOLET, 80)))),
      sweep: show(3, over(PLACES.research, 50, rise(JADE, 150, 110, 5))),
    }),
  "Spine/UI/midiao_texiao": () =>
    effect({
      midao: show(2, over(PLACES.mine, 24, glow("#FF9A4A", 70))),
      ren_down: show(1, over(PLACES.mine, 24, [pickaxe])),
      ren_up: show(1, over(PLACES.mine, 16, moved(-40, 0, sparks(GOLD, 60, 4)))),
    }),
};
