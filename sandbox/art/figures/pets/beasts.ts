/*
 * Describes the fox, panda, tiger and rabbit as colours plus a limbs string. The first three pass
 * their own tail, ears and marks to the cub template, which is exported, so a change to its
 * outline reaches pets in other modules too. The rabbit is drawn in full and takes its eyes,
 * cheeks and mouth from face, whereas cub has fixed eyes, nose and mouth of its own. The strings
 * are put together once, while the module loads.
 */
import type { Animal } from "../animalFigure";
import { PALETTE } from "../figureNotation";
import { face } from "./face";

/** The body that the fox and similar pets share. */
export const cub = ({ tail, ears, marks }: Record<"tail" | "ears" | "marks", string>) => `
    tail: body -18 -24
      ${tail}
    leg_1: puppet 20 -14
      shape dark M13 -18L12 0L25 0L25 -18Z
    leg_3: puppet -16 -14
      shape dark M-24 -18L-24 0L-11 0L-10 -18Z
    body: puppet 0 -24
      shape main M-26 -20C-28 -42 -4 -46 16 -42C32 -40 34 -18 26 -10C10 -4 -22 -4 -26 -20Z
    leg_2: puppet 8 -12
      shape dark M1 1L0 -10C0 -20 17 -20 17 -10L15 1Z
    leg_4: puppet -12 -12
      shape dark M-20 1L-22 -10C-22 -20 -4 -20 -4 -10L-6 1Z
    ears: head 22 -70
      ${ears}
    head: body 20 -40
      shape main M-12 -54C-12 -76 6 -82 22 -82C40 -82 54 -74 54 -54C54 -40 36 -30 22 -30C6 -30 -12 -40 -12 -54Z
      ${marks}
      eye ink 8 -55 0.72
      eye ink 36 -55 0.72
      dot ink 22 -44 4.5 3.2
      line ink 2.5 M16 -38Q22 -34 28 -38`;

/**
 * cub puts marks between the head's outline and its eyes, so that the panda's dark patches lie
 * under the eyes: the first patch surrounds 8 -55, where cub sets an eye. Marks are thus tied to
 * cub's fixed face and have to move with it. For the rabbit, face(22, -50, 12) gives eyes at x 10
 * and 34, cheeks at 4 and 40, and a mouth from 18 to 26 at y -41. The pink nose at 22 -44 is
 * placed by hand between them, so it must be shifted along with the call.
 */
export const BEASTS = {
  fox: {
    colors: { main: "#F0903C", dark: "#5A3026" },
    limbs: cub({
      tail: `
      shape main M-14 -18C-44 -20 -70 -36 -64 -70C-48 -64 -38 -70 -34 -54C-26 -48 -16 -34 -10 -28Z
      shape cream M-64 -70C-48 -64 -38 -70 -34 -54C-44 -44 -54 -48 -64 -46C-66 -54 -66 -62 -64 -70Z`,
      ears: `
      shape main M-6 -64L-10 -92L12 -78ZM32 -78L52 -92L50 -62Z
      patch dark M-3 -70L-5 -82L6 -75ZM38 -75L47 -82L46 -70Z`,
      marks:
        "patch cream M-11 -50C2 -56 12 -52 22 -44C32 -52 42 -56 53 -50C50 -38 34 -31 22 -31C8 -31 -8 -38 -11 -50Z",
    }),
  },
  panda: {
    colors: { main: PALETTE.snow, dark: "#3A3440" },
    limbs: cub({
      tail: "oval main -28 -26 9",
      ears: `
      oval dark -6 -78 11
      oval dark 48 -78 11`,
      marks: `
      patch dark M-5 -52C-7 -66 10 -72 18 -62C20 -50 11 -41 4 -41C-2 -41 -4 -46 -5 -52Z
      patch dark M49 -52C51 -66 34 -72 26 -62C24 -50 33 -41 40 -41C46 -41 48 -46 49 -52Z`,
    }),
  },
  tiger: {
    colors: { main: "#F2A83A", dark: "#4A2E2A" },
    limbs: cub({
      tail: `
      rod main 9 M-20 -22C-48 -20 -58 -38 -50 -60
      line dark 9 M-50 -60L-51 -52M-45 -28L-37 -24`,
      ears: `
      oval main -4 -76 11
      oval main 46 -76 11
      dot dark -4 -75 5
      dot dark 46 -75 5`,
      marks: `
      patch cream M-11 -46C2 -52 12 -48 22 -44C32 -48 42 -52 53 -46C50 -36 34 -31 22 -31C8 -31 -8 -36 -11 -46Z
      line dark 3.5 M12 -77Q22 -73 32 -77M14 -70Q22 -67 30 -70M22 -80L22 -66M-10 -60L-2 -58M54 -60L46 -58`,
    }),
  },
  rabbit: {
    moves: ["breathe", "hop", "pounce"],
    colors: { main: "#F3E6D2", pink: "#F4A0A0" },
    limbs: `
    tail: body -28 -20
      oval white -34 -22 10
    leaf: head 10 -66
      shape main-12 M20 -68C14 -86 18 -108 30 -110C40 -104 38 -82 32 -66Z
      shape main M4 -64C-10 -78 -20 -100 -10 -108C4 -108 16 -86 18 -68Z
      patch pink M7 -72C-2 -82 -9 -96 -7 -101C1 -98 10 -84 11 -73Z
    body: puppet 0 -20
      shape main M-30 -18C-32 -44 -6 -50 12 -42C28 -34 30 -14 22 -4C8 0 -28 2 -30 -18Z
    leg_near: puppet -14 -10
      shape main M-26 -10C-26 -28 -2 -28 -4 -10C6 -10 8 1 0 1L-20 1C-24 0 -26 -4 -26 -10Z
    arm_near: body 16 -22
      shape main M10 -20L11 -2C12 3 24 3 23 -3L22 -20Z
    head: body 16 -36
      shape #56A05A M-2 -32L34 -30L22 -16Z
      shape main M-10 -46C-10 -66 6 -73 20 -73C36 -73 48 -62 48 -46C48 -32 34 -26 20 -26C4 -26 -10 -32 -10 -46Z
      ${face(22, -50, 12)}
      dot pink-15 22 -44 3 2.2`,
  },
} satisfies Record<string, Animal>;
