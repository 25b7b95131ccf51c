/*
 * Supplies the manor's animated drawings, looked up by skeleton path and then by animation name.
 * The constants above the table are lists of lights, each a drawing with an `at` function that
 * turns the share of the animation that has passed into position, turn, scale and alpha.
 * `effectAnimation` joins such lists with ready-made elements under one duration. The lights keep
 * no state: their variety comes from arithmetic on the index, so an animation looks the same at
 * every playing. Negative y points upwards throughout.
 */
import { effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  during,
  flash,
  moved,
  pulsingGlow,
  risingStreaks,
  shockwave,
  smoke,
  sparks,
  splash,
  twinkle,
} from "../../art/effects/effectElements";
import { type Figure, image } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { BASKET, bloom, fruit, scarecrow, wheel, wheelStand } from "../../art/scenery/garden";
import { times } from "../../art/scenery/landscapePainting";
import { COLOR } from "../../art/svg";

const GOLD = COLOR.bronzeLight;
const LEAF = "#A8D86A";
const WATER = "#9FDCFF";
const EARTH = "#8A5A40";

/**
 * An empty pose leaves the drawing unmoved for the whole animation.
 */
const still = (drawing: string): Light => ({ drawing, at: () => ({}) });

/** They jump up from a bed and fall. */
const leaves = (color: string, width: number, count: number): Light[] => {
  const drawing = draw(`shape ${color} M-12 0C-6 -9 8 -9 13 0C6 6 -6 6 -12 0Z`);
  return times(count, (i) => {
    // Spreads the leaves evenly from -width / 2 to width / 2. `count` must be at least 2, since 1
    // would divide zero by zero.
    const side = (i / (count - 1) - 0.5) * width;
    // The heights cycle through 60, 86 and 112, so that neighbours don't rise in one line.
    const height = 60 + 26 * ((i * 7) % 3);
    return {
      drawing,
      // `4 * share * (1 - share)` is a parabola that is 0 at both ends and 1 halfway, so each leaf
      // reaches exactly its `height` and lands where it started. Alpha stays 1 until the last
      // fifth, then fades.
      at: (share) => ({
        x: side * (0.4 + 0.6 * share),
        y: -4 * height * share * (1 - share),
        turn: side * 3 * share,
        scale: 0.8 + 0.1 * (i % 3),
        alpha: Math.min(1, 5 * (1 - share)),
      }),
    };
  });
};

/** Harvested fruit and a blossom that jump up from a bed. */
const picked: Light[] = [fruit(0, 0), bloom(0, 10, undefined, 0.6), fruit(0, 0, "#F58A5A")].map(
  (drawing, i) => ({
    drawing: draw(drawing),
    at: (share) => {
      // Each piece runs a third of the cycle ahead of the one before. The jump from 1 back to 0
      // can't be seen, because alpha is 0 at both ends.
      const own = (share + i / 3) % 1;
      return {
        x: (i - 1) * 52,
        y: -90 * own,
        scale: 1 - 0.4 * own,
        alpha: Math.min(1, 4 * own, 3 * (1 - own)),
      };
    },
  }),
);

const LOOT = [
  fruit(0, 0),
  "shape #7CC05A M-16 0C-8 -12 10 -12 18 0C8 8 -8 8 -16 0Z",
  bloom(0, 10, undefined, 0.5),
].map((drawing) => draw(drawing));

/** Loot that drops out of a running thief's basket. */
const lost: Light[] = LOOT.map((drawing, i) => ({
  drawing,
  at: (share) => {
    // Spaces the pieces evenly over the cycle, so that they drop one after another.
    const own = (share + i / LOOT.length) % 1;
    // The fall takes the first fifth of the cycle; squaring it below makes the piece speed up from
    // y -86 to the ground at 0.
    const fall = Math.min(1, own / 0.2);
    // One bounce between 0.2 and 0.3 of the cycle. The last factor cuts off the sine's later
    // waves, which would make the piece hop again from 0.4 on.
    const hop = own < 0.2 ? 0 : Math.max(0, Math.sin(((own - 0.2) / 0.1) * Math.PI)) * (own < 0.3 ? 1 : 0);
    // The piece rolls left until 0.3 and then lies still. It fades from 0.55 and is invisible from
    // 0.75, which hides its return to the basket.
    return {
      x: -34 - 60 * Math.min(1, own / 0.3),
      y: -86 * (1 - fall ** 2) - 16 * hop,
      turn: 300 * Math.min(1, own / 0.3),
      scale: 0.62,
      alpha: Math.min(1, 12 * own, 5 * Math.max(0, 0.75 - own)),
    };
  },
}));

/** All the loot of a caught thief flies out at once. */
const scattered: Light[] = times(8, (i) => {
  // The angles run from 0.62π to 1.25π, where the cosine is negative, so all pieces fly to the
  // left, most of them upwards at first.
  const angle = Math.PI * (0.62 + 0.09 * i);
  const far = 120 + 46 * ((i * 5) % 3);
  return {
    drawing: LOOT[i % LOOT.length],
    at: (share) => {
      // Fast at first, then slowing: half the time covers 0.75 of the way. The `60 * share *
      // share` below adds the pull of gravity.
      const progress = 1 - (1 - share) ** 2;
      return {
        x: far * Math.cos(angle) * progress,
        y: -far * Math.sin(angle) * progress + 60 * share * share,
        turn: 240 * progress * (i % 2 ? 1 : -1),
        scale: 0.5 + 0.6 * progress,
        alpha: Math.min(1, 10 * share),
      };
    },
  };
});

const growth = effectAnimation(
  0.8,
  during(0, 0.7, flash(LEAF, 150)),
  leaves(LEAF, 200, 7),
  risingStreaks(LEAF, 180, 90, 6),
);

/** A ring of dots that turns beside a countdown. */
const waiting: Light[] = times(6, (i) => ({
  drawing: draw("dot ink 0 0 5.5\n dot cream 0 0 4"),
  at: (share) => {
    const angle = (i * Math.PI) / 3;
    // Adding 1 keeps the left side of `%` positive, as a negative remainder would give a negative
    // value. Dot `i` is smallest at share `i / 6` and largest just before it, so the highlight
    // wanders round the ring in order of `i`.
    const turn = (1 + share - i / 6) % 1;
    return {
      x: 13 * Math.cos(angle),
      y: 13 * Math.sin(angle),
      scale: 0.5 + 0.6 * turn,
      alpha: 0.3 + 0.7 * turn,
    };
  },
}));

const CAUGHT = draw("oval white -16 0 10 12\n oval white 15 0 10 12\n dot ink -14 1 3.4\n dot ink 17 1 3.4");

export function thief(): Figure {
  const plain = hero({
    style: "bandit",
    weapon: "fists",
    robe: "#5E4A7A",
    sash: "#C8402E",
    hair: "#33262F",
    behind: `
    basket: body -30 -96
      ${BASKET.trim()}`,
  });
  // Copies the existing skins, so that `caught` is added to them and only replaces the eyes.
  return {
    ...plain,
    skins: { ...plain.skins, caught: { eyes: image(CAUGHT) } },
  };
}

export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/yaozhuang": () =>
    effect({
      shuiche: {
        ...effectAnimation(4, [
          still(wheelStand),
          { drawing: wheel(), at: (share) => ({ turn: 90 * share }) },
        ]),
        rate: 2,
      },
      daocaoren: {
        ...effectAnimation(3, [
          { drawing: scarecrow, at: (share) => ({ turn: 2.2 * Math.sin(2 * Math.PI * share) }) },
        ]),
        rate: 8,
      },
      // While a building is being upgraded.
      1: effectAnimation(
        1.6,
        risingStreaks(GOLD, 130, 150, 8),
        moved(-50, 20, sparks("#E8B060", 90, 5)),
        moved(40, -10, smoke(70, 4)),
      ),
      // Effects on a bed: planted, grown, ripe, being harvested, manured.
      2: effectAnimation(0.7, splash(EARTH, 130), during(0.2, 1, leaves(LEAF, 120, 5))),
      "3_1": growth,
      "3_2": growth,
      "3_3": growth,
      4: effectAnimation(
        1,
        during(0, 0.6, flash(GOLD, 190)),
        twinkle(GOLD, 200, 90, 7),
        sparks(GOLD, 190, 8),
      ),
      5: effectAnimation(1, picked, leaves(LEAF, 180, 5)),
      6: effectAnimation(
        1,
        during(0, 0.5, shockwave(WATER, 180, 0.4)),
        risingStreaks(LEAF, 190, 130, 10),
        pulsingGlow(LEAF, 200, 90),
      ),
      7: { ...effectAnimation(0.9, waiting), rate: 12 },
      lost: { ...effectAnimation(6, lost), rate: 12 },
      scattered: effectAnimation(0.8, scattered),
    }),
  "Spine/UI/daoyaoxiaoren": thief,
};
