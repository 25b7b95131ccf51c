/** Objects in landscapes. Those that stand have their foot at (0, 0). */
import { draw } from "../figures/figureNotation";
import { COLOR, mix, place } from "../svg";
import { parseRows, scatter, times } from "./landscapePainting";

/** Needles of a pine, 200 wide. */
export const needles = (color: string) =>
  draw(`patch ${color} M-100 0C-90 -34 -75 -34 -55 -30C-35 -60 -15 -52 5 -46C55 -62 60 -30 65 -26C100 -24 100 -10 100 0
    C0 20 0 20 -100 0Z`);

/** Bent by the wind. `light`: colour on top of the needles, for sun or snow. */
export function pine(leaf: string, light = mix(leaf, "#FFFFFF", 0.16)) {
  // The trunk and its two branches, which end near (-36, -92) and (40, -122), where the needles
  // are placed.
  const trunk = `M-8 4Q-2 -40 -12 -74Q-18 -110 4 -150L12 -182L16 -150Q4 -112 8 -78Q14 -40 12 4Z
    M-8 -80L-36 -92L-34 -97L-6 -92ZM8 -104L40 -122L42 -117L10 -92Z`;
  // Rows are x, y and scale. Each light clump lies 3 to the left and 5 above its dark one at about
  // three quarters of the size, so a dark rim remains below. Move both lists together.
  return (
    draw(`patch ${leaf}-40 ${trunk}`) +
    scatter("-34 -92 0.44, 40 -120 0.46, -16 -156 0.42, 24 -186 0.3", needles(leaf)) +
    scatter("-37 -97 0.34, 37 -125 0.36, -19 -161 0.33, 21 -191 0.23", needles(light))
  );
}

export const maple = (leaf: string) =>
  draw(`
    patch #5A3A2A M-10 4Q-2 -40 -8 -80L-40 -116L-34 -120L-2 -92L2 -140L8 -140L10 -92L38 -122L44 -118L14 -76Q10 -40 14 4Z
    dot ${leaf}-15 -44 -128 40 30
    dot ${leaf}-15 46 -134 42 32
    dot ${leaf} 0 -168 52 38
    dot ${leaf} -30 -142 34 24
    dot ${leaf}+18 -14 -182 32 20
    dot ${leaf}+18 34 -146 26 16
    dot ${leaf}+18 -50 -138 20 12`);

export function bamboo(leaf: string) {
  // A row holds the stem's x at the ground, its x at the top, and its width.
  const stems = parseRows("-32 -36 9, 4 10 12, 36 38 8").map(([foot, top, width]) => {
    // The knots follow the lean of the stem. For the row `4 10 12`, knot 3 is centred at x = 4 + 6
    // * 3 / 7, about 6.6, and y = -180.
    const knots = times(7, (i) => `M${foot + ((top - foot) * i) / 7 - width / 2} ${-60 * i}h${width}`);
    // Thicker stems get more white: 0.24 for a width of 12, but 0.16 for 8.
    return `<path d="M${foot} 4L${top} -440" stroke="${mix(leaf, "#FFFFFF", width / 50)}" stroke-width="${width}"/>
      <path d="${knots.join("")}" stroke="${mix(leaf, COLOR.ink, 0.35)}" stroke-width="2.5"/>`;
  });
  const spray = draw(`patch ${leaf} M0 0C14 -10 34 -10 46 4C30 6 14 6 0 0C10 10 18 24 18 38C8 30 0 14 0 0
    C-12 -8 -30 -4 -40 10C-24 12 -10 8 0 0Z`);
  const sprays = "-30 -150 1, 26 -196 0.9, -24 -262 1, 44 -300 0.8, 10 -120 0.9, -40 -340 0.9, 22 -384 1";
  return stems.join("") + scatter(sprays, spray);
}

export interface House {
  /**
   * Each level is 44 high. The top one is narrower by (levels - 1) * taper, which has to stay
   * below `width`.
   */
  levels: number;
  /** `width`: half the width of the lowest storey. `taper`: by how much half the width shrinks with each storey. */
  width: number;
  taper: number;
  wall?: string;
  roof?: string;
  trim?: string;
}

/** A tower, or a temple if it has few and wide storeys. */
export function house({ levels, width, taper, wall = "#B4533A", roof = "#35505A", trim = "#E8C07A" }: House) {
  const storeys = times(levels, (i) => {
    const [half, top] = [width - i * taper, -44 * (i + 1)];
    // Half the width of the wall, which is narrower than the roof.
    const room = half * 0.62;
    // About one window for every 24 of wall. A half width of 60 gives round(37.2 / 12) = 3, and a
    // very narrow storey gets none.
    const count = Math.round(room / 12);
    // Centres are spread evenly: three windows lie at -2/3, 0 and 2/3 of `room`. The 4 is half a
    // window's width.
    const windows = times(count, (n) => `M${((2 * n + 1) / count - 1) * room - 4} ${top + 24}h8v14h-8Z`);
    const eaves = `M${-half - 14} ${top + 12}q6 8 16 8H${half - 2}q10 0 16 -8`;
    const ridge = half * 0.5;
    // Continues from the right end of `eaves`, up to the ridge and back to the start. For half =
    // 60, x goes from 74 to 34, -26 and -74. It closes exactly only because `ridge` is half of
    // `half`.
    const slope = `q${-half * 0.3 - 14} 2 ${-ridge - 10} -22H${4 - ridge}q${-half * 0.2} 24 ${-ridge - 18} 22Z`;
    return `<path d="M${-room} ${top + 14}H${room}V${top + 46}H${-room}Z" fill="${wall}"/>
      <path d="M${room * 0.4} ${top + 14}H${room}V${top + 46}H${room * 0.4}Z" fill="${COLOR.ink}" fill-opacity=".25"/>
      <path d="${windows.join("")}" fill="#FFD887"/>
      <path d="${eaves}${slope}" fill="${roof}"/><path d="${eaves}" fill="none" stroke="${trim}" stroke-width="2.5"/>`;
  });
  // Height of the uppermost ridge, such as -186 for four levels.
  const tip = -levels * 44 - 10;
  // Upper storeys are painted first, so that each roof covers the foot of the wall above it, which
  // reaches 12 below that roof's ridge.
  return `${storeys.toReversed().join("")}<path d="M-5 ${tip}h10l-3 -16l-2 -18l-2 18Z" fill="${trim}"/>`;
}

/** Hangs from (0, 0). */
export const lantern = draw(`
  glow #FFC865/80 0 34 84 84
  line ink 3 M0 0L0 14
  shape #F0603C M-18 26C-18 16 -12 12 -4 12L4 12C12 12 18 16 18 26L18 42C18 52 12 56 4 56L-4 56C-12 56 -18 52 -18 42Z
  line #FFD98A 2 M-6 14Q-12 34 -6 54M6 14Q12 34 6 54
  shape bronze M-9 10L9 10L9 15L-9 15ZM-9 53L9 53L9 58L-9 58Z
  line bronze 4 M0 61L0 74`);

/**
 * The lantern hangs from the beam near its free end, and its tassel ends at about y = -52.
 */
export const lanternPost = draw("rod wood 4 M-5 0L-5 -128L30 -128M-12 0L4 0") + place(22, -126, lantern);

export const stone = draw(`
  patch #6E7B7A M-30 4Q-34 -14 -16 -22Q2 -30 20 -18Q34 -8 30 4Z
  patch #A9B3B0 M-30 4Q-34 -14 -16 -22Q2 -30 12 -22Q4 -10 -8 -6Q-20 -4 -22 4Z`);

/**
 * In flight, so (0, 0) is where the wings meet the body and not a foot.
 */
export const crane =
  draw(`patch white M0 0C-8 -12 -24 -18 -40 -14C-28 -8 -18 0 -8 8L-22 14L-6 13C4 14 12 8 24 4L40 2L24 -1
  C18 -2 14 0 10 2C12 -10 22 -22 38 -26C20 -28 4 -16 0 0Z`);
