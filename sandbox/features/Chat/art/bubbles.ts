/** The ornaments are in the corners, so that the middle can be stretched. */
import { draw } from "../../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../../art/SvgPicture";
import {
  box,
  COLOR,
  line,
  mirrored,
  mix,
  notchedLine,
  paint,
  place,
  scaled,
  turned,
  verticalGradient,
} from "../../../art/svg";

/**
 * How far ornaments and tip extend beyond the bubble itself, in px: left, top, right, bottom. `BEYOND` in the client's
 * `messageBubbles.ts` must be the same.
 */
export const BEYOND = [18, 24, 24, 14] as const;
/** Edges of the bubble itself that must not be stretched, in the same order. */
const CORNERS = [18, 38, 56, 14] as const;

/** The tip points to the sender's picture. The client mirrors the bubbles of the player's own messages. */
const outline = (width: number, height: number, edge = 16) =>
  `M${edge} 0H${width - edge}Q${width} 0 ${width} ${edge}V${height - edge}Q${width} ${height} ${width - edge} ${height}H${edge}Q0 ${height} 0 ${height - edge}V36L-13 25L0 22V${edge}Q0 0 ${edge} 0Z`;

/**
 * Shades from a lighter tint of the colour to the colour itself, so that one argument is enough
 * for a leaf.
 */
const blade = (d: string, color: string) =>
  `<path d="${d}" ${paint(verticalGradient(mix(color, "#FFFFFF", 0.25), color), COLOR.ink, 2.2)} stroke-linejoin="round"/>`;
/**
 * All three blades start at (0, 0), so the cluster's stem stays at the point where it is placed,
 * whatever the scale.
 */
const LEAF =
  blade("M0 0C-6 -20 -26 -28 -42 -24C-36 -8 -18 4 0 0Z", "#4E9A48") +
  blade("M0 0C12 10 30 12 42 2C30 -10 12 -12 0 0Z", "#7CC05A") +
  blade("M0 0C2 -20 18 -32 36 -30C34 -14 18 0 0 0Z", "#5FA85A");
/**
 * The green stroke lies on a wider dark one, which leaves an outline of (11 - 6.5) / 2 = 2.25 on
 * either side.
 */
const rod = (d: string) => line(d, COLOR.ink, 11) + line(d, "#8CC060", 6.5);
/**
 * One petal that points up from the origin, turned in steps of 360 / 5 = 72 degrees.
 */
const PETALS = [0, 72, 144, 216, 288].map((angle) =>
  turned(
    0,
    0,
    angle,
    `<path d="M0 0C-9 -5 -7 -14 0 -12C7 -14 9 -5 0 0Z" ${paint("#FFB3CC")} stroke-linejoin="round"/>`,
  ),
);
/**
 * The centre comes last, to cover the point where the petals meet.
 */
const BLOSSOM = [...PETALS, '<circle r="3.4" fill="#FFE19A"/>'].join("");
/**
 * Drawn for the top left corner; `goldBar` gets the other corners by mirroring and flipping it.
 */
const CURL = line("M2 30V14Q2 2 14 2H30M10 24Q9 11 22 10M10 24Q17 24 16 18", "#B8741E", 2.5);
/**
 * Only path data, because `peach` strokes it twice: wide in ink, then narrower in brown.
 */
const TWIG = "M10 20Q-2 2 -30 -2Q-38 -3 -46 0M-20 -1Q-24 -10 -32 -13";

/**
 * Gets the size of the bubble itself, without the margin, and draws from (0, 0). Ornaments may lie
 * outside that box, but no further than `BEYOND`, where the picture ends.
 */
type BubbleDrawing = (width: number, height: number) => string;

/** The default bubble. */
const plain: BubbleDrawing = (width, height) =>
  `<path d="${outline(width, height)}" ${paint(verticalGradient(COLOR.cream, "#F3E3C2"), COLOR.paperEdge, 2.5)} stroke-linejoin="round"/>`;

/** Behind system messages. */
const board: BubbleDrawing = (width, height) =>
  box(width, height, 1.5, 14, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquerDark), COLOR.ink, 3)) +
  notchedLine(width, height, 6, 8, COLOR.bronze);

const ORNAMENTED: Record<string, BubbleDrawing> = {
  feather: (width, height) =>
    `<path d="${outline(width, height)}" ${paint(verticalGradient("#FFFFFF", "#E9E6DC"), "#7C868C", 3)} stroke-linejoin="round"/>` +
    notchedLine(width, height, 7, 6, "#C4CCCF") +
    turned(
      width - 12,
      6,
      28,
      draw(`shape #9CC8E4 M-4 22C-14 4 -6 -16 10 -26C14 -8 8 10 -4 22Z
        line #FFFFFF 2.5 M-3 18Q0 0 7 -18`),
    ),
  // The tip is a shape of its own here, drawn first so that box and rods cover its base. The
  // leaves just fit into the right margin of 24: they reach 42 * 0.68 - 6 = 22.6 beyond the
  // bubble, without their outline.
  bamboo: (width, height) =>
    `<path d="M0 36L-15 25L0 20Z" ${paint("#8CC060", COLOR.ink, 2.5)} stroke-linejoin="round"/>` +
    box(width, height, 0, 6, `fill="${verticalGradient("#F8FCE8", "#DCEBC0")}"`) +
    rod(`M3 -2V${height + 4}M${width - 3} -2V${height + 4}`) +
    rod(`M-5 3H${width + 6}M-5 ${height - 3}H${width + 6}`) +
    [3, width - 3]
      .flatMap((x) => [3, height - 3].map((y) => [x, y]))
      .map(([x, y]) => {
        // A cross around (0, 0), placed on the four points where the middles of the rods meet.
        const knot = "M-5 -5L5 5M5 -5L-5 5";
        return place(x, y, line(knot, COLOR.ink, 5), line(knot, "#E0B060", 2.5));
      })
      .join("") +
    scaled(width - 6, 2, 0.68, LEAF),
  // The twig and three blossoms are placed together, so their coordinates count from the top right
  // corner. The fourth blossom is at the bottom left.
  peach: (width, height) =>
    `<path d="${outline(width, height)}" ${paint(verticalGradient("#FFF4F6", "#FFD3E0"), "#A04A70", 3)} stroke-linejoin="round"/>` +
    notchedLine(width, height, 7, 6, "#F29ABC") +
    place(
      width,
      0,
      line(TWIG, COLOR.ink, 6.5),
      line(TWIG, "#9A6248", 3.2),
      scaled(6, 16, 0.9, BLOSSOM),
      scaled(-16, -2, 1.1, BLOSSOM),
      scaled(-36, -11, 0.7, BLOSSOM),
    ) +
    scaled(6, height - 2, 0.72, BLOSSOM),
  adventure: (width, height) =>
    `<path d="${outline(width, height, 10)}" ${paint(verticalGradient("#FBF0D4", "#E8CE9C"), "#7A4E26", 3)} stroke-linejoin="round"/>` +
    line(`M14 ${height - 12}Q${width / 2} ${height - 18} ${width - 14} ${height - 12}`, "#C89A5E", 2) +
    scaled(
      width - 16,
      2,
      0.6,
      draw(`shape #7C9C86 M-34 18L-16 -18L-4 2L6 -12L24 18Z
        patch #F8F4E4 M-22 -6L-16 -18L-9 -6L-14 -2Z
        line #C23A2A 3 M12 -4L12 -26
        shape #E0503A M12 -26L28 -21L12 -15Z`),
    ),
  breakthrough: (width, height) =>
    `<path d="${outline(width, height)}" ${paint(verticalGradient("#F2FAFF", "#C4DEEE"), "#2F5A78", 3)} stroke-linejoin="round"/>` +
    notchedLine(width, height, 7, 6, "#8ABAD6") +
    scaled(
      width - 18,
      3,
      0.6,
      draw(`oval #FFD98A 10 -12 13
        shape #5E86A0 M-36 20L-8 -24L22 20Z
        patch white M-17 -10L-8 -24L2 -10L-3 -5L-8 -11L-13 -5Z`),
    ),
  // Moving down by `height` and then scaling y by -1 turns y into `height - y`, so the curls at y
  // = 5 appear again 5 above the bottom edge.
  goldBar: (width, height) =>
    `<path d="${outline(width, height, 12)}" ${paint(verticalGradient("#FFE9A0", "#E0A03A"), COLOR.ink, 3)} stroke-linejoin="round"/>` +
    box(
      width,
      height,
      6,
      7,
      `fill="${verticalGradient("#FFFDF0", "#FFEFC0")}" stroke="#B8741E" stroke-width="1.5"`,
    ) +
    mirrored(width, scaled(5, 5, 0.36, CURL)) +
    `<g transform="translate(0 ${height}) scale(1 -1)">${mirrored(width, scaled(5, 5, 0.36, CURL))}</g>` +
    place(
      width - 30,
      2,
      `<path d="M0 -13L15 0L0 13L-15 0Z" ${paint(verticalGradient("#FFF0A8", "#D8962E"), COLOR.ink, 2.5)} stroke-linejoin="round"/>`,
      `<circle r="5.5" ${paint("#E0402A", "#84201A", 1.5)}/><circle cx="-1.6" cy="-1.8" r="1.6" fill="#FFFFFF"/>`,
    ),
};

/**
 * Counted from the picture's border, so margin and corner are added up: left 18 + 18 = 36, top 24
 * + 38 = 62, right 24 + 56 = 80, bottom 14 + 14 = 28.
 */
const [left, top, right, bottom] = BEYOND.map((beyond, i) => beyond + CORNERS[i]);

const stretchable = (draw: BubbleDrawing): SvgPicture => {
  // Leaves 8 px in the middle for stretching: 36 + 80 + 8 = 124 wide and 62 + 28 + 8 = 98 high.
  const [width, height] = [left + right + 8, top + bottom + 8];
  // The bubble without its margins: 124 - 18 - 24 = 82 by 98 - 24 - 14 = 60.
  const inner = [width - BEYOND[0] - BEYOND[2], height - BEYOND[1] - BEYOND[3]] as const;
  // Moved in by the left and top margins, so that negative coordinates stay inside the picture:
  // the tip at x = -13 comes to 5.
  return sharpPicture(width, height, () => place(BEYOND[0], BEYOND[1], draw(...inner)), [
    left,
    top,
    right,
    bottom,
  ]);
};

/** By picture name: that of the appearance's icon, except for the last two. */
export const bubbles: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    Object.entries(ORNAMENTED).map(([name, draw]) => [`bubble_${name}`, stretchable(draw)]),
  ),
  90800001: stretchable(plain),
  90800002: stretchable(board),
};
