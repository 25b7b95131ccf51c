/** Of monsters from forests, rivers and mountains. */
import { monster } from "../../figures/monsters";
import { flash, shockwave } from "../effectElements";
import { cut, swing } from "./careerSkills";
import { dropping, pound, shower } from "./dungeonMonsterSkills";
import {
  appearing,
  beating,
  beats,
  type Cue,
  drift,
  explode,
  fading,
  moving,
  playOnce,
  put,
  spinning,
  sprouting,
} from "./effectMotion";
import { blow, HURT, swarm } from "./monsterSkills";
import {
  bolt,
  droplet,
  glassBall,
  glowingFigure,
  glowingIcon,
  HUE,
  leaf,
  rock,
  shard,
  streak,
} from "./shapes";
import { impact, quake, type SkillEffect } from "./skillEffect";

/**
 * Describes the attacks of these monsters as data. The quick hits are one short playOnce each,
 * handed to blow with a material and a number for the sound. The bigger skills either go through a
 * shared builder (pound, shower or swarm) or spell out place, blows, drawing and voice themselves.
 * Cues in playOnce count in seconds from the start, while the keys inside moving are shares of
 * their cue's duration, so a change of that duration also shifts the moment at which the picture
 * seems to hit. The colors here are those that HUE isn't used for.
 */
const [BARK, PEARL, SCALE] = ["#A8703A", "#FFE9C0", "#C08A4A"];

/**
 * Pictures and blows are timed to meet. In "giantClaw" and "rollingScales", the key at 0.47 of a
 * cue of 0.75 seconds falls at 0.35, exactly when the blow lands and the shockwave or quake
 * starts. In "twinScythes", the swings start at 0.04 and 0.29, as far apart as the two blows. In
 * "shootsFromBelow", each shoot is 20 larger than the one before and is raised by 10 more, half of
 * the growth. The bolts of "thunderclap" are over at 0.6 seconds, and "sealBolt" among the
 * triggered skills relies on that.
 */
export const WILD_MONSTER_SKILLS = {
  shootStab: blow(
    playOnce([0, 0.3, explode(shard(HUE.leaf, 60, 9), { count: 3, reach: 80, fan: 70, sink: 0 })]),
    "wood",
    7,
  ),
  crabPinch: blow(playOnce([0, 0.3, appearing(glowingIcon("crab-claw", 80, HUE.ember))]), "fist", 5),
  scytheCut: blow(playOnce([0, 0.25, swing(HUE.leaf, 100, 20), cut(HUE.leaf, 110, 70)]), "steel", 2),
  shellBump: blow(
    playOnce([0, 0.35, shockwave(HUE.ice, 130), explode(droplet("#CFE8A0"), { count: 5 })]),
    "water",
    -3,
  ),
  clamSnap: blow(
    playOnce([0, 0.35, explode(glassBall(HUE.ice, 9, 50), { count: 6, sink: -30, spin: 0 })]),
    "water",
    9,
  ),
  scaleBump: blow(
    playOnce([0, 0.35, explode(shard(SCALE, 26, 9), { count: 6, reach: 80, spin: 260 })]),
    "drum",
    3,
  ),
  branchLash: blow(
    playOnce([0, 0.3, swing(BARK, 100, 16, -1), explode(leaf(HUE.leaf), { count: 4 })]),
    "wood",
    -2,
  ),
  mandibles: blow(playOnce([0, 0.3, appearing(glowingIcon("pincers", 64, HUE.poison))]), "poison", -7),
  spark: blow(playOnce([0, 0.2, put(bolt(HUE.thunder, 170, 3, 9), { y: 30 })]), "thunder", 8),

  shootsFromBelow: {
    place: "feet",
    blows: [0.25],
    strike: playOnce(
      ...[-70, 70, 0].map(
        (x, i): Cue => [
          0.08 * i,
          0.7,
          put(sprouting(put(glowingFigure(monster("shoot"), 130 + 20 * i, HUE.leaf), { y: -64 - 10 * i })), {
            x,
          }),
        ],
      ),
      [0.2, 0.5, quake(180)],
    ),
    shake: 1,
    voice: ["wood", 5, 8, 12],
  },
  giantClaw: {
    place: "spot",
    blows: [0.35],
    strike: playOnce(
      [
        0,
        0.75,
        moving(
          glowingIcon("crab-claw", 200, HUE.ember),
          [0, { x: -190, turn: -50, alpha: 0 }],
          [0.3, { x: -110, turn: -60, scale: 1.15, alpha: 1 }, "settle"],
          [0.47, { x: -10, turn: 10, scale: 0.95 }, "fall"],
          [1, { alpha: 0 }],
        ),
      ],
      [0.35, 0.35, shockwave(HURT, 260)],
    ),
    shake: 1,
    voice: ["fist", 0, 3, 7],
  },
  twinScythes: {
    place: "spot",
    blows: beats(2, 0.12, 0.25),
    strike: playOnce([0.04, 0.5, swing(HUE.leaf, 190, 44)], [0.29, 0.5, swing(HUE.gold, 190, 44, -1)]),
    boom: impact(HUE.leaf, 200),
    voice: ["steel", 5, 3, 8],
  },
  slimePool: {
    place: "feet",
    blows: [0.3],
    strike: playOnce([0.1, 1, put(drift(glassBall("#CFE8A0", 12, 60), 9, 200, 110))]),
    ground: playOnce([0, 1.2, sprouting(put(glassBall("#A8D080", 130, 75), { scale: [1, 0.24] }))]),
    voice: ["water", 3, 0, -2],
  },
  pearlDrop: pound(dropping([...flash(PEARL, 200), ...put(glassBall(PEARL, 62, 92), {})]), [
    "water",
    15,
    12,
    5,
  ]),
  rollingScales: {
    place: "feet",
    blows: [0.35],
    strike: playOnce(
      [
        0,
        0.75,
        moving(
          [
            ...put(streak(SCALE, 240, 24), { x: -110 }),
            ...spinning(glowingIcon("spiked-shell", 150, SCALE), 900),
          ],
          [0, { x: -260, y: -70, alpha: 0 }],
          [0.15, { x: -220, alpha: 1 }],
          [0.47, { x: -20 }, "fall"],
          [0.7, { x: 60, y: -130 }, "settle"],
          [1, { x: 110, y: -60, alpha: 0 }, "fall"],
        ),
      ],
      [0.35, 0.5, quake(200)],
    ),
    shake: 1,
    voice: ["drum", 2, 0, 2, 5],
  },
  leafStorm: shower(leaf(HUE.leaf), HUE.leaf, ["wind", 7, 8, 10, 8], 300),
  centipedeSwarm: swarm("centipede", HUE.poison, ["poison", 3, 5, 3, 5]),
  thunderclap: {
    place: "feet",
    blows: [0.3],
    strike: playOnce(
      [0, 0.9, put(fading(beating(glowingFigure(monster("cloud"), 190, HUE.thunder), 0.1, 4)), { y: -310 })],
      [0.28, 0.12, put(bolt(HUE.thunder, 290, 5, 18))],
      [0.38, 0.22, fading(bolt(HUE.gold, 290, 8, 20), 0.1)],
      [0.3, 0.5, explode(rock(10), { count: 6, reach: 110, fan: 130, spin: 300 })],
    ),
    shake: 2,
    voice: ["thunder", 5, 3, 0],
  },
} satisfies Record<string, SkillEffect>;
