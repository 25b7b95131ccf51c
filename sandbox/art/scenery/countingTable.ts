/** For windows whose contents lie on a table. */
import { draw } from "../figures/figureNotation";
import { sharpPicture } from "../SvgPicture";
import { box, COLOR, mirrored, mix, paint, place, verticalGradient } from "../svg";
import { solid, stroke } from "./buildingParts";
import { gradientShape, times } from "./landscapePainting";
import { popupScene } from "./signboard";

/** Where the scroll and the counting board begin in a `countingScene`. */
export const TABLE = 274;

/** For the windows in which players choose an amount. */
export const countingScene = (layers: () => (string | string[])[]) => popupScene(706, layers);

/** From its back edge at y = `top` to the front one. */
export const woodenTable = (
  width: number,
  top: number,
  foot: number,
  light = "#B87444",
  dark = "#6A3C26",
) => [
  gradientShape(`M0 ${top}H${width}V${foot}H0Z`, { 0: light, 100: dark }),
  stroke(
    times(7, (i) => `M${width / 2 + (i - 3) * 104} ${top}L${width / 2 + (i - 3) * 132} ${foot}`).join(""),
    COLOR.ink,
    2.5,
    0.25,
  ),
  solid(`M-4 ${top - 8}H${width + 4}V${top + 6}H-4Z`, mix(light, "#FFFFFF", 0.4), light),
  solid(`M-4 ${foot - 16}H${width + 4}V${foot + 4}H-4Z`, light, dark),
];

const roller = (height: number) =>
  solid(`M5 12H21V${height - 12}H5Z`, "#8A5230", "#5A2F22") +
  stroke(`M10 16V${height - 16}`, "#E8B878", 3, 0.7) +
  [2, height - 16].map((y) => solid(`M3 ${y}H23V${y + 14}H3Z`, "#FFE19A", "#A8703A", 2.6)).join("");

/** Unrolled to both sides. */
const scroll = (width: number, height: number) =>
  `<path d="M10 16H${width - 10}V${height}H10Z" fill="${COLOR.ink}" fill-opacity=".28"/>` +
  solid(`M14 7H${width - 14}V${height - 9}H14Z`, "#4F9A98", "#2C6A74") +
  solid(`M30 7H${width - 30}V${height - 9}H30Z`, "#FFFAEC", COLOR.paperShade, 2) +
  stroke(`M32 14H${width - 32}M32 ${height - 16}H${width - 32}`, COLOR.paperEdge, 2) +
  mirrored(width, roller(height));

const rods = times(4, (i) =>
  draw(`
    line #E8B878 3 M${30 + i * 28} 12L${30 + i * 28} 58
    oval ${i % 2 ? "#E8A23A" : "#D5452D"} ${30 + i * 28} ${i === 1 ? 24 : 31} 12 7
    oval ${i % 2 ? "#E8A23A" : "#D5452D"} ${30 + i * 28} 46 12 7`),
).join("");

/** An abacus with room for a text between its beads, and for the controls below them. */
const countingBoard = (width: number, height: number) =>
  `<path d="M8 14H${width - 8}V${height}H8Z" fill="${COLOR.ink}" fill-opacity=".3"/>` +
  place(0, 0, box(width, height - 6, 1.5, 12, paint(verticalGradient("#D89A5A", "#7A4428"), COLOR.ink, 3))) +
  place(0, 0, box(width, height - 6, 11, 5, paint(verticalGradient("#33181A", "#5A2F22"), COLOR.ink, 2.5))) +
  mirrored(width, rods) +
  solid(`M11 58H${width - 11}V66H11Z`, "#E8B878", "#A8683C", 2.5) +
  place(
    136,
    12,
    box(width - 272, 46, 1.5, 8, paint(verticalGradient("#FFFAEC", "#EEDDBC"), COLOR.ink, 2.5)),
  ) +
  mirrored(width, stroke(`M8 24V8H24M8 ${height - 30}V${height - 14}H24`, "#FFE19A", 5));

export const tableTools = {
  unrolledScroll: sharpPicture(120, 100, scroll, [44, 40, 44, 40]),
  countingBoard: sharpPicture(548, 154, countingBoard),
};
