/** Most of these effects last longer than others, and most cover the whole field. */

import { draw } from "../../figures/figureNotation";
import { times } from "../../scenery/landscapePainting";
import { mix } from "../../svg";
import type { Light } from "../effect";
import {
  FULL_TURN,
  fire,
  flash,
  pulsingGlow,
  rays,
  risingStreaks,
  shockwave,
  sparks,
  twinkle,
} from "../effectElements";
import {
  alongPath,
  appearing,
  beating,
  beats,
  bobbing,
  type Cue,
  drift,
  explode,
  fading,
  moving,
  orbit,
  playOnce,
  put,
  repeated,
  spinning,
  spread,
  sprouting,
} from "./effectMotion";
import * as shapes from "./shapes";
import {
  bolt,
  column,
  comet,
  cracks,
  glowingIcon,
  HUE,
  puff,
  seal,
  shard,
  star,
  streak,
  sword,
} from "./shapes";
import { gathering, impact, impactAbove, quake, type SkillEffect } from "./skillEffect";

/**
 * Squashes content to 24% of its height about the origin, so a round drawing looks as if it lay on
 * the ground: 400 by 400 becomes 400 by 96. Offsets go in a put around the result, because a y
 * offset inside content would shrink too.
 */
const flat = (content: Light[] | string) => put(content, { scale: [1, 0.24] });

/** Tints the sky. */
const gloom = (color: string) => put(fading(draw(`glow ${color} 0 0 50 50`)), { y: -240, scale: [11, 7] });

/**
 * Strokes the outline first and paints the fill over it, so the fill hides the inner half of the
 * 7-unit stroke and the rest shows as a rim. Both use the same path, which keeps rim and fill
 * aligned.
 */
const feathers = (color: string, outline: string) =>
  draw(`line ${HUE.ember} 7 ${outline}\npatch ${color} ${outline}`);
/**
 * The root lies at (20, 0), close to the origin about which drawings are scaled, so it stays near
 * the body while the wing beats. The rear edge runs back from the tip at (-80, -170) in notches
 * that end as separate feathers.
 */
const WING =
  "M20 0C30 -60 -10 -130 -80 -170Q-62 -128 -52 -112Q-82 -126 -108 -122Q-80 -92 -62 -78Q-88 -80 -110 -68Q-76 -50 -56 -38Q-72 -30 -82 -16Q-40 -2 20 0Z";
/**
 * One tail feather from the body at (-50, 6) to a tip at (-250, lift); a negative lift points up.
 * The return curve has its control points 36 and 22 units lower, which gives the feather its
 * width. For lift -44 the outer control points lie at y -57.2 on the way out and -21.2 on the way
 * back.
 */
const plume = (lift: number) =>
  `M-50 6C-110 ${lift * 0.2} -150 ${lift * 1.3} -250 ${lift}C-180 ${lift * 1.3 + 36} -120 ${lift * 0.2 + 22} -50 6Z`;
/**
 * Later entries cover earlier ones: glow, far wing, tail, body with crest and eye, near wing. The
 * far wing is the same path at 0.85 size, moved 22 to the right, which gives depth. The beak
 * points to positive x, the way the skill flies the bird, so a path to the left would need a
 * mirrored bird.
 */
export const FIREBIRD = [
  ...pulsingGlow(HUE.fire, 380, 260),
  ...put(beating(feathers("#FFB04A>#E8482E", WING), 1.3, 6), { x: 22, scale: 0.85 }),
  ...[-44, 0, 40].flatMap((lift) => bobbing(feathers("#FFE96A>#FF7A2E", plume(lift)), 8, 4)),
  ...put(
    feathers(
      "#FFF0A8>#FF9A3A",
      "M-66 6C-30 -22 20 -8 44 -30C50 -56 82 -58 90 -40L112 -32L88 -26C74 -16 70 24 10 28Q-30 28 -66 6Z",
    ) +
      feathers("#FFE96A>#FF7A2E", "M66 -52Q56 -84 24 -84Q44 -72 46 -62Q34 -68 22 -62Q48 -56 54 -44Z") +
      draw("dot #84201A 76 -40 3.5"),
  ),
  ...beating(feathers("#FFF0A8>#FF7A2E", WING), 1.45, 6),
];

/**
 * The curl leans to the right, the way tide moves it. Each [x, y, r] row becomes one foam dot,
 * laid over the edge of the crest and shrinking to 13 at the tip of the curl, so the dots must
 * follow any change to the outline. The foot is near y 0, so the vertical scale of 0.1 in tide
 * flattens the wave towards the ground.
 */
const WAVE =
  draw(`patch #8FD8FA>#1F6FC0 M-260 10C-170 -20 -150 -190 -30 -226C50 -246 116 -196 104 -140C96 -176 40 -186 22 -140C2 -84 60 -10 130 10Z
  line #D9F4FF 6 M-170 0C-110 -50 -110 -160 -30 -192M-100 0C-60 -50 -74 -120 -22 -160M-30 0C-24 -40 -40 -80 -14 -116
  ${[
    [-78, -204, 20],
    [-42, -226, 25],
    [0, -234, 27],
    [44, -226, 27],
    [80, -202, 24],
    [102, -168, 19],
    [104, -138, 13],
  ]
    .map(([x, y, r]) => `dot white ${x} ${y} ${r}`)
    .join("\n")}`);

/**
 * The side peaks come first, so the middle one overlaps them, and shade and banner lie on top. All
 * peaks stand on y 0: when the skill squashes the landed mountain to 0.92 of its height, the top
 * sinks from 270 to about 248 while the foot stays put.
 */
const MOUNTAIN = draw(`shape #5C9490 M-130 0C-128 -80 -112 -150 -84 -150C-60 -150 -52 -100 -48 0Z
  shape #5C9490 M50 0C52 -110 66 -180 92 -180C120 -180 130 -80 132 0Z
  shape #35706A M-76 0C-72 -150 -46 -270 0 -270C46 -270 72 -150 76 0Z
  patch ink/22 M14 -262C52 -230 70 -130 74 -2L30 -2C38 -100 34 -200 14 -262Z
  shape #F1C232 M-24 -196L24 -196L24 -70L0 -84L-24 -70Z
  line red 5 M-12 -178L12 -178M0 -186L0 -150M-12 -160L12 -146L-12 -132L12 -118M0 -112L0 -98`);

/** Flies in waves, each segment a moment after the one in front. */
function dragon(color: string): Light[] {
  // Also sets the length of the body: segments follow each other by 0.016 of progress, or 16 units
  // of x, so 20 of them trail 320 units behind the head.
  const SEGMENTS = 20;
  // The lag fixes which segment this is; the returned function then gives its position for a share
  // of the playing time from 0 to 1.
  const swimming = (lag: number) => (share: number) => {
    // The factor 1.45 lets the tail leave as well. The last segment has lag 0.32 and ends at 1.13,
    // or x 530; with a factor of 1 it would stop at 0.68, or x 80. Progress may start below 0,
    // which only puts the segment further left.
    const progress = share * 1.45 - lag;
    // One and a half waves per unit of progress, so a wave is about 667 units long.
    const angle = FULL_TURN * 1.5 * progress;
    // The direction of travel in degrees, from the derivatives of y and x by progress. At the
    // steepest point this is atan2(801, 1000), about 39 degrees. The 85, 1000 and 1.5 repeat the
    // numbers of the path and must change with them, or segments would no longer lie along the
    // curve.
    const slope = (Math.atan2(Math.cos(angle) * 85 * FULL_TURN * 1.5, 1000) * 180) / Math.PI;
    // Swings between y -235 and -65. The scale shrinks the drawing only, not the path.
    return { x: -600 + 1000 * progress, y: -150 + 85 * Math.sin(angle), turn: slope, scale: 0.7 };
  };
  // One body segment, drawn once and reused for all. The darker disc is 4 units larger than the
  // light one above it and shows as a rim.
  const scale = draw(`patch ${HUE.gold} M-20 -22L-22 -56L14 -26Z
    dot ${shapes.darken(color)} 0 0 36 33
    dot ${mix(color, "#FFFFFF", 0.6)}>${color} 1 0 32 29
    patch #FFF3D9 M-26 14Q0 6 28 14Q2 42 -26 14Z
    line white 3 M2 -20Q-12 -10 2 0`);
  // The tail comes first and the head last, so each piece covers the one behind it. The exponent
  // 0.6 makes the body thicken quickly and then level off: the scale is 0.3 at i = 0, about 0.76
  // at 10 and 0.98 at 19.
  return [
    ...times(SEGMENTS, (i) =>
      alongPath(put(scale, { scale: 0.3 + 0.7 * (i / SEGMENTS) ** 0.6 }), swimming(0.016 * (SEGMENTS - i))),
    ).flat(),
    ...alongPath(
      [
        ...pulsingGlow(color, 300),
        ...put(glowingIcon("spiked-dragon-head", 170, HUE.ice), { x: 36, y: -22 }),
      ],
      swimming(0),
    ),
  ];
}

/** Tall ones must be drawn behind the fighters, or they would hide them. */
const eruptions = (width: number, height: number, y: number) =>
  [-40, 130, 10, 180, 70].map(
    (x, i): Cue => [
      0.42 + i * 0.22,
      0.55,
      put([...sprouting(repeated(3, fire(width, height))), ...shockwave(HUE.fire, 2 * width, 0.25)], {
        x,
        y,
      }),
    ],
  );

/**
 * A cue is a start, a duration and its lights, in seconds, while the keyframes inside moving are
 * shares of that duration. Blows must therefore be matched by hand: the mountain lands at 0.43 of
 * 1.5 s, about 0.65 s, which is its blow. In inferno each eruption starts 0.08 s before its blow.
 * That skill puts low flames in strike and tall ones in ground, for the reason given at eruptions.
 * Keyframes name only the values that change, and an empty one holds the pose.
 */
export const HIGH_QUALITY_SKILLS = {
  arrowRain: {
    place: "field",
    blows: beats(5, 0.3, 0.22),
    strike: playOnce(
      ...spread(24, 300)
        .map((x) => x + 60)
        .map(
          (x, i): Cue => [
            i * 0.046,
            0.55,
            moving(
              shapes.arrow(i % 3 ? "#D5452D" : HUE.gold),
              [0, { x: x - 250, y: -520, turn: 64, scale: 1.2 }],
              [0.5, { x, y: (i % 4) * 8 - 6 }],
              [0.8, {}],
              [1, { alpha: 0 }],
            ),
          ],
        ),
    ),
    ground: playOnce([0, 1.6, put(flat(appearing(seal(HUE.ember, 170))), { x: 60 })]),
    boom: impactAbove(HUE.gold, 80),
    voice: ["arrow", 0, 3, 5, 8, 10, 12],
  },
  firebird: {
    place: "field",
    blows: beats(3, 0.55, 0.18),
    strike: playOnce(
      [
        0,
        1.35,
        moving(
          FIREBIRD,
          [0, { x: -520, y: -330, turn: 26, scale: 0.75, alpha: 0 }],
          [0.12, { x: -400, y: -260, alpha: 1 }],
          [0.42, { x: -110, y: -110, turn: 6 }],
          [0.62, { x: 90, y: -120, turn: -12 }],
          [1, { x: 480, y: -340, turn: -30 }],
        ),
      ],
      ...[-130, -40, 50, 140].map(
        (x, i): Cue => [
          0.55 + i * 0.09,
          0.7,
          put(sprouting(repeated(2, fire(50, 76))), { x: x + 50, y: 18 }),
        ],
      ),
    ),
    ground: playOnce([0, 1.5, gloom("#B8472E")]),
    boom: impactAbove(HUE.fire, 110),
    voice: ["fire", 12, 15, 17],
  },
  snowfall: {
    place: "field",
    blows: beats(4, 0.4, 0.35),
    strike: playOnce(
      [
        0,
        2,
        put(fading(repeated(2, drift(glowingIcon("snowflake-2", 34, HUE.ice), 22, 440, -400, 170))), {
          y: -400,
        }),
      ],
      ...[-50, 170, 20, 100].map(
        (x, i): Cue => [
          0.35 + i * 0.35,
          0.7,
          put(
            sprouting(
              [-28, 24, 0].flatMap((lean) =>
                put(put(shard(HUE.ice, 130 - Math.abs(lean) * 1.6), { x: 130 - Math.abs(lean) * 1.6 }), {
                  turn: lean - 90,
                }),
              ),
            ),
            { x, y: 16 },
          ),
        ],
      ),
    ),
    ground: playOnce([
      0,
      2,
      gloom("#2F5FA8"),
      flat(fading(draw("glow white 0 0 280 280\ndot white/60 0 0 200"))),
    ]),
    voice: ["ice", 12, 15, 13, 12, 10],
  },
  mirror: {
    place: "clone",
    cast: playOnce(
      [
        0,
        0.9,
        put(
          appearing(
            draw(
              `dot ${HUE.spirit}/45 0 0 62 112\nline #F0C05A 8 M0 -112C84 -112 84 112 0 112C-84 112 -84 -112 0 -112\nline white 5 M-30 -20L14 -70M-26 16L30 -46`,
            ),
          ),
          { y: -105 },
        ),
      ],
      [
        0.4,
        0.6,
        put(
          [
            ...flash(HUE.spirit, 340),
            ...explode(shard(HUE.spirit, 36), { count: 12, reach: 150, spin: 200 }),
          ],
          { y: -105 },
        ),
      ],
    ),
    blows: [0.45],
    voice: ["spirit", 17, 12, 17, 12],
  },
  tide: {
    place: "field",
    blows: beats(3, 0.5, 0.22),
    strike: playOnce(
      [
        0,
        1.4,
        moving(
          bobbing(WAVE, 6, 3),
          [0, { x: -220, y: 16, scale: [0.7, 0.1], alpha: 0 }],
          [0.3, { x: -100, scale: 0.8, alpha: 0.8 }, "settle"],
          [0.75, { x: 140, scale: 0.9 }],
          [1, { x: 300, scale: [1.3, 0.2], alpha: 0 }],
        ),
      ],
      ...[-70, 40, 150].map(
        (x, i): Cue => [
          0.5 + i * 0.22,
          0.6,
          put(explode(shapes.droplet("#8FD8FA"), { count: 8, reach: 150, fan: 150, sink: 110, seed: i }), {
            x,
            y: -170,
            scale: 1.3,
          }),
        ],
      ),
    ),
    ground: playOnce([0, 1.5, flat(fading(draw(`glow ${HUE.water} 0 0 300 300`)))]),
    shake: 1,
    voice: ["water", 5, 8, 10, 8],
  },
  tiger: {
    place: "spot",
    cast: playOnce(
      [0, 1, put(appearing(glowingIcon("tiger-head", 190, HUE.fire)), { x: 10, y: -250 })],
      ...beats(3, 0.15, 0.12).map((at): Cue => [at, 0.45, put(shockwave(HUE.gold, 420), { x: 10, y: -230 })]),
    ),
    blows: [0.5, 0.8],
    strike: playOnce(
      ...[52, 128].map(
        (slant, i): Cue => [
          0.44 + i * 0.3,
          0.4,
          put(
            [-42, 0, 42].flatMap((y) =>
              moving(
                streak(HUE.fire, y ? 230 : 290, 22),
                [0, { x: -130, y, scale: [0.1, 1] }],
                [0.25, { x: 0, scale: 1 }, "settle"],
                [0.6, {}],
                [1, { scale: [1.1, 0.1] }],
              ),
            ),
            { turn: slant },
          ),
        ],
      ),
    ),
    boom: impact(HUE.ember, 130),
    shake: 1,
    voice: ["roar", -3, -5],
  },
  bloodLotus: {
    place: "feet",
    blows: beats(3, 0.4, 0.3),
    strike: playOnce([
      0,
      1.5,
      put(fading(repeated(2, drift(shapes.petal(HUE.blood), 12, 300, 260))), { x: 30 }),
    ]),
    ground: playOnce(
      [0, 1.5, put(flat(appearing(seal(HUE.blood, 170))), { x: 30 })],
      ...[-78, 78, -52, 52, -26, 26, 0].map(
        (lean): Cue => [
          0,
          1.5,
          moving(
            draw(
              `patch #FFD0DC>${HUE.blood} M0 0C-52 -40 -36 -110 0 -150C36 -110 52 -40 0 0Z\nline ${shapes.darken(HUE.blood)} 3 M0 0C-52 -40 -36 -110 0 -150C36 -110 52 -40 0 0`,
            ),
            [0, { x: 30, y: 14, scale: 0.1, alpha: 0.9 }],
            [0.2, { scale: 1.1 }, "pop"],
            [0.45, { turn: lean, scale: 1.2 }, "pop"],
            [0.8, {}],
            [1, { turn: lean * 1.2, alpha: 0 }],
          ),
        ],
      ),
    ),
    cast: playOnce(
      ...beats(6, 0.6, 0.1).map(
        (at, i): Cue => [
          at,
          0.45,
          moving(
            put(comet(HUE.blood, 10, 40), { turn: 180 }),
            [0, { x: 190, y: -120 - 26 * (i % 3), alpha: 0 }],
            [0.2, { x: 170, alpha: 1 }],
            [1, { x: 0, y: -90 }, "fall"],
          ),
        ],
      ),
      [1.05, 0.6, put(flash(HUE.blood, 300), { y: -90 })],
    ),
    voice: ["spirit", 8, 7, 5, 2],
  },
  mountain: {
    place: "feet",
    cast: gathering(HUE.gold),
    blows: [0.65],
    strike: playOnce(
      [
        0,
        1.5,
        moving(
          MOUNTAIN,
          [0, { x: 40, y: -330, alpha: 0 }],
          [0.28, { y: -220, alpha: 1 }, "settle"],
          [0.43, { y: 14 }, "fall"],
          [0.48, { scale: [1.08, 0.92] }],
          [0.56, { scale: 1 }],
          [0.7, {}],
          [1, { alpha: 0 }],
        ),
      ],
      [0.63, 0.7, put(quake(320), { x: 40 })],
    ),
    ground: playOnce(
      [0, 0.65, moving(draw("dot ink/35 40 0 150 28"), [0, { scale: 0.3 }], [1, { scale: 1 }])],
      [0.63, 0.9, put(fading(cracks(460), 0.1), { x: 40 })],
    ),
    shake: 3,
    voice: ["stone", 5, 3, 0, -3],
  },
  swordRing: {
    place: "field",
    blows: beats(8, 0.75, 0.1),
    strike: playOnce(
      [0, 1.6, put(appearing(spinning(glowingIcon("yin-yang", 80, HUE.ice), 540)), { x: -30, y: -270 })],
      ...times(8, (i): Cue => {
        // The second at which this sword starts to fall, from 0.62 for the first to 1.32 for the
        // last.
        const dives = 0.62 + i * 0.1;
        // Length of the whole cue, leaving 0.4 s for the fall, the rest in the ground and the
        // fade. Keyframes need shares, so moments below are divided by this.
        const seconds = dives + 0.4;
        // Eight swords at 45 degree steps close the circle. The 8 in spread must match the count
        // in times, or the index would run past the end.
        const [angle, x] = [i * 45, 60 + spread(8, 260)[i]];
        // The sword's place on a circle of radius 125 around the yin-yang icon, which has the same
        // centre. Angle 0 gives (95, -270) and 90 gives (-30, -145), below the centre.
        const ring = {
          x: -30 + Math.cos((angle / 360) * FULL_TURN) * 125,
          y: -270 + Math.sin((angle / 360) * FULL_TURN) * 125,
        };
        // All cues start at 0, so the ring is complete at 0.35 s whatever their length. Each sword
        // then waits, turns its point down and lands 0.13 s after dives: 0.75 s for the first and
        // 0.1 s more for each next one, exactly the blows. The sword at 315 degrees turns on to
        // 450 instead of back to 90, which looks the same but takes 135 degrees instead of 225.
        return [
          0,
          seconds,
          moving(
            sword(i % 2 ? HUE.ice : HUE.shadow, 88),
            [0, { x: -30, y: -270, turn: angle - 90, scale: 0.2, alpha: 0 }],
            [0.35 / seconds, { ...ring, turn: angle, scale: 1, alpha: 1 }, "settle"],
            [(dives - 0.14) / seconds, {}],
            [dives / seconds, { x, y: -200, turn: angle > 270 ? 450 : 90 }],
            [(dives + 0.13) / seconds, { y: 14, scale: 1.25 }, "fall"],
            [(dives + 0.25) / seconds, {}],
            [1, { alpha: 0 }],
          ),
        ];
      }),
    ),
    ground: playOnce([0, 1.9, gloom("#16283C"), flat(appearing(seal(HUE.ice, 210)))]),
    boom: impactAbove(HUE.ice),
    voice: ["steel", 10, 12, 13, 15, 17, 20],
  },
  goldenBody: {
    place: "feet",
    strike: playOnce(
      [
        0,
        1.2,
        fading(column(HUE.gold, 190, 420)),
        put(fading(repeated(2, risingStreaks("#FFF0A8", 200, 300))), { y: -150 }),
      ],
      [0.1, 0.6, shockwave(HUE.gold, 420, 0.25)],
    ),
    ground: playOnce([
      0,
      1.6,
      put(appearing([...rays(HUE.gold, 520), ...put(glowingIcon("meditation", 280, HUE.gold))]), { y: -210 }),
    ]),
    voice: ["spirit", -5, 0, 3, 5],
  },
  starfall: {
    place: "feet",
    cast: playOnce([
      0,
      2,
      put(
        [
          ...put(gloom("#1A1450"), { y: -290, scale: [1.4, 0.65], alpha: 0.7 }),
          ...put(fading(repeated(2, twinkle("#FFF0A8", 520, 170, 18))), { y: -350 }),
        ],
        {
          x: 170,
        },
      ),
    ]),
    blows: beats(7, 0.2, 0.18),
    flight: { kind: "falling", lands: 0.35 },
    body: [HUE.spirit, HUE.gold, "#F584BE"].map((color) =>
      playOnce(
        [
          0,
          0.35,
          moving(
            comet(color, 24, 170),
            [0, { x: -260, y: -480, turn: 60, scale: 0.5 }],
            [1, { x: 0, y: -40, scale: 1 }],
          ),
        ],
        [
          0.35,
          0.45,
          put([...flash(color, 300), ...explode(star(color), { count: 8, reach: 140, fan: 200 })], {
            y: -40,
          }),
          shockwave(color, 260, 0.25),
        ],
      ),
    ),
    shake: 1,
    voice: ["spirit", 20, 18, 17, 15, 13, 12],
  },
  inferno: {
    place: "field",
    blows: beats(5, 0.5, 0.22),
    strike: playOnce(...eruptions(44, 64, 20), [
      0.3,
      1.5,
      fading(repeated(3, drift(star(HUE.fire), 9, 340, 260))),
    ]),
    ground: playOnce(
      [
        0,
        1.9,
        gloom("#6A1410"),
        flat(appearing(seal(HUE.fire, 190))),
        put(appearing(spinning(glowingIcon("sun", 96, HUE.fire), 90)), { x: -90, y: -290 }),
      ],
      ...eruptions(96, 250, -30),
    ),
    shake: 1,
    voice: ["fire", -5, -3, 0, 2, 5],
  },
  dragon: {
    place: "field",
    blows: beats(4, 0.75, 0.16),
    strike: playOnce(
      [0, 1.8, put(fading(dragon(HUE.water), 0.06), { x: 30, y: -50 })],
      ...[-20, 70, 160].map(
        (x, i): Cue => [0.75 + i * 0.2, 0.6, put(sparks(HUE.gold, 220, 6, i), { x, y: -110 })],
      ),
    ),
    ground: playOnce(
      [0, 2.1, gloom("#0F3F48")],
      ...[-260, -20, 170].map(
        (x, i): Cue => [
          0.1 * i,
          1.8,
          moving(fading(puff("#6E9499", 130)), [0, { x, y: -290 + 40 * (i % 2) }], [1, { x: x - 70 }]),
        ],
      ),
    ),
    boom: impactAbove(HUE.ice, 130),
    shake: 1,
    voice: ["roar", 0, 5, 7, 10],
  },
  thunderstorm: {
    place: "field",
    blows: beats(6, 0.45, 0.2),
    strike: playOnce(
      ...[...spread(5, 280).map((x) => x + 70), 50].flatMap((x, i): Cue[] => [
        [
          0.42 + i * 0.2,
          i === 5 ? 0.4 : 0.2,
          put(
            moving(
              bolt(i === 5 ? HUE.gold : HUE.thunder, 290, i + 1, i === 5 ? 24 : 13),
              [0.6, {}],
              [1, { alpha: 0 }],
            ),
            { x },
          ),
        ],
        [
          0.44 + i * 0.2,
          0.4,
          put(
            [...flash(HUE.thunder, i === 5 ? 420 : 200), ...shockwave("#FFE96A", i === 5 ? 380 : 160, 0.25)],
            {
              x,
            },
          ),
        ],
      ]),
    ),
    ground: playOnce(
      [0, 2, gloom("#1C1240"), put(fading(orbit(star(HUE.thunder), 8, 320, 70)), { x: 60 })],
      ...[-50, 170, 20, 110].map(
        (x, i): Cue => [
          i * 0.05,
          1.85,
          put(appearing(puff(i < 2 ? "#3E3862" : "#554C80", 160)), { x, y: -300 }),
        ],
      ),
    ),
    shake: 1,
    voice: ["thunder", 0, 3, 0, 5, 8],
  },
} satisfies Record<string, SkillEffect>;
