/*
 * Defines the moving lights over the tower, research and mine of the Territory page. An entry is a
 * function that builds its figure when called, and the keys inside `effect` name the animations.
 * Positions derive from `PLACES`, so the lights follow a place that is moved there.
 */
import { effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  FULL_TURN,
  moved,
  pulsingGlow,
  risingStreaks,
  sparks,
  twinkle,
} from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { WEAPONS } from "../../art/figures/weapons";
import { COLOR } from "../../art/svg";
import { PLACES } from "./places";

const [GOLD, JADE, VIOLET] = [COLOR.bronzeLight, "#8FE3B5", "#C79BFF"];
/**
 * Shifts the lights to `height` above the ground's centre. The tower's glow, 293 above y 392, is
 * at y 99.
 */
const over = ({ x, y }: { x: number; y: number }, height: number, ...lights: Light[][]) =>
  moved(x, y - height, lights.flat());

const pickaxe: Light = {
  drawing: draw(WEAPONS.pickaxe.drawing, { metal: COLOR.bronze, sash: COLOR.jade }),
  // The sine swings the turn between 4 and 64 and is back at 34 when `share` reaches 1, so the
  // loop has no jump.
  at: (share) => ({ x: -58, y: 2, scale: 0.32, turn: 34 + 30 * Math.sin(FULL_TURN * share) }),
};

export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/jindi_texiao": () =>
    effect({
      animation: effectAnimation(
        3,
        over(PLACES.tower, 293, pulsingGlow(GOLD, 90)),
        over(PLACES.tower, 130, twinkle(GOLD, 170, 250, 7)),
      ),
    }),
  "Spine/UI/xuelian_texiao": () =>
    effect({
      xuelian: effectAnimation(3, over(PLACES.research, 14, moved(66, -10, pulsingGlow(VIOLET, 80)))),
      sweep: effectAnimation(3, over(PLACES.research, 50, risingStreaks(JADE, 150, 110, 5))),
    }),
  "Spine/UI/midiao_texiao": () =>
    effect({
      midao: effectAnimation(2, over(PLACES.mine, 24, pulsingGlow("#FF9A4A", 70))),
      ren_down: effectAnimation(1, over(PLACES.mine, 20, [pickaxe])),
      ren_up: effectAnimation(1, over(PLACES.mine, 16, moved(-40, 0, sparks(GOLD, 60, 4)))),
    }),
};
