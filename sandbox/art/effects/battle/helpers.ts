/** What pets, hidden weapons, mounts, wings and treasures throw into a fight. */
import { draw } from "../../figures/notation";
import type { Show } from "../effect";
import { flash, glow, sparks, wave } from "../lights";
import { cut } from "./arms";
import { impact, impactAbove, type Look, quake, type Trail } from "./Look";
import * as shapes from "./shapes";
import { bolt, bubble, comet, crescent, emblem, HUE, puff, shard, sword } from "./shapes";
import {
  appearing,
  beating,
  beats,
  bobbing,
  type Cue,
  fading,
  loop,
  moving,
  put,
  scatter,
  scene,
  spinning,
} from "./staging";

/**
 * For bodies without any motion of their own, such as the pebble, the coin and the needles.
 * Whatever movement they show has to come from the `flight` of their entry, for example from the
 * spin in `tumbling`.
 */
const still = (drawing: string) => loop(1, put(drawing));

/** A pet's shot: small, since five of them fly at a time. */
const shot = (body: Show, color: string, flight: Look["flight"], material: Look["voice"][0]): Look => ({
  place: "body",
  body,
  flight,
  boom: scene([0, 0.25, flash(color, 110), sparks(color, 110, 4)]),
  voice: [material],
});
/**
 * `as const` keeps `kind` as the literal "straight" instead of widening it to string. Several
 * shots refer to this one object, so a new speed changes them all; `spark` is faster and therefore
 * brings its own flight.
 */
const straight = { kind: "straight", speed: 620 } as const;
/**
 * The type is written out because `as const` would turn `angle` into a readonly pair. This way
 * `kind` stays a literal while `angle` remains an ordinary array of numbers. `bubble` and `venom`
 * use it directly, and `tumbling` builds on it.
 */
const lobbed = { kind: "thrown", speed: 520, angle: [36, 46] } as {
  kind: "thrown";
  speed: number;
  angle: number[];
};
/**
 * Copies the lob and adds a spin, for the stick, the pebble and the coin, which are still
 * drawings. It has to come after `lobbed`, which is read right here as the module loads. The copy
 * is shallow, so both share the same `angle` array.
 */
const tumbling = { ...lobbed, spin: 600 };

/** A spirit animal storms through the enemies. */
const charge = (animal: string, color: string, voice: Look["voice"]): Look => ({
  place: "feet",
  blows: [0.4],
  strike: scene(
    [
      0,
      0.85,
      moving(
        bobbing(
          [...put(shapes.streak(color, 300, 50), { x: -110 }), ...put(emblem(animal, 170, color))],
          8,
          3,
        ),
        [0, { x: -260, y: -90, alpha: 0 }],
        [0.2, { x: -180, alpha: 1 }],
        [0.75, { x: 110 }],
        [1, { x: 220, alpha: 0 }],
      ),
    ],
    [0.4, 0.5, quake(170)],
  ),
  boom: impactAbove(color, 120),
  voice,
});

/** It stays, and strikes again and again. */
const flyingWeapon = (body: Show, color: string, trail: Trail): Look => ({
  place: "body",
  body,
  flight: { kind: "returning", speed: 260, angle: [100, 130], steering: 300 },
  trail,
  boom: impact(color, 130),
  voice: ["steel"],
});

/** A sign over its owner's head: something good has happened. */
const omen = (name: string, color: string, voice: Look["voice"]): Look => ({
  place: "feet",
  strike: scene([
    0,
    0.9,
    moving(appearing(emblem(name, 76, color)), [0, { y: -210 }], [1, { y: -250 }]),
    wave(color, 220, 0.25),
  ]),
  voice,
});

/**
 * The first entries are shots, which differ only in body, color, flight and material; `charge`,
 * `flyingWeapon` and `omen` likewise fill in the common parts of their kinds. These functions run
 * while the module loads, so they must be defined above. Elsewhere the timing is set by hand: the
 * three cuts of `echoCut` start at 0, 0.06 and 0.12 s with angles of 20, 80 and 140 degrees, and
 * the blow follows at 0.15 s, once all are under way. In `moonWheel` two crescents are placed half
 * a turn apart before `spinning`, so they rotate together as one wheel.
 */
export const HELPERS = {
  foxfire: shot(loop(0.3, beating(comet(HUE.fire, 12, 46), 0.2, 2)), HUE.fire, straight, "fire"),
  bambooStick: shot(
    still(draw("rod #6CB04A 8 M-18 0L18 0\nline #2C6B3C 3 M-6 -4L-6 4M7 -4L7 4")),
    HUE.leaf,
    tumbling,
    "wood",
  ),
  claw: shot(
    loop(1, ...[-12, 0, 12].map((x) => put(crescent(HUE.gold, 26, 9), { x }))),
    HUE.gold,
    straight,
    "fist",
  ),
  quill: shot(loop(1, put(emblem("feather", 44, HUE.steel), { turn: 225 })), HUE.steel, straight, "arrow"),
  bubble: shot(loop(0.4, beating(bubble(HUE.water, 15), 0.2)), HUE.water, lobbed, "water"),
  moonbeam: shot(
    loop(0.5, glow(HUE.spirit, 70), spinning(crescent(HUE.spirit, 17, 14, 220))),
    HUE.spirit,
    straight,
    "spirit",
  ),
  pebble: shot(still(shapes.rock(12)), HUE.earth, tumbling, "wood"),
  spark: shot(
    loop(0.2, beating(put(bolt(HUE.thunder, 200, 2, 26), { turn: -90, scale: 0.3 }), 0.5)),
    HUE.thunder,
    { kind: "straight", speed: 900 },
    "ice",
  ),
  frostNeedle: shot(still(shard(HUE.ice, 40)), HUE.ice, straight, "ice"),
  venom: shot(loop(1, put(shapes.droplet(HUE.poison), { scale: 1.7 })), HUE.poison, lobbed, "poison"),
  blossom: shot(
    loop(0.6, spinning(emblem("lotus-flower", 36, "#F584BE"))),
    "#F584BE",
    { kind: "homing", speed: 300, angle: [30, 60], steering: 260 },
    "spirit",
  ),
  coin: shot(
    still(draw("oval #F1C232 0 0 12\npatch ink M-4 -4L4 -4L4 4L-4 4Z")),
    HUE.gold,
    tumbling,
    "steel",
  ),

  darts: {
    place: "body",
    from: "hiddenWeapon",
    blows: beats(3, 0, 0.14),
    body: loop(0.25, spinning(emblem("shuriken", 46, HUE.steel))),
    flight: { kind: "straight", speed: 700 },
    boom: impact(HUE.steel, 80),
    voice: ["steel", 15, 18],
  },
  gourdFire: {
    place: "body",
    from: "hiddenWeapon",
    blows: beats(3, 0, 0.2),
    body: loop(0.3, glow(HUE.ice, 90), beating(comet(HUE.ice, 16, 60), 0.2, 2)),
    flight: { kind: "thrown", speed: 440, angle: [30, 50] },
    boom: scene([0, 0.4, flash(HUE.ice, 200), scatter(comet(HUE.ice, 6, 20), { reach: 80 })]),
    voice: ["fire", 8, 10],
  },
  needleRain: {
    place: "body",
    from: "hiddenWeapon",
    blows: beats(6, 0, 0.07),
    body: still(shapes.streak(HUE.steel, 70, 7)),
    flight: { kind: "thrown", speed: 640, angle: [10, 42] },
    boom: scene([0, 0.12, sparks(HUE.steel, 110, 4)]),
    voice: ["arrow", 15, 17, 18],
  },
  lotusBomb: {
    place: "body",
    from: "hiddenWeapon",
    body: loop(1, glow("#F584BE", 110), put(emblem("lotus", 60, "#F584BE"))),
    flight: { kind: "thrown", speed: 380, angle: [45], spin: 200 },
    trail: "petals",
    boom: scene([
      0,
      0.6,
      flash("#F584BE", 340),
      wave("#F584BE", 280),
      scatter(shapes.petal("#F9A8CF"), { count: 14, reach: 150, spin: 300 }),
    ]),
    voice: ["spirit", 13, 15],
  },

  horseCharge: charge("horse-head", HUE.ember, ["drum", 3, 3, 5]),
  bullCharge: charge("charging-bull", HUE.earth, ["roar", -8]),
  deerBlessing: omen("deer-head", HUE.wind, ["spirit", 12, 17]),
  cloudVeil: omen("fluffy-cloud", HUE.steel, ["wind", 15, 12]),
  rebirth: {
    place: "feet",
    strike: scene(
      [0, 1.1, fading(shapes.column(HUE.fire, 170, 340))],
      [
        0,
        0.9,
        put(scatter(emblem("feather", 44, HUE.fire), { count: 9, reach: 160, spin: 120 }), { y: -110 }),
      ],
    ),
    ground: scene([0, 1.2, put(appearing(emblem("condor-emblem", 280, HUE.fire)), { y: -150 })]),
    voice: ["fire", 5, 10, 15],
  },
  featherFan: {
    place: "body",
    blows: beats(3, 0, 0.1),
    body: loop(1, put(emblem("feather", 64, HUE.wind), { turn: 225 })),
    flight: { kind: "homing", speed: 360, angle: [60, 120], steering: 400 },
    boom: impact(HUE.wind, 80),
    voice: ["wind", 17],
  },
  nightClaw: {
    place: "spot",
    blows: [0.12],
    strike: scene([0, 0.45, appearing(emblem("claw-slashes", 150, HUE.shadow))]),
    voice: ["wind", 0],
  },

  soulSword: flyingWeapon(loop(1, put(sword(HUE.gold, 110), { x: 40 })), HUE.gold, "gold"),
  moonWheel: flyingWeapon(
    loop(
      0.4,
      glow(HUE.wind, 130),
      spinning([0, 180].flatMap((turn) => put(crescent(HUE.wind, 36, 22, 170), { turn }))),
    ),
    HUE.wind,
    "jade",
  ),
  thunderPearl: flyingWeapon(
    loop(
      0.5,
      glow(HUE.thunder, 140),
      spinning(emblem("vortex", 46, HUE.thunder)),
      put(bubble(HUE.thunder, 32)),
    ),
    HUE.thunder,
    "violet",
  ),

  bigFireball: {
    place: "body",
    body: loop(0.3, glow(HUE.spirit, 220), beating(comet(HUE.spirit, 44, 160), 0.2, 2)),
    flight: { kind: "straight", speed: 480 },
    trail: "violet",
    boom: scene([
      0,
      0.4,
      flash(HUE.spirit, 420),
      wave(HUE.spirit, 320),
      scatter(comet(HUE.spirit, 11, 36), { count: 10, reach: 160 }),
    ]),
    voice: ["fire", 0, -3],
  },
  smallBolt: {
    place: "feet",
    blows: [0.05],
    strike: scene(
      [0, 0.25, moving(bolt(HUE.gold, 280, 5, 12), [0.5, {}], [1, { alpha: 0 }])],
      [0, 0.35, wave(HUE.gold, 180, 0.25)],
    ),
    voice: ["thunder"],
  },
  echoCut: {
    place: "spot",
    blows: [0.15],
    strike: scene(
      ...[0, 60, 120].map((degrees, i): Cue => [i * 0.06, 0.3, cut(HUE.spirit, 220, degrees + 20)]),
    ),
    voice: ["steel", 13],
  },
  blast: {
    place: "spot",
    blows: [0.05],
    strike: scene([
      0,
      0.5,
      flash(HUE.ember, 360),
      scatter(puff(HUE.ember, 70), { count: 7, reach: 100, sink: -30, spin: 40 }),
    ]),
    voice: ["fire"],
  },
  lifeSaver: omen("heart-drop", HUE.blood, ["spirit", 5, 8, 12]),
  hourglass: omen("hourglass", HUE.gold, ["spirit", 18, 17]),
  warCry: omen("crossed-swords", HUE.ember, ["drum", 0, 3]),
} satisfies Record<string, Look>;
