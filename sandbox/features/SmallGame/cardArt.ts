/*
 * Describes eight plants and sea creatures in the text notation that `draw` turns into SVG markup.
 * Each line of the notation is one piece with its kind, colour and coordinates, and the pieces are
 * listed from back to front, so highlights and eyes come after the body they lie on. The
 * coordinates stay within 44 of the centre in both directions. The icons shrink them by 0.86, and
 * 44 * 0.86 is about 38, which leaves roughly 2 px for outlines inside the 80 px picture. The keys
 * also serve as the icons' file names.
 */
import { draw } from "../../art/figures/figureNotation";

/** Pictures on the card game's cards, about 84 px in size and centred on (0, 0). Each has a distinct outline. */
export const HERBS = {
  ginseng: draw(`
    shape #5FB04A M0 -20C-18 -22 -26 -34 -24 -42C-12 -42 -2 -34 0 -26C2 -36 12 -42 24 -42C26 -32 16 -22 0 -20Z
    shape #EBC47E M-10 -22C-22 -14 -20 -2 -14 4C-26 8 -32 18 -34 32C-24 30 -14 24 -8 18C-8 28 -6 36 0 42C8 36 8 28 8 18C16 24 24 30 34 30C32 18 24 8 14 4C20 -4 20 -14 10 -22Z
    line #B8843E 2.5 M-8 -8L4 -8M-4 2L8 2M-22 20L-16 22M22 18L18 22`),
  lingzhi: draw(`
    shape #D8924E M-6 4C-8 20 -14 30 -16 40L4 40C6 28 8 16 8 4Z
    shape #B83A2C M-40 2C-42 -26 -18 -40 4 -38C28 -36 44 -18 40 2C28 14 -24 14 -40 2Z
    line #FFE0A0 4.5 M-34 4C-16 12 22 12 34 3
    line #F08A5A 4 M-24 -8C-20 -22 -6 -28 6 -26M-10 -4C-6 -12 4 -14 12 -12`),
  mint: draw(`
    rod #3A8A46 4 M0 42L0 6
    shape #4FB860 M0 8C-16 -2 -16 -26 0 -42C16 -26 16 -2 0 8Z
    shape #3FA452 M-2 16C-20 18 -38 6 -42 -12C-24 -14 -6 -4 -2 16ZM2 16C20 18 38 6 42 -12C24 -14 6 -4 2 16Z
    line #D0F5B4 3 M0 0L0 -28M-10 8L-30 -6M10 8L30 -6`),
  lotus: draw(`
    shape #9A62D8 M-14 20C-34 18 -44 2 -42 -12C-28 -12 -16 -4 -12 8ZM14 20C34 18 44 2 42 -12C28 -12 16 -4 12 8Z
    shape #B884EE M-8 22C-28 8 -30 -14 -22 -28C-8 -22 0 -8 0 10ZM8 22C28 8 30 -14 22 -28C8 -22 0 -8 0 10Z
    shape #DDB8FF M0 24C-16 8 -16 -20 0 -38C16 -20 16 8 0 24Z
    shape #4FB08A M-32 26Q0 40 32 26L22 36Q0 44 -22 36Z`),
  scallop: draw(`
    shape #E8688A M-14 22L14 22L18 38L-18 38Z
    shape #F88AA6 M0 28C-14 26 -40 8 -40 -14C-38 -24 -32 -28 -26 -26C-24 -36 -14 -38 -9 -34C-4 -42 4 -42 9 -34C14 -38 24 -36 26 -26C32 -28 38 -24 40 -14C40 8 14 26 0 28Z
    line #FFE0E6 4 M-4 20L-26 -14M-1 20L-9 -24M1 20L9 -24M4 20L26 -14`),
  conch: draw(`
    shape #F4B44E M-14 -26C-12 -36 -4 -42 4 -42C6 -36 8 -32 16 -28C34 -22 42 -4 34 12C26 28 8 38 -10 42C-10 34 -12 28 -20 24C-36 14 -38 -14 -14 -26Z
    shape #FFE4C0 M4 -4C20 -8 30 2 26 14C20 26 4 34 -8 38C-10 22 -8 2 4 -4Z
    line #B8701E 3.5 M-14 -26Q2 -18 18 -27M-26 -12Q-14 -4 2 -6M-28 4Q-20 10 -8 10`),
  starfish: draw(`
    shape #F0703A M0 -42C8 -40 8 -24 14 -16C22 -12 40 -18 42 -8C42 0 26 6 22 14C22 24 32 36 24 40C14 42 8 28 0 26C-8 28 -14 42 -24 40C-32 36 -22 24 -22 14C-26 6 -42 0 -42 -8C-40 -18 -22 -12 -14 -16C-8 -24 -8 -40 0 -42Z
    dot #FFD9A0 0 -26 4
    dot #FFD9A0 0 -12 4
    dot #FFD9A0 26 -6 4
    dot #FFD9A0 -26 -6 4
    dot #FFD9A0 16 26 4
    dot #FFD9A0 -16 26 4
    eye ink -8 4 0.5
    eye ink 8 4 0.5`),
  snail: draw(`
    shape #BFE4F6 M-42 34C-44 22 -30 18 -20 20L30 22C40 24 42 34 34 38L-34 40Z
    shape #4A9ADC M36 0C36 22 18 34 -2 32C-22 30 -34 14 -32 -6C-30 -28 -10 -40 8 -36C26 -32 36 -16 36 0Z
    line #DDF4FF 5 M26 4C24 18 10 24 -4 20C-18 16 -22 0 -14 -12C-6 -22 10 -20 14 -8C16 2 8 8 0 4`),
};

/**
 * Derived from the keys above, so a new drawing extends the type by itself, and code that names a
 * removed one no longer compiles. Renaming a key also changes the path of its icon.
 */
export type Herb = keyof typeof HERBS;
