/**
 * Each furnace has its upper rim at about y = -156 and its feet at 0. On the home screen a button hides the part below
 * -55.
 */
import type { Colors } from "./figureNotation";

/**
 * One furnace as limbsOf needs it. Feet and body are written in the same coordinates, with x = 0
 * in the middle, but become two limbs that move differently.
 */
interface Pot {
  /**
   * Names for the rows of feet and body. "metal" and "trim" are needed in any case, since the
   * shared feet and the door use them. "ember" and "heart" are set after these colours, so an
   * entry of that name here would be overwritten.
   */
  colors: Colors;
  /** From the outside to the centre. The drawing can use the last two as "ember" and "heart". */
  fire: [string, string, string];
  /** Half the width of the opening at the top, from which the flames rise. */
  mouth: number;
  /**
   * These rows stay still while the furnace shakes. They should reach up under the body, as both
   * shared versions do by ending at y = -56, so that no gap opens when the body hops.
   */
  feet: string;
  /**
   * This part tilts, hops and is squashed, and the flames go with it. Rows are painted in order,
   * so what lies in front comes last, as the bars before the fire of the bronze cauldron do.
   */
  body: string;
}

/** Adds the mirror image of each path. */
const both = (rows: string) =>
  `${rows}${rows.replace(/M.*/g, (path) => path.replace(/(-?[\d.]+) (-?[\d.]+)/g, (_, x, y) => `${-x} ${y}`))}`;

/**
 * One foot is written and the other is its mirror image: the sole from -78 to -48 also appears
 * from 48 to 78. The mirroring negates the first number of each pair after an M, up to the end of
 * the line. So a path must stay on one line and use only commands that take x y pairs. Rows
 * without a path, such as dots, would merely be repeated, which is why the iron monster's pupils
 * are written out twice.
 */
const tripod = both(`
      shape metal-25 M-62 -70C-72 -46 -70 -20 -78 0L-48 0C-46 -20 -40 -40 -30 -56Z`);

/**
 * Symmetrical in itself, so it must not go through the mirroring. The stem is 60 wide at the top
 * and spreads to 124 at the ground.
 */
const plinth = `
      shape metal-25 M-30 -56L30 -56C30 -30 44 -18 62 -14L62 0L-62 0L-62 -14C-44 -18 -30 -30 -30 -56Z
      line trim 4 M-56 -12L56 -12`;

/**
 * A round opening with fire inside, centred on x = 0 at the given height. For y = -97 the ring
 * reaches from -130 to -64 and the tip of the fire is at -117. It has to follow the body's main
 * shape, which would otherwise cover it.
 */
const door = (y: number) => `
      oval trim 0 ${y} 33
      oval #4A1E1A 0 ${y} 25
      patch ember M-19 ${y + 12}C-21 ${y - 4} -10 ${y - 6} -8 ${y - 18}C0 ${y - 10} 4 ${y - 12} 6 ${y - 20}C16 ${y - 10} 19 ${y - 2} 19 ${y + 12}C13 ${y + 24} -13 ${y + 24} -19 ${y + 12}Z
      dot heart 0 ${y + 11} 9`;

/**
 * The type keeps this a tuple of three; a bare array of strings would not fit the check on POTS.
 */
const RED_FIRE: Pot["fire"] = ["#E8482E", "#F79A3A", "#FFF0A8"];

/**
 * The keys become FurnaceKind, which is why "satisfies" is used and not a type annotation: it
 * checks each entry but keeps the names. For a new furnace, keep the mouth narrower than half the
 * rim, as with 58 against 86 for the cauldron, or the flames stick out at the sides. The rim
 * should also reach down to about y = -147, where the flames have their lowest point.
 */
export const POTS = {
  // A bronze cauldron with two handles.
  ronglu: {
    colors: { metal: "#A8703A", trim: "#CFA468" },
    fire: RED_FIRE,
    mouth: 58,
    feet: tripod,
    body: `${both(`
      shape metal-10 M-80 -146L-80 -184L-56 -184L-56 -148L-63 -148L-63 -170L-73 -170L-73 -146Z`)}
      shape metal M-76 -142C-82 -88 -58 -46 0 -46C58 -46 82 -88 76 -142Z
      patch white/25 M-66 -132C-68 -100 -56 -72 -34 -60C-48 -82 -52 -108 -50 -132Z${both(`
      line metal-45 3.5 M-64 -112C-52 -120 -42 -106 -50 -100C-56 -96 -62 -104 -55 -107`)}
      shape trim M-86 -156L86 -156L82 -139L-82 -139Z${door(-97)}
      line ink 5 M-12 -118L-12 -76M0 -121L0 -73M12 -118L12 -76`,
  },
  // A jade gourd with a red cord.
  ronglu_kelianzhi: {
    colors: { metal: "#4FA88C", trim: "#E8C878" },
    fire: ["#2FA87A", "#8FE3A0", "#F4FFD8"],
    mouth: 40,
    feet: plinth,
    body: `
      oval metal+10 0 -134 48 26
      oval metal 0 -78 80 46
      patch white/30 M-66 -88C-60 -104 -46 -112 -34 -114C-48 -100 -54 -84 -52 -62C-62 -68 -68 -78 -66 -88Z
      shape trim M-44 -160L44 -160L38 -147L-38 -147Z
      rod red 6 M-42 -119Q0 -109 42 -119
      rod red 4 M42 -119C66 -128 84 -116 90 -96
      shape red M90 -98L100 -66L80 -66Z
      oval trim 90 -97 7
      line metal-45 3.5 M46 -88C58 -96 66 -82 58 -76C52 -73 48 -80 54 -82${door(-76)}`,
  },
  // A horned monster of black iron with the fire in its mouth.
  ronglu_xuantie: {
    colors: { metal: "#5E6880", trim: "#9AA6BA" },
    fire: ["#7A3FD0", "#C08AFF", "#F6E8FF"],
    mouth: 56,
    feet: tripod,
    body: `${both(`
      shape horn M-70 -122C-104 -126 -114 -160 -98 -194C-94 -166 -84 -152 -66 -148Z`)}
      shape metal M-78 -144L-84 -84L-56 -44L56 -44L84 -84L78 -144Z
      patch white/20 M-70 -134L-75 -86L-62 -68L-62 -134Z
      shape trim M-84 -158L84 -158L80 -141L-80 -141Z${both(`
      shape heart M-58 -130L-18 -116C-26 -102 -54 -104 -58 -130Z`)}
      dot ink -34 -115 4 6
      dot ink 34 -115 4 6
      shape #2E1638 M-52 -92Q0 -102 52 -92Q46 -54 0 -54Q-46 -54 -52 -92Z
      patch ember M-34 -66L-24 -80L-12 -70L0 -86L12 -70L24 -80L34 -66Q0 -48 -34 -66Z${both(`
      shape horn M-44 -93L-36 -72L-26 -95Z`)}`,
  },
  // A lotus flower on its leaf.
  ronglu_lianhua: {
    colors: { metal: "#3F9478", trim: "#F0C05A", petal: "#F59AB8" },
    fire: ["#F2679A", "#FFB48A", "#FFF6D8"],
    mouth: 50,
    feet: plinth,
    body: `
      oval metal 0 -56 88 16
      shape trim M-60 -154L60 -154L48 -100L-48 -100Z${both(`
      shape petal-15 M-10 -54C-60 -50 -100 -80 -108 -128C-66 -126 -30 -100 -10 -54Z
      shape petal M0 -54C-52 -58 -78 -104 -72 -166C-30 -146 -2 -110 0 -54Z
      line petal+50 3 M-58 -140C-56 -112 -46 -90 -32 -76`)}
      shape petal+30 M0 -52C-48 -70 -46 -126 0 -160C46 -126 48 -70 0 -52Z
      shape trim M0 -76C-18 -86 -14 -106 0 -124C14 -106 18 -86 0 -76Z
      dot heart 0 -94 5 8`,
  },
  // A block of ice crystal.
  ronglu_hanshuang: {
    colors: { metal: "#8CC8E8", trim: "#E4F6FF" },
    fire: ["#2F7FE0", "#7FD4FF", "#F2FDFF"],
    mouth: 52,
    feet: tripod,
    body: `${both(`
      shape metal-20 M-60 -70L-104 -104L-112 -140L-70 -118Z
      shape metal+25 M-56 -120L-88 -160L-86 -202L-54 -164Z`)}
      shape metal M-62 -150L-82 -104L-48 -44L48 -44L82 -104L62 -150Z
      patch white/40 M-58 -142L-76 -104L-42 -104L-30 -142Z
      patch #2F6FB0/35 M76 -102L46 -49L26 -49L42 -102Z
      line white 2.5 M-76 -104L-42 -104L-26 -50M76 -104L42 -104L30 -142
      shape trim M-68 -158L68 -158L62 -142L40 -142L34 -128L26 -142L-30 -142L-38 -124L-46 -142L-62 -142Z
      shape #1E4A80 M0 -132L30 -96L0 -58L-30 -96Z
      line heart 4 M0 -116L0 -76M-16 -106L16 -86M16 -106L-16 -86`,
  },
  // A golden hall under a red roof.
  ronglu_jinque: {
    colors: { metal: "#E8B040", trim: "#FFE19A" },
    fire: ["#F2901E", "#FFD23E", "#FFFFFF"],
    mouth: 46,
    feet: tripod,
    body: `
      shape metal M-66 -124L-72 -58L72 -58L66 -124Z${both(`
      shape red M-62 -120L-48 -120L-50 -58L-66 -58Z
      line trim 2.5 M-96 -124L-96 -106
      shape trim M-96 -108L-87 -88L-105 -88Z`)}
      shape metal-15 M-82 -62L82 -62L76 -44L-76 -44Z${door(-90)}
      shape red M-46 -152L46 -152C60 -136 84 -132 106 -142C102 -124 90 -118 76 -118L-76 -118C-90 -118 -102 -124 -106 -142C-84 -132 -60 -136 -46 -152Z
      line red-40 2.5 M-30 -146L-38 -122M0 -146L0 -122M30 -146L38 -122M-54 -136L-64 -122M54 -136L64 -122
      shape trim M-54 -161L54 -161L48 -147L-48 -147Z`,
  },
} satisfies Record<string, Pot>;
