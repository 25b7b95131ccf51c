/** Of hidden weapons, mounts and back decorations. */

import { draw } from "../../figures/figureNotation";
import { type MountKind, mount } from "../../figures/mounts";
import { flash, pulsingGlow, shockwave, sparks } from "../effectElements";
import {
  appearing,
  beating,
  beats,
  bobbing,
  explode,
  fading,
  loop,
  moving,
  playOnce,
  put,
  spinning,
  still,
} from "./effectMotion";
import { FIREBIRD } from "./highQualitySkills";
import * as shapes from "./shapes";
import { comet, feather, glowingFigure, glowingIcon, HUE, shard } from "./shapes";
import { impact, impactAbove, quake, risingIcon, type SkillEffect } from "./skillEffect";

/**
 * The figure and its three streaks bob as one group, and the outer move then carries that group
 * from left to right. The keyframes set y only once, so it stays at -80 for the whole run. The
 * times are tuned to the blow: 0.4 s is share 0.47 of the 0.85 s run, where x is about -32, just
 * short of the origin, and the quake starts at that moment. Changing the duration or the poses
 * without the blow pulls the hit and the picture apart.
 */
const charge = (kind: MountKind, color: string, voice: SkillEffect["voice"]): SkillEffect => ({
  place: "feet",
  blows: [0.4],
  strike: playOnce(
    [
      0,
      0.85,
      moving(
        bobbing(
          [
            ...[-34, 0, 34].flatMap((y) => put(shapes.streak(color, y ? 150 : 220, 12), { x: -130, y })),
            ...put(glowingFigure(mount(kind), 200, color)),
          ],
          8,
          3,
        ),
        [0, { x: -230, y: -80, alpha: 0 }],
        [0.2, { x: -170, alpha: 0.95 }],
        [0.75, { x: 110 }],
        [1, { x: 220, alpha: 0 }],
      ),
    ],
    [0.4, 0.5, quake(170)],
  ),
  boom: impactAbove(color, 120),
  voice,
});

/**
 * The tip is at the origin and the rod runs back to x = -56, with the red dot behind it, so the
 * needle points right at turn 0. It is built once when the module loads, and the same drawing
 * serves all needles of `needleRain`.
 */
const NEEDLE = draw(`glow ${HUE.ice}/80 -30 0 50 10\nrod white 2.5 M0 0L-56 0\ndot red -58 0 4`);
/**
 * Shared by the shards, the shockwave and the impact of `scaleBurst`, so that they keep matching
 * when it changes.
 */
const SCALE = "#2EA8B8";

/**
 * `satisfies` checks each entry against `SkillEffect` but keeps the exact keys. An entry with a
 * `flight` also has a `body` that flies, while the others play a `strike` in place. In `rebirth`,
 * strike and ground are separate clips with their own lengths, so the bird at 1.2 s outlasts the
 * column at 1.1 s. In `scaleBurst`, a fan of 56 degrees around -5 sends the shards between -33 and
 * 23 degrees, thus to the right; they start at x = -120, and `sink: 0` replaces the default of 40
 * to keep their paths straight.
 */
export const COMPANION_SKILLS = {
  darts: {
    place: "body",
    from: "hiddenWeapon",
    blows: beats(3, 0, 0.14),
    body: loop(0.25, spinning(glowingIcon("shuriken", 46, HUE.steel))),
    flight: { kind: "straight", speed: 700 },
    boom: impact(HUE.steel, 80),
    voice: ["steel", 15, 18],
  },
  gourdFire: {
    place: "body",
    from: "hiddenWeapon",
    blows: beats(3, 0, 0.2),
    body: loop(0.3, pulsingGlow(HUE.ice, 90), beating(comet(HUE.ice, 16, 60), 0.2, 2)),
    flight: { kind: "thrown", speed: 440, angle: [30, 50] },
    boom: playOnce([0, 0.4, flash(HUE.ice, 200), explode(comet(HUE.ice, 6, 20), { reach: 80 })]),
    voice: ["fire", 8, 10],
  },
  needleRain: {
    place: "body",
    from: "hiddenWeapon",
    blows: beats(6, 0, 0.07),
    body: still(NEEDLE),
    flight: { kind: "thrown", speed: 640, angle: [10, 42] },
    boom: playOnce([0, 0.12, sparks(HUE.steel, 110, 4)]),
    voice: ["arrow", 15, 17, 18],
  },
  lotusBomb: {
    place: "body",
    from: "hiddenWeapon",
    body: loop(1, pulsingGlow("#F584BE", 110), put(glowingIcon("lotus", 60, "#F584BE"))),
    flight: { kind: "thrown", speed: 380, angle: [45], spin: 200 },
    trail: "petals",
    boom: playOnce([
      0,
      0.6,
      flash("#F584BE", 340),
      shockwave("#F584BE", 280),
      explode(shapes.petal("#F9A8CF"), { count: 14, reach: 150, spin: 300 }),
    ]),
    voice: ["spirit", 13, 15],
  },

  horseCharge: charge("charger", HUE.ember, ["drum", 3, 3, 5]),
  bullCharge: charge("ox", HUE.gold, ["roar", -8]),
  jadeBreath: risingIcon(glowingIcon("gem-pendant", 76, HUE.wind), HUE.wind, ["spirit", 12, 17]),
  rebirth: {
    place: "feet",
    strike: playOnce(
      [0, 1.1, fading(shapes.column(HUE.fire, 170, 340))],
      [
        0,
        0.9,
        put(explode(glowingIcon("feather", 44, HUE.fire), { count: 9, reach: 160, spin: 120 }), { y: -110 }),
      ],
    ),
    ground: playOnce([
      0,
      1.2,
      moving(
        FIREBIRD,
        [0, { x: -20, y: -90, turn: -50, scale: 0.3, alpha: 0 }],
        [0.3, { x: 0, y: -190, scale: 0.8, alpha: 1 }, "settle"],
        [0.7, { x: 20, y: -240 }],
        [1, { x: 70, y: -350, alpha: 0 }, "fall"],
      ),
    ]),
    voice: ["fire", 5, 10, 15],
  },
  craneFeathers: {
    place: "body",
    blows: beats(3, 0, 0.1),
    body: still(feather("#FFFFFF", 70, "#33262F")),
    flight: { kind: "homing", speed: 360, angle: [10, 80], steering: 400 },
    boom: impact(HUE.steel, 80),
    voice: ["wind", 17],
  },
  nightClaw: {
    place: "spot",
    blows: [0.12],
    strike: playOnce([0, 0.35, appearing(glowingIcon("claw-slashes", 100, HUE.shadow))]),
    voice: ["roar"],
    timbre: 2,
    isFaint: true,
  },
  scaleBurst: {
    place: "spot",
    blows: [0.1],
    strike: playOnce([
      0,
      0.5,
      put(explode(shard(SCALE, 44, 16), { count: 11, reach: 300, towards: -5, fan: 56, sink: 0 }), {
        x: -120,
      }),
      shockwave(SCALE, 340),
    ]),
    boom: impact(SCALE, 90),
    voice: ["steel", 7, 3],
  },
} satisfies Record<string, SkillEffect>;
