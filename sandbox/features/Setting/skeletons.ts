/** On the power-saving screen's slider. */

import type { Motion, MotionKey } from "../../art/figures/boneAnimation";
import type { Figure } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { MONSTER_KINDS, monster } from "../../art/figures/monsters";

/**
 * Both the length of the fall and the time of its last key, so that they end together.
 */
const FALL_SECONDS = 0.4;

/**
 * Spreads the keys evenly: three get 0, 0.2 and 0.4 seconds. It needs at least two, since one
 * alone would divide by zero.
 */
const keys = (...all: number[][]): MotionKey[] =>
  all.map((values, i) => ({ at: (FALL_SECONDS * i) / (all.length - 1), values, ease: "linear" }));

/** An old man, so that nobody takes him for their own figure. */
function runner(): Figure {
  const figure = hero({ style: "elder", robe: "#8A7A5E" });
  return {
    ...figure,
    animations: { attack_loop: figure.animations.attack, rush_loop: figure.animations.run },
  };
}

function foe(): Figure {
  const figure = monster(MONSTER_KINDS[0]);
  const { stand, attack } = figure.animations;
  const tumble = {
    rotate: keys([0], [60], [100]),
    translate: keys([0, 0], [120, -220], [200, -160]),
    scale: keys([1, 1], [0.9, 0.9], [0.01, 0.01]),
  };
  // Only the root moves, as `tracks` replaces those of `stand`. The figure turns by 100 degrees
  // while it shrinks to a hundredth.
  const fall: Motion = { ...stand, duration: FALL_SECONDS, loop: false, tracks: { root: tumble } };
  return { ...figure, animations: { rush_loop: stand, rush_hit: fall, run_hit: attack } };
}

/**
 * Functions, so a figure is built only when its entry is called.
 */
export const skeletons = { "Spine/UI/p7_hero_3jie": runner, "Spine/UI/p7_fenghou": foe };
