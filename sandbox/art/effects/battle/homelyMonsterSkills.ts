/** Of monsters from old households and festivals. */
import { draw } from "../../figures/figureNotation";
import { flash, shockwave, smoke } from "../effectElements";
import { cut } from "./careerSkills";
import { dropping, pound } from "./dungeonMonsterSkills";
import {
  beating,
  beats,
  type Cue,
  explode,
  fading,
  loop,
  moving,
  playOnce,
  put,
  spinning,
} from "./effectMotion";
import { bite, blow, spit, swarm } from "./monsterSkills";
import { COIN, droplet, glowingIcon, HUE, petal, shard } from "./shapes";
import { impact, type SkillEffect } from "./skillEffect";

/**
 * Names and colours pair up by position, so inserting or moving a colour shifts the later names.
 */
const [TEA, FLOUR, PAPER, LACQUER] = ["#C8862E", "#F3E4C0", "#F7E7A8", "#D8402E"];

/**
 * The dark oval 14 units lower shows below the light one as the side of the stone. The ovals are
 * already drawn in perspective, so grindstone uses them without further flattening.
 */
const MILLSTONE = draw(`oval #7A746A 0 14 92 40
  oval #B8B0A2 0 0 92 40
  oval ink 0 -2 20 9
  line #7A746A 4 M-70 -4L-34 -2M34 -2L70 -4M-44 -24L-20 -10M20 8L44 22M44 -24L20 -10M-20 8L-44 22`);

/**
 * Short attacks go through shared builders such as blow and spit, while the longer ones spell out
 * their cues, whose times must agree with the blows. In scaldingTea the pot is fully tipped at
 * 0.45 of 0.8 s, or 0.36 s, the drops start at 0.3 s and the blow falls at 0.4 s. In firecrackers
 * each burst starts 0.03 s before its blow, and the x and y lists need one entry per burst,
 * because i indexes them. With satisfies the entries are checked while their names stay known to
 * the type of the merged table.
 */
export const HOMELY_MONSTER_SKILLS = {
  hotTea: spit(loop(0.3, beating(droplet(TEA), 0.25)), TEA, "fire", 9),
  grit: blow(
    playOnce([0, 0.35, explode(shard(FLOUR, 14, 5), { count: 9, reach: 90, spin: 200 })]),
    "stone",
    6,
  ),
  paperCut: blow(playOnce([0, 0.25, cut(PAPER, 150, -40), cut(HUE.wind, 110, 30)]), "wind", 0),
  drumstick: blow(
    playOnce(...beats(2, 0, 0.1).map((at): Cue => [at, 0.3, shockwave(LACQUER, 150)])),
    "drum",
    -2,
  ),
  lionBite: blow(playOnce([0, 0.3, bite(HUE.gold, 96)]), "roar", 9),

  scaldingTea: {
    place: "spot",
    blows: [0.4],
    strike: playOnce(
      [
        0,
        0.8,
        moving(
          glowingIcon("teapot", 130, TEA),
          [0, { x: -80, y: -190, alpha: 0 }],
          [0.25, { alpha: 1, turn: 0 }],
          [0.45, { turn: 55 }, "settle"],
          [1, { alpha: 0 }],
        ),
      ],
      [
        0.3,
        0.5,
        put(explode(droplet(TEA), { count: 12, reach: 190, towards: 80, fan: 30, sink: 60 }), {
          x: -20,
          y: -150,
        }),
      ],
      [0.45, 0.7, smoke(190)],
    ),
    boom: impact(TEA, 190),
    voice: ["fire", 12, 10, 7],
  },
  grindstone: pound(dropping(put(MILLSTONE)), ["stone", 3, 3, -2]),
  kiteFlock: swarm("kite", HUE.wind, ["wind", 12, 15, 17]),
  drumRoll: {
    place: "feet",
    blows: beats(3, 0.2, 0.18),
    strike: playOnce(
      [0, 0.95, put(fading(beating(glowingIcon("drum", 130, LACQUER), 0.14, 5)), { x: -70, y: -260 })],
      ...beats(3, 0.15, 0.18).map((at): Cue => [at, 0.45, put(shockwave(LACQUER, 400), { x: -50, y: -200 })]),
    ),
    shake: 1,
    voice: ["drum", 5, 5, 7, 8],
  },
  firecrackers: {
    place: "feet",
    blows: beats(4, 0.15, 0.12),
    strike: playOnce(
      ...beats(4, 0.12, 0.12).map(
        (at, i): Cue => [
          at,
          0.5,
          put(
            [
              ...flash(HUE.gold, 180),
              ...explode(petal(LACQUER), { count: 9, reach: 120, spin: 260, seed: i + 1 }),
            ],
            {
              x: [-60, 50, -20, 20][i],
              y: [-40, -90, -150, -60][i],
            },
          ),
        ],
      ),
      [0.1, 0.7, put(spinning(COIN, 720), { y: -200 })],
    ),
    shake: 1,
    voice: ["fire", 15, 12, 15, 12],
  },
} satisfies Record<string, SkillEffect>;
