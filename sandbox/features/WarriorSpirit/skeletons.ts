/** For the wish window: the lanterns around the altar, and the figure that stands on it. */

import { effect, type Light } from "../../art/effects/effect";
import { moved, pulsingGlow, swell, twinkle } from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { times } from "../../art/scenery/landscapePainting";

const WARM = "#FFC878";

/** Centres of the lanterns that display the rewards, in px from the animation's origin. */
const SHOWCASE = [
  [-218, -60],
  [-190, -218],
  [-72, -350],
  [72, -350],
  [190, -218],
  [218, -60],
];
/** The client draws the centre of each reward this many px to the left of its slot (`tb1` to `tb6`), and above it. */
const REWARD_OFFSET = [13, 25];

const skyLantern = draw(`
  shape #FFE8B0>#F08A3A M-36 56C-50 26 -60 -6 -58 -30C-54 -72 54 -72 58 -30C60 -6 50 26 36 56Z
  shape red M-38 52L38 52L35 63L-35 63Z
  rod red 3 M0 66L0 82`);

/** They rise in the distance behind the altar. */
const drifting = times(
  10,
  (i): Light => ({
    drawing: skyLantern,
    at(share) {
      const risen = (share + i * 0.37) % 1;
      const x = -250 + 56 * i + 14 * Math.sin(7 * risen + i);
      return { x, y: -90 - 400 * risen, scale: 0.26 - 0.14 * risen, alpha: 0.9 * swell(risen) ** 2 };
    },
  }),
);

export const skeletons: Record<string, () => Figure> = {
  "Spine/role/p7_caishen": () =>
    hero({ style: "elder", weapon: "staff", robe: "#B8402A", sash: "#F0C05A", rarity: 6 }),
  "Spine/UI/p7_zhanhunqiyuan": () =>
    effect(
      {
        down: { seconds: 16, rate: 6, lights: drifting },
        up2: {
          seconds: 4,
          lights: [
            ...SHOWCASE.flatMap(([x, y]) =>
              moved(x, y, [...pulsingGlow(WARM, 220), { drawing: skyLantern, at: () => ({}) }]),
            ),
            ...moved(0, -170, twinkle(WARM, 300, 260, 6)),
          ],
        },
      },
      Object.fromEntries(
        SHOWCASE.map(([x, y], i) => [`tb${i + 1}`, [x + REWARD_OFFSET[0], y + REWARD_OFFSET[1]]]),
      ),
    ),
};
