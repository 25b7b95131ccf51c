/*
 * Builds the looping animations that mark a fighter's state, such as frozen, burning or shielded,
 * in a table with one entry for each state. An entry combines shared shapes and motions in a
 * `loop` and names the point of the body that its coordinates start from. Small helpers draw what
 * several entries need: flames at the feet, ice crystals and the signs at the head. As y grows
 * downwards, a positive y at the head lies nearer to the body. The drawings are made once, when
 * the module loads.
 */
import { draw } from "../../figures/figureNotation";
import type { EffectAnimation } from "../effect";
import { fire, pulsingGlow, rays, risingStreaks, twinkle } from "../effectElements";
import { beating, bobbing, drift, loop, orbit, put, repeated } from "./effectMotion";
import { whirl } from "./lowQualitySkills";
import { bolt, GHOST_FIRE, glassBall, glowingIcon, HUE, leaf, puff, seal, shard, star } from "./shapes";

/**
 * `behind` is set for large effects, such as the glow of `blurred` with its size of 420, which
 * would cover much of the fighter if they lay in front.
 */
export interface BuffEffect {
  /** Where the point (0, 0) of the effect lies. */
  on: "chest" | "head" | "feet";
  /**
   * The first argument of `loop` is the length of one round: short for nervous effects like
   * `charged` (0.6), long for calm ones like `clouded` (3).
   */
  show: EffectAnimation;
  behind?: boolean;
}

/** Each sign has its own position, because several buffs may be active. */
const sign = (name: string, color: string, x: number): BuffEffect => ({
  on: "head",
  show: loop(1.2, put(bobbing(glowingIcon(name, 30, color), 3), { x, y: 24 })),
});

/**
 * Two nested `put` calls, because the crystal must turn about its root and not about its middle:
 * the inner one moves it away from the origin by `length`, the outer one turns it and sets the
 * root on the ground. The shard points to the right, so -90 makes it upright. A `lean` of -20
 * gives a turn of -110, which is 20 degrees to the left of upright.
 */
const crystal = (x: number, lean: number, length: number) =>
  put(put(shard(HUE.ice, length), { x: length }), { x, y: 8, turn: lean - 90, alpha: 0.8 });

/**
 * The same path twice, first wide in `color`, then narrow and pale on top, which gives the arrow a
 * bright core. Its tip points up.
 */
const chevron = (color: string) => draw(`line ${color} 8 M-11 6L0 -6L11 6\nline #FFF0A8 3 M-11 6L0 -6L11 6`);

/**
 * Two flames, slightly apart and at different heights, with stars rising from them. `sparks` is
 * the colour of the stars. Without `flames`, `fire` gets undefined for its colours, as for
 * `burning`.
 */
const aflame = (sparks: string, flames?: string[]): BuffEffect => ({
  on: "feet",
  show: loop(
    0.8,
    ...[
      [-26, 6],
      [24, 2],
    ].map(([x, y]) => put(fire(26, 46, flames), { x, y })),
    drift(star(sparks), 3, 90, 150),
  ),
});

/**
 * Effects that may appear together are kept apart by place or size: `exposed` sits at x = -52 and
 * `weakened` at 52, and the ball of `shielded` (112) is larger than that of `veiled` (104), so
 * both rims stay visible. A scale such as `[1, 0.26]` flattens the round seal of `blessed` into an
 * ellipse that seems to lie on the ground. In `charged`, `3 + side` gives 2 and 4, so the two
 * bolts get different arguments.
 */
export const BUFF_EFFECTS = {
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
    show: loop(
      1.6,
      pulsingGlow(HUE.ice, 170, 50),
      drift(glowingIcon("snowflake-2", 20, HUE.ice), 4, 110, 90),
    ),
  },
  burning: aflame(HUE.fire),
  coldBurning: aflame(HUE.ice, [HUE.water, HUE.ice, "#FFFFFF"]),
  ghostBurning: aflame(HUE.thunder, GHOST_FIRE),
  possessed: {
    on: "chest",
    show: loop(
      0.9,
      pulsingGlow(HUE.spirit, 240),
      put(orbit(glowingIcon("ghost", 44, HUE.spirit), 3, 150, 50), { y: -30 }),
    ),
  },
  blurred: {
    on: "chest",
    behind: true,
    show: loop(0.8, pulsingGlow(HUE.spirit, 420), risingStreaks("#DCE6FF", 260, 260, 7)),
  },
  poisoned: {
    on: "chest",
    show: loop(1.4, pulsingGlow(HUE.poison, 130), drift(glassBall(HUE.poison, 9), 5, 90, 110)),
  },
  entangled: { on: "feet", show: loop(2, put(orbit(leaf(HUE.leaf), 7, 120, 30), { y: -14 })) },
  shielded: { on: "chest", show: loop(1.6, put(beating(glassBall(HUE.gold, 112, 8), 0.03), { y: -10 })) },
  veiled: { on: "chest", show: loop(1.6, put(beating(glassBall(HUE.ice, 104, 5), 0.03), { y: -10 })) },
  clouded: { on: "chest", show: loop(3, put(orbit(puff("#E6EEF2", 46), 4, 190, 46), { y: 34, alpha: 0.9 })) },
  jadeClad: {
    on: "chest",
    show: loop(3, put(orbit(glowingIcon("emerald", 26, HUE.wind), 3, 170, 50), { y: 24 })),
  },
  invincible: { on: "chest", behind: true, show: loop(1, rays(HUE.gold, 380), pulsingGlow(HUE.gold, 300)) },
  mending: {
    on: "feet",
    show: loop(
      1.5,
      drift(draw(`line #2E8F7C 9 M-7 0L7 0M0 -7L0 7\nline #B8F5D0 5 M-7 0L7 0M0 -7L0 7`), 4, 120, 190),
    ),
  },
  roused: {
    on: "feet",
    show: loop(1.1, ...[-62, 62].map((x) => put(drift(chevron(HUE.ember), 2, 20, 160), { x }))),
  },
  enraged: { on: "feet", behind: true, show: loop(0.7, put(fire(200, 280), { y: 10, alpha: 0.6 })) },
  swift: { on: "feet", show: loop(2, whirl(HUE.wind, 2, -14)) },
  charged: {
    on: "chest",
    show: loop(
      0.6,
      ...[-1, 1].map((side) =>
        repeated(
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
} satisfies Record<string, BuffEffect>;
