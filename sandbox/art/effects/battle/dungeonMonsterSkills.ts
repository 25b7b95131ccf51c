/** Met first outside the chapters, such as in dungeons. */
import { draw } from "../../figures/figureNotation";
import type { Light } from "../effect";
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
import { bite, blow, HURT, rush, spit, swarm } from "./monsterSkills";
import { COIN, cracks, droplet, glowingIcon, HUE, rock, shard } from "./shapes";
import { impact, quake, type SkillEffect } from "./skillEffect";

/**
 * Names are matched to colors by position, so a new one must be inserted at the same place on both
 * sides. They tie related skills together: `CLAY`, for example, colors both `potsherd` and
 * `kilnFire`.
 */
const [SILK, CLAY, SAND, BRASS] = ["#E6EEF2", "#B8603A", "#E0B060", "#D8A040"];
/**
 * Used for claws and paws as well as for quills.
 */
const BROWN = "#8A5A32";

/**
 * The grip is at the origin and the head lies to the right, because `clubSmash` rotates the
 * drawing about its origin: turning from -88 to 4 degrees brings the head down while the hand end
 * only follows the path.
 */
const CLUB = draw(`shape wood M0 -7L120 -12L210 -30Q250 0 210 30L120 12L0 7Z
  shape horn M150 -18L160 -42L172 -22ZM190 -26L206 -52L212 -28ZM150 18L160 42L172 22ZM190 26L206 52L212 28Z`);
/**
 * Seen from above and centered on the origin, so that it turns in place without wobbling. The ink
 * disc of radius 62 shows as a rim of 4 around the colored one of 58. At 900 degrees,
 * `parasolSpin` turns it two and a half times.
 */
const PARASOL = draw(`dot ink 0 0 62
  dot #F8A080>#E8584A 0 0 58
  line cream 2 M-56 0L56 0M0 -56L0 56M-40 -40L40 40M-40 40L40 -40
  oval cream 0 0 11`);

/**
 * Hangs briefly, then speeds up until share 0.42, which is 0.29 s in the 0.7 s that `pound` gives
 * it, just before the blow at 0.3 s. It comes to rest at y = -170, so the object's center stays
 * above the ground. The empty pose at 0.7 holds it there; without it, the object would begin to
 * fade as soon as it landed.
 */
export const dropping = (fallingObject: Light[]) =>
  moving(
    fallingObject,
    [0, { y: -340, alpha: 0 }],
    [0.2, { y: -320, alpha: 1 }],
    [0.42, { y: -170 }, "fall"],
    [0.7, {}],
    [1, { alpha: 0 }],
  );

/**
 * The object brings its own motion and must land at about share 0.42 of its 0.7 s, as `dropping`
 * and the club do, because the blow, the quake and the cracks all start at 0.3 s. The cracks are a
 * separate ground clip that lasts until 1 s, longer than the quake, which ends at 0.8 s.
 */
export const pound = (fallingObject: Light[], voice: SkillEffect["voice"]): SkillEffect => ({
  place: "feet",
  blows: [0.3],
  strike: playOnce([0, 0.7, fallingObject], [0.3, 0.5, quake(200)]),
  ground: playOnce([0.3, 0.7, fading(cracks(280), 0.1)]),
  shake: 1,
  voice,
});

/**
 * Two bursts leave from the upper left at 0.05 and 0.4 s, and the blows follow 0.2 s after each,
 * at 0.25 and 0.6 s. Count and gap must therefore stay equal in both calls of `beats`. The index
 * serves as the seed, so that the second burst does not repeat the first. A fan of 44 degrees
 * around 25 covers 3 to 47 degrees, to the right and downwards. Without `spin` the pieces keep
 * pointing along their flight.
 */
export const shower = (
  drawing: string,
  color: string,
  voice: SkillEffect["voice"],
  spin?: number,
): SkillEffect => ({
  place: "spot",
  blows: beats(2, 0.25, 0.35),
  strike: playOnce(
    ...beats(2, 0.05, 0.35).map(
      (at, seed): Cue => [
        at,
        0.6,
        put(explode(drawing, { count: 9, reach: 240, towards: 25, fan: 44, sink: 30, spin, seed }), {
          x: -170,
          y: -90,
        }),
      ],
    ),
  ),
  boom: impact(color, 170),
  voice,
});

/**
 * Poses are shares of a cue while blows are in seconds, so a changed cue length also shifts the
 * moment of contact. In `tailSting` the sting lands at share 0.5 of 0.8 s, which is the blow at
 * 0.4 s and the start of the droplets. In `parasolSpin` shares 0.26 and 0.63 of 0.95 s give 0.25
 * and 0.6 s, the two blows. In `kilnFire` the whole pot ends at 0.3 s, exactly where shards, flash
 * and flames begin.
 */
export const DUNGEON_MONSTER_SKILLS = {
  wolfBite: blow(playOnce([0, 0.3, bite(HUE.steel, 72)]), "roar", 4),
  maul: blow(playOnce([0, 0.3, appearing(glowingIcon("triple-scratches", 100, BROWN))]), "roar", -3),
  silkSpit: spit(loop(0.6, spinning(glowingIcon("spider-web", 44, SILK))), SILK, "wind", -2),
  batBite: blow(playOnce([0, 0.3, bite(HUE.blood, 52)]), "arrow", 12),
  nibble: blow(playOnce([0, 0.35, explode(COIN, { count: 3, reach: 70, spin: 200 })]), "coin", 5),
  potsherd: spit(loop(0.4, spinning(put(shard(CLAY, 40, 14), { x: 20 }))), CLAY, "stone", 9),
  tailPrick: blow(playOnce([0, 0.25, cut(SAND, 150, 55)]), "poison", 8),
  piston: blow(
    playOnce([
      0,
      0.35,
      shockwave(BRASS, 150),
      explode(glowingIcon("cog", 28, BRASS), { count: 4, reach: 80, spin: 300 }),
    ]),
    "steel",
    -8,
  ),
  butt: blow(playOnce([0, 0.3, shockwave("#F3E4C0", 150), swing(SAND, 60, 30, -1)]), "drum", 7),
  prickle: blow(
    playOnce([0, 0.3, explode(shard(BROWN, 36, 4), { count: 7, reach: 80, sink: 0 })]),
    "arrow",
    7,
  ),
  chime: blow(
    playOnce(...beats(2, 0, 0.1).map((at): Cue => [at, 0.3, shockwave(HUE.gold, 160)])),
    "coin",
    -12,
  ),
  drizzle: blow(playOnce([0, 0.35, explode(droplet("#8FD8FA"), { count: 7, reach: 80 })]), "water", 4),
  cudgel: blow(
    playOnce([0, 0.3, swing(HUE.earth, 110, 44), explode(rock(9), { count: 3, reach: 80, spin: 200 })]),
    "wood",
    -5,
  ),

  wolfPounce: rush("wolf", HUE.spirit, ["roar", 5, 10, 8]),
  ramRush: rush("ram", HUE.gold, ["drum", 5, 5, 0]),
  batSwarm: swarm("bat", HUE.thunder, ["wind", 20, 18, 20]),
  bearPaw: pound(dropping(put(glowingIcon("paw-print", 170, BROWN), { turn: 180 })), ["roar", -9, -10]),
  gearDrop: pound(dropping(spinning(glowingIcon("cog", 160, BRASS), 240)), ["steel", -2, -2, -5]),
  clubSmash: pound(
    moving(
      CLUB,
      [0, { x: -210, y: -110, turn: -70, alpha: 0 }],
      [0.22, { turn: -88, alpha: 1 }, "settle"],
      [0.42, { turn: 4 }, "fall"],
      [0.7, {}],
      [1, { alpha: 0 }],
    ),
    ["stone", -5, 0, -5],
  ),
  coinShower: shower(COIN, HUE.gold, ["coin", 15, 17, 20, 17], 400),
  quillShower: shower(shard(BROWN, 60, 6), HURT, ["arrow", 8, 7, 8, 7]),
  venomWeb: {
    place: "spot",
    blows: [0.2],
    strike: playOnce([
      0,
      1.1,
      moving(
        [...pulsingGlow(HUE.poison, 240), ...put(glowingIcon("spider-web", 220, SILK), { alpha: 0.8 })],
        [0, { x: -170, scale: 0.2, turn: -90 }],
        [0.18, { x: 0, scale: 1, turn: 0 }, "settle"],
        [0.7, { scale: 0.9 }],
        [1, { alpha: 0 }],
      ),
    ]),
    voice: ["poison", 7, 5, 7],
  },
  kilnFire: {
    place: "feet",
    blows: [0.3],
    strike: playOnce(
      [
        0,
        0.3,
        moving(
          glowingIcon("broken-pottery", 80, CLAY),
          [0, { x: -200, y: -220, turn: -120 }],
          [1, { x: 0, y: -40, turn: 40 }, "fall"],
        ),
      ],
      [
        0.3,
        0.5,
        put([...flash(HUE.fire, 300), ...explode(shard(CLAY, 30, 10), { reach: 140, fan: 170, spin: 300 })], {
          y: -40,
        }),
      ],
      ...[-55, 55].map((x): Cue => [0.3, 0.6, put(sprouting(repeated(2, fire(60, 110))), { x, y: 10 })]),
    ),
    voice: ["fire", 10, 3],
  },
  tailSting: {
    place: "spot",
    blows: [0.4],
    strike: playOnce(
      [
        0,
        0.8,
        moving(
          glowingIcon("scorpion-tail", 170, SAND),
          [0, { x: -130, y: -60, turn: -30, alpha: 0 }],
          [0.33, { turn: -42, alpha: 1 }, "settle"],
          [0.5, { x: -70, y: -30, turn: 12 }, "fall"],
          [1, { alpha: 0 }, "fall"],
        ),
      ],
      [0.4, 0.4, explode(droplet(HUE.poison), { reach: 100 })],
    ),
    voice: ["poison", 15, 10],
  },
  knell: {
    place: "feet",
    blows: [0.5],
    strike: playOnce(
      [0, 1, put(fading(beating(glowingIcon("ringing-bell", 120, HUE.gold), 0.12, 6)), { x: -60, y: -270 })],
      ...beats(3, 0.2, 0.16).map((at): Cue => [at, 0.45, put(shockwave(HUE.gold, 420), { x: -60, y: -250 })]),
    ),
    voice: ["coin", 3, 3],
  },
  parasolSpin: {
    place: "spot",
    blows: beats(2, 0.25, 0.35),
    strike: playOnce([
      0,
      0.95,
      moving(
        [...spinning(PARASOL, 900), ...orbit(droplet("#8FD8FA"), 8, 180, 180, 2)],
        [0, { x: -190, scale: 0.4, alpha: 0 }],
        [0.26, { x: -50, scale: 1, alpha: 1 }],
        [0.45, { x: -110 }, "settle"],
        [0.63, { x: -50 }, "fall"],
        [1, { x: -170, alpha: 0 }],
      ),
    ]),
    boom: impact(HUE.ice, 170),
    voice: ["water", 12, 10, 12],
  },
} satisfies Record<string, SkillEffect>;
