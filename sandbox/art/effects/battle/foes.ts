/** How monsters strike. They are drawn like all others, as if the caster stood to the left. */
import { fire, flash, glow, wave } from "../lights";
import { cut, swing } from "./arms";
import { impact, type Look, quake } from "./Look";
import { bubble, comet, cracks, crescent, droplet, emblem, HUE, leaf, puff, rock, seal } from "./shapes";
import {
  appearing,
  beating,
  beats,
  type Cue,
  fading,
  hurried,
  loop,
  moving,
  orbit,
  put,
  scatter,
  scene,
  spinning,
  sprouting,
} from "./staging";

/**
 * The impact color of every `blow`, whatever color the attack itself has, and also that of
 * `crossCut`.
 */
const HURT = "#FF8A6E";
/**
 * Colors the leaves of `strawSwipe` and `strawStorm` as well as the latter's impact.
 */
const STRAW = "#E0B85A";

/**
 * For simple attacks at close range: the strike plays at the body and nothing flies, so there is
 * no `flight`. Only the material of the voice is given, without the numbers that the larger
 * attacks below add to it. `blows` is left out too; an attack that needs its own hit times is
 * written out in full instead.
 */
const blow = (strike: Look["strike"], material: Look["voice"][0]): Look => ({
  place: "body",
  strike,
  boom: impact(HURT, 170),
  voice: [material],
});

/**
 * The counterpart of `blow` for attacks from a distance: `body` is what flies, and there is no
 * strike. `color` is only for the impact and may differ from the projectile, as with `ember`,
 * whose comet uses `HUE.ember` while the impact uses `HUE.fire`.
 */
const spit = (body: Look["body"], color: string, material: Look["voice"][0]): Look => ({
  place: "body",
  body,
  flight: { kind: "thrown", speed: 380, angle: [35] },
  boom: impact(color, 170),
  voice: [material],
});

/**
 * Only the height changes, from 1.5 to 0.7, so that the jaws seem to snap shut while their width
 * stays the same. They close at share 0.35: in the 0.4 s cue of `serpent`, which starts at 0.28 s,
 * that is 0.42 s, right around its blow at 0.4 s. The empty pose keeps them shut until the fade
 * begins at 0.7.
 */
const bite = (color: string, size: number) =>
  moving(
    emblem("fangs", size, color),
    [0, { scale: [1, 1.5], alpha: 0 }],
    [0.35, { scale: [1, 0.7], alpha: 1 }, "fall"],
    [0.7, {}],
    [1, { alpha: 0 }],
  );

/**
 * Short attacks come from `blow` and `spit`; the rest set their own timing. In `crossCut` each
 * swing starts 0.06 s before its blow, at 0.04 and 0.29 s, and the second is mirrored by -1.
 * `strawStorm` stacks four rings with widths from 130 to 220 and y from -24 to -162, which makes a
 * funnel that widens upwards. In `vines` and `earthquake` the piece is raised before `sprouting`
 * is applied and moved to its x afterwards, so that it grows out of the ground rather than from
 * its own middle.
 */
export const FOES = {
  strawSwipe: blow(scene([0, 0.35, scatter(leaf(STRAW), { count: 5, reach: 70, spin: 200 })]), "wood"),
  seedSpit: spit(loop(1, put(droplet("#6B4A2A"), { scale: 1.4 })), HUE.leaf, "wood"),
  tusks: blow(scene([0, 0.25, swing("#F3E4C0", 70, 22, -1)]), "fist"),
  peck: blow(scene([0, 0.2, cut(HUE.shadow, 130, 30)]), "arrow"),
  toadSpit: spit(loop(0.3, beating(bubble(HUE.poison, 14), 0.25)), HUE.poison, "poison"),
  banditCut: blow(scene([0, 0.25, swing(HUE.steel, 90)]), "steel"),
  snakeBite: blow(scene([0, 0.3, bite(HUE.poison, 64)]), "poison"),
  ember: spit(loop(0.3, beating(comet(HUE.ember, 13, 40), 0.2, 2)), HUE.fire, "fire"),
  chill: blow(scene([0, 0.3, appearing(emblem("hand", 44, HUE.spirit))]), "spirit"),
  slam: blow(
    scene([0, 0.35, wave("#FFF3D9", 170), scatter(rock(9), { count: 5, reach: 80, spin: 200 })]),
    "stone",
  ),

  strawStorm: {
    place: "feet",
    blows: beats(2, 0.25, 0.35),
    strike: scene([
      0,
      1,
      fading(
        [0, 1, 2, 3].flatMap((i) =>
          put(orbit(leaf(STRAW), 5, 130 + 30 * i, 44, 2 + (i % 2)), { y: -24 - 46 * i, scale: 1.3 }),
        ),
      ),
    ]),
    boom: impact(STRAW, 170),
    voice: ["wind", 2, 0],
  },
  vines: {
    place: "feet",
    blows: [0.25],
    strike: scene(
      ...[-40, 40].map(
        (x, i): Cue => [
          i * 0.08,
          1.1,
          put(sprouting(put(emblem("vine-whip", 140, HUE.leaf), { y: -62 })), { x }),
        ],
      ),
    ),
    voice: ["wood", 3, 2, 0],
  },
  boarRush: {
    place: "feet",
    blows: [0.3],
    strike: scene(
      [
        0,
        0.65,
        moving(
          emblem("boar", 170, HUE.ember),
          [0, { x: -200, y: -80, alpha: 0 }],
          [0.45, { x: -40, alpha: 1 }, "fall"],
          [1, { x: 40, alpha: 0 }, "settle"],
        ),
      ],
      [0.3, 0.5, quake(180)],
    ),
    shake: 1,
    voice: ["roar", -7, -5],
  },
  murder: {
    place: "body",
    blows: beats(3, 0, 0.15),
    body: loop(0.25, beating(put(emblem("crow-dive", 64, HUE.shadow), { turn: -45 }), 0.4)),
    flight: { kind: "homing", speed: 300, angle: [70, 120], steering: 340 },
    boom: impact(HUE.shadow, 170),
    voice: ["wind", 14, 13, 14],
  },
  miasma: {
    place: "spot",
    blows: [0.2],
    strike: scene([0, 1.1, scatter(puff("#8A5AB8", 100), { count: 6, reach: 80, sink: -50, spin: 20 })]),
    voice: ["poison", 2, 0, -2],
  },
  crossCut: {
    place: "spot",
    blows: [0.1, 0.35],
    strike: scene([0.04, 0.3, swing(HUE.blood, 130, 44)], [0.29, 0.3, swing(HUE.blood, 130, 44, -1)]),
    boom: impact(HURT, 200),
    voice: ["steel", 2, 5],
  },
  serpent: {
    place: "spot",
    blows: [0.4],
    strike: scene(
      [0, 0.6, put(appearing(emblem("sea-serpent", 150, HUE.poison)), { x: -90, y: -70 })],
      [0.28, 0.4, bite(HUE.poison, 130)],
    ),
    voice: ["poison", 12, 13],
  },
  lanternFire: {
    place: "feet",
    blows: [0.3],
    strike: scene(
      ...[-60, 60, 0].map(
        (x, i): Cue => [
          0.1 + i * 0.1,
          0.7,
          put(sprouting(hurried(2, fire(70, 140, [HUE.shadow, HUE.thunder, "#EBCBFF"]))), { x, y: 10 }),
        ],
      ),
    ),
    voice: ["fire", 7, 6],
  },
  haunting: {
    place: "body",
    body: loop(0.5, glow(HUE.spirit, 170), beating(emblem("ghost", 100, HUE.spirit), 0.12)),
    flight: { kind: "homing", speed: 170, angle: [70], steering: 220 },
    boom: impact(HUE.spirit, 220),
    voice: ["spirit", 3, 2, 1],
  },
  earthquake: {
    place: "feet",
    blows: [0.2],
    strike: scene(
      ...[-70, 0, 70].map(
        (x, i): Cue => [
          0.05 + i * 0.08,
          0.6,
          put(sprouting(put(rock(40), { y: -34, scale: [0.8, 1.3] })), { x, y: 12 }),
        ],
      ),
      [0.2, 0.5, quake(200)],
    ),
    ground: scene([0.1, 0.9, fading(cracks(320), 0.1)]),
    shake: 1,
    voice: ["stone", -3, -5],
  },
  rage: {
    place: "feet",
    strike: scene([
      0,
      0.7,
      put(
        [
          ...flash(HUE.ember, 460),
          ...wave(HUE.ember, 400),
          ...fading(spinning(crescent(HUE.ember, 130, 30, 200), 500)),
        ],
        { y: -120 },
      ),
    ]),
    ground: scene([0, 1, put(appearing(seal(HUE.ember, 140)), { scale: [1, 0.25] })]),
    voice: ["roar", -10, -8],
  },
} satisfies Record<string, Look>;
