/** What moves on the home screen and in the territory. */
import { PLACES } from "../../features/Territory/places";
import type { Figure } from "../figures/figure";
import { square } from "../figures/notation";
import { type IconName, icon } from "../skin/icons";
import { COLOR } from "../svg";
import { effect, type Light, type Moment, show } from "./effect";
import { during, flash, glow, moved, rise, sparks, twinkle, wave } from "./lights";

const [GOLD, JADE, VIOLET] = [COLOR.bronzeLight, "#8FE3B5", "#C79BFF"];
/**
 * `times` is the number of full swings. With a whole number, share 1 ends where share 0 began, so
 * a repetition shows no jump.
 */
const swing = (share: number, times = 1) => Math.sin(2 * Math.PI * times * share);

/**
 * Returns a list even for a single light, so that it can stand beside the other groups of lights.
 * The icon has a fixed size, and `at` supplies all of its movement.
 */
const thing = (name: IconName, size: number, at: (share: number) => Moment): Light[] => [
  { drawing: square(size, icon(name, size)), at },
];

/** Lights at one of the territory's places, so far above its ground. */
const over = ({ x, y }: { x: number; y: number }, height: number, ...lights: Light[][]) =>
  moved(x, y - height, lights.flat());

/**
 * Each figure is built only when its function is called. The open chest shakes twice within the
 * first 0.3 of the duration. Because these are whole swings, it is back at 0 there and can rest
 * without a jump. The rising icon reaches its full scale at share 0.12. Its alpha is the smaller
 * of a rising and a falling line, and values above 1 count as 1: it is fully visible from 0.125 to
 * about 0.71, where 3.5 * 0.29 is still about 1, and gone at the end.
 */
export const HOME_EFFECTS: Record<string, () => Figure> = {
  // The idle chest: with something in it, nearly empty, overflowing.
  "Spine/UI/guajilibao_texiao": () =>
    effect({
      animation: show(
        2,
        glow(GOLD, 130),
        thing("treasure", 80, (share) => ({ scale: 1 + 0.02 * swing(share) })),
      ),
      animation2: show(
        2,
        thing("treasure", 80, () => ({})),
      ),
      animation3: show(
        2,
        glow(GOLD, 170),
        thing("openChest", 84, (share) => ({ turn: share < 0.3 ? 5 * swing(share / 0.3, 2) : 0 })),
        twinkle(GOLD, 100, 100, 5),
      ),
    }),

  // It comes twice a chapter at first, so it is brief and hides nothing.
  "Spine/UI/p7_wanjia_shengji": () =>
    effect({
      animation: show(
        1,
        during(0, 0.5, [...flash(GOLD, 260), ...wave(GOLD, 300)]),
        during(0, 0.8, sparks(GOLD, 300, 10)),
        thing("up", 84, (share) => ({
          y: -70 * share,
          scale: Math.min(1, 0.4 + 5 * share),
          alpha: Math.min(8 * share, 3.5 * (1 - share)),
        })),
      ),
    }),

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
      ren_down: show(
        1,
        over(
          PLACES.mine,
          24,
          thing("pickaxe", 40, (share) => ({ x: -56, turn: 25 * swing(share) })),
        ),
      ),
      ren_up: show(1, over(PLACES.mine, 16, moved(-40, 0, sparks(GOLD, 60, 4)))),
    }),
};
