import type { SkillSound } from "../../sound/skillSounds";
import type { EffectAnimation, Light } from "../effect";
import { flash, shockwave, sparks, splash } from "../effectElements";
import { appearing, explode, moving, playOnce, put } from "./effectMotion";
import { HUE, puff, rock } from "./shapes";

/** Kinds of trails behind a skill's projectile. */
export type Trail = "fire" | "frost" | "petals" | "gold" | "jade" | "violet";

/** How a skill's projectile moves. Speeds are in units per second, angles in degrees above straight ahead. */
export type Flight =
  | { kind: "straight"; speed: number }
  /** A projectile that flies in an arc. It rotates if it has `spin`, otherwise it points in its direction of flight. */
  | { kind: "thrown"; speed: number; angle: number[]; spin?: number }
  /**
   * Projectiles that steer towards their target. A `returning` one isn't used up by a hit: between hits it circles
   * above its caster.
   */
  | { kind: "homing" | "returning"; speed: number; angle: number[]; steering: number }
  /** A beam of light, which is drawn from (0, 0) to the right with the length `length`. */
  | { kind: "beam"; speed: number; length: number; held: number }
  /** An object that falls onto the target. Its animation plays once at the target's feet. */
  | { kind: "falling"; lands: number };

/** Describes how a skill looks and sounds in a battle, and when its hits land. */
export interface SkillEffect {
  /**
   * Where the point (0, 0) of the effects `strike` and `ground` is:
   *
   *   body                   on the target's body; only `strike` moves with the target
   *   anyone                 on the target's body; both effects move with the target
   *   spot                   on the target's body, but it stays where the hit landed
   *   feet                   at the target's feet
   *   field                  on the ground among all enemies
   *   summon, clone, splash  nowhere: these skills summon a creature or a clone, or only deal splash damage
   */
  place: "body" | "spot" | "anyone" | "feet" | "field" | "summon" | "clone" | "splash";
  /** Effect shown at the caster's feet when the skill is cast. */
  cast?: EffectAnimation;
  /** Where `cast` is drawn: units from the caster's feet, forwards and up. A summoned creature appears there. */
  castAt?: [ahead: number, above: number];
  /** Effects of the skill that are drawn in front of the fighters (`strike`) and behind them (`ground`). */
  strike?: EffectAnimation;
  ground?: EffectAnimation;
  /** Effect shown where a hit of the skill lands. */
  boom?: EffectAnimation;
  /** Seconds from the skill's cast to each hit, or to each projectile if there are several. */
  blows?: number[];
  /**
   * Drawing of the skill's projectile, or the name of a picture. If there are several, the projectiles alternate
   * between them.
   */
  body?: EffectAnimation | EffectAnimation[] | string;
  flight?: Flight;
  trail?: Trail;
  /**
   * Where the skill's projectile starts, by default at the caster's chest. With `above`, it starts this many units
   * above the origin of the skill's effect `cast`.
   */
  from?: "hiddenWeapon" | "target" | { above: number };
  shake?: 1 | 2 | 3;
  voice: SkillSound;
  /**
   * Semitones by which the skill's hits sound higher than those of other skills with the same material. For materials
   * that ring, use intervals of the musical scale in `sound/scale.ts`.
   */
  timbre?: number;
  /** Whether the skill's hits sound quiet, because it is used very often. */
  isFaint?: boolean;
}

/** Creates the usual effect that is shown where a skill's hit lands. */
export const impact = (color: string, size = 110, ...more: Light[][]) =>
  playOnce([0, 0.22, splash(color, size)], [0, 0.4, sparks(color, size * 1.7, 6), ...more]);

/** Creates the effect of a hit that lands at the target's feet, but is shown above them. */
export const impactAbove = (color: string, size = 90) =>
  playOnce([0, 0.25, put(splash(color, size), { y: -70, scale: 0.72 })]);

/** Creates an effect in which energy gathers in the caster's hand. */
export const gathering = (color: string) =>
  playOnce([
    0,
    0.4,
    put([...flash(color, 220), ...shockwave(color, 130)], { x: 50, y: -95 }),
    shockwave(color, 220, 0.25),
  ]);

/** Creates the effect of a skill that helps its owner: an icon that rises beside the owner's head. */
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

/** Creates the shock wave and dust of something heavy that hits the ground. */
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
