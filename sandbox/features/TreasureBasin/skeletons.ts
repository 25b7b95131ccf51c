/** Animation of the coins that the basin pays out. */

import { effect, type Light } from "../../art/effects/effect";
import { flash, times } from "../../art/effects/lights";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/notation";

const coin = draw(`
  oval #F5C24A 0 0 15
  oval #FFE19A 0 0 9
  patch #9A5A16 M-3 -3L3 -3L3 3L-3 3Z`);

/** Coins that jump up from a point and fall. */
const pouring = times(16, (i): Light => {
  const [speed, rise, start] = [((i * 37) % 17) - 8, 150 + ((i * 53) % 90), (i % 8) / 14];
  return {
    drawing: coin,
    at(share) {
      const time = Math.min(1, Math.max(0, (share - start) * 2));
      const y = -4 * rise * time * (1 - time) + 120 * time ** 2;
      return { x: 16 * speed * time, y, turn: 90 * speed * time, alpha: time > 0 && time < 1 ? 1 : 0 };
    },
  };
});

export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/treasureBasin": () =>
    effect({ pour: { seconds: 1.6, rate: 30, lights: [...flash("#FFE9A0", 360), ...pouring] } }),
};
