/*
 * Holds the drawings of seven pets as text and turns the one asked for into a figure. Each entry
 * gives colours and a limbs string, in which a line such as leg_1: puppet 20 -14 opens a limb and
 * the lines under it draw its parts, with outlines in SVG path syntax. The fox, panda and tiger
 * fill one shared template through cub; the other four write their limbs in full. The strings are
 * built once, when the module loads; pet then looks an entry up by its key and hands it to animal.
 */
import { type Animal, animal } from "./animals";
import { PALETTE } from "./notation";

/** The body that all cubs share; they differ in colours, ears, tail and marks. */
const cub = ({ tail, ears, marks }: Record<"tail" | "ears" | "marks", string>) => `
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
 * The word after a limb's colon is puppet or another limb of the same string, so renaming a limb
 * means changing the lines that hang from it; in cub, ears names head although head comes later.
 * Colour words come from the entry's own colors or, like ink and cream, from outside it. cub draws
 * with main and dark, so its users define both, while the crane needs no main. Only the owl and
 * pigeon list moves. A slot text that opens with a newline just leaves a blank line before it, so
 * the panda's one-line tail fits as well.
 */
const PETS = {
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
} satisfies Record<string, Animal>;

/**
 * satisfies checks each entry against Animal but keeps the literal keys, so this is the union of
 * fox, panda, tiger, crane, turtle, owl and pigeon. Annotating PETS as Record<string, Animal>
 * would widen it to string, and a misspelt kind would then compile. A new entry in the table
 * extends the union by itself.
 */
export type PetKind = keyof typeof PETS;
/**
 * Object.keys is typed as string[], hence the cast, which holds because PETS is a plain literal
 * with no keys beyond those in its type. The order is that of the table, fox first and pigeon
 * last, since none of the names looks like an integer; moving an entry therefore changes the index
 * at which a kind is found.
 */
export const PET_KINDS = Object.keys(PETS) as PetKind[];

/** A pet, which runs beside the hero. */
export const pet = (kind: PetKind) => animal(PETS[kind], 38, -92);
