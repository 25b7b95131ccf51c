/*
 * Describes the crane, owl, pigeon and peacock, each as colours and a limbs string, with a list of
 * moves for the owl and pigeon only. Three of the strings are plain text; the peacock's is
 * assembled at load time with five calls of plume, which returns the three lines of one feather
 * for a given point. Those lines run from back to front, the large oval first and the smallest dot
 * last. The crane and peacock have two separate legs hung from puppet, while the owl and pigeon
 * draw both in one legs limb hung from body.
 */
import type { Animal } from "../animalFigure";

/** A peacock's tail feather. */
const plume = (x: number, y: number) => `
      oval #2E9F7C ${x} ${y} 14
      dot bronze ${x} ${y} 8
      dot #2A58B8 ${x} ${y + 1} 4.5`;

/**
 * In the peacock's tail, plume(-6, -88) gives an oval and a bronze dot at -6 -88 and a blue dot
 * one unit lower, at -6 -87. Each result begins with a newline, so joining five of them with +
 * keeps every drawing on its own line; without it, an oval would run on from the blue dot before
 * it. The five points follow the curved edge of the fan shape above them, so the two need changing
 * together. The owl has no head limb: its eyes and beak belong to body.
 */
export const BIRDS = {
  crane: {
    colors: { dark: "#3A3440" },
    limbs: `
    leg_1: puppet 4 -30
      rod #5A4A50 2.5 M4 -32L4 -2L14 -2
    leg_2: puppet -8 -30
      rod #5A4A50 2.5 M-8 -32L-8 0L2 0
    tail: body -22 -48
      shape dark M-18 -56C-40 -58 -58 -44 -66 -24L-56 -28L-50 -18L-42 -28L-32 -20C-30 -32 -22 -38 -14 -40Z
    head: body 18 -46
      shape snow M12 -44C36 -56 14 -72 20 -92C24 -108 48 -106 48 -90C48 -82 42 -78 38 -76C34 -66 46 -48 26 -34Z
      shape #E8A23A M46 -94L76 -84L45 -82Z
      shape #E8402A M22 -96C24 -110 44 -110 46 -96C38 -100 30 -100 22 -96Z
      dot ink 38 -89 3 4.5
    body: puppet 0 -44
      shape snow M-38 -50C-30 -66 2 -66 26 -54C34 -44 26 -28 4 -26C-18 -24 -36 -34 -38 -50Z
    wing_near: body 8 -54
      shape snow M14 -56C-6 -66 -34 -62 -50 -46L-40 -44L-42 -36L-28 -38L-26 -30C-8 -32 10 -40 14 -56Z`,
  },
  owl: {
    moves: ["breathe", "hop", "swoop"],
    colors: { main: "#A87848" },
    limbs: `
    wing_far: body 20 -52
      shape main-30 M18 -62C38 -58 48 -40 46 -20C38 -22 26 -26 18 -34Z
    tail: body -10 -16
      shape main-30 M-18 -20L-26 0L-14 -4L-8 2L0 -16Z
    legs: body 4 -8
      line ink 5 M-8 -8L-8 -1M-14 0L-2 0M16 -8L16 -1M10 0L22 0
    body: puppet 0 -30
      shape main M-24 -72L-30 -94L-8 -82C2 -84 14 -84 22 -82L42 -94L38 -70C46 -50 42 -6 6 -6C-30 -6 -36 -46 -24 -72Z
      patch cream M-12 -34C-4 -26 20 -26 30 -34C30 -16 20 -9 8 -9C-6 -9 -12 -18 -12 -34Z
      line main 2.5 M-4 -24Q0 -20 4 -24M10 -24Q14 -20 18 -24M4 -16Q8 -12 12 -16
      oval cream -7 -56 16
      oval cream 25 -56 16
      eye ink -5 -56 0.95
      eye ink 24 -56 0.95
      shape #F0A83A M4 -52L15 -52L9 -40Z
    wing_near: body -22 -54
      shape main-15 M-18 -62C-40 -56 -50 -34 -46 -14L-38 -20L-32 -12L-26 -20L-18 -16C-10 -30 -10 -46 -18 -62Z`,
  },
  pigeon: {
    moves: ["breathe", "hop", "swoop"],
    colors: { main: "#C6D2DE", dark: "#8496AE" },
    limbs: `
    tail: body -24 -28
      shape dark M-20 -38L-62 -36L-56 -28L-64 -22L-54 -16L-18 -18Z
    legs: body 2 -8
      line #C9562E 4.5 M-6 -8L-6 -1M-12 0L2 0M12 -8L12 -1M6 0L20 0
    head: body 20 -44
      shape main M0 -40C4 -56 -4 -88 26 -88C52 -88 52 -64 46 -52C42 -40 38 -30 24 -26Z
      patch #6FB3A0 M2 -42C14 -46 32 -44 46 -52C43 -40 38 -30 24 -26C14 -28 4 -34 2 -42Z
      shape #F0A83A M46 -70L66 -62L45 -56Z
      eye ink 34 -66 0.85
      dot #F08A6A/45 22 -56 6 4
    body: puppet 0 -30
      shape main M-32 -28C-34 -48 -8 -54 14 -46C36 -40 40 -10 8 -7C-16 -6 -30 -12 -32 -28Z
    wing_near: body 4 -40
      shape dark M14 -40C-4 -50 -30 -48 -50 -32L-40 -28L-43 -20L-30 -21L-28 -13C-8 -14 12 -22 14 -40Z`,
  },
  peacock: {
    colors: { main: "#2F7FD0" },
    limbs: `
    tail: body -12 -34
      shape #23705E M-8 -28L-56 -24C-68 -56 -44 -96 -4 -90Z
      ${plume(-6, -88) + plume(-29, -85) + plume(-48, -70) + plume(-58, -49) + plume(-56, -27)}
      line #8FE3B5 2 M-12 -36L-9 -72M-14 -36L-25 -70M-16 -35L-38 -59M-18 -33L-43 -45
    leg_1: puppet 10 -18
      rod #C99A4A 2.5 M10 -20L10 -2L19 -2
    leg_2: puppet -2 -18
      rod #C99A4A 2.5 M-2 -20L-2 0L7 0
    head: body 18 -42
      line ink 2.5 M28 -86L20 -101M31 -86L31 -104M34 -86L42 -101
      oval #5BE8E0 20 -102 4
      oval #5BE8E0 31 -106 4
      oval #5BE8E0 42 -102 4
      shape main M8 -40C20 -50 12 -60 13 -72C16 -94 50 -94 49 -72C48 -62 40 -60 38 -56C38 -46 36 -34 24 -28Z
      shape #F0A83A M47 -76L64 -69L46 -65Z
      dot white 35 -73 8 9
      eye ink 36 -73 0.68
    body: puppet 0 -32
      shape main M-22 -32C-18 -50 6 -50 24 -46C40 -40 34 -16 8 -16C-6 -16 -18 -20 -22 -32Z
    wing_near: body 10 -40
      shape #58C4B0 M16 -40C2 -50 -18 -46 -32 -32L-22 -30L-22 -23L-12 -25L-8 -19C6 -20 16 -28 16 -40Z
      line bronze 2.5 M4 -38Q-4 -32 -14 -34`,
  },
} satisfies Record<string, Animal>;
