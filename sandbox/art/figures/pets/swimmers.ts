/*
 * Describes four animals as plain data: each entry pairs a small colour table with a text of
 * limbs, and three of the four also name their motions. A limb opens with a header giving its
 * name, its parent bone and the position of its joint, and the indented lines below it paint it.
 * Joint and shapes share one coordinate system, in which y grows downwards and feet stand near y
 * 0, so a moved limb needs new numbers in both. Parents form a tree: what hangs on `body` follows
 * the body's movement, while legs hang on `puppet` and stay on the ground.
 */
import type { Animal } from "../animalFigure";

/**
 * Limbs are listed from back to front, so reordering them changes what covers what. The turtle's
 * leg_1 and leg_3 come before the body in the darker `main-25`, and leg_2 and leg_4 follow it in
 * plain `main`; the crab's body likewise lies between arm_far and arm_near. Colour names that an
 * entry doesn't define, such as `horn` in the turtle or `cream` in the frog, have to be known to
 * the reader of the notation. The turtle goes without `moves`, so users must cope with their
 * absence. `satisfies` checks each entry but keeps the exact keys in the type.
 */
export const SWIMMERS = {
  turtle: {
    colors: { main: "#8DB565", shell: "#3A8A78" },
    limbs: `
    tail: body -34 -16
      shape main M-32 -22L-58 -12L-34 -8Z
    leg_1: puppet 28 -12
      shape main-25 M18 -16L22 0L38 0L36 -16Z
    leg_3: puppet -20 -12
      shape main-25 M-30 -16L-28 0L-12 0L-12 -16Z
    head: body 30 -24
      shape main M22 -12C28 -22 26 -34 26 -44C26 -66 72 -66 72 -42C72 -26 56 -22 48 -22C44 -14 32 -6 22 -12Z
      eye ink 44 -44 0.62
      eye ink 62 -44 0.62
      line ink 2.5 M48 -31Q54 -27 60 -31
    body: puppet 0 -16
      shape shell M-46 -14C-48 -66 -14 -76 0 -74C26 -74 42 -52 40 -14Z
      line shell-45 4 M-18 -62L-4 -52L12 -62M-4 -52L-6 -34L-26 -24M-6 -34L14 -26M-38 -40L-26 -24M32 -44L14 -26
      shape horn M-50 -20Q-4 -10 44 -20L44 -10Q-4 2 -50 -10Z
    leg_2: puppet 16 -10
      shape main M6 -12L8 1L26 1L26 -12Z
    leg_4: puppet -32 -10
      shape main M-42 -12L-42 1L-24 1L-22 -12Z`,
  },
  frog: {
    moves: ["swell", "hop", "pounce"],
    colors: { main: "#7CCB6A" },
    limbs: `
    leg_far: puppet 26 -10
      shape main-25 M18 -22C34 -30 44 -16 36 -8L46 0L20 0Z
    body: puppet 0 -20
      shape main M-26 -20C-28 -34 -26 -42 -20 -48C-26 -70 4 -72 4 -54L14 -54C14 -72 44 -70 38 -48C46 -38 44 -26 36 -18C34 -4 22 -1 6 -1C-12 -1 -24 -4 -26 -20Z
      patch cream M-10 -22C0 -28 20 -28 30 -22C28 -8 20 -3 9 -3C-2 -3 -9 -8 -10 -22Z
      dot white -8 -55 8
      dot white 26 -55 8
      eye ink -7 -55 0.68
      eye ink 27 -55 0.68
      dot #F0705A/50 -14 -38 6 4
      dot #F0705A/50 34 -38 5 4
      line ink 2.5 M-3 -40Q10 -30 23 -40
    leg_near: puppet -22 -10
      shape main M-14 -20C-30 -32 -44 -18 -34 -7L-42 1L-12 1C-8 -6 -8 -14 -14 -20Z
    leaf: body -24 -26
      rod #3F8F4A 3 M-22 -24C-34 -46 -30 -66 -14 -82
      shape #3FA46A M-52 -70C-44 -96 0 -108 26 -88C14 -88 10 -78 -2 -82C-10 -74 -20 -78 -28 -74C-36 -68 -44 -74 -52 -70Z
      line #A8E0A0 2 M-16 -94L-34 -79M-16 -94L-13 -82M-16 -94L6 -88
      oval main -23 -28 6`,
  },
  crab: {
    moves: ["breathe", "stomp", "pounce"],
    colors: { main: "#E8603C", iron: "#8FA4B4" },
    limbs: `
    leg_far: puppet 22 -18
      rod main-20 5 M20 -20L40 -16L44 -2M16 -16L28 -10L29 -2
    leg_near: puppet -22 -18
      rod main-20 5 M-20 -20L-40 -16L-44 -2M-16 -16L-28 -10L-29 -2
    arm_far: body 28 -34
      rod main 6 M26 -32L44 -46
      shape iron M44 -42C26 -50 28 -78 44 -88L50 -66L64 -82C76 -66 66 -40 44 -42Z
      dot bronze 46 -52 3
    body: puppet 0 -26
      rod main 4 M-9 -44L-11 -58M11 -44L13 -58
      shape main M-36 -30C-34 -48 -14 -52 0 -52C16 -52 34 -48 36 -30C34 -14 16 -9 0 -9C-16 -9 -34 -14 -36 -30Z
      patch cream M-26 -20C-12 -25 12 -25 26 -20C18 -13 8 -11 0 -11C-8 -11 -18 -13 -26 -20Z
      oval white -11 -62 10
      oval white 13 -62 10
      eye ink -9 -62 0.62
      eye ink 15 -62 0.62
      line ink 2.5 M-5 -36Q2 -29 9 -36
    arm_near: body -28 -34
      rod main 6 M-28 -32L-42 -42
      shape main M-40 -38C-56 -36 -64 -54 -56 -66L-47 -55L-41 -70C-30 -62 -28 -44 -40 -38Z`,
  },
  carp: {
    moves: ["hover", "glide", "swoop"],
    colors: { main: "#F0603A", fin: "#FFC98A" },
    limbs: `
    spray: puppet 0 -10
      shape #8FD4F4 M-34 -6C-44 -14 -34 -26 -24 -20C-20 -12 -12 -14 -6 -16C6 -20 10 -10 22 -14C34 -22 42 -8 30 -4C12 1 -18 1 -34 -6Z
      line white 2.5 M-30 -12Q-26 -16 -23 -11M4 -9Q12 -6 20 -8
    tail: body -28 -52
      shape fin M-24 -54C-34 -74 -50 -86 -64 -84C-58 -72 -60 -62 -50 -55C-62 -48 -60 -38 -66 -28C-48 -26 -32 -36 -24 -48Z
      line main 2 M-32 -56L-52 -74M-32 -48L-54 -36
    body: puppet 0 -52
      shape fin M22 -76C12 -94 -6 -96 -18 -90C-12 -84 -14 -76 -16 -68Z
      shape snow M-32 -52C-22 -72 0 -82 20 -80C42 -78 54 -62 54 -50C52 -34 32 -26 12 -26C-8 -26 -24 -36 -32 -52Z
      patch main M14 -78C28 -79 40 -73 46 -65C36 -70 28 -68 22 -62C14 -64 10 -72 14 -78ZM-22 -62C-16 -70 -8 -75 2 -77C8 -66 4 -54 -6 -52C-14 -50 -20 -54 -22 -62Z
      line bronze 2 M-14 -46Q-18 -42 -13 -38M-4 -46Q-8 -41 -3 -36M20 -58Q13 -46 21 -34
      eye ink 35 -54 0.8
      dot #F0705A/45 30 -41 5 3.2
      oval #F79A7A 54 -47 4.5
      line bronze-15 2.5 M49 -41C54 -32 46 -30 52 -22
    arm_near: body 12 -40
      shape fin M14 -42C4 -42 -8 -32 -8 -22C4 -20 16 -28 14 -42Z`,
  },
} satisfies Record<string, Animal>;
