/** They float beside a hero's head. */

import { wave, waveMotion } from "./boneAnimation";
import { type Figure, figure } from "./figure";
import { readLimbs } from "./figureNotation";

/**
 * What differs from weapon to weapon. Only the drawing and the light are required; hiddenWeapon
 * supplies the limbs and the movement that all have in common.
 */
interface Design {
  /**
   * Rows around the origin, which is also the point about which the weapon rocks or spins. The
   * halo has a radius of 62 there, so a much larger drawing would leave it.
   */
  drawing: string;
  /** Colour of the halo. */
  light: string;
  /** Swings, such as a tassel. */
  hangs?: [x: number, y: number, drawing: string];
  /** Small things that float around the weapon. */
  motes?: string;
  /**
   * One full turn per loop instead of gentle rocking. Only the body turns, and whatever hangs from
   * it; the motes stay outside the spin.
   */
  spins?: boolean;
}

/**
 * The point serves twice, as the joint and as the upper end of the string, so that the tassel
 * swings from where it is tied. For 0, 22 the string ends at y = 32 and the fringe, widening from
 * 6 to 14, at y = 50.
 */
const tassel = (x: number, y: number, color = "red"): Design["hangs"] => [
  x,
  y,
  `
      line ${color} 3 M${x} ${y}L${x} ${y + 10}
      shape ${color} M${x - 3} ${y + 10}L${x + 3} ${y + 10}L${x + 7} ${y + 28}L${x - 7} ${y + 28}Z`,
];

/**
 * Four dots at uneven distances and sizes, near the edge of the halo so that they seldom touch the
 * drawing. The colour can be a name or a code.
 */
const motes = (color: string) => `
      dot ${color} -40 -22 3.5
      dot ${color} 42 -8 2.5
      dot ${color} 26 36 3
      dot ${color} -30 32 2`;

const HIDDEN_WEAPONS = {
  coin: {
    light: "#FFF3C4",
    hangs: tassel(0, 22),
    drawing: `
      oval #D8A040 0 -8 31
      line #84501F 2.5 M0 -32C-32 -32 -32 16 0 16C32 16 32 -32 0 -32
      shape #5A2F22 M-8 -16L8 -16L8 0L-8 0Z
      line #FFF3C4 3.5 M-4 -24L4 -24M-4 8L4 8M-17 -12L-17 -4M17 -12L17 -4`,
  },
  bell: {
    light: "#D8F4E8",
    hangs: [
      0,
      8,
      `
      line ink 3 M0 8L0 26
      shape bronze M0 24C12 32 10 42 4 46L0 40L-4 46C-10 42 -12 32 0 24Z`,
    ],
    drawing: `
      rod bronze 3.5 M0 -32C-12 -34 -10 -48 0 -48C10 -48 12 -34 0 -32
      shape #4F9F8C M-32 20C-22 8 -24 -34 0 -34C24 -34 22 8 32 20Q20 10 12 16Q0 6 -12 16Q-20 10 -32 20Z
      line bronze 3.5 M-18 -14Q0 -20 18 -14M-21 2Q0 -5 21 2
      dot bronze 0 -9 3`,
  },
  brush: {
    light: "#E8E0FF",
    hangs: tassel(-26, -38, "#4FB09C"),
    motes: motes("ink"),
    drawing: `
      rod #8A3FA6 9 M-26 -38L6 6
      rod bronze 10 M-27 -39L-24 -35M3 2L7 8
      shape snow M1 14C0 6 10 0 16 4C32 12 32 30 40 44C24 42 6 32 1 14Z
      patch ink M14 32L20 28L22 22L30 22C33 30 35 37 40 44C30 43 21 39 14 32Z`,
  },
  mirror: {
    light: "#CFF0FF",
    hangs: tassel(0, 26, "#3A86E0"),
    motes: motes("white"),
    drawing: `
      shape bronze M0 -46Q12 -46 14 -38Q26 -40 30 -30Q40 -24 36 -14Q44 -4 34 6Q36 20 22 20Q14 32 0 28Q-14 32 -22 20Q-36 20 -34 6Q-44 -4 -36 -14Q-40 -24 -30 -30Q-26 -40 -14 -38Q-12 -46 0 -46Z
      oval #F2FCFF>#5AB0E0 0 -8 26
      line white 4 M-14 -8L0 -24M-6 2L12 -18`,
  },
  seal: {
    light: "#FFD0B0",
    motes: motes("#FFE19A"),
    drawing: `
      shape #8FD8B8 M-24 -2L-16 -28L-8 -20L2 -46L12 -22L18 -30L26 -2Z
      patch white M2 -41L7 -28L2 -31L-3 -27Z
      shape #4FB09C M-29 -2L29 -2L29 28L-29 28Z
      line bronze 3 M-21 18L-21 7L-8 7L-8 18L8 18L8 7L21 7L21 18
      shape red M-31 28L31 28L31 37L-31 37Z`,
  },
  star: {
    light: "#FFF3C4",
    spins: true,
    motes: motes("#FFE19A"),
    drawing: `
      shape bronze M20 -20L12 0L20 20L0 12L-20 20L-12 0L-20 -20L0 -12Z
      shape steel M0 -42L9 -9L42 0L9 9L0 42L-9 9L-42 0L-9 -9Z
      oval #D5452D 0 0 7`,
  },
  hook: {
    light: "#FFE0B0",
    hangs: [
      0,
      -34,
      `
      rod #C9823A 3 M0 -38C-16 -52 -34 -44 -38 -24
      shape red M-41 -26L-34 -25L-33 -6L-47 -8Z`,
    ],
    drawing: `
      shape steel M-5 -24L5 -24L5 22C14 28 26 22 27 8L19 10L32 -16L40 12C38 38 12 44 0 34C-12 44 -38 38 -40 12L-32 -16L-19 10L-27 8C-26 22 -14 28 -5 22Z
      rod #84201A 10 M0 -24L0 -4
      line bronze 2.5 M-5 -19L5 -16M-5 -11L5 -8
      oval bronze 0 -35 9
      dot ink 0 -35 3.5`,
  },
  gourd: {
    light: "#9FDCFF",
    hangs: tassel(16, -4),
    motes: motes("#9FDCFF"),
    drawing: `
      shape #E8FBFF>#4AA8F0 M0 -30C-16 -36 -10 -48 -6 -52L-3 -46L4 -62C14 -50 16 -36 0 -30Z
      shape #D8902E M0 42C-28 42 -34 8 -14 0C-22 -12 -16 -26 0 -26C16 -26 22 -12 14 0C34 8 28 42 0 42Z
      shape #8A5230 M-6 -25L-7 -33L7 -33L6 -25Z
      line red 4 M-13 1Q0 6 13 1
      line #FFE19A 3 M-8 26C-12 14 8 12 8 22C8 28 0 28 0 24`,
  },
  spike: {
    light: "#BFF4F0",
    hangs: tassel(-32, -26, "#5A68B8"),
    motes: motes("white"),
    drawing: `
      shape #9FE0F4 M-6 -16L16 -28L10 -6ZM-14 -4L-14 20L2 8Z
      shape #FFFFFF>#6AC0E8 M-18 -2C-20 -12 -12 -20 -4 -18L44 36Z
      line #3A86B0 2.5 M-6 4L4 -7M6 12L13 3M17 19L22 13
      rod horn 9 M-14 -12L-28 -26
      oval horn -35 -26 6
      oval horn -28 -33 6`,
  },
  umbrella: {
    light: "#FFD0D8",
    hangs: tassel(0, 26, "bronze"),
    motes: `
      line #DFF6FF 2.5 M-38 10L-40 24M-20 18L-22 32M22 12L20 26M38 20L36 34`,
    drawing: `
      rod wood 5 M0 -52L0 28
      shape #D5452D M-46 -2C-40 -34 -16 -44 0 -48C16 -44 40 -34 46 -2Q30 -10 16 -2Q0 -10 -16 -2Q-30 -10 -46 -2Z
      line cream 4 M-31 -22Q0 -34 31 -22
      line #84201A 2.5 M0 -46L-16 -4M0 -46L16 -4`,
  },
  lotus: {
    light: "#FFC5E8",
    motes: motes("#FFE3F0"),
    drawing: `
      shape #4FB09C M-38 20Q0 10 38 20Q20 36 0 34Q-20 36 -38 20Z
      shape #D85AA0 M0 22C-30 28 -46 14 -52 2C-34 -2 -14 6 0 22C14 6 34 -2 52 2C46 14 30 28 0 22Z
      shape #F584BE M0 22C-34 16 -40 -12 -34 -28C-18 -22 -6 -4 0 22C6 -4 18 -22 34 -28C40 -12 34 16 0 22Z
      shape #FFD8E4 M0 24C-26 8 -20 -26 0 -44C20 -26 26 8 0 24Z
      line bronze 3 M-14 14Q0 26 14 14
      line white 2.5 M-3 -26Q-9 -16 -9 -6`,
  },
} satisfies Record<string, Design>;

/** Twice as much as characters have, because a window shows hidden weapons enlarged. */
const DENSITY = 5 / 3;

export type HiddenWeaponKind = keyof typeof HIDDEN_WEAPONS;
/**
 * In the order of the table above, so moving an entry there moves it here too.
 */
export const HIDDEN_WEAPON_KINDS = Object.keys(HIDDEN_WEAPONS) as HiddenWeaponKind[];

export function hiddenWeapon(kind: HiddenWeaponKind): Figure {
  // The type is needed because each entry keeps its exact shape, and the coin, for example, has
  // neither motes nor spins. Without motes the limb stays, but is empty.
  const { drawing, light, hangs, motes = "", spins }: Design = HIDDEN_WEAPONS[kind];
  // The tassel is listed before the body, so it hangs behind it, and yet has the body as its
  // parent: its own swing is added to the weapon's rocking. Without a tassel the row is merely
  // blank.
  const notation = `
    halo: root 0 0
      glow ${light}/70 0 0 62
    puppet: root 0 0
    ${hangs ? `tassel: body ${hangs[0]} ${hangs[1]} ${hangs[2]}` : ""}
    body: puppet 0 0 ${drawing}
    motes: puppet 0 0 ${motes}`;
  // Lists hold angle, x, y, width and height; a single function is the angle alone. Halo and
  // puppet have different parents but rise and fall by the same wave, which keeps the light
  // centred on the weapon. The spin goes from 0 to 360 degrees, so the loop closes without a jump.
  // The tassel swings by 12 against the body's 7, and the motes drift with a delay, so the parts
  // don't move as one block.
  const motions = {
    animation: waveMotion(2.4, {
      halo: [0, 0, wave(0, 6), wave(1, 0.08, 0, 2), wave(1, 0.08, 0, 2)],
      puppet: [0, 0, wave(0, 6)],
      body: spins ? (share) => 360 * share : wave(0, 7, 0.2),
      tassel: wave(0, 12),
      motes: [wave(0, 14, 0.4), 0, 0, wave(1, 0.1, 0.1), wave(1, 0.1, 0.1)],
    }),
  };
  return figure(readLimbs(notation), motions, { density: DENSITY });
}
