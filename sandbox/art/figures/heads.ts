/**
 * Supplies hair, headgear and faces as rows of figure notation, to be set into the limbs of a
 * larger figure. A style is split by depth and movement: a back piece with its own joint, rows for
 * the head itself, and sometimes one more limb in front. Shared pieces such as the fringe are
 * inserted as text, so their place among the rows decides what covers what. Colour names like
 * hair, sash and robe are left for the wearer to define, while fixed colours belong to the object.
 * The eyes and mouths in FACE are kept apart from the styles.
 */
export interface Style {
  /**
   * Behind the head. The first three numbers are the position (x, y) and the angle of the joint that connects it with
   * the head.
   */
  back: string;
  /**
   * Rows without a limb's name or joint, unlike the other two pieces. All styles use the same
   * coordinates here, which is why one fringe fits many of them. Later rows cover earlier ones:
   * the buns come before the fringe, which hides their lower edge, but the crown comes after it
   * and sits on the hair. A style without hair paints its scalp here in the colour "skin".
   */
  top: string;
  /** The face then has long lashes and thin brows. */
  isWomans?: boolean;
  /** If this style has a colour of its own. */
  hair?: string;
  /** An additional limb in front of the head and the body, such as a beard or a necklace. */
  front?: string;
}

/**
 * The outline goes from one temple over the crown to the other and returns along the brow, which
 * leaves the face open between about x = -27 and 31. Many styles insert this text, so a change
 * here shows in all of them. It has to begin with a line break: elsewhere it is joined directly to
 * other pieces, and two rows on one line could not be told apart. The highlight is derived from
 * "hair", so it also suits a style with its own hair colour.
 */
export const FRINGE = `
  shape hair M-38 -16C-50 -50 -42 -86 2 -88C44 -90 52 -56 43 -30C41 -42 37 -50 31 -55C29 -49 25 -45 18 -43
    C20 -49 19 -54 16 -58C8 -48 -8 -43 -21 -43C-27 -38 -28 -28 -27 -18C-31 -13 -36 -13 -38 -16Z
  line hair+45 4 M-28 -64Q-16 -78 2 -79`;

/**
 * Bun, band and pin, in this order, so that the pin lies across the bun. The piece has no hair for
 * the head itself and must follow one that has, as it does after the swept hair and after the
 * fringe. Its lower edge sags to about y = -86, just far enough to meet the crown of either.
 */
const KNOT = `
  shape hair M-26 -92C-26 -114 10 -114 10 -92C10 -84 -26 -84 -26 -92Z
  shape sash M-22 -92Q-8 -86 8 -92L9 -84Q-8 -78 -23 -84Z
  rod metal 3 M-36 -100L22 -92`;

/** Combed back under a headband, with one loose strand. */
const SWEPT = `
  shape hair M-38 -14C-52 -52 -42 -90 2 -92C46 -92 54 -54 43 -22L37 -26C40 -44 36 -58 26 -64L16 -60C18 -52 22 -46 26 -42
    C14 -44 6 -52 4 -62C-10 -66 -24 -58 -28 -42L-31 -18Z
  line hair+45 4 M-26 -72Q-14 -84 2 -84
  rod sash 8 M-39 -60Q2 -78 43 -58`;

/** On both sides of the face, down to the shoulders. */
export const LOCKS = `
  shape hair M-40 -44C-50 -20 -50 8 -38 26C-30 10 -26 -14 -27 -40Z
  shape hair M44 -46C54 -22 52 2 42 20C35 6 36 -18 34 -44Z`;

/**
 * In "back", the first line must hold the three numbers of the joint, and the rows below are drawn
 * around that joint: the topknot's hair starts at 8 -12 and trails off to the left and down. The
 * beaded style has the numbers alone, so its joint exists but draws nothing. In "front", the text
 * starts with the limb's own name and parent, such as "beard: head". Because "satisfies" keeps the
 * exact shape of each entry, code that reads an optional key for an arbitrary style has to treat
 * the entry as a Style first.
 */
export const STYLES = {
  topknot: {
    back: `-14 -196 0
      shape hair M8 -12C-32 -22 -64 6 -68 50C-60 42 -54 40 -46 42C-48 56 -52 66 -62 76C-34 74 -14 52 -8 24Z`,
    top: SWEPT + KNOT,
  },
  flowing: {
    isWomans: true,
    back: `-14 -176 0
      shape hair M-16 -14C-44 6 -38 66 -52 100C-30 104 -6 96 6 76L44 52C60 56 58 26 54 6Z`,
    top: `${LOCKS}${FRINGE}
      shape hair M-30 -84C-44 -104 -16 -114 -8 -96C2 -114 30 -106 16 -86Z
      shape metal M-14 -90L-2 -90L-2 -82L-14 -82Z
      shape #FF9DB0 M20 -78C26 -88 38 -86 36 -76C46 -76 46 -64 36 -64C34 -56 22 -58 22 -66C14 -66 12 -76 20 -78Z`,
  },
  braid: {
    isWomans: true,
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
    isWomans: true,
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
  ponytail: {
    back: `-24 -204 0
      shape sash M2 2C-10 22 -14 44 -34 60L-22 62L-20 72C-4 54 4 30 8 10Z
      shape hair M8 6C0 -36 -50 -36 -60 4C-66 32 -56 52 -70 78C-36 68 -28 40 -26 18C-24 6 -10 8 0 18Z`,
    top: `${FRINGE}
      shape metal M-36 -80L-24 -98L-10 -89L-20 -74Z
      rod sash 5 M-39 -50Q2 -70 43 -52`,
  },
  beaded: {
    back: "-32 -176 0",
    top: `
      shape skin M-36 -40C-42 -92 44 -94 40 -42C40 -46 -36 -46 -36 -40Z
      patch #FFE3C2 M-33 -36L-34 -50L38 -50L37 -36Z
      line white 4 M-24 -66Q-16 -77 -4 -78
      line ink 6 M-16 -48L2 -42M17 -42L34 -48
      dot sash 10 -56 4
      oval skin -36 -24 8 13
      oval metal -38 -6 6`,
    front: `beads: body 0 -58 0
      oval wood -20 -42 8
      oval wood 28 -44 8
      oval wood -10 -31 8
      oval wood 20 -32 8
      oval metal 5 -26 10`,
  },
  pelt: {
    back: `-26 -150 0
      shape hair M0 -24L-34 -20L-22 -8L-44 2L-24 8L-38 26L-10 20L6 30L16 0Z`,
    top: `
      oval hair -34 -84 15
      dot cream -34 -84 7
      oval hair 36 -86 13
      dot cream 36 -86 6
      shape hair M-38 -10C-56 -46 -44 -88 -6 -92L0 -106L10 -93L22 -100L22 -88C46 -78 54 -54 43 -26C42 -44 36 -56 26 -58
        L14 -48L4 -58C-14 -60 -28 -42 -27 -12Z
      line cream 5 M-31 -18C-32 -46 -16 -64 4 -62L14 -53L26 -62C36 -60 42 -50 43 -38
      line sash 3 M-22 -18L-10 -16M-21 -11L-11 -10`,
  },
  crowned: {
    isWomans: true,
    back: `-14 -176 0
      shape hair M-16 -16C-46 0 -42 50 -66 92C-54 92 -48 90 -40 84C-40 96 -42 102 -46 110C-18 104 0 84 6 60L20 0Z`,
    top: `${FRINGE}
      line sash 4 M-34 -102C-48 -92 -50 -76 -58 -62
      shape metal M-22 -84L-28 -112L-14 -104L-4 -124L6 -104L20 -112L14 -84Q-4 -90 -22 -84Z
      rod cream 3 M-38 -102L30 -96
      oval sash -4 -98 5`,
  },
  hood: {
    back: `-24 -194 0
      shape robe M8 -8C-20 -14 -44 4 -60 34C-40 26 -26 28 -12 38Z`,
    top: `
      shape hair M-26 -40L-24 -66L38 -66L38 -42L28 -52L18 -44L14 -54L-6 -44Z
      shape sash M-32 -19Q6 -10 39 -20C36 -2 22 5 4 5C-16 5 -28 -4 -32 -19Z
      shape robe M-34 4C-60 -30 -52 -92 -2 -98C40 -98 58 -62 44 -14C44 -40 38 -58 18 -64C-10 -64 -30 -42 -24 2Z
      line trim 4 M-28 -2C-34 -44 -12 -68 18 -68C36 -62 44 -50 46 -34`,
  },
  horned: {
    back: `-26 -160 0
      shape sash M0 -16C-20 -8 -26 16 -34 36L6 36L12 -10Z`,
    top: `
      shape horn M-32 -62C-62 -64 -72 -92 -58 -120C-54 -98 -42 -88 -24 -86Z
      shape horn M36 -64C64 -68 72 -94 60 -118C56 -98 46 -90 28 -86Z
      shape robe-25 M-42 -8C-54 -50 -42 -98 2 -98C44 -98 54 -60 45 -20L38 -20L38 -52L-24 -52L-24 -8Z
      shape metal M-40 -62Q4 -76 46 -62L44 -48L18 -52L10 -38L2 -52L-38 -48Z
      dot metal -33 -34 3
      dot metal -33 -20 3`,
  },
  mane: {
    back: `-18 -180 0
      shape hair M10 -26L-20 -48L-20 -30L-56 -34L-42 -12L-74 0L-48 12L-68 38L-38 34L-42 62L-14 42L4 52L14 10Z`,
    top: `
      shape hair M-36 -16C-48 -44 -46 -66 -38 -78L-42 -102L-20 -90L-12 -118L6 -94L26 -110L28 -86L50 -88L42 -68L52 -52L42 -34
        L32 -56L20 -44L14 -58L-4 -44L-8 -54L-26 -40L-27 -18Z
      line hair+45 4 M-24 -74L-14 -84M2 -78L14 -86
      line #C8503A 3 M24 -22L34 -14M34 -22L24 -14`,
  },
  courtier: {
    back: `-24 -160 0
      shape hair M-4 -20C-18 -6 -20 20 -14 36L12 30L14 -8Z`,
    top: `${FRINGE}
      shape #33262F M-26 -84C-44 -78 -70 -76 -78 -88C-72 -102 -44 -98 -26 -92Z
      shape #33262F M30 -86C46 -80 68 -80 74 -92C68 -104 46 -100 30 -94Z
      shape #3A2E3A M-28 -80C-34 -126 34 -128 30 -80Z
      shape #3A2E3A M-41 -52C-46 -104 50 -104 45 -52C20 -66 -16 -66 -41 -52Z
      line metal 4 M-37 -60Q2 -76 42 -60
      oval #7FD8B8 10 -78 7`,
  },
  champion: {
    back: `-24 -160 0
      shape hair M-4 -20C-18 -6 -20 20 -14 36L12 30L14 -8Z`,
    top: `
      shape #8A4A2E M-22 -80C-34 -122 -66 -142 -116 -124C-70 -132 -44 -112 -32 -76Z
      line #FFE19A 2.5 M-33 -88C-44 -116 -66 -131 -96 -129
      shape #8A4A2E M26 -80C38 -122 70 -142 120 -124C74 -132 48 -112 36 -76Z
      line #FFE19A 2.5 M37 -88C48 -116 70 -131 100 -129
      ${FRINGE}
      shape metal M-39 -54L-40 -82L-24 -72L-14 -98L2 -80L4 -112L10 -80L24 -98L32 -72L46 -84L44 -54Q2 -72 -39 -54Z
      line metal-40 2.5 M-32 -62Q2 -78 38 -62
      oval red 3 -78 6
      oval sash -40 -84 7
      oval sash 46 -86 7
      oval sash 3 -114 6`,
  },
  plumed: {
    isWomans: true,
    back: `-14 -176 0
      shape hair M-16 -14C-40 4 -36 44 -46 70C-26 76 -4 68 6 52L20 0Z`,
    top: `${FRINGE}
      shape snow M-24 -72C-50 -80 -66 -102 -66 -124C-42 -118 -24 -98 -18 -78Z
      shape snow M-26 -66C-52 -62 -74 -74 -84 -92C-60 -96 -36 -86 -22 -72Z
      shape snow M-20 -76C-28 -98 -24 -118 -14 -130C-4 -114 -6 -92 -14 -76Z
      rod metal 3 M-30 -66Q6 -78 42 -58
      oval #E0505A -22 -72 7`,
  },
  veiled: {
    back: `-44 -176 0
      shape robe-20 M-18 0C-26 24 -24 48 -30 68L30 62L34 -6Z`,
    top: `${FRINGE}
      shape robe-10 M-34 -19Q6 -10 39 -20C36 -2 22 5 4 5C-16 5 -30 -4 -34 -19Z
      shape #3A3448 M-26 -72L-22 -100Q2 -108 26 -100L30 -72Z
      shape #4A445C M-74 -58C-50 -82 54 -86 78 -62C50 -48 -46 -44 -74 -58Z
      line sash 5 M-24 -80Q2 -86 28 -80`,
  },
} satisfies Record<string, Style>;
/**
 * Follows from the keys above, so a new style is accepted wherever a HeadStyle is expected, and
 * the compiler finds the places that still use a renamed one.
 */
export type HeadStyle = keyof typeof STYLES;

/**
 * Three pairs of eyes, then two mouths. The eyes are centred on y = 0 but the mouths on about y =
 * -11, which would put them above the middle of the eyes; the two groups therefore need different
 * origins and can't go into one limb unshifted. The first two entries begin with a line break and
 * the others don't, so whoever inserts those must start a new line. The soft eyes bring their own
 * colour and lashes that point outwards, while the bold ones use the colour named "eye".
 */
export const FACE = {
  bold: `
    eye eye -16 0 1
    eye eye 15 0 1`,
  soft: `
    eye #5A2A3A -16 0 1
    eye #5A2A3A 15 0 1
    line ink 4 M-24 -6Q-16 -13 -8 -8M-24 -6L-30 -11M-21 -9L-26 -15M7 -8Q16 -13 24 -6M24 -6L30 -11M21 -9L26 -15`,
  /** For pain or laughter. */
  squeezed: "line ink 5 M-25 -7L-10 0L-25 7M24 -7L9 0L24 7",
  smile: "line #A8483A 3 M6 -11Q11 -7 17 -11",
  open: "shape #A8383A M2 -17Q11 -12 21 -17Q19 -3 11 -3Q4 -3 2 -17Z",
};
