/** Ways of moving and attacking that a single kind of monster has, in the notation of `bodyMotions`. */
import { wave, waveMotion } from "./boneAnimation";

/**
 * Returns a function of the share of the loop that has passed, from 0 to 1. Its values lie between
 * -height and 0, and since y grows downwards, the limb rises from its resting place and never
 * sinks below it. The absolute value makes two hops per loop, one for each step: `bounce(24)`
 * gives 0 at share 0, -24 at 0.25, 0 at 0.5 and -24 again at 0.75. A phase of 0.25 starts the loop
 * at the top of a hop instead. The end matches the start, so the loop closes without a jerk.
 */
const bounce =
  (height: number, phase = 0) =>
  (share: number) =>
    -height * Math.abs(Math.sin(2 * Math.PI * (share + phase)));
/**
 * The five places are angle, x, y, width scale and height scale. This one leaves a limb at its
 * joint but shrinks it to a fifth, so that head, tail and legs all but vanish while the monster is
 * a ball. The `bowl` attack writes the same pose out as `0 0 0 0.2 0.2`; change both together, or
 * the limbs will differ in size between rolling and attacking.
 */
const TUCKED = [0, 0, 0, 0.2, 0.2];

/**
 * Looping movements, found by the second name in a monster's `moves`. Each key inside is a limb
 * name that must match the monster's drawing; a list gives angle, x, y and the two scales and may
 * stop early, while a single value is the angle alone. Phases create the gait. In `scuttle` and
 * `stalk`, `leg_1` and `leg_4` swing together and the other two half a loop later, so diagonal
 * pairs alternate. In `prance` the phases 0, 0.12, 0.5 and 0.62 move first one pair, then the
 * other. In `ripple` they fall step by step from `seg_1` to `head`, which sends one wave through
 * the body.
 */
export const MONSTER_RUNS = {
  burrow: waveMotion(0.8, {
    body: [wave(6, 6), 0, 0, wave(1, 0.12), wave(0.66, -0.4)],
    mound: [0, wave(0, 4, 0, 4), 0, wave(1.1, 0.1), wave(1.25, 0.35)],
  }),
  scuttle: waveMotion(0.48, {
    puppet: [wave(0, 3), wave(0, 3, 0.1), wave(-3, 3, 0, 2)],
    leg_1: [wave(0, 20, 0, 2), 0, wave(-3, 3, 0, 2)],
    leg_2: [wave(0, 20, 0.5, 2), 0, wave(-3, 3, 0.5, 2)],
    leg_3: [wave(0, 20, 0.5, 2), 0, wave(-3, 3, 0.5, 2)],
    leg_4: [wave(0, 20, 0, 2), 0, wave(-3, 3, 0, 2)],
    arm_near: wave(6, 12),
    arm_far: wave(-6, 12, 0.5),
    eyes: wave(-4, 5, 0.2, 2),
  }),
  stalk: waveMotion(0.8, {
    puppet: [wave(2, 3), wave(0, 9, 0.1), wave(-3, 3, 0, 2)],
    leg_1: [wave(0, 18), 0, wave(-4, 4, 0.25)],
    leg_2: [wave(0, 18, 0.5), 0, wave(-4, 4, 0.75)],
    leg_3: [wave(0, 18, 0.5), 0, wave(-4, 4, 0.75)],
    leg_4: [wave(0, 18), 0, wave(-4, 4, 0.25)],
    body: wave(6, 6, 0.2),
    head: wave(-6, 8, 0.05),
    arm_near: wave(-4, 8, 0.3, 2),
    arm_far: wave(-4, 8, 0.5, 2),
  }),
  creep: waveMotion(1, {
    foot: [0, wave(0, 6), 0, wave(1, 0.14), wave(1, -0.14)],
    head: [wave(6, 8, 0.1), wave(4, 13)],
    body: [wave(0, 6, 0.4), wave(0, 8, 0.75), wave(-2, 2, 0, 2)],
  }),
  clap: waveMotion(0.6, {
    puppet: [wave(-4, 8, 0.3), 0, bounce(24), wave(1, -0.06, 0.1, 2), wave(1, 0.08, 0.1, 2)],
    lid: wave(-14, 16, 0.35, 2),
    pearl: [0, 0, wave(-3, 4, 0, 2)],
  }),
  roll: waveMotion(0.5, {
    puppet: [0, 0, bounce(7)],
    // One full turn per loop: 180 degrees at share 0.5 and 360 at the end, which looks the same as
    // 0, so the repeat is seamless. Only a whole number of turns keeps it so. The turn is on
    // `body` and the hop on `puppet`, because turning the puppet would swing the hop's direction
    // round with it. With `bounce(7)` the ball touches down twice per turn, at 0 and at 180
    // degrees.
    body: (share) => 360 * share,
    head: TUCKED,
    tail: TUCKED,
    leg_near: TUCKED,
    leg_far: TUCKED,
    leg_1: TUCKED,
  }),
  waddle: waveMotion(0.7, {
    puppet: [wave(3, 11), wave(0, 5), bounce(9, 0.25)],
    leg_near: [wave(0, 14, 0.5), 0, wave(-4, 4)],
    leg_far: [wave(0, 14, 0.5), 0, wave(-4, 4, 0.5)],
    leaf: [wave(0, 8), 0, bounce(7, 0.35)],
  }),
  trudge: waveMotion(1, {
    puppet: [wave(0, 4), wave(0, 4), bounce(4, 0.25)],
    leg_near: [wave(0, 12, 0.5), wave(0, 8, 0.5), wave(-6, 6)],
    leg_far: [wave(0, 12), wave(0, 8), wave(-6, 6, 0.5)],
    body: wave(4, 10, 0.05),
    arm_near: wave(0, 20, -0.1),
    arm_far: wave(0, 20, -0.15),
  }),
  ripple: waveMotion(0.6, {
    puppet: [0, wave(0, 4)],
    seg_1: [wave(0, 16), 0, wave(-5, 7)],
    seg_2: [wave(0, 14, -0.17), 0, wave(-5, 7, -0.17)],
    seg_3: [wave(0, 14, -0.33), 0, wave(-5, 7, -0.33)],
    body: [wave(0, 12, -0.5), 0, wave(-5, 7, -0.5)],
    neck: [wave(4, 8, -0.67), 0, wave(-4, 6, -0.67)],
    head: wave(-2, 8, -0.8),
  }),
  billow: waveMotion(0.9, {
    puppet: [
      wave(8, 4, 0.2),
      wave(0, 6),
      wave(-8, 7, 0, 2),
      wave(1.04, 0.09, 0.1, 2),
      wave(0.98, 0.09, 0.6, 2),
    ],
    legs: [wave(14, 10, 0, 2)],
    emblem: wave(0, 6),
  }),
  grind: waveMotion(0.7, {
    puppet: [wave(0, 4, 0.25), wave(0, 4), bounce(5)],
    leg_near: [wave(0, 18, 0.5), 0, wave(-4, 4)],
    leg_far: [wave(0, 18), 0, wave(-4, 4, 0.5)],
    lid: [wave(0, 3, 0.1), wave(0, 7), bounce(5, 0.2)],
    crank: [0, 0, wave(0, 8), wave(0, 1, 0.25)],
    // A quarter turn per loop is enough because the millstone's wheel has four equal sails around
    // its joint at 0 -148. At the end each sail stands where the next one began, so the jump from
    // 90 back to 0 can't be seen. Halfway, at share 0.5, the wheel is at 45 degrees. A wheel with
    // three or five sails would jerk at every repeat and would need an angle that fits its own
    // symmetry, such as 120 for three. Using 360 here would also close the loop, but the wheel
    // would spin four times as fast.
    wheel: (share) => 90 * share,
  }),
  flutter: waveMotion(0.8, {
    puppet: [0, wave(0, 10, 0.25), wave(-10, 12, 0.1)],
    body: [wave(14, 16), 0, 0, wave(0.94, 0.08, 0, 2)],
    hem: wave(26, 16, -0.3),
  }),
  march: waveMotion(0.64, {
    puppet: [wave(0, 5), 0, bounce(8, 0.25)],
    leg_near: [wave(-14, 32), 0, wave(-6, 6, 0.1)],
    leg_far: [wave(-14, 32, 0.5), 0, wave(-6, 6, 0.6)],
    arm_near: wave(-6, 30, 0, 2),
    arm_far: wave(6, 30, 0, 2),
  }),
  prance: waveMotion(0.72, {
    puppet: [wave(-3, 8), 0, bounce(12, 0.1)],
    leg_1: [wave(-8, 34), 0, wave(-5, 5, 0.25)],
    leg_2: [wave(-8, 34, 0.12), 0, wave(-5, 5, 0.37)],
    leg_3: [wave(8, 34, 0.5), 0, wave(-5, 5, 0.75)],
    leg_4: [wave(8, 34, 0.62), 0, wave(-5, 5, 0.87)],
    head: [wave(0, 14, 0.3), wave(0, 4), wave(-2, 6, 0.5)],
    jaw: wave(10, 12, 0, 2),
  }),
};

/** Key poses for `poseMotion`. */
export const MONSTER_ATTACKS = {
  sprout: `
    0.22 in   | puppet 0 -6 | body -4 0 0 1.2 0.24 | mound 0 0 0 1.2 1.5
    0.34 blow | puppet 0 46 | body 20 0 0 0.84 1.34 | mound 0 0 0 0.9 0.8
    0.50 both | puppet 0 44 | body 10 0 0 1.04 0.96 | mound 0 0 0 1 1
    0.85 end`,
  pinch: `
    0.18 in   | puppet -6 -20 | arm_near -34 -8 | arm_far -20 | eyes -12
    0.29 blow | puppet 5 46 | arm_near 58 14 8 1.1 0.9 | arm_far 30 | eyes 14
    0.42 both | puppet 2 42 | arm_near 46 10 6 0.94 1.04 | arm_far 20 | eyes 4
    0.75 end`,
  reap: `
    0.22 in   | puppet -4 -20 | body -16 | head 12 | arm_near -62 | arm_far -40 | leg_1 14 | leg_2 14 | leg_3 10 | leg_4 10
    0.32 blow | puppet 3 42 | body 22 | head -18 | arm_near 58 8 | arm_far -20 | leg_1 -18 | leg_2 -18 | leg_3 -22 | leg_4 -22
    0.44 both | puppet 3 46 | body 24 | head -18 | arm_near 40 4 | arm_far 62 8 | leg_1 -18 | leg_2 -18 | leg_3 -22 | leg_4 -22
    0.80 end`,
  topple: `
    0.24 in   | body -18 -6 0 1 1.06 | head 0 -26 4 0.6 0.6 | foot 0 -8 0 0.84 1.1
    0.36 blow | puppet 0 34 | body 66 24 -4 | head 0 -30 8 0.4 0.4 | foot 0 6 0 1.1 0.9
    0.52 both | puppet 0 34 | body 56 22 -4 | head 0 -28 8 0.4 0.4 | foot 0 6
    0.95 end`,
  snap: `
    0.20 in   | puppet -14 -14 | lid -44 | pearl 0 0 -10 1.3 1.3
    0.31 blow | puppet 10 52 -8 | lid 2 | pearl 0 0 0 0.6 0.6
    0.42 both | puppet 4 48 | lid -10
    0.52 both | puppet 2 44 | lid 0
    0.80 end`,
  bowl: `
    0.16 in     | puppet 0 -30 | body -60 | head 0 0 0 0.2 0.2 | tail 0 0 0 0.2 0.2 | leg_near 0 0 0 0.2 0.2
                | leg_far 0 0 0 0.2 0.2 | leg_1 0 0 0 0.2 0.2
    0.34 blow   | puppet 0 60 -4 | body 360 | head 0 0 0 0.2 0.2 | tail 0 0 0 0.2 0.2 | leg_near 0 0 0 0.2 0.2
                | leg_far 0 0 0 0.2 0.2 | leg_1 0 0 0 0.2 0.2
    0.62 both   | puppet 0 10 | body 0 | head 0 0 0 0.2 0.2 | tail 0 0 0 0.2 0.2 | leg_near 0 0 0 0.2 0.2
                | leg_far 0 0 0 0.2 0.2 | leg_1 0 0 0 0.2 0.2
    0.85 end`,
  pour: `
    0.20 in   | puppet -20 -16 | leaf -10 0 -8 | leg_near 12 | leg_far 12
    0.33 blow | puppet 30 26 -6 | leaf 24 0 -14 | leg_near -20 | leg_far -20 | lash
    0.52 both | puppet 26 26 -5 | leaf 10 0 -6 | leg_near -18 | leg_far -18 | lash
    0.90 end`,
  thrash: `
    0.24 in   | puppet -8 -14 | body -16 | arm_near -70 | arm_far 50
    0.36 blow | puppet 6 34 | body 24 | arm_near 48 8 | arm_far -30 | leg_near 10 | leg_far -12
    0.46 both | puppet 4 36 | body 10 | arm_near -30 | arm_far 86 10 | leg_near 10 | leg_far -12
    0.58 both | puppet 4 34 | body 20 | arm_near 34 | arm_far 20 | leg_near 8 | leg_far -10
    0.95 end`,
  rear: `
    0.22 in   | puppet 0 -22 | seg_3 -6 0 -6 | body -14 4 -18 | neck -46 6 -26 | head 34
    0.33 blow | puppet 0 44 | seg_3 6 0 0 | body 10 0 0 | neck 56 0 -4 | head -34
    0.46 both | puppet 0 42 | seg_3 0 0 -4 | body 6 0 -4 | neck 40 | head -26
    0.80 end`,
  thunder: `
    0.24 in   | puppet 0 -10 -20 1.2 0.82 | legs 0 0 0 1 0.5 | tail -16 | emblem -16
    0.34 blow | puppet 6 18 0 0.92 1.14 | legs 0 0 0 1 1.2 | tail 12 | emblem 20 | lash
    0.48 both | puppet 2 14 -4 1.04 0.96 | legs 0 0 0 1 1 | tail 4 | emblem -8 | lash
    0.80 end`,
  gnash: `
    0.22 in   | puppet -8 -12 -10 | lid -20 -8 -46 | crank 0 0 0 -1 1
    0.34 blow | puppet 8 48 | lid 0 0 8 | crank 0 0 0 1 1
    0.44 both | puppet 4 46 | lid -8 0 -14
    0.54 both | puppet 4 44 | lid 0 0 6
    0.85 end`,
  dive: `
    0.22 in   | puppet 0 -30 -34 | body -30 0 0 0.9 1.06 | hem 20
    0.34 blow | puppet 0 40 10 | body 66 0 0 1.1 0.92 | hem -20
    0.50 both | puppet 0 24 -22 | body -16 | hem 10
    0.85 end`,
  beat: `
    0.14 in   | puppet 0 -6 | body -4 | arm_near -44 | arm_far 10
    0.22 in   | puppet 0 10 -6 | body 6 | arm_near 44 | arm_far 60
    0.31 both | puppet 0 24 -14 | body -10 | arm_near -60 | arm_far -10 | leg_near 20 | leg_far -30
    0.42 blow | puppet 0 46 | body 18 | arm_near 62 6 4 | arm_far 90 10 | leg_near 10 | leg_far -10
    0.55 both | puppet 0 44 | body 12 | arm_near 40 | arm_far 70 | leg_near 10 | leg_far -10
    0.90 end`,
  gulp: `
    0.22 in   | puppet -14 -16 -6 | leg_1 -30 | leg_2 -40 | head -16 -4 -6 | jaw 44
    0.33 blow | puppet 4 46 | leg_1 -14 | leg_2 -18 | leg_3 20 | leg_4 24 | head 12 16 4 | jaw -6
    0.45 both | puppet 2 44 | leg_1 -10 | leg_2 -12 | leg_3 14 | leg_4 16 | head -6 12 | jaw 14
    0.56 both | puppet 2 42 | leg_1 -8 | leg_2 -10 | leg_3 12 | leg_4 14 | head 4 12 | jaw -4
    0.90 end`,
};
