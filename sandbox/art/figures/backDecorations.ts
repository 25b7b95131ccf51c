/** Such as wings. Each is drawn as its left half, starting at (0, 0); the right half is its mirror image. */

import { poseMotion, wave, waveMotion } from "./boneAnimation";
import { type Figure, figure } from "./figure";
import { type Colors, readLimbs } from "./figureNotation";

/**
 * `backDecorationFigure` hangs these parts on bones: `half` serves for both wings, and each wing
 * carries its own `trail`.
 */
interface Design {
  /**
   * Names that the rows can use instead of a colour code. Names such as bronze and steel need no
   * entry, so `swords` has none.
   */
  colors: Colors;
  /**
   * Paths need absolute M, L, C or Q steps with a space between x and y, and circles need oval,
   * dot or glow. `mirrored` changes no other coordinates, so an H or a relative step would point
   * the same way on both sides.
   */
  half: string;
  /** Hangs behind each half and swings, such as a ribbon. */
  trail?: [x: number, y: number, drawing: string];
  /**
   * Isn't mirrored, so it has to be drawn whole. Its bone hangs from the puppet, so the swing of
   * the halves doesn't turn it.
   */
  middle: string;
  /** Colour of the light behind it. */
  light?: string;
  /** Degrees by which the halves move back and forth while the character stands. */
  swing?: number;
}

/** From (0, 0): 0° points up, 90° left. */
function ray(degrees: number) {
  // The returned function goes `out` along the ray and `aside` at right angles to it, towards
  // larger angles. Both terms of y follow SVG, where y grows downwards. For 90°, sin is 1 and cos
  // is 0, so `at(100, 10)` gives "-100 10": 100 to the left and 10 down.
  const [sin, cos] = [Math.sin, Math.cos].map((of) => of((degrees * Math.PI) / 180));
  return (out: number, aside = 0) =>
    `${Math.round(-out * sin - aside * cos)} ${Math.round(-out * cos + aside * sin)}`;
}

/**
 * The drawings are joined without a separator, so each has to bring the line break that keeps its
 * rows apart from the next one's.
 */
const fanned = (angles: number[], draw: (at: ReturnType<typeof ray>, i: number) => string) =>
  angles.map((angle, i) => draw(ray(angle), i)).join("");

/** One layer of a wing. */
function feathers(color: string, length: number) {
  // Coordinates are shares of `length`, so layers of different lengths have the same outline
  // around the same joint. With length 132, (-1.14, -0.5) becomes "-150 -66".
  const at = (x: number, y: number) => `${Math.round(x * length)} ${Math.round(y * length)}`;
  const tips = [
    [at(-1.14, -0.5), at(-0.94, -0.34)],
    [at(-1.1, -0.14), at(-0.82, -0.08)],
    [at(-0.92, 0.14), at(-0.6, 0.1)],
    [at(-0.62, 0.34), at(-0.34, 0.2)],
    [at(-0.3, 0.38), at(-0.02, 0.1)],
  ];
  // Each tip is one curve, pulled outwards by `bulge` and finished at `end`. The five curves run
  // from the wing's outer end, where the upper edge stops, back towards the joint, and Z closes
  // the outline there.
  const edge = tips.map(([bulge, end]) => `Q${bulge} ${end}`).join("");
  return `
      shape ${color} M${at(0, -0.08)}C${at(-0.2, -0.66)} ${at(-0.7, -0.8)} ${at(-1.02, -0.7)}${edge}Z`;
}

/**
 * Starts with a line break, so it can follow the last row of another drawing as well as stand
 * alone.
 */
const clasp = (gem: string) => `
      shape bronze M0 -20L16 0L0 20L-16 0Z
      oval ${gem} 0 0 6 8`;

/**
 * `satisfies` checks the entries but keeps their keys, so a new entry is a new
 * `BackDecorationKind` at once. The two angles of `pennants` match the two letters in "ab"; a
 * third angle would need a third colour. In `jadewings` the feathers reach 108, 126, 144 and 162,
 * longest at 40°.
 */
const BACKS = {
  kite: {
    colors: { main: "#FBF2DF", blue: "#3A6EA8" },
    swing: 3,
    trail: [
      -8,
      20,
      `
      shape blue M0 10L-16 10L-62 84L-34 74L0 34Z
      line red 4 M-52 80C-70 92 -84 76 -104 90`,
    ],
    half: `
      shape main M0 -44C-40 -62 -100 -66 -128 -52C-136 -30 -128 -10 -112 2C-70 20 -30 22 0 18Z
      shape blue M-98 -60C-110 -59 -120 -56 -128 -52C-136 -30 -128 -10 -112 2L-88 11C-106 -10 -108 -38 -98 -60Z
      line blue 4 M-14 -38C-40 -50 -64 -52 -86 -50M-16 10C-40 12 -58 8 -76 2
      oval #F584A0 -72 -22 13
      dot bronze -72 -22 5
      patch #56B04F M-56 -22Q-44 -36 -30 -24Q-42 -12 -56 -22Z`,
    middle: `
      shape blue M0 -82C20 -82 26 -62 20 -46C28 -20 20 20 0 34C-20 20 -28 -20 -20 -46C-26 -62 -20 -82 0 -82Z
      patch cream M0 -44C16 -40 16 6 0 22C-16 6 -16 -40 0 -44Z
      dot white -9 -62 6
      dot white 9 -62 6
      dot ink -9 -62 3
      dot ink 9 -62 3
      patch red M-5 -54L5 -54L0 -45Z`,
  },
  pennants: {
    colors: { a: "#D5452D", b: "#3A86C8" },
    swing: 3,
    half: fanned(
      [24, 58],
      (at, i) => `
      shape ${"ab"[i]} M${at(138)}Q${at(122, 26)} ${at(96, 58)}Q${at(80, 26)} ${at(58)}Z
      line bronze 3.5 M${at(125, 5)}L${at(96, 44)}L${at(70, 5)}
      dot cream ${at(97, 17)} 6
      rod wood 4 M0 0L${at(144)}
      shape steel M${at(142, 5)}L${at(162)}L${at(142, -5)}Z`,
    ),
    middle: `
      shape #5A2F22 M-22 -18L22 -18L15 24L-15 24Z ${clasp("red")}`,
  },
  fans: {
    colors: { main: "#FBF2DF", ink2: "#4F8F8A" },
    trail: [
      -10,
      8,
      `
      line red 3 M-10 8C-30 30 -52 34 -62 48
      shape red M-65 44L-57 50L-66 76L-82 66Z`,
    ],
    half: `
      ${fanned([22, 42, 62, 82, 102], (at) => `rod wood 3 M0 0L${at(70)}\n      `)}shape main M-21 -52L-50 -124C-116 -96 -146 -34 -131 28L-55 12C-60 -14 -48 -40 -21 -52Z
      dot #E8583A -72 -80 10
      patch #9CC3BC M-128 -14L-108 -60L-94 -36L-82 -54L-60 -10Z
      patch ink2 M-130 24L-131 -2L-116 -26L-102 -6L-86 -30L-59 0L-57 10Z
      line #C9AB7B 1.5 M-38 -42L-88 -98M-50 -26L-116 -62M-56 -8L-131 -18
      line #8A3FA6 5 M-51 -119C-112 -93 -141 -34 -127 24`,
    middle: clasp("#8A3FC6"),
  },
  butterfly: {
    colors: { main: "#FFD070>#F0742C", low: "#FFC5D8>#E85A9A", rim: "#4A2A48" },
    swing: 9,
    half: `
      shape rim M0 2C-40 -8 -98 0 -102 34C-104 52 -92 62 -84 64L-96 90L-72 68C-40 72 -12 40 0 2Z
      patch low M-8 6C-40 0 -88 6 -92 34C-92 68 -30 68 -8 6Z
      dot cream -68 34 9
      dot rim -68 34 4
      shape rim M0 -2C-16 -70 -80 -122 -132 -112C-146 -80 -128 -60 -124 -40C-116 -4 -50 8 0 -2Z
      patch main M-8 -6C-24 -62 -74 -106 -114 -103C-124 -80 -112 -60 -110 -42C-100 -12 -50 -2 -8 -6Z
      line rim 2.5 M-10 -8L-112 -84M-10 -8L-108 -40M-10 -8L-76 -92
      dot cream -126 -100 4
      dot cream -127 -82 3.5
      dot cream -120 -58 3`,
    middle: `
      rod rim 2 M-2 -26C-6 -50 -14 -60 -24 -62M2 -26C6 -50 14 -60 24 -62
      oval rim 0 0 10 30`,
  },
  swords: {
    colors: {},
    light: "#CFF0FF",
    swing: 4,
    half: `
      rod bronze 5 M0 -66C-38 -66 -66 -38 -66 0C-66 14 -62 26 -56 36${fanned(
        [30, 64, 98],
        (at) => `
      shape steel M${at(62, 9)}L${at(134, 10)}L${at(156)}L${at(134, -10)}L${at(62, -9)}Z
      line #5A9AC0 2 M${at(68)}L${at(138)}
      rod #84201A 6 M${at(60)}L${at(34)}
      shape bronze M${at(56, 8)}L${at(66, 20)}L${at(70)}L${at(66, -20)}L${at(56, -8)}Z`,
      )}`,
    middle: `
      oval #2F5668 0 0 26 ${clasp("#5BE8E0")}`,
  },
  cranewings: {
    colors: { tip: "#33303E", main: "#E8F0F0", light: "#FFFFFF" },
    half: feathers("tip", 132) + feathers("main", 108) + feathers("light", 68),
    middle: clasp("red"),
  },
  ribbon: {
    colors: { main: "#FFC5D8>#F0749A", lining: "#8FE3C8>#3FA890" },
    light: "#FFD8E8",
    swing: 2,
    trail: [
      -88,
      -6,
      `
      shape lining M-98 -14C-66 0 -72 30 -100 42C-116 50 -122 62 -116 82L-130 74L-140 86C-148 54 -132 36 -112 26C-92 16 -92 6 -104 0Z
      oval bronze -128 88 8`,
    ],
    half: `
      shape main M2 -152C-60 -154 -116 -116 -118 -62C-118 -36 -108 -14 -92 -2C-70 12 -34 14 0 8L0 -8C-34 -2 -62 -4 -80 -16C-94 -28 -98 -46 -96 -64C-92 -106 -50 -136 2 -136Z
      line cream 2.5 M-10 -144C-60 -142 -104 -108 -107 -62C-107 -42 -101 -26 -90 -14
      oval bronze -112 -92 8
      line ink 2 M-112 -91L-112 -85`,
    middle: `
      shape lining M0 -144L-24 -160L-24 -128ZM0 -144L24 -160L24 -128Z
      oval bronze 0 -144 9 ${clasp("#F584BE")}`,
  },
  jadewings: {
    colors: { main: "#D8F8E4>#3FA888" },
    light: "#8FE3B5",
    half: `${fanned([112, 88, 64, 40], (at, i) => {
      const tip = 108 + 18 * i;
      return `
      shape main M${at(50)}L${at(tip - 34, 15)}L${at(tip)}L${at(tip - 34, -15)}Z
      line white 2 M${at(62)}L${at(tip - 12)}
      shape main M${at(tip - 14, 28)}L${at(tip - 4, 35)}L${at(tip + 8, 30)}L${at(tip - 4, 24)}Z`;
    })}
      rod bronze 5 M0 4C-30 26 -52 10 -50 -12C-48 -30 -38 -44 -24 -48`,
    middle: `
      oval #8FD8B8 0 0 20
      oval #12443F 0 0 7`,
  },
  fins: {
    colors: { web: "#7FD8E8>#2A5AA8", scale: "#2F4A8A" },
    swing: 5,
    half: `
      shape web M0 0L-56 -128Q-70 -86 -112 -96Q-100 -56 -140 -42Q-108 -18 -126 18Q-90 14 -80 50Z
      ${["-64 -146", "-128 -110", "-158 -48", "-143 20", "-91 58"].map((tip) => `shape horn M-4 -8L${tip}L0 6Z`).join("\n      ")}
      ${["-48 -46", "-62 -18", "-56 12", "-28 -26", "-36 2", "-14 -6"].map((at) => `oval scale ${at} 17\n      dot #7FD8E8 ${at} 6`).join("\n      ")}`,
    middle: clasp("#C9282C"),
  },
  nightwings: {
    colors: { main: "#6A58B8>#241C44", bone: "#3A3060" },
    light: "#A88AF0",
    swing: 8,
    half: `
      shape main M0 -8L-62 -104C-104 -100 -140 -70 -156 -22Q-128 -38 -112 8Q-86 -14 -66 30Q-40 4 0 18Z
      line #A898E0 3 M-62 -98Q-104 -60 -112 2M-62 -98Q-74 -40 -66 22
      rod bone 6 M0 -8L-62 -104C-104 -100 -140 -70 -154 -26
      shape horn M-68 -106L-52 -126L-54 -102Z
      patch #FFF0B0 M-86 -50C-104 -46 -102 -20 -82 -24C-94 -28 -94 -44 -86 -50Z
      dot #FFF0B0 -122 -50 3
      dot #FFF0B0 -44 -22 2.5
      dot #FFF0B0 -108 -68 2`,
    middle: clasp("#8A3FC6"),
  },
  phoenixwings: {
    colors: { main: "#FF8A3A>#C9282C", light: "#FFF0A0>#FFA030" },
    light: "#FF9A4A",
    trail: [
      -10,
      10,
      `
      rod bronze 3 M-10 10C-30 60 -70 44 -92 68
      shape main M-84 58C-108 48 -120 72 -130 86C-104 94 -76 86 -84 58Z
      dot #5BE8E0 -100 73 6`,
    ],
    half: `
      shape main M0 -8C-16 -70 -70 -76 -100 -106C-110 -116 -114 -130 -112 -146C-138 -122 -134 -98 -122 -80L-156 -94C-156 -66 -140 -50 -122 -42L-154 -36C-142 -14 -120 -6 -100 -8L-122 14C-98 26 -76 20 -62 10L-68 36C-38 36 -14 24 0 10Z
      patch light M-4 -4C-22 -54 -66 -62 -98 -90C-100 -74 -92 -62 -84 -56L-118 -58C-110 -42 -96 -34 -82 -32L-104 -20C-88 -12 -70 -12 -58 -14L-70 4C-44 14 -20 12 -4 6Z
      dot #FFE066 -140 -128 4
      dot #FFE066 -84 -124 3`,
    middle: clasp("#5BE8E0"),
  },
} satisfies Record<string, Design>;

export type BackDecorationKind = keyof typeof BACKS;
/**
 * The cast is needed because `Object.keys` returns plain strings. The order is that of the entries
 * above.
 */
export const BACK_DECORATION_KINDS = Object.keys(BACKS) as BackDecorationKind[];

/**
 * Flips the sign of every x. The first replacement takes the numbers of a path step in pairs, so
 * "C-40 -62" becomes "C40 -62". The second changes only the first number after a circle's colour,
 * leaving y and the radii alone. The minus converts the text to a number, so "-40" turns into 40
 * and not "--40".
 */
const mirrored = (rows: string) =>
  rows
    .replace(/[MLCQ][-\d. ]+/g, (step) => step.replace(/(-?[\d.]+)( -?[\d.]+)/g, (_, x, y) => -x + y))
    .replace(/((?:oval|dot|glow) \S+ )(-?[\d.]+)/g, (_, word, x) => word + -x);

/** The halves flap like wings. While the character runs, both lean back. */
const beat = (seconds: number, swing: number, lean = 0) =>
  waveMotion(seconds, {
    puppet: [lean, 0, wave(0, 2, 0.2)],
    wing_near: [wave(0, swing), 0, 0, wave(0.98, swing / 200, 0.5)],
    wing_far: [wave(0, -swing), 0, 0, wave(0.98, swing / 200, 0.5)],
    trail_near: wave(-2 * lean, 7, -0.2),
    trail_far: wave(-2 * lean, -7, -0.2),
    halo: [0, 0, 0, wave(1, 0.05), wave(1, 0.05)],
  });

/**
 * The client puts the centre where the body's bone "wings" is. It doesn't follow that bone's movements, so these
 * animations imitate them.
 */
export function backDecorationFigure(kind: BackDecorationKind): Figure {
  // The type `Design` is what allows reading `trail`, `light` and `swing` here, since some entries
  // lack them. `fans` and `jadewings`, for example, swing by the default 6°.
  const { colors, half, trail, middle, light, swing = 6 }: Design = BACKS[kind];
  // The rows of one side. `sign` mirrors the trail's joint, as `turned` does the drawing: the
  // kite's -8 becomes 8 on the far side. The trail can precede its parent wing because `matrix`
  // looks bones up by name.
  const side = (name: string, turned: (rows: string) => string, sign: number) => `
    ${trail ? `trail_${name}: wing_${name} ${sign * trail[0]} ${trail[1]} ${turned(trail[2])}` : ""}
    wing_${name}: puppet 0 0 ${turned(half)}`;
  // The near side is the half as designed, and `String` passes its rows on unchanged; the far side
  // is the mirrored one. The halo bone exists even without a light, so the `halo` track in `beat`
  // has a bone to move.
  const notation = `
    puppet: root 0 0
    halo: puppet 0 -40 ${light ? `\n      glow ${light}/60 0 -40 170 130` : ""}
    ${side("far", mirrored, -1)} ${side("near", String, 1)}
    middle: puppet 0 0 ${middle}`;
  // The times of the attack are those of `slash` in the body's motions, so both strike at 0.24.
  // The wings get opposite angles, which keeps the halves symmetrical. With a swing of 3, the near
  // wing turns to 6° for the windup, to -6° at the blow, then to -3° and back to rest.
  return figure(readLimbs(notation, colors), {
    stand: beat(3.2, swing),
    run: beat(0.56, 1.5 * swing, -6),
    attack: poseMotion(`
      0.15 in   | puppet 0 -14 | wing_near ${2 * swing} | wing_far ${-2 * swing}
      0.24 blow | puppet 8 32 4 | wing_near ${-2 * swing} | wing_far ${2 * swing}
      0.38 both | puppet 9 36 5 | wing_near ${-swing} | wing_far ${swing}
      0.70 end`),
  });
}
