import type { IconName } from "./icons";

/**
 * Drawn like the figures, in the notation of `draw`, 80 x 80 around (0, 0). Where an icon must have one colour, its
 * drawing in `ICONS` is used instead.
 */
export const COLORED_ICONS: Partial<Record<IconName, string>> = {
  hero: `
    shape #5A4248 M-25 -4C-34 18 -28 30 -16 34L18 34C30 28 34 14 25 -4Z
    shape skin M-20 -6C-24 12 -18 28 0 28C18 28 24 12 20 -6Z
    eye ink -9 9 0.85
    eye ink 9 9 0.85
    shape #D5452D M-24 24Q0 34 24 24L33 37Q0 42 -33 37Z
    shape #F2C66A M-39 6C-28 0 -15 -20 -5 -34C-1 -39 3 -39 7 -34C16 -20 28 0 39 6C26 0 -26 0 -39 6Z
    line #A9702E 2.5 M-1 -32L-21 0M1 -32L1 -1M4 -32L23 0`,
  pet: `
    shape #F08A3C M-30 -34C-18 -32 -10 -26 -6 -20L6 -20C10 -26 18 -32 30 -34C35 -20 34 -8 32 0C36 6 38 10 38 14
      C24 24 14 32 0 33C-14 32 -24 24 -38 14C-38 10 -36 6 -32 0C-34 -8 -35 -20 -30 -34Z
    patch #7A3A26 M-26 -27C-18 -24 -14 -20 -12 -16C-18 -14 -22 -10 -26 -6C-28 -14 -28 -20 -26 -27ZM26 -27
      C18 -24 14 -20 12 -16C18 -14 22 -10 26 -6C28 -14 28 -20 26 -27Z
    patch cream M-35 14C-24 8 -10 8 -3 16L0 12L3 16C10 8 24 8 35 14C22 23 12 30 0 30C-12 30 -22 23 -35 14Z
    eye ink -14 2 0.8
    eye ink 14 2 0.8
    dot ink 0 18 5 4`,
  /** A gate. */
  adventure: `
    shape #C3CCC4 M-36 36L-36 -4C-36 -48 36 -48 36 -4L36 36Z
    line #6E7B7A 2.5 M-35 8L-25 8M35 8L25 8M-33 -16L-23 -10M33 -16L23 -10M0 -36L0 -26
    shape #D5452D M-24 36L-24 -2C-24 -32 24 -32 24 -2L24 36Z
    line ink 3 M0 -24L0 36
    line bronze 3.5 M-12 2L-12 2M-12 26L-12 26M12 2L12 2M12 26L12 26
    rod bronze 3 M-6 10L-6 17M6 10L6 17`,
  /** A pavilion. */
  city: `
    shape #FFE7A0 M-20 -12L20 -12L20 34L-20 34Z
    rod red 5 M-19 4L-19 33M19 4L19 33
    shape #7A3A26 M-7 16L7 16L7 34L-7 34Z
    shape #3FA08C M-38 6C-28 4 -20 -4 -16 -12L16 -12C20 -4 28 4 38 6L34 13L-34 13Z
    shape #3FA08C M-28 -17C-18 -18 -8 -24 -3 -34L3 -34C8 -24 18 -18 28 -17L25 -10L-25 -10Z
    oval bronze 0 -34 4.5
    shape #B4BDB8 M-32 31L32 31L32 38L-32 38Z`,
  /** A banner. */
  guild: `
    shape #D5452D M-24 -25L24 -25L24 37L0 23L-24 37Z
    line bronze 3 M-18 -21L-18 25L0 15L18 25L18 -21
    shape bronze M0 -18L13 -4L0 10L-13 -4Z
    dot #D5452D 0 -4 4.5 4.5
    rod wood 5 M-31 -27L31 -27
    oval bronze -32 -27 5
    oval bronze 32 -27 5`,
  /** A market stall. */
  shop: `
    patch #4A221C M-27 -10L27 -10L27 20L-27 20Z
    oval bronze -9 10 8
    oval bronze 8 9 9
    rod wood 4 M-28 -6L-28 34M28 -6L28 34
    shape #B06A3C M-34 16L34 16L31 36L-31 36Z
    shape #3E86B8 M-28 -34L28 -34L38 -8C38 2 24 2 23 -6C22 2 8 2 7.5 -6C7 2 -7 2 -7.5 -6C-8 2 -22 2 -23 -6
      C-24 2 -38 2 -38 -8Z
    patch cream M-17 -32L-6 -32L-8 -6C-8 0 -22 0 -22 -6ZM17 -32L6 -32L8 -6C8 0 22 0 22 -6Z`,
  /** A name seal. */
  account: `
    shape bronze M-1 -18C-8 -32 2 -38 14 -38C26 -38 36 -32 29 -18Z
    line #A9702E 3 M7 -28Q14 -22 21 -28
    shape #4FB09C M-7 -20L35 -20L35 16L-7 16Z
    patch #C9F5DC/60 M24 -15L30 -15L30 11L24 11Z
    shape #E8503A M-36 -4L4 -4L4 36L-36 36Z
    line cream 4 M-27 5L-5 5L-5 27L-27 27L-27 5M-16 5L-16 27M-27 16L-16 16`,
  /** A sealed letter. */
  service: `
    shape #F1DDB2 M-37 -17L29 -29L38 18L-28 30Z
    line #B98A5A 3 M-26 27L-7 5M35 16L12 2
    shape cream M-37 -17L29 -29L4 8Z
    oval red 3 6 11
    dot #FF9C78 0 3 4 4`,
  /** A proclamation. */
  notice: `
    shape cream M-24 -26L24 -26L24 28L-24 28Z
    line #7A5A3E 3.5 M12 -16L12 12M2 -16L2 18M-8 -16L-8 4
    shape red M-17 12L-7 12L-7 22L-17 22Z
    rod wood 7 M-28 -29L28 -29M-28 30L28 30
    oval bronze -32 -29 5
    oval bronze 32 -29 5
    oval bronze -32 30 5
    oval bronze 32 30 5`,
};
