/** For mounts (a pasture), hidden weapons (an altar room) and back decorations (a hill with kites). */
import { draw } from "../figures/figureNotation";
import { mirrored, place, scaled, turned } from "../svg";
import { framed } from "./framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "./landscapePainting";
import { crane, maple } from "./props";

const whole = (width: number, height: number) => `M0 0H${width}V${height}H0Z`;

/**
 * Its foot is at (0, 0) and it rises to -62. The glow is listed first so that the holder, wax and
 * flame are painted over it.
 */
const candle = draw(`
  glow #FFD27A/75 0 -52 40 44
  patch #5E3A26 M-4 0L-4 -18L-12 -24L12 -24L4 -18L4 0Z
  patch #F6E3C0 M-6 -24L-6 -42L6 -42L6 -24Z
  patch #FF9A3C M0 -62Q8 -50 0 -42Q-8 -50 0 -62Z
  patch #FFF3B8 M0 -54Q4 -48 0 -43Q-4 -48 0 -54Z`);

/** For the shelves, each with its foot at (0, 0). */
const KEEPSAKES = [
  "patch #3F7E78 M-10 0Q-18 -14 -6 -24L-6 -32L6 -32L6 -24Q18 -14 10 0Z",
  "patch #B9772E M-12 0L-9 -20Q0 -34 9 -20L12 0ZM-3 -30L3 -30L3 -26L-3 -26Z",
  "patch #8A4A66 M-13 0Q-15 -14 -5 -17Q-9 -28 0 -30Q9 -28 5 -17Q15 -14 13 0Z",
  "patch #5C6C8C M-14 0L-14 -5L-3 -5L-3 -12Q-14 -20 0 -34Q14 -20 3 -12L3 -5L14 -5L14 0Z",
].map((drawing) => draw(drawing));

/** 132 wide, beside the alcove. */
const shelves = (height: number) =>
  [0.36, 0.56, 0.76].map((share, level) => {
    // The top edge of this level's board. Keepsakes have their foot at (0, 0), so placing them at
    // y makes them stand on it. Their index runs 0, 1, then 2, 3, then wraps through the modulo to
    // 0, 1, so neighbouring levels differ.
    const y = height * share;
    return (
      gradientShape(`M0 ${y - 54}H128V${y}H0Z`, { 0: "#4A2A20/60", 100: "#6A3F2A/25" }) +
      [34, 88].map((x, i) => scaled(x, y, 1.1, KEEPSAKES[(level * 2 + i) % KEEPSAKES.length])).join("") +
      draw(`patch #7E4A2C M0 ${y}L132 ${y}L132 ${y + 7}L0 ${y + 7}Z
        patch #C98F52 M0 ${y}L132 ${y}L132 ${y + 2}L0 ${y + 2}Z`)
    );
  });

export const altar = (width: number, height: number) =>
  framed(width, height, () => {
    // The alcove's half-width comes from the height, so the arch keeps its shape at any width. At
    // height 400 the floor is at 328 and half is 176. The 132 wide shelves then stay clear of it
    // from a width of 616; in a narrower picture the alcove, painted later, covers part of them.
    const [x, floor, half] = [width / 2, height * 0.82, height * 0.44];
    const alcove = `M${x - half} ${floor}V${height * 0.42}Q${x - half} ${height * 0.04} ${x} ${height * 0.04}
      T${x + half} ${height * 0.42}V${floor}Z`;
    // Twelve wedges start 30 degrees apart and are 11 wide, which leaves gaps of 19. Their length,
    // 0.88 of the height, goes beyond the alcove's farthest corner at about 0.58, so the clip path
    // cuts off their ends and no tips show.
    const rays = times(12, (i) => {
      const [from, to] = [i * 30, i * 30 + 11].map((angle) => (angle * Math.PI) / 180);
      const at = (angle: number) =>
        `${x + Math.cos(angle) * half * 2} ${height * 0.44 + Math.sin(angle) * half * 2}`;
      return `M${x} ${height * 0.44}L${at(from)}L${at(to)}Z`;
    });
    // Layers are listed from back to front. The group opened with the clip path must be closed by
    // the separate "</g>" entry, and whatever lies between them is cut to the alcove. Both
    // outlines come after it, or the clip would remove the outer half of their strokes. The floor
    // follows and covers the part of the outline that falls below its edge.
    return [
      gradientShape(whole(width, height), { 0: "#8A5638", 82: "#C08A58" }),
      mirrored(width, shelves(height).join("")),
      `<clipPath id="alcove"><path d="${alcove}"/></clipPath><g clip-path="url(#alcove)">`,
      gradientShape(whole(width, height), { 0: "#E3A85C", 45: "#FFE6A8", 82: "#F4C27C" }),
      `<path d="${rays.join("")}" fill="#FFF6D8" fill-opacity=".45"/>`,
      glow(x, height * 0.44, half, half, "#FFFBE8/95"),
      "</g>",
      `<path d="${alcove}" fill="none" stroke="#6B3A24" stroke-width="9"/>`,
      `<path d="${alcove}" fill="none" stroke="#E8B868" stroke-width="2.5"/>`,
      gradientShape(`M0 ${floor}H${width}V${height}H0Z`, { 0: "#A9683E", 100: "#74432A" }),
      draw(`line #5E3420 3 M0 ${floor}L${width} ${floor}`),
      mirrored(width, scaled(x - half - 22, floor + 16, height / 400, candle)),
    ];
  });

/** Facing the viewer. Its string is attached near (0, 0). */
const kite = (paper: string, trim: string) =>
  draw(`
    line ${trim} 2.5 M0 30Q-14 52 -2 70Q10 88 -4 108
    patch ${trim} M-2 70L-14 62L-14 78ZM-2 70L10 62L10 78Z
    patch ${paper} M0 -44L32 -6L0 34L-32 -6Z
    patch ${paper}-20 M0 -44L32 -6L0 34Z
    line ${trim} 3 M0 -44L0 34M-32 -6L32 -6
    dot #FFF3D9 -10 -12 5 5
    dot #FFF3D9 10 -12 5 5`);

/**
 * The four vanes are quarter turns of one shape around the hub at (0, -64). The dot comes last to
 * cover the point where they meet.
 */
const pinwheel = draw(`
  line #8A6A4A 4 M0 0L0 -64
  patch #D5452D M0 -64L0 -88Q16 -84 14 -70Z
  patch #F0C05A M0 -64L24 -64Q20 -48 6 -50Z
  patch #4FB09C M0 -64L0 -40Q-16 -44 -14 -58Z
  patch #FFF3D9 M0 -64L-24 -64Q-20 -80 -6 -78Z
  dot #6E4A40 0 -64 3.5 3.5`);

const gust = draw("line #FFFFFF 4 M0 0Q60 -16 110 -4Q134 4 122 16Q110 22 108 10M18 16Q50 8 78 14");

export const kiteHill = (width: number, height: number) =>
  framed(width, height, () => {
    const [ground, scale] = [height * 0.74, height / 400];
    // A curve from the kite to 16 below `ground`, with its control point 26 right of the middle so
    // that it bends. At height 400, string(70, 144, 30) gives M70 144Q76 220 30 312.
    const string = (x: number, y: number, foot: number) =>
      `M${x} ${y}Q${(x + foot) / 2 + 26} ${(y + ground) / 2} ${foot} ${ground + 16}`;
    // The strings are drawn in picture coordinates, apart from the kites, so a kite can only be
    // moved together with its string: 70 and width - 92 appear in both. Each string starts 0.02 of
    // the height below its kite's origin, where the kite, painted later, hides the end. The tufts'
    // heights look scattered but are fixed: i * 31 % 56 gives 0, 31, 6, 37 and so on.
    return [
      gradientShape(whole(width, height), { 0: "#5FB0C8", 50: "#B4E0DC", 78: "#F2F6DC" }),
      glow(width / 2, height * 0.42, height * 0.62, height * 0.56, "#FFFFF2/90"),
      mountainRange(
        `40 200 ${height * 0.26}, 200 180 ${height * 0.16}, ${width - 190} 170 ${height * 0.18}, ${width - 30} 210 ${height * 0.3}`,
        ground + 20,
        { color: "#8CC0BC", haze: "#EAF4DC" },
        81,
      ),
      scaled(width * 0.1, height * 0.56, scale, gust),
      scaled(width * 0.68, height * 0.3, scale * 0.9, gust),
      scatter(`${width * 0.3} ${height * 0.12} 0.36`, crane),
      draw(
        `line #FFFFFF 1.5 ${string(70, height * 0.36, 30)}${string(width - 92, height * 0.62, width - 26)}`,
      ),
      scaled(70, height * 0.34, scale * 0.78, turned(0, 0, -14, kite("#D5452D", "#F0C05A"))),
      scaled(width - 92, height * 0.6, scale * 0.62, turned(0, 0, 12, kite("#7E5AB0", "#FFE19A"))),
      gradientShape(`M0 ${ground + 24}Q${width / 2} ${ground - 34} ${width} ${ground + 24}V${height}H0Z`, {
        0: "#BCD878",
        100: "#5E9E62",
      }),
      times(26, (i) =>
        place(
          10 + i * (width / 26),
          height - 8 - ((i * 31) % 56),
          draw("line #4E8C58 2.5 M0 0Q4 -10 14 -13M4 0Q10 -7 20 -8"),
        ),
      ),
      scaled(34, height - 20, scale * 0.8, pinwheel),
      scaled(width - 60, height - 34, scale * 0.6, pinwheel),
    ];
  });

const tuft = (color: string) => draw(`line ${color} 2.5 M0 0L-5 -10M0 0L0 -14M0 0L6 -9`);

/** On a loose rope, 150 long, starting at (0, 0). */
const pennants = draw(
  [
    "line #6E533F 1.5 M0 0Q75 44 150 34",
    ...["#D5452D", "#F0C05A", "#4FB09C", "#FFF3D9", "#D5452D"].map((color, i) => {
      // The listed heights are those of the rope at each x, rounded: at x = 40 the curve is at
      // about 19.6, hence 20. If the rope's path changes, they must change too, or the pennants
      // come loose. The term 6 - i * 1.4 tilts each upper edge with the rope, from a drop of 6 at
      // the first to 0.4 at the last.
      const [x, y] = [14 + i * 26, [8, 20, 28, 34, 36][i]];
      return `patch ${color} M${x} ${y}L${x + 18} ${y + 6 - i * 1.4}L${x + 6} ${y + 24}Z`;
    }),
  ].join("\n"),
);

export const pasture = (width: number, height: number) =>
  framed(width, height, () => {
    const [haze, far] = ["#FCE0B0", height * 0.66];
    // The rope and its pole share x = width - 150, so the 150 long rope ends exactly at the right
    // edge, and it starts 2 below the pole's top. Both hang from `far`, the line of the distant
    // meadow.
    return [
      gradientShape(whole(width, height), { 0: "#86AECB", 38: "#EBD9BC", 66: "#FFD596" }),
      glow(width / 2, far * 0.72, height * 0.7, height * 0.55, "#FFF8E0/90"),
      mountainRange(
        `20 190 ${height * 0.34}, 140 150 ${height * 0.2}, ${width - 130} 170 ${height * 0.24}, ${width - 10} 190 ${height * 0.4}`,
        far + 20,
        { color: "#A9A4BE", haze },
        44,
      ),
      scatter(`${width * 0.68} ${height * 0.13} 0.5, ${width * 0.74} ${height * 0.19} 0.36`, crane),
      gradientShape(
        `M0 ${far}Q${width * 0.25} ${far - 26} ${width * 0.55} ${far + 4}T${width} ${far - 8}V${height}H0Z`,
        {
          0: "#DCCB84",
          100: "#A8B468",
        },
      ),
      scaled(52, far + 16, 0.62, maple("#D0803A")),
      place(width - 150, far - 62, pennants),
      draw(`line #8A6A4A 4 M${width - 150} ${far - 64}L${width - 150} ${far + 14}`),
      gradientShape(`M0 ${far + 44}Q${width * 0.4} ${far + 14} ${width} ${far + 50}V${height}H0Z`, {
        0: "#B4C474",
        100: "#6C9858",
      }),
      times(14, (i) => place(16 + i * (width / 14), height - 12 - ((i * 37) % 64), tuft("#5C8A4C"))),
    ];
  });
