/** The pets' projectiles are small, because many may fly at once. */
import { draw } from "../../figures/figureNotation";
import type { MaterialName } from "../../sound/skillSounds";
import type { EffectAnimation } from "../effect";
import { fire, flash, pulsingGlow, sparks, twinkle } from "../effectElements";
import { beating, loop, orbit, playOnce, put, spinning, still } from "./effectMotion";
import {
  bolt,
  COIN,
  comet,
  crescent,
  droplet,
  feather,
  glassBall,
  glowingIcon,
  HUE,
  puff,
  shard,
  star,
} from "./shapes";
import type { Flight, SkillEffect } from "./skillEffect";

/**
 * The colour tints only the flash and sparks of the impact; the body brings its own colours, so
 * the caller has to keep the two matching. No blows or strike are set, because the projectile is
 * the whole show.
 */
const shot = (
  body: EffectAnimation,
  color: string,
  flight: Flight,
  material: MaterialName,
  timbre: number,
): SkillEffect => ({
  place: "body",
  body,
  flight,
  boom: playOnce([0, 0.25, flash(color, 110), sparks(color, 110, 4)]),
  voice: [material],
  timbre,
  isFaint: true,
});

const straight: Flight = { kind: "straight", speed: 620 };
const darting: Flight = { kind: "straight", speed: 900 };
/**
 * Checked against Flight without being widened to it, so tumbling can spread this object and still
 * be known as a thrown flight when it adds spin.
 */
const lobbed = { kind: "thrown", speed: 520, angle: [36, 46] } satisfies Flight;
/**
 * Inherits speed and angles from lobbed, so tuning lobbed also changes every tumbling projectile.
 */
const tumbling: Flight = { ...lobbed, spin: 600 };
const floating: Flight = { kind: "homing", speed: 300, angle: [30, 60], steering: 260 };

/**
 * The tip is at x 22, facing the direction of flight. The leaves are drawn first, so the root
 * covers the point at x -12 where they meet.
 */
const CARROT = draw(`rod #6CC04A 4 M-12 0L-26 -8M-12 0L-28 0M-12 0L-26 8
  shape #F08A2E M22 0Q0 -12 -13 -8L-13 8Q0 12 22 0Z`);
const STING = draw(`shape #F1C232 M10 0L-26 -8Q-38 0 -26 8Z\nline ink 3 M-10 -4L-10 4M-20 -6L-20 6`);
/**
 * The stem comes first, and the cap's lower edge at y 3 hides its upper end at y 0.
 */
const CAP = draw(`shape cream M-5 0L-6 14L6 14L5 0Z
  shape #C8763A M-17 3C-16 -20 16 -20 17 3Z
  dot cream -6 -4 3
  dot cream 6 -6 2.5`);
const SCUTE = draw(`shape #4FB09C M17 0L8 15L-8 15L-17 0L-8 -15L8 -15Z
  line #D9F4E0 2 M8 0L4 7L-4 7L-8 0L-4 -7L4 -7L8 0`);
const CUP = draw(`shape snow M-16 -9Q-15 9 -6 11L-7 14L7 14L6 11Q15 9 16 -9Z\nline #3A78C8 3 M-11 -2L11 -2`);
const BAMBOO = draw("rod #8DCB5A 8 M-18 0L18 0\nline #2C6B3C 3 M-6 -4L-6 4M7 -4L7 4");
const BERRIES = draw("oval red -7 5 8\noval red 8 4 8\noval red 0 -8 8\ndot white/80 -2 -10 2.5");
/**
 * The straps meet at (0, -13), just inside the bell's radius of 14, so the bell drawn after them
 * covers the joint.
 */
const SLEIGH_BELL = draw(`rod red 4 M-8 -20L0 -13L8 -20
  oval #F1C232 0 0 14
  line ink 2.5 M-13 -2L13 -2M0 5L0 13`);
/**
 * The eye is placed for a feather of length 56, whose coloured tip begins at 0.72 * 56, about 40
 * behind the quill. Another length needs other dot positions.
 */
const TRAIN = `${feather("#2EA87A", 56)}${draw("dot #F1C232 -40 0 9 7\ndot #2E3E86 -40 0 5 4")}`;
/**
 * Named because the drawing, its glow and the impact must share one colour.
 */
const [FIREFLY, DUST] = ["#D8F04A", "#D9A8FF"];

/**
 * Bodies follow the rule that projectiles point to the right, so shapes drawn otherwise are turned
 * first. In spark, the bolt stands 200 high above its striking point; turned by -90 and scaled by
 * 0.3, it trails about 60 behind the front. In inkDrop, the doubled drop reaches back to -28, and
 * the small one at -36 begins at -29, just behind it. Symmetrical bodies such as berries can spin
 * in place.
 */
export const PET_SKILLS = {
  carrot: shot(still(CARROT), HUE.fire, tumbling, "wood", 4),
  quill: shot(still(feather("#B8C0CC", 46)), HUE.steel, straight, "arrow", 2),
  bubble: shot(loop(0.4, beating(glassBall("#8FD8FA", 17, 55), 0.2)), HUE.water, lobbed, "water", 7),
  foxfire: shot(loop(0.3, beating(comet(HUE.fire, 12, 46), 0.2, 2)), HUE.fire, straight, "fire", 7),
  sting: shot(still(STING), HUE.gold, straight, "arrow", 9),
  toadstool: shot(still(CAP), HUE.poison, tumbling, "poison", 5),
  scute: shot(still(SCUTE), HUE.wind, tumbling, "stone", 12),
  moonbeam: shot(
    loop(0.5, pulsingGlow(HUE.spirit, 70), spinning(crescent(HUE.spirit, 17, 14, 220))),
    HUE.spirit,
    straight,
    "spirit",
    -5,
  ),
  teacup: shot(still(CUP), HUE.leaf, tumbling, "ice", -7),
  bambooStick: shot(still(BAMBOO), HUE.leaf, tumbling, "wood", 9),
  pincer: shot(
    loop(0.25, beating(put(glowingIcon("crab-claw", 44, HUE.steel), { turn: -45 }), 0.25)),
    HUE.ember,
    straight,
    "fist",
    9,
  ),
  berries: shot(loop(0.6, spinning(BERRIES)), HUE.blood, floating, "poison", 10),
  claw: shot(
    loop(1, ...[-12, 0, 12].map((x) => put(crescent(HUE.gold, 26, 9), { x }))),
    HUE.gold,
    straight,
    "roar",
    7,
  ),
  frostNeedle: shot(still(shard(HUE.ice, 44)), HUE.ice, straight, "ice", 5),
  glimmer: shot(
    loop(0.3, pulsingGlow(FIREFLY, 80), put(draw(`dot ${FIREFLY} 0 0 11\ndot white 0 0 7`))),
    FIREFLY,
    darting,
    "spirit",
    7,
  ),
  coin: shot(still(COIN), HUE.gold, tumbling, "coin", 0),
  inkDrop: shot(
    loop(1, put(droplet("#22202C"), { scale: 2 }), put(droplet("#22202C"), { x: -36 })),
    "#22202C",
    lobbed,
    "water",
    2,
  ),
  sleighBell: shot(still(SLEIGH_BELL), HUE.gold, tumbling, "coin", -7),
  wingDust: shot(
    loop(0.5, pulsingGlow(DUST, 80), orbit(star(DUST), 4, 36, 30), twinkle("#FFFFFF", 40, 30, 2)),
    DUST,
    straight,
    "wind",
    7,
  ),
  eyeFeather: shot(still(TRAIN), HUE.wind, straight, "arrow", 5),
  fleece: shot(loop(0.5, beating(puff("#E6EEF2", 44), 0.15)), "#FFFFFF", straight, "wind", -5),
  cinder: shot(
    loop(0.4, pulsingGlow(HUE.ember, 80), put(fire(30, 44), { y: 18 })),
    HUE.ember,
    straight,
    "fire",
    3,
  ),
  starlet: shot(
    loop(0.5, pulsingGlow(HUE.gold, 70), spinning(put(star("#FFE96A"), { scale: 1.8 }), 90)),
    HUE.gold,
    straight,
    "spirit",
    2,
  ),
  spark: shot(
    loop(
      0.2,
      beating(put(bolt(HUE.thunder, 200, 2, 26), { turn: -90, scale: 0.3 }), 0.5),
      put(draw(`oval #FFFFFF>#D9B8FF 0 0 11`)),
    ),
    HUE.thunder,
    darting,
    "thunder",
    12,
  ),
} satisfies Record<string, SkillEffect>;
