/** Only paths of M, L, C, Q and Z with absolute coordinates can be measured. */
import { COLOR, mix, verticalGradient } from "../svg";

const INK = COLOR.ink;
export type Pair = [x: number, y: number];

/** Figures add their own. */
export const PALETTE = {
  ink: INK,
  white: "#FFFFFF",
  cream: COLOR.cream,
  red: COLOR.cinnabar,
  wood: "#8A5230",
  horn: "#F3E4C0",
  bronze: "#F0C05A",
  skin: "#FFE3C2>#F8CFA4",
  steel: "#FFFFFF>#9FC0CC",
  snow: "#FFFFFF>#D3E0E2",
};
export type Colors = Record<string, string>;

const path = (d: string, attributes: string) => `<path d="${d}" ${attributes}/>`;
// Not `opacity`: it makes the renderer create a layer, and the renderer fails on layers that lie outside of the
// picture.
const filled = (color: string, d: string, opacity = 1) =>
  path(d, `fill="${color}" fill-opacity="${opacity}"`);
const stroked = (color: string, width: number, d: string, opacity = 1) =>
  path(
    d,
    `fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" stroke-opacity="${opacity}"`,
  );

/** Gradients stay unchanged. */
const lit = (color: string) =>
  color.startsWith("#") ? verticalGradient(mix(color, "#FFFFFF", 0.22), mix(color, INK, 0.22)) : color;

const edged = (color: string, d: string, opacity = 1) =>
  path(
    d,
    `fill="${lit(color)}" fill-opacity="${opacity}" stroke="${INK}" stroke-width="4" stroke-linejoin="round"`,
  );

/** Lit from the upper left. */
function solid(color: string, d: string) {
  const id = `solid${d.replace(/\W/g, "-")}`;
  const rim = (edge: string, opacity: number, width: number, shift: number) =>
    `<g transform="translate(${shift} ${shift})">${path(d, `fill="none" stroke="${edge}" stroke-opacity="${opacity}" stroke-width="${width}"`)}</g>`;
  return [
    `<clipPath id="${id}"><path d="${d}"/></clipPath>`,
    path(d, `fill="${lit(color)}"`),
    `<g clip-path="url(#${id})">${rim(INK, 0.26, 11, -3)}${rim("#FFFFFF", 0.6, 3, 3.2)}</g>`,
    path(d, `fill="none" stroke="${INK}" stroke-width="4" stroke-linejoin="round"`),
  ].join("");
}

/** By the first word of a row. `rest` is what follows the colour. */
const COMMANDS: Record<string, (color: string, rest: string, opacity: number) => string> = {
  shape: edged,
  solid,
  ball(color, rest) {
    const [x, y, radius] = measures(rest);
    const light = (side: number, size: number, opacity: number) =>
      filled(
        "#FFFFFF",
        oval(x - side * radius, y - side * radius, size * radius, 0.75 * size * radius),
        opacity,
      );
    return edged(color, oval(x, y, radius)) + light(-0.3, 0.4, 0.3) + light(0.33, 0.28, 0.95);
  },
  patch: filled,
  oval: (color, rest, opacity) => edged(color, oval(...measures(rest)), opacity),
  dot: (color, rest, opacity) => filled(color, oval(...measures(rest)), opacity),
  line: (color, rest, opacity) => stroked(color, ...widthAndPath(rest), opacity),
  rod(color, rest) {
    const [width, d] = widthAndPath(rest);
    return stroked(INK, width + 5, d) + stroked(color, width, d);
  },
  eye(color, rest) {
    const [x, y, size] = measures(rest);
    const dot = (fill: string, right: number, down: number, rx: number, ry = rx) =>
      filled(fill, oval(x + right * size, y + down * size, rx * size, ry * size));
    return dot(color, 0, 0, 5.6, 9) + dot("#FFFFFF", -1.6, -4, 2.6) + dot("#FFFFFF", 2, 4, 1.4);
  },
  glow(color, rest, opacity) {
    const id = `glow-${color.slice(1)}`;
    const stop = (share: number, strength: number) =>
      `<stop offset="${share}" stop-color="${color}" stop-opacity="${strength}"/>`;
    const gradient = `<radialGradient id="${id}">${stop(0, 1)}${stop(0.5, 0.35)}${stop(1, 0)}</radialGradient>`;
    return gradient + filled(`url(#${id})`, oval(...measures(rest)), opacity);
  },
};

const numbers = (text: string) => text.trim().split(/\s+/).map(Number);
const measures = (text: string) => numbers(text) as [x: number, y: number, rx: number, ry?: number];
const widthAndPath = (rest: string): [number, string] => [Number.parseFloat(rest), rest.replace(/^\S+ /, "")];

function oval(x: number, y: number, rx: number, ry = rx) {
  const [left, top, right, bottom, a, b] = [x - rx, y - ry, x + rx, y + ry, rx * 0.55, ry * 0.55];
  return [
    `M${left} ${y}C${left} ${y - b} ${x - a} ${top} ${x} ${top}C${x + a} ${top} ${right} ${y - b} ${right} ${y}`,
    `C${right} ${y + b} ${x + a} ${bottom} ${x} ${bottom}C${x - a} ${bottom} ${left} ${y + b} ${left} ${y}Z`,
  ].join("");
}

/**
 * Draws rows such as "shape main-20 M0 0L9 9L0 9Z". A colour can be darker (-20) or lighter (+20) by a percentage,
 * or a vertical gradient (#FFFFFF>#9FC0CC). /50 is an opacity in percent. Long paths can continue in the next row.
 */
export function draw(rows: string, colors: Colors = {}) {
  const known: Colors = { ...PALETTE, ...colors };
  const drawRow = (row: string) => {
    const [, command, name, shift, percent = 100, rest] = row.match(
      /^(\w+) ([#\w>]+)([+-]\d+)?(?:\/(\d+))? (.+)$/s,
    )!;
    const shifted = (color: string) =>
      shift ? mix(color, +shift > 0 ? "#FFFFFF" : INK, Math.abs(+shift) / 100) : color;
    const [top, bottom] = (known[name] ?? name).split(">").map(shifted);
    return COMMANDS[command](bottom ? verticalGradient(top, bottom) : top, rest, +percent / 100);
  };
  return split(rows, /\n\s*(?=[a-z])/)
    .map(drawRow)
    .join("");
}

export const split = (text: string, separator: RegExp) => text.trim().split(separator);

/** `x` and `y`: the joint around which it turns. */
export interface Limb {
  name: string;
  parent: string;
  x: number;
  y: number;
  angle: number;
  /** Position of the joint within the drawing. */
  origin: Pair;
  drawing: string;
}

/**
 * Reads limbs in drawing order. "arm: body 20 -50" attaches the limb "arm" to "body", and the rows below it are its
 * drawing. Positions are relative to the whole figure. A limb with an angle, even 0, is drawn relative to its own
 * joint. Positions of limbs that are attached to a turned limb (angle not 0) are relative to its joint.
 */
export function readLimbs(notation: string, colors?: Colors): Limb[] {
  return split(notation, /\n\s*(?=\w+:)/).map((limb) => {
    const [, name, parent, place, rows] = limb.match(/^(\w+): (\w+) ([-\d. ]+)\s*(.*)$/s)!;
    const [x, y, angle] = numbers(place) as [number, number, number?];
    const origin: Pair = angle === undefined ? [x, y] : [0, 0];
    return { name, parent, x, y, angle: angle ?? 0, origin, drawing: rows && draw(rows, colors) };
  });
}

/** A one-dimensional Bézier curve, given by its control values, at `share` (0 to 1). */
export function bezierAt(corners: number[], share: number) {
  const values = corners.slice();
  for (let last = values.length - 1; last > 0; last--)
    for (let i = 0; i < last; i++) values[i] += (values[i + 1] - values[i]) * share;
  return values[0];
}

/** Close enough together to measure the path's size. */
function points(d: string) {
  const found: number[][] = [];
  for (const [, command, list] of d.matchAll(/([MLQC])([^A-Z]+)/g)) {
    const pairs = list.match(/[-\d.]+\s+[-\d.]+/g)!.map(numbers);
    const degree = { M: 1, L: 1, Q: 2, C: 3 }[command]!;
    for (let i = 0; i < pairs.length; i += degree) {
      const corners = [found.at(-1) ?? pairs[0], ...pairs.slice(i, i + degree)];
      const [xs, ys] = [0, 1].map((axis) => corners.map((corner) => corner[axis]));
      for (let step = 1; step <= 8; step++) found.push([bezierAt(xs, step / 8), bezierAt(ys, step / 8)]);
    }
  }
  return found;
}

/** Centred on (0, 0). The size must be given, because other SVG markup, such as an icon, can't be measured. */
export const embedMarkup = (size: number, markup: string) =>
  `<g data-size="${size}" transform="translate(${-size / 2} ${-size / 2})">${markup}</g>`;

/** Includes the outlines; in whole units. */
export function bounds(drawing: string) {
  const size = Number(drawing.match(/^<g data-size="(\d+)"/)?.[1]);
  if (size) return { x: -size / 2, y: -size / 2, width: size, height: size };
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const [tag, d] of drawing.matchAll(/<path d="([^"]+)"[^>]+>/g)) {
    const edge = 1 + Number(tag.match(/stroke-width="([\d.]+)"/)?.[1] ?? 0) / 2;
    for (const [x, y] of points(d)) {
      left = Math.min(left, x - edge);
      top = Math.min(top, y - edge);
      right = Math.max(right, x + edge);
      bottom = Math.max(bottom, y + edge);
    }
  }
  const [x, y] = [Math.floor(left), Math.floor(top)];
  return { x, y, width: Math.ceil(right) - x, height: Math.ceil(bottom) - y };
}
