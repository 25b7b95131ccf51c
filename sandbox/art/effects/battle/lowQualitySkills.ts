/*
 * Describes battle skills as data: timed drawings for the caster, the projectile, the target and
 * the ground, together with the moments of the blows and the notes of the sound. Drawings that
 * need several strokes are built once as constants or by small helpers, and the table at the end
 * sets them in motion. Skills with a flight send out a body and mostly finish with a boom, while
 * the others play a strike in place. Times are written by hand, so the moment a drawing lands must
 * agree with the blow or landing time beside it.
 */
import { draw } from "../../figures/figureNotation";
import {
  fire,
  flash,
  pulsingGlow,
  risingStreaks,
  shockwave,
  sparks,
  splash,
  twinkle,
} from "../effectElements";
import {
  appearing,
  beating,
  beats,
  type Cue,
  drift,
  explode,
  fading,
  loop,
  moving,
  orbit,
  playOnce,
  put,
  repeated,
  spinning,
  sprouting,
} from "./effectMotion";
import * as shapes from "./shapes";
import {
  bolt,
  column,
  comet,
  cracks,
  crescent,
  glowingIcon,
  HUE,
  leaf,
  puff,
  rock,
  seal,
  shard,
} from "./shapes";
import { gathering, impact, quake, type SkillEffect } from "./skillEffect";

/**
 * Centred near the origin, so it spins about its middle when thrown. The shards in poisonJar
 * repeat the green of the body and should change with it.
 */
const JAR = draw(`rod wood 12 M0 -30L0 -20
  shape #5E7F3A M-10 -20L10 -20C34 -12 28 24 12 26L-12 26C-28 24 -34 -12 -10 -20Z
  patch red M-11 -4L0 -13L11 -4L0 14Z`);

/**
 * The string is drawn back to (-22, 0), so the bow aims along positive x. The skill turns it by
 * -50 degrees to aim upwards, near the 48 and 64 degrees at which the arrows are thrown.
 */
const BOW = draw(`line cream 2 M0 -66L-22 0L0 66
  rod #C9862A 7 M-6 -76Q4 -62 16 -44Q34 -20 22 0Q34 20 16 44Q4 62 -6 76
  rod red 9 M23 -9L23 9`);

/**
 * The foot is at y 0, so the stem grows out of the ground and leans about its foot when turned.
 * The pale patch is the inside of the slanting cut at the top.
 */
const BAMBOO = draw(`shape #6CB04A M-11 0L-11 -150L11 -195L11 0Z
  patch #E9F0C4 M-8 -151L8 -184L8 -160Z
  line #2C6B3C 4 M-11 -45L11 -45M-11 -92L11 -92M-11 -135L11 -135
  shape #8DCB5A M10 -92Q34 -122 56 -112Q36 -90 10 -92Z`);

/**
 * The studs follow the curve of the rim: the middle one sits at y -3, those at 22 to either side
 * at -7.4 and the outer ones at -11.8, which is higher, as y grows downwards.
 */
const DRUM = draw(`shape red M-52 -30C-66 -6 -66 16 -50 38Q0 56 50 38C66 16 66 -6 52 -30Z
  oval cream 0 -30 52 17
  dot red 0 -30 14 5
  ${[-44, -22, 0, 22, 44].map((x) => `dot bronze ${x} ${-3 - Math.abs(x) / 5} 4`).join("\n")}
  line bronze 5 M-54 28Q0 48 54 28`);

/**
 * The filling is only 35% opaque, so what stands behind the bell stays visible. The same outline
 * is then stroked 9 wide and again 4 wide in a lighter colour, which leaves a dark edge on both
 * sides. It appears three times and must be changed in all of them. The mouth is at y 0, where the
 * fall in goldenBell ends.
 */
const BELL =
  draw(`patch ${HUE.gold}/35 M-104 0Q-78 -50 -80 -130C-78 -236 78 -236 80 -130Q78 -50 104 0Q0 26 -104 0Z
  line #C9862A 9 M-104 0Q-78 -50 -80 -130C-78 -236 78 -236 80 -130Q78 -50 104 0Q0 26 -104 0M-16 -210C-24 -250 24 -250 16 -210
  line #FFE9A8 4 M-104 0Q-78 -50 -80 -130C-78 -236 78 -236 80 -130Q78 -50 104 0Q0 26 -104 0M-90 -34Q0 -12 90 -34M-78 -150Q0 -130 78 -150`);

/** Seen from above, flying to the right. */
function butterfly(color: string) {
  // The front and hind wing of one side only, both above y 0; the other side is a mirror image.
  const wings =
    "M8 -2C8 -26 24 -50 40 -46C50 -36 36 -10 4 -2Z M4 -2C-4 -26 -24 -40 -34 -30C-40 -16 -20 -3 0 -2Z";
  // The darker stroke goes under the lighter fill, so its outer half remains as a rim around each
  // wing.
  const side = draw(`line ${shapes.darken(color)} 6 ${wings}
    patch ${shapes.lighten(color, 0.35)} ${wings}
    dot white/85 31 -36 5
    dot white/85 -23 -23 4`);
  // The second copy is flipped by a y scale of -1 about the line of the body. Both halves beat as
  // one, while body and feelers stay outside beating, keep their shape and cover the seam.
  return [
    ...beating([...put(side), ...put(side, { scale: [1, -1] })], 0.65),
    ...put(draw("line ink 7 M-18 0L12 0\nline ink 2.5 M28 -13Q24 -4 12 0Q24 4 28 13")),
  ];
}

/** One ring of a whirlwind. */
export const whirl = (color: string, i: number, y = -14 - 32 * i) =>
  repeated(5, [
    {
      drawing: crescent(color, 40 + 14 * i, 30 + 3 * i, 230),
      at: (share: number) => {
        // One full turn per loop. Each ring is 0.3 of a turn, or 108 degrees, ahead of the one
        // below, so the crescents do not line up in a column.
        const angle = 2 * Math.PI * (share + i * 0.3);
        // Runs from 1 through 0 to -1 and back; its sign tells which way the crescent faces.
        const side = Math.cos(angle);
        // The width stays between 0.75 and 1 and flips its sign halfway, so a crescent switches
        // sides without thinning to a line: a side of 0.5 gives 0.875 and -0.5 gives -0.875. The
        // height of 0.34 makes the ring look seen from the side, and x sways by 10 at most. The
        // cast keeps scale a pair instead of a plain list of numbers.
        return {
          x: 10 * Math.sin(angle),
          y,
          scale: [Math.sign(side) * (0.75 + 0.25 * Math.abs(side)), 0.34] as [number, number],
        };
      },
    },
  ]);

/**
 * Three strokes on one axis, from a wide half-transparent one to a narrow white core. Each
 * narrower stroke reaches 4 units further at both ends, so the beam tapers. It starts near x 0 and
 * is about 300 long, the length that frostRay states for its flight; the two belong together.
 */
const beam = (color: string) =>
  draw(
    `line ${color}/50 30 M14 0L290 0\nline ${shapes.lighten(color, 0.5)} 18 M10 0L294 0\nline white 8 M6 0L298 0`,
  );

/**
 * Keyframes are shares of a cue, so landings have to be worked out: the boulder touches down at
 * 0.6 of 0.75 s, which is the 0.45 s given as lands and the start of its quake and cracks. The
 * sword of judgement arrives at 0.47 of 1.15 s, about 0.54 s, just before its blow at 0.55 s.
 * Where a list is indexed by i, as in icicles, it needs an entry for each element. Seals are
 * scaled to 0.26 of their height to lie on the ground.
 */
export const LOW_QUALITY_SKILLS = {
  fireball: {
    place: "body",
    cast: gathering(HUE.fire),
    body: loop(0.3, pulsingGlow(HUE.fire, 150), beating(comet(HUE.fire, 28, 110), 0.2, 2)),
    flight: { kind: "straight", speed: 520 },
    trail: "fire",
    boom: playOnce(
      [0, 0.35, flash(HUE.fire, 320), splash(HUE.ember, 170)],
      [0, 0.5, explode(comet(HUE.fire, 9, 30), { count: 9, reach: 120 })],
    ),
    voice: ["fire", 3],
  },
  icicles: {
    place: "body",
    cast: gathering(HUE.ice),
    blows: beats(3, 0.1, 0.16),
    body: [80, 64, 104].map((length, i) => loop(1, put(shard(HUE.ice, length), { y: [-26, 24, 0][i] }))),
    flight: { kind: "straight", speed: 640 },
    trail: "frost",
    boom: playOnce([0, 0.3, flash(HUE.ice, 200), explode(shard(HUE.ice, 30), { count: 8, reach: 100 })]),
    voice: ["ice", 15, 17],
  },
  gust: {
    place: "spot",
    cast: gathering(HUE.wind),
    blows: [0.2, 0.45],
    strike: playOnce(
      ...[-22, 22].map(
        (slant, i): Cue => [
          i * 0.25,
          0.45,
          moving(
            crescent(HUE.wind, 100, 46),
            [0, { x: -250, turn: slant, scale: 0.5, alpha: 0 }],
            [0.15, { x: -190, scale: 0.8, alpha: 1 }],
            [0.65, { x: -40, scale: 1 }],
            [1, { x: 40, alpha: 0 }],
          ),
        ],
      ),
      [0.2, 0.7, explode(leaf(HUE.leaf), { count: 9, reach: 150, towards: -20, fan: 140, spin: 400 })],
    ),
    voice: ["wind", 10, 12],
  },
  boulder: {
    place: "feet",
    cast: gathering(HUE.earth),
    flight: { kind: "falling", lands: 0.45 },
    body: playOnce(
      [
        0,
        0.75,
        moving(
          rock(66),
          [0, { x: -50, y: -560, turn: -70 }],
          [0.6, { x: 0, y: -62, turn: 0 }, "fall"],
          [0.8, { y: -80, turn: 10 }, "settle"],
          [1, { y: -60, turn: 20, alpha: 0 }, "fall"],
        ),
      ],
      [0.45, 0.55, quake(190)],
    ),
    ground: playOnce(
      [0, 0.45, moving(draw("dot ink/35 0 0 76 17"), [0, { scale: 0.2 }], [1, { scale: 1 }, "fall"])],
      [0.45, 0.55, fading(cracks(240), 0.1)],
    ),
    shake: 1,
    voice: ["stone", 2, 0],
  },
  poisonJar: {
    place: "body",
    body: loop(1, put(JAR)),
    flight: { kind: "thrown", speed: 420, angle: [62], spin: 500 },
    boom: playOnce(
      [0, 0.4, explode(rock(10, "#5E7F3A"), { reach: 110, sink: 90, spin: 300 })],
      [
        0,
        1.1,
        put(explode(puff("#7FAE2A", 90), { count: 6, reach: 80, sink: -40, spin: 20 }), { alpha: 0.6 }),
      ],
      [0.15, 0.9, moving(appearing(glowingIcon("death-skull", 64, HUE.poison)), [0, {}], [1, { y: -90 }])],
    ),
    voice: ["poison", 8, 5],
  },
  thunderclap: {
    place: "feet",
    cast: gathering(HUE.thunder),
    blows: [0.4],
    strike: playOnce(
      [0.36, 0.14, put(bolt(HUE.thunder, 330, 4, 18))],
      [0.46, 0.22, moving(bolt(HUE.thunder, 330, 9, 18), [0.5, {}], [1, { alpha: 0 }])],
      [0, 1, put(appearing(puff("#5C5480", 210)), { y: -330 })],
      [
        0.38,
        0.45,
        put(flash(HUE.thunder, 340), { y: -60 }),
        shockwave(HUE.thunder, 260, 0.25),
        sparks("#FFE96A", 260),
      ],
    ),
    shake: 1,
    voice: ["thunder", 12, 10],
  },
  knives: {
    place: "body",
    blows: beats(4, 0, 0.12),
    body: "knife",
    flight: { kind: "straight", speed: 520 },
    trail: "gold",
    boom: playOnce([0, 0.14, appearing(shapes.streak(HUE.steel, 150, 14)), sparks(HUE.gold, 130, 4)]),
    voice: ["steel", 14, 14, 17],
  },
  spring: {
    place: "feet",
    strike: playOnce(
      [0, 1.3, fading(column(HUE.wind, 150, 280)), fading(drift(leaf(HUE.leaf), 10, 170, 240))],
      [0.15, 1, put(appearing(glowingIcon("sprout", 84, HUE.leaf)), { y: -240 })],
    ),
    ground: playOnce([0, 1.3, put(appearing(seal(HUE.wind, 110)), { scale: [1, 0.26] })]),
    voice: ["spirit", 10, 12, 15, 17],
  },
  firePalm: {
    place: "body",
    cast: gathering(HUE.ember),
    body: loop(
      0.4,
      put(fire(110, 130), { x: 10, turn: -90 }),
      beating(glowingIcon("hand", 116, HUE.gold), 0.06),
    ),
    flight: { kind: "straight", speed: 320 },
    trail: "fire",
    boom: playOnce(
      [0, 0.3, flash(HUE.fire, 360), shockwave(HUE.fire, 260)],
      [0, 0.5, put(appearing(glowingIcon("hand", 70, HUE.fire)), { alpha: 0.85 })],
    ),
    shake: 1,
    voice: ["fire", 0, 5],
  },
  frostRay: {
    place: "body",
    cast: playOnce([
      0,
      0.8,
      put(appearing(spinning(glowingIcon("snowflake-2", 96, HUE.ice), 120)), { x: 46, y: -88 }),
    ]),
    body: loop(0.3, beating(beam(HUE.ice), 0.3, 2), put(twinkle("#FFFFFF", 280, 50, 6), { x: 150 })),
    flight: { kind: "beam", speed: 3000, length: 300, held: 0.45 },
    boom: playOnce([0, 0.5, flash(HUE.ice, 260), explode(shapes.star(HUE.ice), { count: 10, reach: 110 })]),
    voice: ["ice", 20, 18, 17, 15],
  },
  whirlwind: {
    place: "feet",
    cast: gathering(HUE.wind),
    blows: beats(4, 0.3, 0.3),
    strike: playOnce([
      0,
      1.6,
      moving(
        [
          ...[0, 1, 2, 3, 4, 5, 6, 7].flatMap((i) => whirl(HUE.wind, i)),
          ...repeated(2, drift(leaf(HUE.leaf), 8, 200, 260)),
        ],
        [0, { x: -110, scale: 0.2, alpha: 0 }],
        [0.18, { x: 0, scale: 1, alpha: 1 }, "settle"],
        [0.85, { x: 60 }],
        [1, { x: 90, y: -60, scale: 1.2, alpha: 0 }],
      ),
    ]),
    voice: ["wind", 5, 7, 8, 10],
  },
  arrows: {
    place: "body",
    cast: playOnce([0, 0.9, put(fading(BOW, 0.12), { x: 50, y: -140, turn: -50 })]),
    blows: beats(5, 0.1, 0.15),
    body: loop(1, put(shapes.arrow("#D5452D"))),
    flight: { kind: "thrown", speed: 560, angle: [48, 64] },
    trail: "gold",
    boom: impact(HUE.gold, 80),
    voice: ["arrow", 3, 5, 3, 5, 8],
  },
  goldenBell: {
    place: "feet",
    strike: playOnce(
      [
        0,
        1,
        moving(
          BELL,
          [0, { y: -260, alpha: 0 }],
          [0.25, { y: 0, alpha: 1 }, "fall"],
          [0.7, {}],
          [1, { alpha: 0 }],
        ),
      ],
      ...beats(3, 0.25, 0.16).map((at): Cue => [at, 0.5, put(shockwave(HUE.gold, 380), { y: -110 })]),
    ),
    voice: ["spirit", 0, 5],
  },
  bamboo: {
    place: "feet",
    cast: gathering(HUE.leaf),
    blows: beats(3, 0.15, 0.2),
    strike: playOnce(
      ...[-70, -25, 25, 70, 115, 160].map(
        (x, i): Cue => [
          0.08 + i * 0.09,
          0.75,
          put(sprouting(BAMBOO), { x, y: i % 2 ? 14 : 2, turn: i % 2 ? 14 : -6, scale: 0.8 + 0.07 * i }),
        ],
      ),
      [
        0.2,
        0.9,
        put(explode(leaf(HUE.leaf), { count: 10, reach: 190, fan: 170, sink: 90, spin: 300 }), {
          x: 50,
          y: -90,
        }),
      ],
    ),
    ground: playOnce([0.05, 1.2, put(fading(cracks(360), 0.1), { x: 45 })]),
    voice: ["wood", 5, 7, 8, 10, 12],
  },
  butterflies: {
    place: "body",
    cast: gathering("#F584BE"),
    blows: beats(6, 0, 0.1),
    body: ["#F584BE", HUE.gold, HUE.ice].map((color) =>
      loop(0.25, pulsingGlow(color, 90), put(butterfly(color), { scale: 0.7 })),
    ),
    flight: { kind: "homing", speed: 230, angle: [70, 160], steering: 240 },
    boom: playOnce([0, 0.35, flash("#F584BE", 170), explode(shapes.petal("#F9A8CF"), { spin: 200 })]),
    voice: ["spirit", 15, 17, 15, 20],
  },
  stoneGuard: {
    place: "summon",
    castAt: [128, 10],
    cast: playOnce(
      [0, 0.9, put(appearing(seal(HUE.gold, 110)), { scale: [1, 0.26] }), fading(column(HUE.gold, 130, 260))],
      [0.35, 0.55, quake(170)],
    ),
    blows: [0.4],
    boom: playOnce([
      0,
      0.6,
      put(explode(rock(16), { count: 10, sink: 90, spin: 200 }), { y: -70 }),
      quake(130),
    ]),
    voice: ["stone", 0, 3, 5],
  },
  warDrum: {
    place: "feet",
    strike: playOnce(
      [
        0,
        1.2,
        put(fading(beating(DRUM, 0.16, 5), 0.12), { y: -270 }),
        put(fading(repeated(2, risingStreaks(HUE.ember, 300, 200, 8))), { x: -60, y: -90 }),
      ],
      ...beats(4, 0.1, 0.22).map((at): Cue => [at, 0.45, put(shockwave(HUE.ember, 300), { y: -280 })]),
    ),
    voice: ["drum", -4, -4, -2, -4],
  },
  judgement: {
    place: "feet",
    cast: gathering(HUE.spirit),
    blows: [0.55],
    strike: playOnce(
      [
        0,
        1.15,
        moving(
          shapes.sword(HUE.spirit, 290),
          [0, { y: -170, turn: 90, alpha: 0 }],
          [0.36, { y: -220, alpha: 1 }, "settle"],
          [0.47, { y: 16 }, "fall"],
          [0.8, {}],
          [1, { alpha: 0 }],
        ),
      ],
      [0.53, 0.5, put(flash(HUE.spirit, 380), { y: -70 }), shockwave(HUE.spirit, 320, 0.25), quake(130)],
    ),
    ground: playOnce([
      0,
      1.1,
      put(appearing(seal(HUE.spirit, 110)), { scale: [1, 0.26] }),
      fading(orbit(shapes.star(HUE.spirit), 5, 220, 56)),
    ]),
    shake: 1,
    voice: ["steel", 17, 12, 5],
  },
} satisfies Record<string, SkillEffect>;
