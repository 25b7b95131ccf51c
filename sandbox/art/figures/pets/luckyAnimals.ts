/*
 * Describes the lion, ram, fawn and dragon as colours and a limbs string, with moves for the
 * dragon only. The lion reuses the cub template from the beasts, so it shares that body, its four
 * legs and its fixed eyes, nose and mouth, and must define both main and dark. The other three are
 * written in full; of these, the ram calls face, while the fawn and dragon place their features by
 * hand. Both helpers run while this module loads, after the modules that export them, and the
 * table then holds plain finished text.
 */
import type { Animal } from "../animalFigure";
import { cub } from "./beasts";
import { face } from "./face";

/**
 * The lion's mane is passed as ears because cub lists that limb ahead of head. Its first path runs
 * over two lines: the deeper-indented one starting with C continues the outline and closes it with
 * Z. The cream muzzle is in marks, so cub's nose and mouth still come after it. The ram's face(36,
 * -55, 10, 0.62) gives eyes at x 26 and 46 and cheeks at 20 and 52, within a head from 6 to 58.
 * The dragon's glowing ball belongs to arm_near, and so goes where that arm goes.
 */
export const LUCKY_ANIMALS = {
  lion: {
    colors: { main: "#F6C84A", dark: "#D5452D", mane: "#E8583A" },
    limbs: cub({
      tail: `
      shape mane M-20 -22C-40 -16 -58 -30 -52 -46C-62 -52 -56 -68 -48 -72C-46 -62 -34 -64 -32 -52C-22 -48 -26 -36 -16 -32Z
      line cream 3 M-32 -30C-46 -32 -46 -48 -38 -46`,
      ears: `
      shape mane M-12 -34C-28 -34 -30 -50 -22 -56C-32 -68 -20 -82 -10 -79C-10 -94 6 -98 12 -91C18 -102 34 -100 37 -90C50 -96 62 -86 58 -76
        C72 -72 72 -58 65 -53C72 -42 62 -30 52 -33C48 -20 34 -20 30 -25C20 -16 8 -20 6 -26C-2 -22 -12 -26 -12 -34Z
      line cream 2.5 M-16 -44Q-23 -46 -19 -50M-12 -70Q-20 -68 -17 -63M0 -85Q2 -91 7 -87M44 -85Q51 -87 51 -80M60 -66Q65 -64 61 -59
      oval bronze 22 -22 7
      line ink 2 M22 -21L22 -16`,
      marks: `
      dot cream 22 -41 15 9
      line white 5 M0 -66Q7 -73 15 -67M29 -67Q37 -73 44 -66
      oval #4FB09C 22 -76 6`,
    }),
  },
  ram: {
    colors: { main: "#8F7FB8", wool: "#FFFFFF>#D5E6F4" },
    limbs: `
    tail: body -38 -36
      shape wool M-36 -28C-56 -22 -68 -34 -60 -44C-62 -56 -44 -58 -38 -46Z
    leg_1: puppet 18 -16
      shape main-30 M13 -20L14 0L24 0L25 -20Z
    leg_3: puppet -14 -16
      shape main-30 M-19 -20L-18 0L-8 0L-7 -20Z
    leg_2: puppet 6 -16
      shape main M0 -20L1 1L12 1L13 -20Z
    leg_4: puppet -26 -16
      shape main M-32 -20L-31 1L-20 1L-19 -20Z
    body: puppet 0 -30
      shape wool M-32 -16C-48 -16 -52 -34 -42 -40C-48 -56 -32 -66 -22 -60C-16 -72 4 -72 8 -60C30 -64 38 -44 32 -34C38 -20 24 -10 14 -16C8 -6 -6 -8 -10 -14C-16 -8 -28 -8 -32 -16Z
      line #7FB8DC 3 M-30 -32C-36 -44 -18 -50 -16 -40C-15 -34 -24 -32 -24 -38M-8 -24Q0 -20 6 -26
    head: body 22 -44
      oval bronze 54 -66 10
      shape #FFE9CF M6 -58C6 -76 20 -80 32 -80C46 -80 58 -72 58 -56C58 -40 44 -33 32 -33C18 -33 6 -42 6 -58Z
      shape wool M10 -70C2 -80 12 -90 20 -87C24 -98 40 -98 43 -87C54 -90 60 -78 53 -71C48 -66 42 -68 40 -71C36 -64 26 -65 24 -71C20 -66 14 -66 10 -70Z
      oval bronze 3 -64 14
      line bronze-45 3 M10 -60C8 -72 -6 -72 -5 -63C-4 -57 3 -58 3 -63
      ${face(36, -55, 10, 0.62)}`,
  },
  fawn: {
    colors: { main: "#5A68B8", light: "#BFF4F0" },
    limbs: `
    tail: body -30 -44
      shape light M-28 -38C-44 -38 -50 -50 -46 -60C-38 -54 -30 -54 -26 -46Z
    leg_1: puppet 16 -28
      shape main-30 M10 -32L14 0L23 0L23 -32Z
    leg_3: puppet -14 -28
      shape main-30 M-20 -32L-17 0L-8 0L-6 -32Z
    leg_2: puppet 6 -28
      shape main M-1 -32L2 1L12 1L13 -32Z
      patch bronze M4 -6L10 -6L10 -1L4 -1Z
    leg_4: puppet -24 -28
      shape main M-33 -34L-29 1L-19 1L-16 -32Z
      patch bronze M-27 -6L-21 -6L-21 -1L-27 -1Z
    body: puppet 0 -36
      shape main M-34 -36C-34 -52 -14 -52 4 -50L12 -64L32 -58C32 -40 30 -22 10 -21C-10 -19 -34 -18 -34 -36Z
      patch cream M16 -52L30 -54C30 -40 27 -28 18 -24C14 -34 14 -44 16 -52Z
      patch #FFE19A M-18 -46Q-17 -40 -11 -39Q-17 -38 -18 -32Q-19 -38 -25 -39Q-19 -40 -18 -46Z
      dot light -4 -41 2.4
      dot light -7 -30 2
      dot light 4 -33 1.8
    head: body 22 -56
      glow #9FF0FF/70 24 -102 40 26
      rod light 3.5 M14 -86C8 -96 2 -102 4 -116M7 -98L-5 -102M5 -106L13 -113M34 -86C40 -96 46 -102 44 -116M41 -98L53 -102M43 -106L35 -113
      shape main M4 -72C-8 -70 -18 -78 -20 -88C-8 -92 4 -86 8 -80ZM44 -72C56 -70 64 -78 66 -88C56 -92 46 -86 42 -80Z
      shape main+15 M0 -68C0 -84 12 -90 25 -90C38 -90 50 -82 50 -68C50 -56 38 -47 27 -47C14 -47 0 -54 0 -68Z
      dot cream 27 -56 12 7
      eye ink 14 -69 0.7
      eye ink 38 -69 0.7
      dot ink 27 -58 3.4 2.4
      patch #FFE19A M26 -87Q27 -81 32 -80Q27 -79 26 -73Q25 -79 20 -80Q25 -81 26 -87Z`,
  },
  dragon: {
    moves: ["hover", "glide", "swoop"],
    colors: { main: "#4FC0B0", mane: "#F27A50" },
    limbs: `
    tail: body -30 -30
      shape mane M-50 -52C-68 -54 -72 -72 -64 -86C-60 -78 -54 -80 -52 -74C-44 -78 -36 -62 -44 -52Z
      shape main M-22 -18C-46 -14 -60 -34 -53 -60C-48 -62 -46 -60 -45 -58C-44 -44 -36 -38 -24 -42Z
    arm_far: body 22 -32
      shape main-25 M20 -38L38 -32L42 -24L33 -22L20 -26Z
    body: puppet 0 -30
      shape mane M-32 -40L-30 -54L-20 -46L-13 -58L-6 -46L0 -60L8 -44Z
      shape main M-34 -38C-22 -50 -10 -38 0 -46L6 -60L30 -54C34 -30 22 -10 -2 -10C-14 -10 -28 -14 -34 -22Z
      patch cream M28 -48C30 -28 18 -12 -2 -12C-12 -12 -22 -15 -28 -19C-6 -16 12 -24 16 -48Z
      line bronze-20 2 M16 -38L27 -36M11 -28L21 -22M2 -22L7 -14
      shape main M-24 -24C-24 -34 -8 -34 -8 -22L-6 -6L-20 -4Z
    arm_near: body 6 -32
      shape main M0 -34C4 -40 12 -36 20 -26L16 -18C8 -20 0 -26 0 -34Z
      glow #FFF0A8 28 -22 16
      oval #FFF6D8 28 -22 8
    head: body 18 -54
      shape mane M2 -56L-16 -54L-8 -64L-22 -72L-8 -76L-14 -90L6 -86Z
      rod bronze 4.5 M12 -88L2 -108M7 -98L-5 -99M34 -90L36 -110M35 -100L45 -105
      shape main M-4 -72C-4 -88 10 -94 24 -94C36 -94 44 -88 47 -76C62 -78 68 -70 66 -62C64 -50 44 -48 26 -48C8 -48 -4 -56 -4 -72Z
      dot cream 46 -57 15 6
      eye ink 14 -73 0.75
      eye ink 37 -76 0.68
      dot ink 58 -69 1.8
      line ink 2.5 M34 -59Q44 -54 54 -58
      line bronze 2.5 M62 -62C76 -64 70 -48 80 -48M28 -60C16 -60 20 -46 8 -46`,
  },
} satisfies Record<string, Animal>;
