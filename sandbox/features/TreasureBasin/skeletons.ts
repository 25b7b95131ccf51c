/*
 * Animates a flash and sixteen coupons that fly out of the origin in arcs. Their paths are
 * calculated from the index alone, so the animation is always the same.
 */
import { effect, type Light } from "../../art/effects/effect";
import { flash } from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { times } from "../../art/scenery/landscapePainting";

const coupon = draw(`
  shape #E8583E M-20 -11L20 -11L20 -5Q14 0 20 5L20 11L-20 11L-20 5Q-14 0 -20 -5Z
  line #FFD9B0 2 M-8 -8L-8 8
  patch #FFD9B0 M0 -5L10 -5L10 5L0 5Z`);

/** Coupons that jump out of the drawn multiplier and fall. */
const pouring = times(16, (i): Light => {
  // Sideways speed from -8 to 8, rise from 150 to 239, start from 0 to 0.5.
  const [speed, rise, start] = [((i * 37) % 17) - 8, 150 + ((i * 53) % 90), (i % 8) / 14];
  return {
    drawing: coupon,
    at(share) {
      // A flight takes half of the animation, so even the latest coupon lands by the end.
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
