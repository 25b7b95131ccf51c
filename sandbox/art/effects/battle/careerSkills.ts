/** Also the heroes' normal attacks. */
import { draw } from "../../figures/figureNotation";
import type { Light } from "../effect";
import { fire, flash, pulsingGlow, shockwave, sparks, splash } from "../effectElements";
import {
  appearing,
  beats,
  type Cue,
  explode,
  fading,
  loop,
  moving,
  playOnce,
  put,
  repeated,
  spinning,
  sprouting,
} from "./effectMotion";
import { cracks, crescent, glowingIcon, HUE, puff, seal, star, streak, sword } from "./shapes";
import { gathering, impact, quake, type SkillEffect } from "./skillEffect";

/** A blade that swings down onto (0, 0) from the left; with a negative `direction` it swings up. */
export const swing = (color: string, radius: number, thickness = radius * 0.26, direction = 1) =>
  moving(
    crescent(color, radius, thickness, 125),
    [0, { x: -radius * 0.85, y: 10 * direction, turn: -62 * direction, scale: 0.9 }],
    [0.4, { turn: -18 * direction, scale: 1 }, "settle"],
    [1, { turn: -4 * direction, alpha: 0 }],
  );

/**
 * A stroke through (0, 0) that shoots out from a tenth of its length to all of it in the first
 * quarter of its time, then thins to nothing while it grows by another 15 percent. The turn is in
 * a separate `put` around the motion, so that the scaling works along the stroke and not along the
 * screen. The default width suits short strokes: a length of 300 gives about 21. `shadowCut`
 * passes 22 itself, since its length of 620 would give 44. Opposite angles, as in `firstStrike`,
 * make a cross.
 */
export const cut = (color: string, length: number, degrees: number, width = length / 14) =>
  put(
    moving(
      streak(color, length, width),
      [0, { scale: [0.1, 1] }],
      [0.25, { scale: 1 }, "settle"],
      [1, { scale: [1.15, 0] }, "fall"],
    ),
    {
      turn: degrees,
    },
  );

/** Hits (0, 0). */
const punch = (color: string, size: number): Light[] =>
  moving(
    [
      ...put(streak(color, size * 1.8, size / 3), { x: -size * 0.7 }),
      ...put(glowingIcon("fist", size, color), { turn: 90 }),
    ],
    [0, { x: -size * 1.3, alpha: 0.4 }],
    [0.3, { x: -size * 0.3, alpha: 1 }, "fall"],
    [0.6, {}],
    [1, { scale: 1.2, alpha: 0 }],
  );

/**
 * A crescent open to the right, on a soft round glow. `shadowCut` raises it by 90 and shows it as
 * part of its `ground`.
 */
const MOON = draw(`glow #EBCBFF/70 0 0 150 150
  patch #FFFBE6>#D9B8FF M40 -104C-50 -130 -124 -60 -108 20C-96 90 -10 130 60 92C-10 96 -62 56 -66 -4C-68 -56 -24 -100 40 -104Z`);

/** Its grip is at (0, 0), the edge below. */
const GREAT_SABRE = draw(`glow ${HUE.ember}/70 180 0 190 70
  rod #84201A 14 M-24 0L44 0
  shape #FFFFFF>#F8A080 M50 -18L200 -24L214 -36L226 -28Q280 -34 322 -56C312 10 260 46 200 42L50 18Z
  line ${HUE.ember} 5 M62 -6L200 -8Q256 -10 290 -28
  oval bronze 48 0 9 32`);

/**
 * Each hit is a projectile, a flash that starts at its target: without one, counter-attacks and the second hit of a
 * double attack would deal no damage.
 */
const closeQuarters = {
  place: "body",
  from: "target",
  body: "glint",
  flight: { kind: "straight", speed: 900 },
  isFaint: true,
} as const;

/**
 * `blows` holds the moments of the hits, and the lights in `strike` are timed to them by hand, so
 * change both together. Times within `moving` are fractions of the cue: in `diamondPalm`, which
 * lasts 1.15, the hand comes down at 0.35 × 1.15 ≈ 0.4 and 0.65 × 1.15 ≈ 0.75, the two values of
 * `blows`. In `tyrantBlade`, 0.53 × 0.95 ≈ 0.5. Strokes start a little before their hit: those of
 * `cloudSword` at 0.12, 0.32 and 0.52 for hits at 0.18, 0.38 and 0.58. `hundredFists` shows eight
 * punches for six hits.
 */
export const CAREER_SKILLS = {
  // No arc of light: the figure of a hero with a sword already draws one when it attacks.
  sword: { ...closeQuarters, boom: impact(HUE.gold, 96), voice: ["steel"] },
  sabre: {
    ...closeQuarters,
    strike: playOnce([0, 0.28, swing(HUE.fire, 140, 52)]),
    boom: impact(HUE.fire, 110),
    voice: ["steel"],
    timbre: -5,
  },
  fists: {
    ...closeQuarters,
    strike: playOnce([0, 0.26, punch(HUE.gold, 64), shockwave("#FFF3D9", 150)]),
    boom: impact(HUE.gold, 110),
    voice: ["fist"],
  },
  shadowSword: {
    ...closeQuarters,
    strike: playOnce([0, 0.24, cut(HUE.thunder, 230, -24)]),
    boom: impact(HUE.thunder, 90),
    voice: ["steel"],
    timbre: 4,
  },
  brocadeBlade: {
    ...closeQuarters,
    strike: playOnce(
      [0, 0.26, swing(HUE.blood, 135, 44)],
      [0.05, 0.4, explode(star(HUE.gold), { count: 5 })],
    ),
    voice: ["steel"],
  },
  snowBlade: {
    ...closeQuarters,
    strike: playOnce(
      [0, 0.26, swing(HUE.ice, 135, 44)],
      [0.05, 0.4, explode(glowingIcon("snowflake-2", 22, HUE.ice), { count: 5, spin: 90 })],
    ),
    voice: ["steel"],
  },
  flyingSword: {
    place: "body",
    body: loop(1, put(sword(HUE.ice, 100), { x: 30 })),
    flight: { kind: "straight", speed: 900 },
    boom: impact(HUE.ice, 90),
    voice: ["steel"],
    timbre: 2,
  },

  firstStrike: {
    place: "spot",
    cast: gathering(HUE.gold),
    blows: [0.3],
    strike: playOnce(
      [0.18, 0.35, cut(HUE.gold, 300, 42)],
      [0.28, 0.4, cut(HUE.gold, 300, -42), flash(HUE.gold, 300)],
    ),
    boom: impact(HUE.gold, 150),
    voice: ["steel", 10, 15],
  },
  rockFist: {
    place: "spot",
    cast: gathering(HUE.earth),
    blows: [0.25, 0.6],
    strike: playOnce(
      [0.13, 0.4, punch(HUE.earth, 110)],
      [0.45, 0.5, punch(HUE.fire, 160)],
      [0.6, 0.5, put(quake(200), { y: 70 })],
    ),
    boom: impact(HUE.gold, 150),
    shake: 1,
    voice: ["fist", 0, 0, 5],
  },
  cloudSword: {
    place: "spot",
    cast: gathering(HUE.wind),
    blows: beats(3, 0.18, 0.2),
    strike: playOnce(
      [0.12, 0.3, swing(HUE.wind, 140)],
      [0.32, 0.3, swing(HUE.ice, 140, 36, -1)],
      [0.52, 0.35, cut(HUE.wind, 380, 0)],
      [
        0.5,
        0.6,
        explode(glowingIcon("fluffy-cloud", 56, HUE.steel), { count: 5, reach: 130, sink: -20, spin: 60 }),
      ],
    ),
    boom: impact(HUE.wind),
    voice: ["wind", 12, 13, 15],
  },
  cleave: {
    place: "feet",
    cast: gathering(HUE.ember),
    blows: [0.35],
    strike: playOnce([0.22, 0.45, put(swing(HUE.ember, 240, 90), { y: -70 })], [0.35, 0.55, quake(220)]),
    ground: playOnce([0.35, 0.8, fading(cracks(340, HUE.ember), 0.1)]),
    shake: 1,
    voice: ["steel", 3, 0],
  },
  diamondPalm: {
    place: "feet",
    cast: gathering(HUE.gold),
    blows: [0.4, 0.75],
    strike: playOnce(
      [
        0,
        1.15,
        moving(
          [...pulsingGlow(HUE.gold, 320), ...put(glowingIcon("hand", 210, HUE.gold), { turn: 180 })],
          [0, { y: -380, alpha: 0 }],
          [0.2, { y: -330, alpha: 1 }],
          [0.35, { y: -120 }, "fall"],
          [0.52, { y: -220 }, "settle"],
          [0.65, { y: -96, scale: 1.15 }, "fall"],
          [1, { alpha: 0 }, "fall"],
        ),
      ],
      [0.4, 0.4, shockwave(HUE.gold, 300, 0.25)],
      [0.75, 0.5, quake(240)],
    ),
    ground: playOnce([0, 1.2, put(appearing(seal(HUE.gold, 140)), { scale: [1, 0.25] })]),
    shake: 1,
    voice: ["drum", 0, -5],
  },
  hundredFists: {
    place: "anyone",
    cast: playOnce([0, 0.9, put(appearing(glowingIcon("monkey", 110, HUE.fire)), { y: -240 })]),
    blows: beats(6, 0.15, 0.12),
    strike: playOnce(
      ...beats(8, 0.05, 0.09).map(
        (at, i): Cue => [
          at,
          0.26,
          put(punch(i % 2 ? HUE.fire : HUE.gold, 66), { x: (i % 3) * 40, y: [-50, 20, -16, 44][i % 4] }),
        ],
      ),
    ),
    boom: playOnce([0, 0.1, splash(HUE.gold, 110)]),
    voice: ["fist", 5, 7, 5, 8, 7, 10],
  },
  swordFlight: {
    place: "body",
    cast: playOnce([0, 1, put(appearing(spinning(seal(HUE.ice, 62), 120)), { y: -230 })]),
    from: { above: 230 },
    blows: beats(5, 0.15, 0.12),
    body: loop(1, put(sword(HUE.ice, 110), { x: 40 })),
    flight: { kind: "homing", speed: 380, angle: [-10, 50], steering: 380 },
    trail: "jade",
    boom: impact(HUE.ice),
    voice: ["steel", 12, 15, 17, 20],
  },
  shadowCut: {
    place: "spot",
    cast: playOnce([
      0,
      0.5,
      put(explode(puff(HUE.shadow, 70), { count: 6, reach: 100, sink: -30, spin: 30 }), {
        y: -70,
        alpha: 0.6,
      }),
    ]),
    blows: [0.55],
    strike: playOnce([0.45, 0.45, cut(HUE.thunder, 620, -14, 22)], [0.55, 0.4, sparks(HUE.blood, 300)]),
    ground: playOnce([0, 1, put(appearing([...pulsingGlow("#1C1240", 560), ...put(MOON)]), { y: -90 })]),
    shake: 1,
    voice: ["steel", 20],
  },
  tyrantBlade: {
    place: "feet",
    cast: gathering(HUE.ember),
    blows: [0.5],
    strike: playOnce(
      [
        0,
        0.95,
        moving(
          GREAT_SABRE,
          [0, { x: -120, y: -60, turn: -70, alpha: 0 }],
          [0.35, { turn: -92, alpha: 1 }, "settle"],
          [0.53, { turn: 6 }, "fall"],
          [0.75, {}],
          [1, { alpha: 0 }],
        ),
      ],
      [0.4, 0.35, put(swing(HUE.fire, 280, 110), { x: 90, y: -70 })],
      ...[-30, 50, 130].map(
        (x, i): Cue => [0.5 + i * 0.07, 0.55, put(sprouting(repeated(2, fire(70, 130))), { x, y: 12 })],
      ),
    ),
    ground: playOnce([0.5, 0.8, put(fading(cracks(400, HUE.ember), 0.1), { x: 50 })]),
    shake: 2,
    voice: ["roar", -5],
  },
  bladeStorm: {
    place: "spot",
    cast: gathering(HUE.blood),
    blows: beats(4, 0.2, 0.18),
    strike: playOnce(
      [
        0.05,
        0.95,
        fading(
          spinning(
            [0, 120, 240].flatMap((turn) => put(crescent(HUE.blood, 125, 40, 110), { turn })),
            900,
          ),
          0.15,
        ),
      ],
      ...beats(4, 0.16, 0.18).map((at, i): Cue => [at, 0.25, cut(HUE.ember, 260, 20 + i * 65)]),
    ),
    boom: impact(HUE.blood),
    voice: ["wind", 3, 2, 3, 0],
  },
} satisfies Record<string, SkillEffect>;
