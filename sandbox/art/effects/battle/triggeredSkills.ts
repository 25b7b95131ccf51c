/**
 * Skills of careers, treasures and magic equipment, nearly all of which trigger by themselves, and those that players
 * choose between the waves of the mount dungeon.
 */
import { draw } from "../../figures/figureNotation";
import { circle, fire, flash, pulsingGlow, shockwave } from "../effectElements";
import { cut } from "./careerSkills";
import {
  appearing,
  beating,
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
import {
  bolt,
  column,
  comet,
  crescent,
  feather,
  glassBall,
  glowingIcon,
  HUE,
  leaf,
  seal,
  shard,
  star,
  sword,
} from "./shapes";
import { impact, quake, risingIcon, type SkillEffect, type Trail } from "./skillEffect";

/**
 * Describes skills as data: what is drawn, when the hit lands and how it sounds. Three kinds share
 * a builder: flyingWeapon for projectiles that return, sweep for splash damage, and risingIcon for
 * skills that help their owner. The others are written out. In playOnce, a cue is its start, its
 * duration and then its lights, both times in seconds. `blows` is counted from the cast as well,
 * so the two must be changed together: a bolt of lightning usually starts a few hundredths of a
 * second before its blow.
 */
const CYAN = "#22CFC0";
/**
 * Glow, blades and impact of "moonWheel" all take this color, so they stay alike when it changes.
 */
const MOON = "#8FB0F8";
/**
 * Three lines along the same circle, from the widest to the narrowest. The order matters, since
 * each is painted over the one before. The widths 25 and 19 leave a dark border of (25 - 19) / 2 =
 * 3 units on both edges of the green ring, and the last line is a thin highlight in its middle.
 * "lifeSaver" uses the disc where the other rising skills have a glowing icon.
 */
const DISC = draw(
  `line #12443F 25 ${circle(24)}\nline #4FC8A0 19 ${circle(24)}\nline #D9F4E0 3 ${circle(24)}`,
);

/**
 * Only the look and the sound differ between these weapons; the flight is the same for all. An
 * angle of 90 would be straight up, so 100 to 130 sends the weapon up and slightly backwards
 * before it turns to its target. Steering by 300 degrees per second, it needs 0.6 seconds for a
 * half turn and covers 260 * 0.6 = 156 units meanwhile. More speed without more steering makes the
 * curves wider. The body should be a loop, because the flight has no fixed duration.
 */
const flyingWeapon = (
  body: SkillEffect["body"],
  color: string,
  trail: Trail,
  voice: SkillEffect["voice"],
): SkillEffect => ({
  place: "body",
  body,
  flight: { kind: "returning", speed: 260, angle: [100, 130], steering: 300 },
  trail,
  boom: impact(color, 130),
  voice,
});

/**
 * The first key changes nothing at half of the cue, so the bolt keeps its full strength until then
 * and fades out in the second half. In "sealBolt", the cue starts at 0.72 and lasts 0.3 seconds,
 * so the fading runs from 0.87 to 1.02. Different seeds give bolts of different shapes.
 */
const lightning = (color: string, height: number, seed: number, width: number) =>
  moving(bolt(color, height, seed, width), [0.5, {}], [1, { alpha: 0 }]);

/** Splash damage: part of a hit also damages enemies nearby. */
const sweep = (color: string, length: number, degrees: number, timbre: number): SkillEffect => ({
  place: "splash",
  blows: [0.05],
  boom: playOnce([0, 0.25, put(cut(color, length, degrees), { y: -80 })]),
  voice: ["wind"],
  timbre,
  isFaint: true,
});

/**
 * Where cues come from a map, the return type Cue is needed: without it TypeScript infers an array
 * of mixed elements instead of a tuple. The index staggers them: the flames of "wildfire" start at
 * 0, 0.05, 0.1 and 0.15 seconds and shrink from 110 to 96, 82 and 68. "wildGeese" has three bodies
 * for its three blows, so each goose flies at its own height. The bolt of "sealBolt" starts at
 * 0.72, after the last bolt of "thunderclap" has ended at 0.38 + 0.22 = 0.6 seconds.
 */
export const TRIGGERED_SKILLS = {
  soulSword: flyingWeapon(loop(1, put(sword(HUE.gold, 110), { x: 40 })), HUE.gold, "gold", ["steel", 15, 20]),
  moonWheel: flyingWeapon(
    loop(
      0.4,
      pulsingGlow(MOON, 130),
      spinning([0, 180].flatMap((turn) => put(crescent(MOON, 36, 22, 170), { turn }))),
    ),
    MOON,
    "jade",
    ["wind", 15, 17, 15],
  ),
  thunderPearl: flyingWeapon(
    loop(
      0.5,
      pulsingGlow(HUE.thunder, 140),
      spinning(
        [0, 120, 240].flatMap((turn) => put(bolt("#FFE96A", 200, turn + 1, 22), { turn, scale: 0.26 })),
      ),
      put(draw(`dot #EBCBFF>${HUE.thunder} 0 0 22`) + glassBall(HUE.thunder, 23)),
    ),
    HUE.thunder,
    "violet",
    ["thunder", 15, 13],
  ),

  cyanFlame: {
    place: "body",
    body: loop(0.3, pulsingGlow(CYAN, 220), beating(comet(CYAN, 40, 150), 0.2, 2)),
    flight: { kind: "straight", speed: 480 },
    trail: "jade",
    boom: playOnce([0, 0.4, flash(CYAN, 300), explode(comet(CYAN, 11, 36), { count: 7, reach: 130 })]),
    voice: ["fire", 0, -3],
  },
  wildfire: {
    place: "feet",
    blows: [0.05],
    strike: playOnce(
      [0, 0.35, put(flash(HUE.fire, 320), { y: -60 }), shockwave(HUE.fire, 300, 0.25)],
      ...[0, -45, 50, 100].map(
        (x, i): Cue => [i * 0.05, 0.5, put(sprouting(repeated(2, fire(54, 110 - 14 * i))), { x, y: 14 })],
      ),
    ),
    voice: ["fire"],
  },
  jadeBurst: {
    place: "spot",
    blows: [0.05],
    strike: playOnce([
      0,
      0.6,
      flash(HUE.wind, 360),
      shockwave("#D9F4E0", 340),
      explode(shard(HUE.wind, 46), { count: 14, reach: 190 }),
    ]),
    voice: ["ice", 20, 17, 18, 13],
  },

  whipBolt: {
    place: "feet",
    blows: [0.05],
    strike: playOnce([0, 0.25, lightning(HUE.gold, 230, 5, 8)], [0, 0.35, shockwave(HUE.gold, 180, 0.25)]),
    voice: ["thunder"],
    timbre: 5,
    isFaint: true,
  },
  sealBolt: {
    place: "feet",
    // Sometimes follows "thunderclap", whose lightning must come first.
    blows: [0.75],
    strike: playOnce(
      [0.4, 0.75, put(appearing(seal(HUE.thunder, 90)), { y: -225, scale: [1, 0.35] })],
      [0.72, 0.3, lightning(HUE.thunder, 225, 7, 16), shockwave(HUE.thunder, 240, 0.25)],
    ),
    voice: ["thunder"],
    timbre: 2,
  },
  starBolt: {
    place: "feet",
    blows: [0.3],
    strike: playOnce(
      [
        0,
        0.7,
        put(appearing([...pulsingGlow(HUE.ice, 160), ...spinning(put(star(HUE.ice), { scale: 4 }), 180)]), {
          y: -215,
        }),
      ],
      [0.27, 0.28, lightning(HUE.ice, 210, 3, 13)],
      [0.3, 0.45, put(explode(star(HUE.ice), { reach: 120, fan: 180 }), { y: -30 })],
    ),
    voice: ["thunder", 20, 17],
  },
  heavenBolt: {
    place: "feet",
    blows: [0.3],
    strike: playOnce([0.27, 0.4, lightning(HUE.ember, 400, 8, 26), put(flash(HUE.gold, 360), { y: -80 })]),
    ground: playOnce([
      0,
      0.85,
      put(appearing(seal(HUE.ember, 130)), { scale: [1, 0.26] }),
      fading(column(HUE.gold, 190, 420)),
    ]),
    voice: ["thunder"],
    timbre: -3,
  },
  forkedBolt: {
    place: "feet",
    blows: [0.05],
    strike: playOnce(
      ...[-24, 22, 0].map(
        (turn, i): Cue => [i * 0.04, 0.24, put(lightning(HUE.spirit, 260, 11 + i, 9), { turn })],
      ),
    ),
    voice: ["thunder"],
  },

  echoCut: {
    place: "spot",
    blows: [0.15],
    strike: playOnce(
      ...[0, 60, 120].map((degrees, i): Cue => [i * 0.06, 0.3, cut(HUE.ice, 220, degrees + 20)]),
    ),
    voice: ["steel", 13],
  },
  knotCut: {
    place: "spot",
    blows: [0.15],
    strike: playOnce(
      [0, 0.5, put(appearing(glowingIcon("linked-rings", 70, HUE.blood)), { x: -70, y: -70 })],
      [0.1, 0.3, cut(HUE.blood, 240, 38)],
    ),
    voice: ["steel", 10, 10],
  },
  swordSwarm: {
    place: "spot",
    blows: [0.2],
    strike: playOnce(
      ...[0, -44, 36, -20, 18].map(
        (y, i): Cue => [
          i * 0.04,
          0.4,
          moving(
            sword(HUE.spirit, 84),
            [0, { x: -150, y: y - 50, turn: 10, alpha: 0 }],
            [0.2, { x: -80, y: y - 38, alpha: 1 }],
            [0.8, { x: 150, y }],
            [1, { x: 220, y: y + 12, alpha: 0 }],
          ),
        ],
      ),
    ),
    voice: ["steel"],
    timbre: 7,
    isFaint: true,
  },
  wildGeese: {
    place: "body",
    blows: beats(3, 0, 0.1),
    body: [0, -30, 30].map((y) => loop(1, put(feather("#C8863A", 70, "#5A3A22"), { y }))),
    flight: { kind: "straight", speed: 520 },
    boom: impact(HUE.earth, 80),
    voice: ["wind", 13, 12, 13],
  },

  stamp: {
    place: "feet",
    blows: [0.1],
    strike: playOnce(
      [
        0,
        0.45,
        moving(
          put(glowingIcon("fist", 120, HUE.gold), { turn: 180 }),
          [0, { y: -250 }],
          [0.22, { y: -110 }, "fall"],
          [0.6, {}],
          [1, { alpha: 0 }],
        ),
      ],
      [0.1, 0.5, shockwave(HUE.gold, 460, 0.25), quake(180)],
    ),
    voice: ["drum", 2],
  },
  fistWind: {
    place: "spot",
    blows: [0.1],
    strike: playOnce(
      ...beats(3, 0, 0.06).map(
        (at, i): Cue => [at, 0.35, put(shockwave(HUE.wind, 200 + 40 * i), { x: 60 * i, scale: [0.5, 1] })],
      ),
      [
        0,
        0.45,
        moving(
          fading(put(glowingIcon("fist", 80, HUE.wind), { turn: 90 })),
          [0, { x: -70 }],
          [1, { x: 130 }, "settle"],
        ),
      ],
      [0.08, 0.5, explode(leaf(HUE.leaf), { reach: 190, towards: -10, fan: 80, spin: 300 })],
    ),
    voice: ["fist", 8],
  },
  bladeWind: sweep(HUE.ember, 200, 20, -3),
  lowSweep: sweep(HUE.wind, 260, 0, 3),

  lifeSaver: risingIcon(DISC, HUE.wind, ["spirit", 5, 8, 12]),
  breather: risingIcon(glowingIcon("meditation", 76, HUE.wind), HUE.wind, ["wind", 5, 7]),
  hourglass: risingIcon(glowingIcon("hourglass", 76, HUE.gold), HUE.gold, ["spirit", 18, 17]),
  cloudVeil: risingIcon(glowingIcon("fluffy-cloud", 76, HUE.steel), HUE.steel, ["wind", 15, 12]),
  warCry: risingIcon(glowingIcon("crossed-swords", 76, HUE.ember), HUE.ember, ["drum", 0, 3]),
  quickHands: risingIcon(glowingIcon("sprint", 76, HUE.wind), HUE.wind, ["arrow", 10, 12, 15]),
  keenEye: risingIcon(glowingIcon("eye-target", 76, HUE.gold), HUE.gold, ["ice", 15, 20]),
  ironBones: risingIcon(glowingIcon("chest-armor", 76, HUE.steel), HUE.steel, ["steel", 0, 0]),
  flurry: risingIcon(glowingIcon("triple-scratches", 76, HUE.ice), HUE.ice, ["fist", 8, 8, 10]),
  insight: risingIcon(glowingIcon("yin-yang", 76, HUE.thunder), HUE.thunder, ["spirit", 7, 12, 17]),
  beastCall: risingIcon(glowingIcon("paw-print", 76, HUE.fire), HUE.fire, ["roar", 7, 10]),
} satisfies Record<string, SkillEffect>;
