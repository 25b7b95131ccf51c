import type { SkillSound } from "../../sound/skillSounds";
import type { EffectAnimation, Light } from "../effect";
import { flash, shockwave, sparks, splash } from "../lights";
import { appearing, explode, moving, playOnce, put } from "./effectMotion";
import { HUE, puff, rock } from "./shapes";

/** What a flying thing leaves behind. */
export type Trail = "fire" | "frost" | "petals" | "gold" | "jade" | "violet";

/** Speeds are units a second, angles degrees from straight ahead upward. */
export type Flight =
  | { kind: "straight"; speed: number }
  /** With `spin` it tumbles, otherwise it points along its way. */
  | { kind: "thrown"; speed: number; angle: number[]; spin?: number }
  /** A `returning` one stays, and circles above its caster between its blows. */
  | { kind: "homing" | "returning"; speed: number; angle: number[]; steering: number }
  /** Drawn from (0, 0) to the right for its `length`. */
  | { kind: "beam"; speed: number; length: number; held: number }
  /** Plays once on its target's feet. */
  | { kind: "falling"; lands: number };

/** How a skill looks and sounds, and when its blows fall. */
export interface SkillEffect {
  /**
   * Where (0, 0) of `strike` and `ground` lies: on the target's body, moving with it or staying behind; at its feet;
   * on the ground among all enemies. Or what else the skill does: it calls a creature or a clone, or is a splash.
   */
  place: "body" | "spot" | "anyone" | "feet" | "field" | "summon" | "clone" | "splash";
  /** At the caster's feet. */
  cast?: EffectAnimation;
  /** How far ahead of those and above them it stands; a summoned creature appears there. */
  castAt?: [ahead: number, above: number];
  /** In front of the fighters, and behind them. */
  strike?: EffectAnimation;
  ground?: EffectAnimation;
  /** Where a blow lands. */
  boom?: EffectAnimation;
  /** Seconds from the cast to each blow, or to each shot of several. */
  blows?: number[];
  /** What flies: several bodies take turns, and a name is that of a picture. */
  body?: EffectAnimation | EffectAnimation[] | string;
  flight?: Flight;
  trail?: Trail;
  /** Where it starts if not at the caster's chest; `above` is a height in the cast's own effect. */
  from?: "hiddenWeapon" | "target" | { above: number };
  shake?: 1 | 2 | 3;
  voice: SkillSound;
  /** Semitones by which its blows sound higher than others of their material. Where those ring, they stay in the scale. */
  timbre?: number;
  /** It comes so often that its blows are heard softly. */
  isFaint?: boolean;
}

/** The usual impact. */
export const impact = (color: string, size = 110, ...more: Light[][]) =>
  playOnce([0, 0.22, splash(color, size)], [0, 0.4, sparks(color, size * 1.7, 6), ...more]);

/** An impact for blows that land at the feet. */
export const impactAbove = (color: string, size = 90) =>
  playOnce([0, 0.25, put(splash(color, size), { y: -70, scale: 0.72 })]);

/** Power gathers in the caster's hand. */
export const gathering = (color: string) =>
  playOnce([
    0,
    0.4,
    put([...flash(color, 220), ...shockwave(color, 130)], { x: 50, y: -95 }),
    shockwave(color, 220, 0.25),
  ]);

/** A sign beside its owner's head: something good has happened. */
export const omen = (sign: string, color: string, voice: SkillSound): SkillEffect => ({
  place: "feet",
  strike: playOnce([
    0,
    0.9,
    moving(appearing(sign), [0, { x: 84, y: -200 }], [1, { y: -240 }]),
    shockwave(color, 220, 0.25),
  ]),
  voice,
});

/** Something heavy has come down. */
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
