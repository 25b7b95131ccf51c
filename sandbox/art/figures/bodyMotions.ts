/**
 * A movement consists of parts for many bones; each figure uses those for the bones that it has. The bone "puppet"
 * moves the whole body. The shadow follows it only sideways.
 */
import { mapValues } from "../../mapValues";
import { type Motion, poseMotion, wave, waveMotion } from "./boneAnimation";
import { MONSTER_ATTACKS, MONSTER_RUNS } from "./monsterMotions";

/**
 * Negative y is up. `Math.max` cuts off the lower half of the sine, so the body is in the air for
 * the first half of the cycle and on the ground for the second. `hop(30)` gives -30 at share 0.25
 * and 0 at 0.75.
 */
const hop = (height: number) => (share: number) => -height * Math.max(0, Math.sin(2 * Math.PI * share));

/** A runner's leg pushes back along the ground and swings forward above it. */
const stride = (middle: number, phase: number) => [
  wave(0, 46, phase),
  wave(middle, -16, phase),
  wave(-4.5, 6.5, phase + 0.34),
];

/**
 * Squashes the eyes for a single keyframe. `breathe` lasts 3.2 seconds and so has 32 steps, of
 * which only step 19 (share 0.594) lies within 0.02 of 0.6. A motion with 16 steps would miss the
 * blink, because its nearest samples are at 0.5625 and 0.625.
 */
const blink = (share: number) => (Math.abs(share - 0.6) < 0.02 ? 0.1 : 1);

/**
 * Flight for standing and running, which differ only in speed and wingbeat. The height stays
 * between -13 and -3, so the animal never touches the ground. The 1 before the last wave keeps
 * scaleX at rest, because values are given by position.
 */
const soar = (seconds: number, swing: number) =>
  waveMotion(seconds, {
    puppet: [0, 0, wave(-8, 5, 0.1)],
    wing_near: [wave(0, swing), 0, 0, 1, wave(0.92, 0.12, 0.5)],
    wing_far: [wave(0, -swing), 0, 0, 1, wave(0.9, 0.14)],
    head: wave(0, 3, 0.3),
    tail: wave(0, 5, 0.2),
  });

/**
 * These motions loop, so the number of beats in a wave has to be whole, or the end wouldn't meet
 * the start. In `breathe`, two beats make a breath of 1.6 seconds. Negative phases let parts lag
 * behind the body: -0.25 delays the scarf by 0.4 seconds.
 */
const STAND = {
  soar: soar(2, 8),
  breathe: waveMotion(3.2, {
    body: [0, 0, wave(1, 1, 0, 2)],
    head: [wave(0, 1, -0.1, 2), 0, wave(0.5, 0.5, -0.15, 2)],
    eyes: [0, 0, 0, 1, blink],
    arm_near: wave(0, 3, -0.1, 2),
    arm_far: wave(0, 3, -0.15, 2),
    hair: wave(0, 3, -0.2, 2),
    tresses: wave(0, 2, -0.2, 2),
    scarf: wave(0, 5, -0.25, 2),
    cape: wave(2, 3, -0.3, 2),
    emblem: [wave(0, 3), 0, wave(0, 3, 0.2)],
    neck: wave(0, 3, -0.1, 2),
    tail: wave(0, 7, 0, 2),
    tongue: wave(0, 12, 0, 5),
    // Ends at 90° instead of where it began, so the loop is only smooth for a wheel that looks the
    // same after a quarter turn.
    wheel: (share) => 90 * share,
  }),
  swell: waveMotion(1.6, { puppet: [0, 0, 0, wave(1, 0.02), wave(1, 0.03, 0.5)], leaf: wave(0, 6) }),
  hover: waveMotion(1.6, {
    puppet: [wave(0, 2, 0.2), 0, wave(-4, 5)],
    arm_near: wave(0, 7, -0.2),
    arm_far: wave(0, 7, -0.3),
    wing_near: wave(0, 26, 0, 4),
    wing_far: wave(0, 26, 0.05, 4),
  }),
};

/**
 * In `gallop`, the lift of each leg is a quarter cycle ahead of its swing. That puts the foot 8 up
 * in the middle of the forward swing and at its lowest in the middle of the push back. Change both
 * phases together, or the feet will drag. Where the puppet bobs with two beats, it does so once
 * per step of either leg.
 */
const RUN = {
  soar: soar(0.8, 16),
  paddle: waveMotion(0.56, {
    puppet: [wave(0, 1.5), 0, wave(-2, 2, 0.25, 2)],
    leg_1: wave(0, 28),
    leg_2: wave(0, 28, 0.5),
    leg_3: wave(0, 28, 0.5),
    leg_4: wave(0, 28),
    head: [wave(4, 3, 0.2, 2), wave(2, 3, 0, 2)],
    tail: wave(0, 12),
  }),
  sprint: waveMotion(0.56, {
    puppet: [0, 0, wave(-5, 5, 0.25, 2)],
    leg_far: stride(-16, 0),
    leg_near: stride(16, 0.5),
    body: [wave(9, 2, 0, 2), 3],
    head: [wave(-5, 2, 0.3, 2), 0, wave(0, 1, 0, 2)],
    arm_near: wave(10, 46),
    arm_far: wave(14, 18, 0.5),
    wuqi: wave(6, 8, 0.4),
    scarf: wave(12, 8, 0, 2),
    cape: wave(24, 6, 0.1, 2),
    hair: wave(18, 4, 0, 2),
    tresses: wave(14, 4, 0, 2),
    skirt: wave(7, 4, 0, 2),
  }),
  stomp: waveMotion(0.8, {
    puppet: [wave(0, 4), 0, wave(-4, 4, 0.25, 2)],
    leg_far: [wave(0, 26), 0, wave(-8, 8, 0.25)],
    leg_near: [wave(0, 26, 0.5), 0, wave(-8, 8, 0.75)],
    body: [wave(5, 2, 0, 2), 0, wave(2, 2, 0.1, 2)],
    arm_near: wave(-18, 16),
    arm_far: wave(14, 16, 0.5),
  }),
  gallop: waveMotion(0.48, {
    puppet: [wave(0, 5, 0.1), 0, wave(-7, 7, 0.15)],
    leg_1: [wave(0, 40), 0, wave(-4, 4, 0.25)],
    leg_2: [wave(0, 40, 0.9), 0, wave(-4, 4, 0.15)],
    leg_3: [wave(0, 40, 0.5), 0, wave(-4, 4, 0.75)],
    leg_4: [wave(0, 40, 0.4), 0, wave(-4, 4, 0.65)],
    head: wave(0, 6, 0.4),
    tail: wave(14, 12, 0.2),
    wing_near: wave(0, 10, 0.2),
  }),
  hop: waveMotion(0.56, {
    puppet: [wave(4, 4, 0.2), 0, hop(30), wave(1, -0.07, -0.06), wave(1, 0.1, -0.06)],
    leg_near: wave(14, 16, 0.05),
    leg_far: wave(12, 14, 0.1),
    arm_near: wave(0, 16, 0.1),
    arm_far: wave(0, -16, 0.1),
    wing_near: wave(20, 30, 0.1),
    wing_far: wave(-20, -30, 0.1),
    leaf: wave(8, 12),
  }),
  glide: waveMotion(0.6, {
    puppet: [wave(13, 2), 0, wave(-5, 5, 0, 2)],
    arm_near: wave(16, 8, 0, 2),
    arm_far: wave(26, 10, 0.2, 2),
    wing_near: wave(0, 38, 0, 2),
    wing_far: wave(0, 38, 0.05, 2),
    tail: wave(10, 8, 0, 2),
    hem: wave(14, 6, 0, 2),
  }),
  drift: waveMotion(1.2, {
    puppet: [wave(0, 1.5, 0.2), 0, wave(-5, 4), wave(1.04, 0.02), wave(0.98, 0.02, 0.5)],
    tail: wave(0, 8, 0, 2),
    puff: [0, wave(-4, 8), wave(0, 2, 0.25)],
  }),
  slither: waveMotion(0.6, {
    puppet: [0, wave(0, 6), 0, wave(1, 0.07), wave(1, 0.06, 0.5)],
    neck: wave(10, 7, 0.2),
    head: wave(-8, 6, 0.1),
    tail: wave(0, 18),
    tongue: wave(0, 12, 0, 2),
  }),
  ...MONSTER_RUNS,
};

/**
 * `poseMotion` starts a new pose only where a line begins with a digit, so the lines that begin
 * with "|" continue the row above. Every attack needs a "blow" row, whose time becomes the hit
 * event. A bone that a row leaves out gets no key there and moves on between its neighbouring
 * keys. A bare `slash` only controls visibility: named at 0.24 and 0.38, it fades in from 0.21, is
 * full until 0.32 and is gone at 0.38. In `whirl`, scaleX goes to -1 and back to 1, which looks
 * like a spin.
 */
const ATTACK = mapValues(
  {
    slash: `
      0.15 in   | puppet 0 -14 | leg_far -6 4 | leg_near 10 -4 | body -12 0 4 | head 8 | arm_far -98 | wuqi -16
                | arm_near 36
      0.24 blow | puppet 0 30 | leg_far -26 8 4 | leg_near 30 -6 4 | body 14 4 6 | head -8 | arm_far 6 | wuqi 44
                | arm_near -40 | slash
      0.38 both | puppet 0 34 | leg_far -28 8 4 | leg_near 32 -6 4 | body 17 4 7 | head -10 | arm_far 20 | wuqi 56
                | arm_near -48 | slash
      0.70 end`,
    thrust: `
      0.17 in   | puppet 0 -18 | leg_far -6 4 | leg_near 14 -4 | body -8 0 5 | head 6 | arm_far 30 -16 4 | wuqi 40
                | arm_near -40
      0.26 blow | puppet 0 36 | leg_far -28 10 4 | leg_near 34 -8 4 | body 12 4 7 | head -8 | arm_far -14 18 | wuqi 78
                | arm_near 40 | slash
      0.40 both | puppet 0 34 | leg_far -28 10 4 | leg_near 34 -8 4 | body 11 4 7 | head -6 | arm_far -12 14 | wuqi 76
                | arm_near 44 | slash
      0.70 end`,
    punch: `
      0.14 in   | puppet 0 -14 | leg_far -6 4 | leg_near 10 -4 | body -10 0 4 | head 6 | arm_far 50 -14 2 | arm_near -60
      0.22 blow | puppet 0 36 | leg_far -28 10 4 | leg_near 34 -8 4 | body 14 4 6 | head -8 | arm_far -16 20
                | arm_near 44 | slash
      0.34 both | puppet 0 34 | leg_far -28 10 4 | leg_near 34 -8 4 | body 12 4 6 | head -6 | arm_far -14 16
                | arm_near 40 | slash
      0.60 end`,
    shoot: `
      0.14 both | body 2 0 2 | arm_far -10 | wuqi 6 | arm_near -118 26 | string_top 0 | string_low 0 | arrow 0
      0.36 out  | puppet 0 -6 | leg_far -8 4 | leg_near 8 -6 | body -6 0 4 | head 4 | arm_far -6 | wuqi 8
                | arm_near -106 -6 | string_top 24 0 0 1 1.09 | string_low -24 0 0 1 1.09 | arrow 0 -29
      0.42 blow | body 4 0 3 | head 0 | arm_far -14 | wuqi 10 | arm_near -70 -14 | string_top -6 | string_low 6
                | arrow 0 90
      0.50 both | body 2 0 2 | arm_far -10 | arm_near -50 -8 | string_top 0 | string_low 0 | arrow 0 300
      0.80 end`,
    smash: `
      0.24 in   | puppet -6 -12 | body -8 | arm_near -160 | arm_far -150
      0.36 blow | puppet 0 34 | leg_far -14 | leg_near 14 | body 16 4 8 | arm_near -50 2 6 | arm_far -70
      0.54 both | puppet 0 34 | leg_far -14 | leg_near 14 | body 14 4 6 | arm_near -44 2 5 | arm_far -60
      0.90 end`,
    ram: `
      0.20 in   | puppet -5 -26 | leg_1 -22 | leg_2 -26 | leg_3 -14 | leg_4 -18 | body 0 0 4 | head 16 | tail -20
      0.32 blow | puppet -6 50 -8 | leg_1 -44 | leg_2 -34 | leg_3 38 | leg_4 44 | body 0 | head -20 | tail 24
      0.46 both | puppet 0 44 | leg_1 -8 | leg_2 -4 | leg_3 10 | leg_4 14 | head -14 | tail 10
      0.80 end`,
    swoop: `
      0.20 in   | puppet -16 -34 -22 0.95 1.06 | wing_near 50 | wing_far 40 | arm_near 40 | arm_far -50 | tail -14
      0.34 blow | puppet 18 56 8 1.1 0.92 | wing_near -50 | wing_far -40 | arm_near -46 | arm_far -20 | tail 14
      0.50 both | puppet 4 40 -6 1 1 | wing_near 30 | wing_far 24 | arm_near -30 | arm_far -10
      0.80 end`,
    bite: `
      0.18 in   | puppet 0 -10 | neck -26 0 4 1 0.94 | head 20 | tongue 0
      0.28 blow | puppet 0 30 | neck 44 6 0 1 1.12 | head -40 | tongue -10
      0.40 both | puppet 0 26 | neck 36 4 0 1 1.04 | head -30
      0.70 end`,
    lick: `
      0.16 in   | puppet -4 -10 0 1.06 0.9 | lash 0 0 0 0.1 1
      0.28 blow | puppet 5 16 0 0.97 1.06 | lash 0 0 0 1.1 1
      0.38 in   | puppet 3 12 | lash 4 0 0 0.95 1
      0.50 both | puppet 0 4 0 1.03 0.96 | lash 0 0 0 0.1 1
      0.70 end`,
    pounce: `
      0.14 out  | puppet -4 -8 0 1.14 0.8 | leaf -14
      0.29 in   | puppet -14 24 -64 0.92 1.12 | leg_near 30 | leg_far 30 | leaf 20
      0.40 blow | puppet 8 56 0 1.2 0.76 | leg_near 0 | leg_far 0 | leaf -20
      0.53 both | puppet 2 44 -8 0.97 1.05
      0.80 end`,
    whirl: `
      0.16 in     | puppet -8 -16 | body -6 | arm_near 14 | arm_far -14
      0.26 linear | puppet 0 20 -14 | body 0 0 0 -1 1 | arm_near -10 | arm_far 10
      0.36 blow   | puppet 12 46 | body 6 0 0 1 1 | arm_near -16 | arm_far 22
      0.50 both   | puppet 8 42 | body 4 | arm_near -6 | arm_far 12
      0.80 end`,
    ...MONSTER_ATTACKS,
  },
  poseMotion,
);

/**
 * The order counts, as each name is looked up in its own table. `soar` exists for standing and
 * running, but not as an attack.
 */
export type Moves = [stand: keyof typeof STAND, run: keyof typeof RUN, attack: keyof typeof ATTACK];

/**
 * The motions are built once, when the module loads, and shared by all figures with the same
 * moves, so they mustn't be changed in place. `tracksWithSprings` accordingly puts its keys into
 * new tracks.
 */
export const bodyMotions = ([stand, run, attack]: Moves): Record<string, Motion> => ({
  stand: STAND[stand],
  run: RUN[run],
  attack: ATTACK[attack],
});
