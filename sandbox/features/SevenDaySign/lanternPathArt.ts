/** 720 x 1280, with more below for tall screens. */

import { draw } from "../../art/figures/figureNotation";
import {
  glow,
  gradientShape,
  mountainRange,
  outline,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { crane, maple, pine, stone } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { line, scaled, verticalGradient } from "../../art/svg";

/**
 * The path's bends run from the lower edge up into the distance, and the half width shrinks from
 * 110 to 7 on the way.
 */
type Point = [x: number, y: number, halfWidth: number];

// biome-ignore format: a table
const BENDS: Point[] = [
  [420, 1480, 110], [420, 1330, 92], [300, 1200, 74], [150, 1112, 56], [330, 1040, 48], [590, 974, 42], [650, 900, 38], [430, 826, 30],
  [200, 770, 26], [150, 700, 21], [300, 652, 18], [470, 612, 15], [486, 566, 12], [400, 532, 9], [362, 500, 7],
];
/**
 * Points per stretch between two bends. The 15 bends have 14 stretches, which makes 224 points.
 */
const STEPS = 16;

/**
 * A Catmull-Rom curve, which passes through each bend: share 0 gives `b`, and share 1 would give
 * `c`. The half width is smoothed like x and y. As share stays below 1, the very last bend is
 * approached but not included.
 */
function smooth(bends: Point[]): Point[] {
  const between = (i: number, share: number) => {
    // The bend before, the two around the stretch, and the one after. At both ends of the path the
    // missing neighbour is replaced by the end itself.
    const [a, b, c, d] = [-1, 0, 1, 2].map((by) => bends[Math.min(Math.max(i + by, 0), bends.length - 1)]);
    return a.map((_, axis) => {
      const [p, q, r, s] = [a[axis], b[axis], c[axis], d[axis]];
      const bend = (2 * p - 5 * q + 4 * r - s) * share ** 2 + (3 * q - p - 3 * r + s) * share ** 3;
      return (2 * q + (r - p) * share + bend) / 2;
    }) as Point;
  };
  return bends.slice(0, -1).flatMap((_, i) => times(STEPS, (step) => between(i, step / STEPS)));
}

/**
 * Makes the two edges by stepping sideways from the middle line, at right angles to its direction.
 * Heights are stretched by 2.2 to find the direction and offsets pressed to 0.45, so the path
 * seems to lie flat: where it runs straight up, the edges are a full half width away, and where it
 * runs level, less than half of that.
 */
function paving() {
  const points = smooth(BENDS);
  const side = (sign: number) =>
    points.map(([x, y, width], i) => {
      const [before, after] = [points[Math.max(0, i - 1)], points[Math.min(points.length - 1, i + 1)]];
      const [dx, dy] = [after[0] - before[0], (after[1] - before[1]) * 2.2];
      // Two equal neighbours would give length 0 and a division by zero.
      const length = Math.hypot(dx, dy) || 1;
      return [x + ((sign * dy) / length) * width, y - ((sign * dx) / length) * width * 0.45];
    });
  const [left, right] = [side(-1), side(1)];
  // Up one edge and back down the other. Without the reversal the outline would cross itself.
  const body = `M${outline([...left, ...right.toReversed()])}Z`;
  // A joint at every fourth point, so four for each stretch. They move closer together where the
  // bends do.
  const joints = points.map((_, i) => (i % 4 ? "" : `M${outline([left[i], right[i]])}`)).join("");
  return `<g transform="translate(0 8)"><path d="${body}" fill="#4A4A66" opacity=".55"/></g>
    <path d="${body}" fill="${verticalGradient("#FFE9C0", "#C9A98C")}"/>
    <path d="${joints}" stroke="#8A6A66" stroke-width="2.5" opacity=".5" fill="none"/>
    ${line(`M${outline(left)}`, "#FFF6DC", 2.5)}${line(`M${outline(right)}`, "#FFF6DC", 2.5)}`;
}

const cloud = (color: string) =>
  draw(`patch ${color} M-150 8C-156 -12 -130 -22 -112 -14C-100 -34 -66 -32 -56 -18C-36 -32 -6 -30 4 -16
    C24 -32 60 -30 68 -14C92 -28 124 -20 124 -2C146 -2 150 18 130 20L-134 20C-146 20 -152 14 -150 8Z`);

/**
 * The colour changes over the upper 70% and then stays the same.
 */
const hill = (d: string, top: string, low: string) => gradientShape(d, { 0: top, 70: low, 100: low });

/**
 * The seed is fixed, so the tufts are the same in each drawing. Each takes two numbers, first for
 * y, then for x, and another order would move them all. Lower ones are nearer and larger: the
 * scale is 0.45 at y = 640 and nears 1.4 at 1400.
 */
function grass() {
  const random = seededRandom(41);
  const tuft = "M-8 0Q-8 -8 -12 -13Q-4 -9 -2 0Q-1 -12 3 -18Q4 -8 3 0Q7 -8 13 -10Q8 -4 8 0Z";
  return times(70, () => {
    const y = 640 + random() * 760;
    const drawing = `<path d="${tuft}" fill="#A8BE7C" opacity=".5"/>`;
    return scaled(random() * 720, y, 0.4 + (y - 600) / 800, drawing);
  }).join("");
}

/**
 * Painted from far to near, each layer over the earlier ones. The path comes after the grass and
 * so covers the tufts that fall on it, while the last trees, maples and stones may overlap its
 * edges. The hills reach down to 1460, beyond the sky's 1280.
 */
export function mountain() {
  const [tree, distant] = [pine("#2E4A5C", "#567A78"), pine("#43406A")];
  return [
    gradientShape("M0 0H720V1280H0Z", {
      0: "#243560",
      14: "#4A4E86",
      27: "#A8698C",
      37: "#F2967A",
      44: "#FFD08A",
    }),
    stars(720, 230, 50),
    glow(360, 300, 520, 420, "#FFC27A/75"),
    mountainRange(
      "60 220 250, 210 170 150, 560 190 170, 680 230 280",
      620,
      { color: "#8A6A92", haze: "#F8B98C" },
      100,
    ),
    mountainRange("-10 220 210, 740 230 230", 680, { color: "#5E5480", haze: "#E09A88", tree: distant }, 128),
    scatter("170 420 0.7, 610 470 0.8, 60 520 0.6", cloud("#FFE2BC/64")),
    gradientShape("M0 560H720V860H0Z", { 0: "#FFD9A0/0", 45: "#FBCB9A/95", 100: "#E8C8A0/100" }),
    hill(
      "M-10 760C120 700 190 600 262 540Q300 500 350 492Q404 490 440 528C520 600 600 680 740 740V1460H-10Z",
      "#B98A8E",
      "#7E8F8C",
    ),
    gradientShape("M-10 760C120 700 190 600 262 540Q300 500 350 492Q362 600 300 720L-10 860Z", {
      0: "#FFD9A0/45",
      100: "#FFD9A0/0",
    }),
    scatter("254 566 0.36, 452 556 0.34, 548 640 0.5, 92 706 0.52, 640 700 0.54", tree),
    scatter("130 730 0.9, 640 760 0.8", cloud("#FFE9CC/50")),
    hill("M-10 800C100 760 180 720 330 700Q520 690 730 790V1460H-10Z", "#6C8A78", "#5E8074"),
    hill("M-10 960C120 850 280 830 420 850Q600 870 730 900V1460H-10Z", "#58806C", "#4A7064"),
    scatter("360 860 1.1, 60 900 0.9", cloud("#FFEBD0/34")),
    hill("M-10 1090C160 1020 320 990 470 1010Q620 1030 730 990V1460H-10Z", "#4E7C60", "#33584E"),
    grass(),
    paving(),
    scatter("684 860 0.72, 40 980 0.76, 560 740 0.46, 300 742 0.4", tree),
    scaled(54, 838, 0.62, maple("#E0743E")),
    scaled(716, 1190, 0.98, maple("#D8552E")),
    scatter("40 1110 0.9, 470 1100 0.8, 420 906 0.4, 238 850 0.5", stone),
    scatter("150 330 0.5, 190 306 0.36, 590 392 0.4", crane),
  ];
}
