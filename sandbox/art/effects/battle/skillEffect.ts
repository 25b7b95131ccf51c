import type { SkillSound } from "../../sound/skillSounds";
import type { EffectAnimation, Light } from "../effect";
import { flash, shockwave, sparks, splash } from "../effectElements";
import { appearing, explode, moving, playOnce, put } from "./effectMotion";
import { HUE, puff, rock } from "./shapes";

export type Trail = "fire" | "frost" | "petals" | "gold" | "jade" | "violet";

/**
 * Of a projectile. Times are in seconds, speeds in units per second, `spin` and `steering` in degrees per second.
 * `angle`: degrees above straight ahead, or the two ends of a range.
 */
export type Flight =
  | { kind: "straight"; speed: number }
  /** Without `spin`, it points in its direction of flight. */
  | { kind: "thrown"; speed: number; angle: number[]; spin?: number }
  /** A `returning` one isn't used up by a hit: between hits it circles above its caster. */
  | { kind: "homing" | "returning"; speed: number; angle: number[]; steering: number }
  /** Drawn from (0, 0) to the right, `length` long. It hits a near target as late as one at the end of the field. */
  | { kind: "beam"; speed: number; length: number; held: number }
  /** Its animation plays once at the target's feet. */
  | { kind: "falling"; lands: number };

export interface SkillEffect {
  /**
   * Where the point (0, 0) of the effects `strike` and `ground` is:
   *
   *   body                   on the target's body; only `strike` moves with the target
   *   anyone                 on the target's body; both effects move with the target
   *   spot                   on the target's body, but it stays where the hit landed
   *   feet                   at the target's feet
   *   field                  on the ground among the enemies
   *   summon, clone, splash  nowhere: these skills summon a creature or a clone, or only deal splash damage
   */
  place: "body" | "spot" | "anyone" | "feet" | "field" | "summon" | "clone" | "splash";
  /** At the caster's feet. */
  cast?: EffectAnimation;
  /** From the caster's feet. A summoned creature appears there. */
  castAt?: [ahead: number, above: number];
  /** `strike` is drawn in front of the fighters, `ground` behind them. */
  strike?: EffectAnimation;
  ground?: EffectAnimation;
  /** Shown where a hit lands, or where a summoned creature disappears. */
  boom?: EffectAnimation;
  /** Seconds from the cast to each hit, or to each projectile if there are several. */
  blows?: number[];
  /** Drawing of the projectile, or the name of a picture. Several alternate. */
  body?: EffectAnimation | EffectAnimation[] | string;
  flight?: Flight;
  trail?: Trail;
  /**
   * Where the projectile starts, by default at the caster's chest. With `above`, it starts this many units above the
   * origin of `cast`.
   */
  from?: "hiddenWeapon" | "target" | { above: number };
  shake?: 1 | 2 | 3;
  voice: SkillSound;
  /**
   * Semitones by which the hits sound higher than those of other skills with the same material. For materials that
   * ring, use intervals of the musical scale in `sound/pitch.ts`.
   */
  timbre?: number;
  /** The hits sound quiet, because the skill is used very often. */
  isFaint?: boolean;
}

/** The usual `boom`. */
export const impact = (color: string, size = 110, ...more: Light[][]) =>
  playOnce([0, 0.22, splash(color, size)], [0, 0.4, sparks(color, size * 1.7, 6), ...more]);

/** For a hit that lands at the target's feet, but is shown above them. */
export const impactAbove = (color: string, size = 90) =>
  playOnce([0, 0.25, put(splash(color, size), { y: -70, scale: 0.72 })]);

/** Light in the caster's hand and at the feet. */
export const gathering = (color: string) =>
  playOnce([
    0,
    0.4,
    put([...flash(color, 220), ...shockwave(color, 130)], { x: 50, y: -95 }),
    shockwave(color, 220, 0.25),
  ]);

/** For a skill that helps its owner. */
export const risingIcon = (icon: string, color: string, voice: SkillSound): SkillEffect => ({
  place: "feet",
  strike: playOnce([
    0,
    0.9,
    moving(appearing(icon), [0, { x: 84, y: -200 }], [1, { y: -240 }]),
    shockwave(color, 220, 0.25),
  ]),
  voice,
});

/** Of something heavy that hits the ground. */
export const quake = (size: number, color = HUE.earth) => [
  ...shockwave("#FFF3D9", size * 1.3, 0.25),
  ...explode(puff("#E6D2AE", size / 4), {
    count: 3,
    reach: size * 0.55,
    towards: -8,
    fan: 24,
    sink: 0,
    seed: 2,
  }),
  ...explode(puff("#E6D2AE", size / 4), {
    count: 3,
    reach: size * 0.55,
    towards: 188,
    fan: 24,
    sink: 0,
    seed: 3,
  }),
  ...explode(rock(11, color), { count: 8, reach: size * 0.7, fan: 130, sink: size * 0.4, spin: 300 }),
];
