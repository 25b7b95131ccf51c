/** What shows on a fighter for as long as a buff lasts. */
import { draw } from "../../figures/notation";
import type { Show } from "../effect";
import { fire, glow, rays, rise, twinkle } from "../lights";
import { bolt, bubble, emblem, HUE, leaf, seal, shard, star } from "./shapes";
import { beating, bobbing, drift, hurried, loop, orbit, put } from "./staging";

/**
 * Describes, for each lasting state of a fighter, the lights to draw and the point of the body
 * they hang on. The entries in STATES are plain data: each wraps its shapes in a loop whose first
 * argument is the length of one round in seconds. Shapes are built around (0, 0) first and then
 * placed with put.
 */
export interface State {
  /** Where its (0, 0) lies. */
  on: "chest" | "head" | "feet";
  /**
   * Every entry makes this with loop, because a state has no fixed end at which a single run could
   * stop.
   */
  show: Show;
  /**
   * Set for the rays, the tall fire and the flat seal, and left out for the rest.
   */
  behind?: boolean;
}

/** A small sign beside the head; each has its own place, since several may hold at once. */
const sign = (name: string, color: string, x: number): State => ({
  on: "head",
  show: loop(1.2, put(bobbing(emblem(name, 30, color), 3), { x, y: 24 })),
});

/**
 * The inner put shifts the shard along its own axis, and the outer one then turns it about (x, 8),
 * so that it swings around its foot. A lean of 0 points straight up: crystal(-26, -20, 120) is
 * turned by -110 degrees and tips to the left.
 */
const crystal = (x: number, lean: number, length: number) =>
  put(put(shard(HUE.ice, length), { x: length }), { x, y: 8, turn: lean - 90, alpha: 0.8 });

/**
 * The two bolts of "charged" get seeds 2 and 4, so that they differ. The signs of "exposed" and
 * "weakened" stand at -52 and 52, and a further sign needs an x of its own.
 */
export const STATES = {
  stunned: { on: "head", show: loop(0.9, put(orbit(star(HUE.gold), 4, 90, 24), { y: 26, scale: 1.2 })) },
  frozen: {
    on: "feet",
    show: loop(
      1.5,
      crystal(-26, -20, 120),
      crystal(28, 18, 130),
      crystal(0, -2, 165),
      crystal(-44, -46, 60),
      crystal(46, 44, 66),
      put(twinkle("#FFFFFF", 110, 140, 3), { y: -80 }),
    ),
  },
  chilled: {
    on: "feet",
    show: loop(1.6, glow(HUE.ice, 170, 50), drift(emblem("snowflake-2", 20, HUE.ice), 4, 110, 90)),
  },
  burning: {
    on: "feet",
    show: loop(
      0.8,
      ...[
        [-36, 4],
        [38, 0],
        [4, 10],
      ].map(([x, y]) => put(fire(30, 54), { x, y })),
      drift(star(HUE.fire), 3, 90, 150),
    ),
  },
  poisoned: { on: "chest", show: loop(1.4, glow(HUE.poison, 130), drift(bubble(HUE.poison, 9), 5, 90, 110)) },
  entangled: { on: "feet", show: loop(2, put(orbit(leaf(HUE.leaf), 7, 120, 30), { y: -14 })) },
  shielded: { on: "chest", show: loop(1.6, put(beating(bubble(HUE.gold, 112, 8), 0.03), { y: -10 })) },
  veiled: { on: "chest", show: loop(1.6, put(beating(bubble(HUE.ice, 104, 5), 0.03), { y: -10 })) },
  invincible: { on: "chest", behind: true, show: loop(1, rays(HUE.gold, 380), glow(HUE.gold, 300)) },
  mending: {
    on: "feet",
    show: loop(
      1.5,
      drift(draw(`line #2E8F7C 9 M-7 0L7 0M0 -7L0 7\nline #B8F5D0 5 M-7 0L7 0M0 -7L0 7`), 4, 120, 190),
    ),
  },
  roused: { on: "chest", show: loop(0.9, rise(HUE.ember, 140, 170, 5)) },
  enraged: { on: "feet", behind: true, show: loop(0.7, put(fire(200, 280), { y: 10, alpha: 0.6 })) },
  swift: { on: "feet", show: loop(0.7, put(orbit(star(HUE.wind), 3, 130, 30), { y: -8 })) },
  charged: {
    on: "chest",
    show: loop(
      0.6,
      ...[-1, 1].map((side) =>
        hurried(
          2,
          put(beating(bolt(HUE.thunder, 200, 3 + side, 14), 0.5), { x: side * 50, y: 30, scale: 0.35 }),
        ),
      ),
    ),
  },
  blessed: {
    on: "feet",
    behind: true,
    show: loop(2, put(beating(seal(HUE.gold, 76), 0.08), { scale: [1, 0.26] })),
  },
  exposed: sign("cracked-shield", HUE.ember, -52),
  weakened: sign("death-skull", HUE.shadow, 52),
} satisfies Record<string, State>;
