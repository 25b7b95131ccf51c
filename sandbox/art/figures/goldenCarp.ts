/** Of the lamp pond, seen from above. About 400 long, it swims to the right. */
import { times } from "../scenery/landscapePainting";
import { COLOR, line, paint, verticalGradient } from "../svg";
import { draw } from "./figureNotation";

const HEAD = 0.28;
const WIDE = 44;
/**
 * Share 0 is the nose at x = 150 and share 1 the root of the tail at x = -110. The bend grows from
 * 4 to 20 units, so the tail swings more than the head.
 */
const spine = (share: number) => [150 - 260 * share, 16 * Math.sin(share * 5.2 + 0.4) * (0.25 + share)];
/**
 * Half the thickness: a quarter of an ellipse from 0 up to 44 at the end of the head, then a taper
 * to 14% of that, about 6, at the tail.
 */
const girth = (share: number) =>
  share < HEAD
    ? WIDE * Math.sqrt(Math.max(0, 1 - ((HEAD - share) / HEAD) ** 2))
    : WIDE * (1 - ((share - HEAD) / (1 - HEAD)) ** 1.35 * 0.86);

const side = (sign: number) =>
  times(30, (i) => {
    // Dividing by 29 makes the 30 points include both ends.
    const [x, y] = spine(i / 29);
    return `${x.toFixed(1)} ${(y + sign * girth(i / 29)).toFixed(1)}`;
  });

const solid = (d: string, top: string, bottom: string, width = 3.5) =>
  `<path d="${d}" ${paint(verticalGradient(top, bottom), COLOR.ink, width)} stroke-linejoin="round"/>`;

const fin = (sign: number) => {
  const y = (value: number) => sign * value;
  return [
    solid(
      `M78 ${y(36)}C60 ${y(66)} 30 ${y(92)} -4 ${y(92)}C8 ${y(74)} 18 ${y(54)} 34 ${y(38)}Z`,
      "#FFF3B8",
      "#FFB23E",
    ),
    line(`M66 ${y(42)}Q44 ${y(68)} 14 ${y(82)}M54 ${y(42)}Q38 ${y(60)} 20 ${y(70)}`, "#E08A1E", 2),
  ].join("");
};

const eye = (sign: number) =>
  draw(`oval white 116 ${sign * 26} 9 8\ndot ink 118 ${sign * 27} 5.4\ndot white 120 ${sign * 25} 2`) +
  line(`M146 ${sign * 12}Q164 ${sign * 18} 170 ${sign * 32}`, "#FFD25A", 4);

const scales = times(8, (i) => {
  const share = 0.32 + i * 0.07;
  const [x, y] = spine(share);
  // The arcs of a row fill its height exactly. In the first row half is about 31, which gives 3
  // arcs with a radius of 10.4.
  const half = girth(share) * 0.72;
  const count = Math.max(2, Math.round(half / 10));
  return times(count, (n) => {
    const radius = half / count;
    const top = y - half + 2 * radius * n;
    return `M${(x - 2).toFixed(1)} ${top.toFixed(1)}q-13 ${radius.toFixed(1)} 0 ${(2 * radius).toFixed(1)}`;
  }).join("");
}).join("");

export const goldenCarp = () => {
  const [x, y] = spine(1);
  const tail = `M${x + 14} ${y - 5}C${x - 20} ${y - 26} ${x - 52} ${y - 62} ${x - 104} ${y - 54}C${x - 84} ${y - 34} ${x - 70} ${y - 14} ${x - 46} ${y}C${x - 76} ${y + 8} ${x - 96} ${y + 28} ${x - 112} ${y + 52}C${x - 62} ${y + 56} ${x - 22} ${y + 30} ${x + 14} ${y + 5}Z`;
  // Fins and tail come first so that the body covers their roots. The outline runs along one side
  // to the tail and back along the other, hence the reversal.
  return [
    fin(-1),
    fin(1),
    solid(tail, "#FFF6C8", "#FFA832", 4),
    solid(`M${[...side(-1), ...side(1).toReversed()].join("L")}Z`, "#FFE27A", "#F09A1E", 4.5),
    draw(`
      patch #F0502A M112 -20C130 -16 132 16 112 20C92 24 84 8 88 -4C92 -16 100 -22 112 -20Z
      patch #F0502A M10 -30C34 -34 44 -8 28 8C10 20 -14 12 -16 -6C-16 -20 -4 -28 10 -30Z
      patch #F0502A M-58 -6C-46 -10 -42 8 -52 16C-62 18 -72 8 -68 -2Z`),
    line(scales, "#C8741A", 2),
    line("M76 -40Q58 0 76 40", "#C8741A", 3),
    eye(-1),
    eye(1),
  ].join("");
};
