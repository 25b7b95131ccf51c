/** Hair, hats and faces of humans. */

export interface Style {
  /** Hangs behind the head, after the place of its joint. */
  back: string;
  /** Lies on the head. */
  top: string;
  /** Has long lashes. */
  soft?: boolean;
  /** Where the style brings its own colour. */
  hair?: string;
  /** A limb before the face. */
  front?: string;
}

export const FRINGE = `
  shape hair M-38 -16C-50 -50 -42 -86 2 -88C44 -90 52 -56 43 -30C41 -42 37 -50 31 -55C29 -49 25 -45 18 -43
    C20 -49 19 -54 16 -58C8 -48 -8 -43 -21 -43C-27 -38 -28 -28 -27 -18C-31 -13 -36 -13 -38 -16Z
  line hair+45 4 M-28 -64Q-16 -78 2 -79`;

const KNOT = `
  shape hair M-26 -92C-26 -114 10 -114 10 -92C10 -84 -26 -84 -26 -92Z
  shape sash M-22 -92Q-8 -86 8 -92L9 -84Q-8 -78 -23 -84Z
  rod metal 3 M-36 -100L22 -92`;

export const STYLES = {
  topknot: {
    back: `-14 -196 0
      shape hair M8 -12C-32 -22 -64 6 -68 50C-60 42 -54 40 -46 42C-48 56 -52 66 -62 76C-34 74 -14 52 -8 24Z`,
    top: FRINGE + KNOT,
  },
  flowing: {
    soft: true,
    back: `-14 -176 0
      shape hair M-16 -14C-44 6 -38 66 -52 100C-30 104 -6 96 6 76L44 52C60 56 58 26 54 6Z`,
    top: `${FRINGE}
      shape hair M-30 -84C-44 -104 -16 -114 -8 -96C2 -114 30 -106 16 -86Z
      shape metal M-14 -90L-2 -90L-2 -82L-14 -82Z
      shape #FF9DB0 M20 -78C26 -88 38 -86 36 -76C46 -76 46 -64 36 -64C34 -56 22 -58 22 -66C14 -66 12 -76 20 -78Z`,
  },
  braid: {
    soft: true,
    back: `-30 -164 0
      shape sash M-22 90L-30 110L-18 104L-10 112L-10 90Z
      shape hair M10 -12C-22 -8 -28 14 -20 28C-34 36 -34 56 -24 62C-32 72 -28 86 -20 94L-10 94C0 86 0 72 -6 62
        C6 54 4 36 -4 28C6 22 14 4 10 -12Z
      line hair-60 3 M-18 30L-6 26M-22 62L-8 60`,
    top: `${FRINGE}
      rod sash 7 M-37 -50Q2 -66 42 -46
      shape metal M8 -64L17 -57L10 -49L1 -56Z`,
  },
  buns: {
    soft: true,
    back: `-32 -204 0
      shape sash M-2 -2C-18 14 -24 36 -18 60L-8 52L-2 62C-6 38 0 18 8 4Z
      shape hair M2 18C-14 44 -14 72 -6 86C12 88 24 80 30 68L22 24Z`,
    top: `
      oval hair -28 -90 17
      oval hair 26 -92 15
      ${FRINGE}
      rod sash 5 M-42 -80Q-28 -70 -14 -80M14 -82Q26 -74 38 -82`,
  },
  strawhat: {
    back: `-24 -160 0
      shape hair M-4 -20C-24 -10 -32 18 -40 34C-30 32 -26 32 -22 36C-6 32 10 16 14 -8Z`,
    top: `${FRINGE}
      shape #D8AE62 M-72 -48C-44 -66 -18 -102 2 -112C22 -102 48 -70 78 -54C50 -36 -44 -32 -72 -48Z
      line #9C7134 2.5 M2 -108L-36 -50M2 -108L4 -46M2 -108L44 -52
      line sash 5 M-30 -66Q4 -56 40 -70`,
  },
  scholar: {
    back: `-30 -194 0
      shape sash M4 -6C-26 -4 -40 20 -54 54L-40 54L-34 64C-28 34 -16 16 4 8Z
      shape hair M-2 24C-12 44 -10 62 -4 70L16 64L14 24Z`,
    top: `${FRINGE}
      shape sash-60 M-30 -74L-26 -112C-8 -120 20 -120 32 -108L38 -70Z
      shape sash-50 M-40 -58L-36 -84C-12 -94 22 -94 42 -80L44 -54C20 -70 -16 -70 -40 -58Z
      shape metal M14 -86L24 -84L23 -72L13 -74Z`,
  },
  shaven: {
    back: `-32 -176 0
      shape sash M2 -4C-14 -8 -28 4 -46 4L-40 14L-46 24C-26 26 -12 18 2 8Z`,
    top: `
      shape skin M-36 -46C-40 -90 42 -92 40 -46C20 -58 -16 -58 -36 -46Z
      line white 4 M-22 -70Q-12 -80 2 -80
      rod sash 8 M-36 -48Q2 -64 40 -46`,
  },
  helmet: {
    back: `-2 -226 0
      shape sash M2 0C-18 -30 -58 -24 -72 18C-64 12 -58 12 -52 16C-56 28 -56 36 -62 46C-38 40 -14 26 2 8Z`,
    top: `${FRINGE}
      shape #8FA3AE M-42 -14C-52 -54 -40 -104 2 -104C44 -104 54 -62 46 -30C42 -40 42 -48 36 -58C12 -68 -12 -66 -24 -56
        L-28 -16Z
      shape metal M-34 -56C-16 -72 20 -74 44 -56L42 -44C20 -58 -12 -56 -32 -44Z
      shape metal M-5 -102L9 -102L6 -118L-2 -118Z`,
  },
  bandit: {
    back: `-32 -172 0
      shape sash M2 -4C-14 -10 -30 0 -46 -4L-38 8L-48 20C-26 22 -12 16 2 8Z`,
    top: `
      shape sash-10 M-38 -40C-46 -92 48 -96 42 -42C20 -54 -14 -54 -38 -40Z
      line sash+30 4 M-26 -66Q-16 -78 0 -80
      shape #4A3A40 M-36 -24Q4 -12 40 -26C38 -4 24 4 4 4C-18 4 -32 -6 -36 -24Z
      line ink 6 M-14 -44L2 -38M16 -38L33 -44`,
  },
  elder: {
    hair: "#DCDCD8",
    back: `-20 -160 0
      shape hair M-10 -20C-24 0 -24 24 -18 40L4 30L4 -20Z`,
    top: FRINGE + KNOT,
    front: `beard: head 0 -120 0
      shape hair+40 M-22 -16C-8 -4 2 -12 10 -12C20 -12 28 -6 36 -16C40 10 24 34 6 46C-8 34 -24 10 -22 -16Z`,
  },
} satisfies Record<string, Style>;
export type HeadStyle = keyof typeof STYLES;

export const FACE = {
  bold: `
    eye eye -16 0 1
    eye eye 15 0 1`,
  soft: `
    eye #5A2A3A -16 0 1
    eye #5A2A3A 15 0 1
    line ink 3.5 M-24 -8Q-16 -13 -9 -8M8 -8Q16 -13 23 -8`,
  /** Eyes pressed shut and the mouth open, be it from a blow or from laughing. */
  squeezed: "line ink 5 M-25 -7L-10 0L-25 7M24 -7L9 0L24 7",
  smile: "line #A8483A 3 M6 -11Q11 -7 17 -11",
  open: "shape #A8383A M2 -17Q11 -12 21 -17Q19 -3 11 -3Q4 -3 2 -17Z",
};
