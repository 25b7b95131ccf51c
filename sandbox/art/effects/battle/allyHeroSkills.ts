/** Each assisting hero dashes past the target as a glowing silhouette. */
import { HEROES } from "../../heroes";
import type { Light } from "../effect";
import { flash, shockwave, sparks } from "../effectElements";
import { explode, fading, moving, playOnce, put } from "./effectMotion";
import { bolt, comet, crescent, glowingFigure, HUE, shard, streak } from "./shapes";
import { impactAbove, type SkillEffect } from "./skillEffect";

/**
 * Builds the whole skill from what differs between heroes: the figure, its colour, the sounds and
 * the lights of the hit. `hero` must be a key of `HEROES`; its figure is drawn right here, while
 * the module loads.
 */
function ally(hero: string, color: string, voice: SkillEffect["voice"], blow: Light[]): SkillEffect {
  // The streaks trail to the left of the figure, which moves to the right. The middle one, where
  // `y` is 0, is longer than the two beside it: 200 instead of 130.
  const silhouette = [
    ...[-40, 0, 40].flatMap((y) => put(streak(color, y ? 130 : 200, 12), { x: -110, y })),
    ...put(glowingFigure(HEROES[hero](), 210, color)),
  ];
  // The hit, the lights of `blow` and the shockwave all start at 0.4. Times within `moving` are
  // fractions of its cue, so the figure is at x = -70 after 0.45 × 0.85 ≈ 0.38, just before the
  // hit, and then rushes on past the target. Whoever changes 0.85 shifts the figure against the
  // hit. Since the origin is at the feet, figure and lights are raised by 90 or more.
  return {
    place: "feet",
    blows: [0.4],
    strike: playOnce(
      [
        0,
        0.85,
        moving(
          silhouette,
          [0, { x: -260, y: -96, alpha: 0 }],
          [0.2, { x: -180, alpha: 0.95 }],
          [0.45, { x: -70 }],
          [0.75, { x: 90 }],
          [1, { x: 200, alpha: 0 }],
        ),
      ],
      [0.4, 0.5, put(blow, { y: -90 }), shockwave(color, 220)],
    ),
    boom: impactAbove(color, 120),
    voice,
  };
}

/**
 * The entries share path and timing through `ally`, so a change there affects all four.
 * `satisfies` checks them but keeps the exact keys for the type.
 */
export const ALLY_HERO_SKILLS = {
  cloudAlly: ally(
    "jianke",
    HUE.wind,
    ["steel", 10, 13, 17],
    [...fading(crescent(HUE.wind, 120, 44)), ...sparks(HUE.wind, 160, 8)],
  ),
  flameAlly: ally(
    "chiyan",
    HUE.fire,
    ["fire", 6, 9, 13],
    [...flash(HUE.fire, 260), ...explode(comet(HUE.fire, 10, 34), { count: 9, reach: 130 })],
  ),
  snowAlly: ally(
    "taxue",
    HUE.ice,
    ["ice", 12, 15, 19],
    [...flash(HUE.ice, 220), ...explode(shard(HUE.ice, 34), { count: 9, reach: 120 })],
  ),
  thunderAlly: ally(
    "tinglei",
    HUE.thunder,
    ["thunder", 4, 8, 11],
    [...flash(HUE.thunder, 260), ...fading(put(bolt(HUE.thunder, 300, 7), { y: -40 }))],
  ),
} satisfies Record<string, SkillEffect>;
