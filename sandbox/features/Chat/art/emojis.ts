/** Heads of the game's figures with other eyes, mouths and extras. */

import { bounds, draw } from "../../../art/figures/figureNotation";
import { type HeadStyle, STYLES, type Style } from "../../../art/figures/heads";
import { scaled } from "../../../art/svg";

/**
 * How an emoji differs from the plain head of its `style`. Fields left out get their defaults in
 * `piecesOf`. Eyes, mouth and extras are complete rows of the figure notation, but brows are not.
 */
interface Face {
  style: HeadStyle;
  /**
   * Without effect if the style has a hair colour of its own.
   */
  hair?: string;
  robe?: string;
  sash?: string;
  metal?: string;
  brows?: string;
  eyes?: string;
  mouth?: string;
  /** In front of everything else. */
  over?: string;
  /** In percent. */
  blush?: number;
}

/**
 * The larger reflection is at the top left, the smaller one at the bottom right. Only x varies, as
 * both eyes are at the same height.
 */
const EYE = (x: number) => `
  dot ink ${x} -28 7.4 11.4
  dot white ${x - 2.2} -32.6 3.4 3.8
  dot white ${x + 2.6} -23 1.9`;
/**
 * The face is turned a little to the right: the middle between the eyes is (-7 + 26) / 2 = 9.5,
 * not 0. Mouths and brows are drawn around nearly the same middle, so new ones have to be as well.
 */
const OPEN = EYE(-7) + EYE(26);
const LASHES = `${OPEN}
  line ink 4 M-17 -37Q-9 -44 1 -38M18 -38Q27 -44 36 -37`;
const HAPPY = "line ink 5.5 M-17 -24Q-8 -38 2 -24M17 -24Q26 -38 36 -24";
const CLOSED = "line ink 5 M-17 -30Q-8 -20 2 -30M17 -30Q26 -20 36 -30";
const PRESSED = "line ink 5.5 M-17 -37L-1 -28L-17 -20M36 -37L20 -28L36 -20";
const FLAT = "line ink 5.5 M-17 -28L1 -28M18 -28L36 -28";
const WINK = `${EYE(-7)}
  line ink 5.5 M17 -26Q26 -38 36 -26`;
/**
 * The lids come last, to cover the tops of the eyes, which reach up to -26 - 8 = -34.
 */
const HALF = `
  dot ink -7 -26 7.4 8
  dot ink 26 -26 7.4 8
  dot white -9 -27 2.6
  dot white 24 -27 2.6
  line ink 5 M-18 -33L3 -33M17 -33L37 -33`;
/**
 * The pupils are 6 to the right of the middle of the whites: -1 instead of -7, and 32 instead of
 * 26.
 */
const ASIDE = `
  dot white -7 -28 10 11
  dot white 26 -28 10 11
  dot ink -1 -27 6 7.4
  dot ink 32 -27 6 7.4
  line ink 4 M-18 -36Q-8 -42 4 -36M16 -36Q26 -42 38 -36`;
const WIDE = `
  oval white -7 -29 11 14
  oval white 26 -29 11 14
  dot ink -6 -28 3.4
  dot ink 27 -28 3.4`;
const HEARTS = `
  shape #F0483A M-7 -14C-26 -27 -20 -44 -7 -35C6 -44 12 -27 -7 -14Z
  shape #F0483A M27 -14C8 -27 14 -44 27 -35C40 -44 46 -27 27 -14Z
  dot white/80 -13 -33 2.6
  dot white/80 21 -33 2.6`;
const STARS = `
  shape #FFD23E M-7 -46L-2 -33L11 -32L1 -24L5 -11L-7 -18L-19 -11L-15 -24L-25 -32L-12 -33Z
  shape #FFD23E M27 -46L32 -33L45 -32L35 -24L39 -11L27 -18L15 -11L19 -24L9 -32L22 -33Z`;
const DIZZY =
  "line ink 4 M-7 -28C-4 -32 0 -27 -3 -23C-8 -18 -17 -23 -16 -31C-14 -41 2 -41 4 -30M26 -28C29 -32 33 -27 30 -23C25 -18 16 -23 17 -31C19 -41 35 -41 37 -30";
const TEARFUL = `
  dot ink -7 -27 9 12
  dot ink 26 -27 9 12
  dot white -10 -32 4.4
  dot white 23 -32 4.4
  dot white -3 -21 3
  dot white 30 -21 3
  dot #9FE0F8 -7 -17 7 3
  dot #9FE0F8 26 -17 7 3`;
const COINS = `
  oval #F6C544 -7 -28 13 14
  oval #F6C544 26 -28 13 14
  shape #84501F M-11 -33L-3 -33L-3 -23L-11 -23Z
  shape #84501F M22 -33L30 -33L30 -23L22 -23Z`;
const FIRE = `
  shape #F0622E M-17 -16C-24 -32 -12 -34 -10 -48C2 -40 6 -26 2 -16Z
  shape #F0622E M17 -16C10 -32 22 -34 24 -48C36 -40 40 -26 36 -16Z
  patch #FFE19A M-12 -16C-15 -26 -8 -28 -7 -36C-1 -28 0 -22 -3 -16ZM22 -16C19 -26 26 -28 27 -36C33 -28 34 -22 31 -16Z`;

const SMILE = "line #A8483A 4 M3 -11Q10 -5 18 -11";
const GRIN = `shape #A8383A M-6 -15L28 -15Q26 2 11 2Q-4 2 -6 -15Z
  patch white M-3 -13.5L25 -13.5L23.6 -8L-1.6 -8Z`;
const LAUGH = `shape #A8383A M-6 -17L28 -17Q28 5 11 5Q-6 5 -6 -17Z
  dot #F28A7A 11 0 9 4`;
const WAIL = "shape #A8383A M-4 2Q-6 -16 11 -16Q28 -16 26 2Q11 -4 -4 2Z";
const OH = "shape #A8383A M5 -8Q5 -16 11 -16Q18 -16 18 -8Q18 0 11 0Q5 0 5 -8Z";
const STRAIGHT = "line #A8483A 4 M2 -9L19 -9";
const FROWN = "line #A8483A 4 M2 -5Q10 -13 19 -5";
const WAVY = "line #A8483A 4 M-2 -8Q3 -14 8 -8Q13 -3 18 -9Q21 -12 24 -9";
const SMIRK = "line #A8483A 4 M2 -8Q14 -4 22 -14";
const TONGUE = `line #A8483A 4 M0 -12Q11 -5 24 -12
  shape #F28A7A M7 -8L19 -9L19 0Q13 8 8 0Z`;
const GRITTED = `shape white M-5 -16L27 -16L25 -2L-3 -2Z
  line ink 2.5 M4 -15L4 -3M11 -15L11 -3M18 -15L18 -3M-4 -9L26 -9`;
const KISS = "shape #F0483A M11 -2C3 -7 5 -14 11 -11C17 -14 19 -7 11 -2Z";

/**
 * Brows consist of a line's width and path only. `piecesOf` puts `line hair` in front, so that
 * they take the colour of the hair.
 */
const BOLD = "5.5 M-17 -49L1 -45M17 -45L35 -49";
const SOFT = "4 M-15 -49Q-7 -53 1 -49M18 -49Q26 -53 34 -49";
const RAISED = "5 M-16 -55Q-7 -60 1 -54M18 -54Q26 -60 35 -55";
const ANGRY = "7 M-18 -50L2 -40M17 -40L37 -50";
const SAD = "5 M-17 -44L0 -52M19 -52L36 -44";

/**
 * Every offset is multiplied by `s`, so the drop keeps its shape around (x, y) at any size. With y
 * = -54 and s = 1.3, its tip is at -54 - 14 * 1.3 = -72.2.
 */
const drop = (x: number, y: number, s = 1) => `
  shape #8FD4F4 M${x} ${y - 14 * s}C${x + 11 * s} ${y} ${x + 8 * s} ${y + 9 * s} ${x} ${y + 9 * s}C${x - 8 * s} ${y + 9 * s} ${x - 11 * s} ${y} ${x} ${y - 14 * s}Z
  dot white/80 ${x - 3 * s} ${y + s} ${2 * s}`;
const heart = (x: number, y: number, s = 1) => `
  shape #F0483A M${x} ${y + 10 * s}C${x - 20 * s} ${y - 4 * s} ${x - 12 * s} ${y - 18 * s} ${x} ${y - 9 * s}C${x + 12 * s} ${y - 18 * s} ${x + 20 * s} ${y - 4 * s} ${x} ${y + 10 * s}Z
  dot white/80 ${x - 6 * s} ${y - 6 * s} ${2.6 * s}`;
const glint = (x: number, y: number, s = 1) => `
  shape #FFE9A0 M${x} ${y - 14 * s}Q${x + 2 * s} ${y - 2 * s} ${x + 13 * s} ${y}Q${x + 2 * s} ${y + 2 * s} ${x} ${y + 14 * s}Q${x - 2 * s} ${y + 2 * s} ${x - 13 * s} ${y}Q${x - 2 * s} ${y - 2 * s} ${x} ${y - 14 * s}Z`;
const fist = (x: number, y: number) => `
  oval skin ${x} ${y} 14 12
  line ink 3 M${x - 4} ${y - 8}L${x - 4} ${y + 1}M${x + 4} ${y - 8}L${x + 4} ${y + 1}`;

/**
 * Begins at y = -20, just below the curves of `CLOSED`, and runs down past the chin.
 */
const STREAMS = `
  patch #8FD4F4 M-14 -20L0 -20L2 4Q-8 12 -18 3Z
  patch #8FD4F4 M20 -20L34 -20L39 -2Q32 8 21 5Z
  patch white/70 M-10 -20L-6 -20L-7 4L-11 4ZM24 -20L28 -20L30 3L26 4Z`;
const VEINS =
  "line #D5322A 6 M40 -92Q46 -86 40 -78M56 -92Q50 -86 56 -78M38 -96Q48 -94 58 -96M38 -74Q48 -77 58 -74";
/**
 * Held where the mouth would be, so the face that uses it has no mouth. The same goes for `BUN`.
 */
const CUP = `
  shape #5FB59C M-4 -16L42 -16Q40 10 19 10Q-2 10 -4 -16Z
  oval #C9A45A 19 -16 23 5
  line white/90 4 M10 -30C4 -38 16 -42 10 -52M26 -30C20 -38 32 -42 26 -52`;
const BUN = `
  shape #FFF6E6 M-12 -2C-16 -22 4 -30 12 -30C22 -30 42 -22 38 -2C34 10 -8 10 -12 -2Z
  line #CDB088 3 M12 -28L6 -16M12 -28L13 -14M12 -28L20 -16`;

/**
 * Not the same as leaving a field out: a missing mouth becomes `SMILE`, and missing brows become
 * `SOFT` or `BOLD`.
 */
const NOTHING = "";

/**
 * By emoji name. Only `style` is required: 微笑 gets everything else from the defaults.
 */
const FACES: Record<string, Face> = {
  微笑: { style: "topknot" },
  大笑: {
    style: "strawhat",
    eyes: PRESSED,
    mouth: LAUGH,
    brows: NOTHING,
    sash: "#C9702E",
    over: drop(-34, -22, 0.9) + drop(47, -20, 0.8),
  },
  倾心: { style: "flowing", eyes: HEARTS, mouth: LAUGH, sash: "#2E8F7C" },
  大哭: { style: "buns", eyes: CLOSED, mouth: WAIL, brows: SAD, over: STREAMS, sash: "#E0607A" },
  发怒: { style: "mane", hair: "#9A3A22", mouth: GRITTED, brows: ANGRY, blush: 90, over: VEINS },
  吃惊: { style: "scholar", eyes: WIDE, mouth: OH, brows: RAISED, sash: "#2E7A8A", blush: 0 },
  得意: { style: "ponytail", eyes: HALF, mouth: SMIRK, sash: "#2F68B0", over: glint(48, -64, 1.1) },
  晕了: {
    style: "helmet",
    eyes: DIZZY,
    mouth: WAVY,
    brows: NOTHING,
    sash: "#3A4668",
    over: glint(-40, -92, 0.9) + glint(50, -88),
  },
  瞌睡: {
    style: "elder",
    eyes: CLOSED,
    mouth: "line #A8483A 3 M8 -11L14 -11",
    sash: "#8A9A9E",
    over: `
      oval #BFE8F6/90 38 -14 14
      dot white/90 33 -19 4`,
  },
  害羞: {
    style: "braid",
    eyes: HAPPY,
    blush: 100,
    hair: "#6A3A26",
    sash: "#2C5E7E",
    over: "line #E0483A 2.5 M-25 -10L-21 -16M-19 -10L-15 -16M29 -10L33 -16M35 -10L39 -16",
  },
  眨眼: {
    style: "crowned",
    eyes: WINK,
    mouth: GRIN,
    hair: "#3A6A9A",
    sash: "#3A78C8",
    over: glint(46, -56, 0.9),
  },
  吐舌: { style: "pelt", hair: "#A8683A", eyes: HAPPY, mouth: TONGUE, sash: "#D8862E" },
  流汗: { style: "shaven", eyes: FLAT, mouth: STRAIGHT, sash: "#9A3A2E", over: drop(42, -54, 1.3) },
  发财: { style: "beaded", eyes: COINS, mouth: LAUGH, sash: "#E8B84A" },
  斜眼: { style: "veiled", eyes: ASIDE, mouth: NOTHING, sash: "#8A3FC6", robe: "#343A5A" },
  星眼: { style: "plumed", eyes: STARS, mouth: LAUGH, sash: "#5A78B8", hair: "#4A4460" },
  委屈: {
    style: "buns",
    hair: "#B8793A",
    eyes: TEARFUL,
    mouth: WAVY,
    brows: SAD,
    sash: "#4FB09C",
    blush: 70,
  },
  无语: {
    style: "courtier",
    eyes: HALF,
    mouth: FROWN,
    sash: "#E0B04A",
    over: `
      dot ink 34 -96 5
      dot ink 48 -96 5
      dot ink 62 -96 5`,
  },
  品茶: { style: "elder", eyes: HAPPY, mouth: NOTHING, sash: "#3E7A92", over: CUP },
  吃包: { style: "bandit", eyes: HAPPY, mouth: NOTHING, sash: "#C8502A", over: BUN },
  战意: { style: "horned", robe: "#7A2A24", eyes: FIRE, mouth: GRIN, brows: ANGRY, metal: "#D8B060" },
  飞吻: {
    style: "flowing",
    hair: "#7A3A66",
    eyes: WINK,
    mouth: KISS,
    sash: "#C04A62",
    over: heart(48, -52, 1.1) + heart(58, -84, 0.7),
  },
  加油: {
    style: "topknot",
    hair: "#4A2E22",
    eyes: PRESSED,
    mouth: LAUGH,
    brows: NOTHING,
    sash: "#2E8F7C",
    over: fist(-32, 2) + fist(44, 2),
  },
  偷笑: { style: "hood", robe: "#56744A", eyes: HAPPY, mouth: NOTHING, sash: "#C9702E" },
};

/** Width and height factors that make large hairstyles smaller, so that the face stays large. */
const TUCKED: Partial<Record<HeadStyle, [x: number, y: number]>> = {
  flowing: [0.92, 0.74],
  braid: [0.86, 0.74],
  crowned: [0.82, 0.66],
  plumed: [0.9, 0.95],
  elder: [1, 0.9],
  ponytail: [0.86, 0.86],
  topknot: [0.92, 0.92],
  mane: [0.94, 0.94],
};

/**
 * `body` is a finished drawing. It is scaled around its own origin first and then moved to `at`;
 * without these fields it stays as it is.
 */
interface Piece {
  body: string;
  at?: [x: number, y: number];
  scale?: [x: number, y: number];
}

/** From back to front; the chin is near (0, 0). */
function piecesOf(name: string): Piece[] {
  const look = FACES[name];
  if (!look) throw new Error(`there is no emoji named ${name}`);
  // These defaults replace missing values only, so the blush of 0 in 吃惊 stays 0.
  const { over = NOTHING, blush = 45, mouth = SMILE } = look;
  const style: Style = STYLES[look.style];
  // Colour names for use in the rows. For the hair, the style's own colour wins over that of the
  // face; robe, sash and metal depend on the face alone.
  const colors = {
    robe: look.robe ?? "#2C6E86",
    sash: look.sash ?? "#D5452D",
    metal: look.metal ?? "#F0C05A",
    hair: style.hair ?? look.hair ?? "#33262F",
    trim: "#F6E6C4",
  };
  // `back` must begin with three whole numbers, one space apart, or the match is null and this
  // line throws. The first two are the position, the third is skipped, and the rest are the rows
  // behind the head. The `s` flag lets the last group run over line breaks.
  const [, x, y, behind] = style.back.match(/^\s*([-\d]+) ([-\d]+) [-\d]+\s*(.*)$/s)!;
  // Other kinds of `front` are ignored. The first line, which begins with `beard`, is taken off,
  // so that only rows to be drawn remain.
  const beard = style.front?.startsWith("beard") ? style.front.replace(/^.*\n/, "") : "";
  // `blush` becomes the opacity of the cheeks. The right cheek is narrower, as the face is turned
  // to that side.
  const skin = `shape skin M-35 -42C-38 -12 -20 2 4 2C30 2 42 -14 39 -42C36 -74 -32 -74 -35 -42Z
    dot #F0785A/${blush} -20 -13 9 5.5
    dot #F0785A/${blush} 33 -13 6.5 5.5`;
  const brows = look.brows === NOTHING ? "" : `line hair ${look.brows ?? (style.isWomans ? SOFT : BOLD)}`;
  // Painted in this order: `top` may cover the brows but not the eyes, and `over` may cover
  // everything. `TUCKED` shrinks only what is behind the head. Adding 120 to y brings the style's
  // position to the origin at the chin, so that -120 becomes 0.
  const pieces: [rows: string, placed?: Omit<Piece, "body">][] = [
    [behind, { at: [Number(x), Number(y) + 120], scale: TUCKED[look.style] }],
    [skin],
    [brows],
    [style.top],
    [look.eyes ?? (style.isWomans ? LASHES : OPEN)],
    [beard, { at: [3, -12], scale: [0.86, 0.62] }],
    [mouth],
    [over],
  ];
  // Blank rows are dropped before drawing, so that parts left out add no empty piece to the bounds
  // in `emojiArt`.
  return pieces
    .filter(([rows]) => rows.trim())
    .map(([rows, placed]) => ({ body: draw(rows, colors), ...placed }));
}

/**
 * Fits into a square of `size`. `rim`: width, in the emoji's own units, of a stroke whose outer half is a white border.
 */
export function emojiArt(name: string, size: number, maxScale: number, rim = 0) {
  const pieces = piecesOf(name);
  // Left, top, right and bottom of each piece. `bounds` knows only the untransformed body, so
  // scale and offset are applied here just as in the `transform` below; the two must agree. Scales
  // must be positive, as a negative one would swap the sides.
  const boxes = pieces.map(({ body, at: [x, y] = [0, 0], scale: [across, down] = [1, 1] }) => {
    const box = bounds(body);
    const [left, top] = [x + across * box.x, y + down * box.y];
    return [left, top, left + across * box.width, top + down * box.height];
  });
  const [left, top] = [0, 1].map((side) => Math.min(...boxes.map((box) => box[side])));
  const [right, bottom] = [2, 3].map((side) => Math.max(...boxes.map((box) => box[side])));
  // The longer side has to fit. Half the rim stands out on each side, so its width is added once:
  // with a size of 100, a box of 150 by 120 and a rim of 10, the zoom is 100 / 160 = 0.625, unless
  // `maxScale` is less.
  const zoom = Math.min(maxScale, size / (Math.max(right - left, bottom - top) + rim));
  const body = pieces
    .map(
      ({ body, at = [0, 0], scale = [1, 1] }) =>
        `<g transform="translate(${at.join(" ")}) scale(${scale.join(" ")})">${body}</g>`,
    )
    .join("");
  // Centres the box, as left + right is twice its middle. With a size of 100, a zoom of 0.5 and
  // sides at -60 and 80, x is (100 - 20 * 0.5) / 2 = 45, which brings the sides to 15 and 85.
  const [x, y] = [left + right, top + bottom].map((sum) => (size - sum * zoom) / 2);
  // The white copy goes behind the emoji, which hides the inner half of its stroke.
  return scaled(x, y, zoom, (rim ? cutOut(body, rim) : "") + body);
}

/**
 * Makes a white silhouette: fills other than `none` become white, and strokes and opacities are
 * removed before the paths get the rim as their stroke. In the other order, the new stroke would
 * be removed as well.
 */
const cutOut = (body: string, rim: number) =>
  body
    .replace(/fill="(?!none)[^"]+"/g, 'fill="#FFFFFF"')
    .replace(/ (stroke(-\w+)*|fill-opacity)="[^"]+"/g, "")
    .replaceAll("<path ", `<path stroke="#FFFFFF" stroke-width="${rim}" stroke-linejoin="round" `);
