/*
 * Builds a table of battle effects, each a plain record that says where the effect plays, what it
 * draws, when blows land and how it sounds. Drawings from the shape helpers pass through motion
 * helpers such as put, beating or moving, and then playOnce or loop turns them into an animation.
 * Short factories cover the recurring patterns, and the more elaborate effects are written out as
 * literals. The factories are const arrow functions that are called while the table is being built
 * at load time, so they must stay above it.
 */
import { draw } from "../../figures/figureNotation";
import { type MonsterKind, monster } from "../../figures/monsters";
import type { MaterialName } from "../../sound/skillSounds";
import { fire, flash, pulsingGlow, shockwave } from "../effectElements";
import { cut, swing } from "./careerSkills";
import {
  appearing,
  beating,
  beats,
  type Cue,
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
import { whirl } from "./lowQualitySkills";
import {
  comet,
  cracks,
  crescent,
  GHOST_FIRE,
  glassBall,
  glowingFigure,
  glowingIcon,
  HUE,
  leaf,
  puff,
  rock,
  seal,
  streak,
} from "./shapes";
import { impact, quake, type SkillEffect } from "./skillEffect";

/**
 * Impact colour of every blow, whatever the strike looks like; crossCut uses it as well.
 */
export const HURT = "#FF8A6E";
const STRAW = "#E0B85A";

/**
 * A close-range hit has no body or flight, so the strike alone carries the picture. The strike may
 * be undefined, which spit relies on.
 */
export const blow = (strike: SkillEffect["strike"], material: MaterialName, timbre: number): SkillEffect => ({
  place: "body",
  strike,
  boom: impact(HURT, 110),
  voice: [material],
  timbre,
  isFaint: true,
});

/**
 * Borrows place, voice, timbre and the faint flag from blow. The spread has to come first, because
 * the later boom must replace blow's HURT impact with one in the projectile's own colour.
 */
export const spit = (
  body: SkillEffect["body"],
  color: string,
  material: MaterialName,
  timbre: number,
): SkillEffect => ({
  ...blow(undefined, material, timbre),
  body,
  flight: { kind: "thrown", speed: 380, angle: [35] },
  boom: impact(color, 170),
});

/**
 * The streak is shifted 120 to the left so that it trails behind the figure, and both move as one
 * group from x -220 past the target to 70. The blow and the quake both carry 0.3, so a change to
 * one needs the same change to the other.
 */
export const rush = (kind: MonsterKind, color: string, voice: SkillEffect["voice"]): SkillEffect => ({
  place: "feet",
  blows: [0.3],
  strike: playOnce(
    [
      0,
      0.65,
      moving(
        [...put(streak(color, 260, 26), { x: -120 }), ...put(glowingFigure(monster(kind), 210, color))],
        [0, { x: -220, y: -80, alpha: 0 }],
        [0.15, { x: -200, alpha: 0.9 }],
        [0.45, { x: -70 }, "fall"],
        [0.7, { x: 20 }],
        [1, { x: 70, alpha: 0 }],
      ),
    ],
    [0.3, 0.5, quake(180)],
  ),
  shake: 1,
  voice,
});

/**
 * There is no strike here: the monster's figure is the projectile itself, pulsing in a loop while
 * it homes in.
 */
export const swarm = (kind: MonsterKind, color: string, voice: SkillEffect["voice"]): SkillEffect => ({
  place: "body",
  blows: beats(3, 0, 0.15),
  body: loop(0.25, beating(glowingFigure(monster(kind), 96, color), 0.3)),
  flight: { kind: "homing", speed: 300, angle: [30, 80], steering: 340 },
  boom: impact(color, 170),
  voice,
});

/**
 * Only the vertical scale changes, so the jaws seem to snap shut without getting narrower. At size
 * 64 the icon starts 96 high and invisible, and closes to about 45 at full opacity.
 */
export const bite = (color: string, size: number) =>
  moving(
    glowingIcon("fangs", size, color),
    [0, { scale: [1, 1.5], alpha: 0 }],
    [0.35, { scale: [1, 0.7], alpha: 1 }, "fall"],
    [0.7, {}],
    [1, { alpha: 0 }],
  );

/**
 * `satisfies` checks each entry but keeps the exact keys for code that looks skills up by name.
 * Entries made by blow and spit are marked faint; the others leave that flag out. Where several
 * cues are mapped from a list, the index staggers their starts: lanternFire lights -60 at 0.1, 60
 * at 0.2 and the middle at 0.3, which is also when its blow lands. strawStorm stacks four rings of
 * leaves upwards, at y -24, -74, -124 and -174.
 */
export const MONSTER_SKILLS = {
  strawSwipe: blow(playOnce([0, 0.35, explode(leaf(STRAW), { count: 5, reach: 70, spin: 200 })]), "wind", -8),
  seedSpit: spit(
    loop(1, put(draw("shape horn M12 0C12 -11 -6 -10 -18 0C-6 10 12 11 12 0Z"))),
    HUE.leaf,
    "wood",
    2,
  ),
  tusks: blow(playOnce([0, 0.25, swing("#F3E4C0", 70, 22, -1)]), "fist", -3),
  peck: blow(playOnce([0, 0.2, cut(HUE.shadow, 130, 30)]), "arrow", -2),
  toadSpit: spit(loop(0.3, beating(glassBall(HUE.poison, 16, 70), 0.25)), HUE.poison, "poison", -4),
  banditCut: blow(playOnce([0, 0.25, swing(HUE.steel, 90)]), "steel", -3),
  snakeBite: blow(playOnce([0, 0.3, bite(HUE.poison, 64)]), "poison", 2),
  ember: spit(loop(0.3, beating(comet(HUE.ember, 13, 40), 0.2, 2)), HUE.fire, "fire", 5),
  chill: blow(playOnce([0, 0.3, appearing(glowingIcon("hand", 44, HUE.spirit))]), "spirit", -10),
  slam: blow(
    playOnce([0, 0.35, shockwave("#FFF3D9", 170), explode(rock(9), { count: 5, reach: 80, spin: 200 })]),
    "stone",
    4,
  ),

  strawStorm: {
    place: "feet",
    blows: beats(2, 0.25, 0.35),
    strike: playOnce([
      0,
      1,
      fading(
        [0, 1, 2, 3].flatMap((i) =>
          put([...whirl(STRAW, i + 1, 0), ...orbit(leaf(STRAW), 5, 130 + 30 * i, 44, 2 + (i % 2))], {
            y: -24 - 50 * i,
            scale: 1.3,
          }),
        ),
      ),
    ]),
    voice: ["wind", 2, 0],
  },
  vines: {
    place: "feet",
    blows: [0.25],
    strike: playOnce(
      ...[-40, 40].map(
        (x, i): Cue => [
          i * 0.08,
          1.1,
          put(sprouting(put(glowingIcon("vine-whip", 140, HUE.leaf), { y: -62 })), { x }),
        ],
      ),
    ),
    voice: ["wood", 3, 2, 0],
  },
  boarRush: rush("boar", HUE.ember, ["roar", -7, -5]),
  murder: swarm("crow", HUE.spirit, ["wind", 14, 13, 14]),
  miasma: {
    place: "spot",
    blows: [0.2],
    strike: playOnce([
      0,
      1.1,
      put(explode(puff("#8A5AB8", 90), { count: 7, reach: 110, sink: -50, spin: 20 }), { alpha: 0.55 }),
    ]),
    voice: ["poison", 2, 0, -2],
  },
  crossCut: {
    place: "spot",
    blows: [0.1, 0.35],
    strike: playOnce([0.02, 0.8, cut(HUE.blood, 260, 48, 22)], [0.27, 0.55, cut(HUE.blood, 260, -48, 22)]),
    boom: impact(HURT, 200),
    voice: ["steel", 2, 5],
  },
  serpent: {
    place: "spot",
    blows: [0.4],
    strike: playOnce(
      [0, 0.6, put(appearing(glowingIcon("sea-serpent", 150, HUE.poison)), { x: -90, y: -70 })],
      [0.28, 0.4, bite(HUE.poison, 130)],
    ),
    voice: ["poison", 12, 13],
  },
  lanternFire: {
    place: "feet",
    blows: [0.3],
    strike: playOnce(
      ...[-60, 60, 0].map(
        (x, i): Cue => [
          0.1 + i * 0.1,
          0.7,
          put(sprouting(repeated(2, fire(70, 140, GHOST_FIRE))), { x, y: 10 }),
        ],
      ),
    ),
    voice: ["fire", 7, 6],
  },
  haunting: {
    place: "body",
    body: loop(0.5, pulsingGlow(HUE.spirit, 170), beating(glowingIcon("ghost", 100, HUE.spirit), 0.12)),
    flight: { kind: "homing", speed: 170, angle: [70], steering: 220 },
    boom: impact(HUE.spirit, 220),
    voice: ["spirit", 3, 2, 1],
  },
  earthquake: {
    place: "feet",
    blows: [0.2],
    strike: playOnce(
      ...[-70, 0, 70].map(
        (x, i): Cue => [
          0.05 + i * 0.08,
          0.6,
          put(sprouting(put(rock(40), { y: -34, scale: [0.8, 1.3] })), { x, y: 12 }),
        ],
      ),
      [0.2, 0.5, quake(200)],
    ),
    ground: playOnce([0.1, 0.9, fading(cracks(320), 0.1)]),
    shake: 1,
    voice: ["stone", -3, -5],
  },
  rage: {
    place: "feet",
    strike: playOnce([
      0,
      0.7,
      put(
        [
          ...flash(HUE.ember, 460),
          ...shockwave(HUE.ember, 400),
          ...fading(spinning(crescent(HUE.ember, 130, 30, 200), 500)),
        ],
        { y: -120 },
      ),
    ]),
    ground: playOnce([0, 1, put(appearing(seal(HUE.ember, 140)), { scale: [1, 0.25] })]),
    voice: ["roar", -10, -8],
  },
} satisfies Record<string, SkillEffect>;
