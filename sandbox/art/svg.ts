/** The game's colours, and basic shapes as SVG markup. */

export const COLOR = {
  ink: "#2A1A1C",
  inkSoft: "#6E533F",
  cream: "#FFF3D9",
  paper: "#FBF2DF",
  paperShade: "#EEDDBC",
  paperEdge: "#C9AB7B",
  night: "#15212B",
  dusk: "#3F6470",
  lacquerLight: "#7E4732",
  lacquer: "#5A2F22",
  lacquerDark: "#33181A",
  bronzeLight: "#FFE19A",
  bronze: "#CC8F42",
  bronzeDark: "#84501F",
  cinnabarLight: "#F27A50",
  cinnabar: "#D5452D",
  cinnabarDark: "#84201A",
  jadeLight: "#6CCBAE",
  jade: "#2E8F7C",
  jadeDark: "#12443F",
  stoneLight: "#BDB4A8",
  stone: "#9C9286",
  stoneDark: "#6D645B",
};

/** Of the qualities 1 to 13. From 2 on, they are similar to the colours in which the client writes items' names. */
export const QUALITY = [
  "#8C969B",
  "#56B04F",
  "#3A86E0",
  "#8A3FC6",
  "#F1C232",
  "#EF8A2C",
  "#C9282C",
  "#F584BE",
  "#5BE8E0",
  "#FED721",
  "#FED721",
  "#FED721",
  "#FED721",
];

/**
 * A quality's colour in shadow; `depth` goes from 0 to 1. Yellow is darkened towards amber, because it would look olive
 * otherwise.
 */
export function shadowOf(quality: number, depth: number, dark = "#000000") {
  const color = QUALITY[quality - 1];
  const isYellow = quality === 5 || quality >= 10;
  return isYellow ? mix(mix(color, "#8A4200", depth), dark, depth ** 4) : mix(color, dark, depth);
}

/** Defines all gradients of `verticalGradient` that the body uses. */
export function svgDocument(width: number, height: number, body: string) {
  const gradients = [...new Set(body.match(/fade-\w{6}-\w{6}/g))].map((id) => {
    const [, top, bottom] = id.split("-");
    return `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="#${top}"/><stop offset="1" stop-color="#${bottom}"/></linearGradient>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>${gradients.join("")}</defs>${body}</svg>`;
}

export const verticalGradient = (top: string, bottom: string) =>
  `url(#fade-${top.slice(1)}-${bottom.slice(1)})`;

export function mix(from: string, to: string, share: number) {
  const channel = (color: string, i: number) => Number.parseInt(color.slice(i, i + 2), 16);
  const mixed = [1, 3, 5].map((i) =>
    Math.round(channel(from, i) + (channel(to, i) - channel(from, i)) * share),
  );
  return `#${mixed.map((value) => value.toString(16).padStart(2, "0")).join("")}`;
}

export const place = (x: number, y: number, ...parts: string[]) =>
  `<g transform="translate(${x} ${y})">${parts.join("")}</g>`;

export const scaled = (x: number, y: number, scale: number, body: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${body}</g>`;

export const turned = (x: number, y: number, degrees: number, body: string) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees})">${body}</g>`;

/**
 * Without figures, for scenery of which only a section is visible: the SVG renderer fails on figures outside of it, and
 * on group opacity.
 */
export const croppable = (scenery: readonly string[]) =>
  scenery
    .filter((part) => !part.includes("<svg"))
    .join("")
    .replace(/ opacity="([^"]+)"/g, ' fill-opacity="$1" stroke-opacity="$1"');

export const flipped = (body: string) => `<g transform="scale(-1 1)">${body}</g>`;

export const mirrored = (width: number, part: string) =>
  `${part}<g transform="translate(${width} 0) scale(-1 1)">${part}</g>`;

/** Centred on x = 0. */
export const sideBySide = (count: number, gap: number, draw: (i: number) => string) =>
  Array.from({ length: count }, (_, i) => place((i - (count - 1) / 2) * gap, 0, draw(i))).join("");

export const paint = (fill: string, stroke = COLOR.ink, strokeWidth = 2) =>
  `fill="${fill}" stroke="${stroke}" stroke-width="${strokeWidth}"`;

export const box = (width: number, height: number, inset: number, radius: number, attributes: string) =>
  `<rect x="${inset}" y="${inset}" width="${width - 2 * inset}" height="${height - 2 * inset}" rx="${radius}" ${attributes}/>`;

export const disc = (x: number, y: number, radius: number, attributes: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" ${attributes}/>`;

export const line = (d: string, color: string, width: number) =>
  `<path d="${d}" ${paint("none", color, width)} stroke-linecap="round" stroke-linejoin="round"/>`;

/** The common look of round icons and buttons. */
export const ring = (x: number, y: number, radius: number, fill: string) =>
  disc(x, y, radius, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)) +
  disc(x, y, radius - 7, paint(fill));

/** A frame whose corners curve inwards. */
export function notchedLine(width: number, height: number, inset: number, notch: number, color: string) {
  const [right, bottom] = [width - inset, height - inset];
  const arc = `A${notch} ${notch} 0 0 0`;
  return `<path d="M${inset + notch} ${inset}H${right - notch}${arc} ${right} ${inset + notch}V${bottom - notch}${arc} ${right - notch} ${bottom}H${inset + notch}${arc} ${inset} ${bottom - notch}V${inset + notch}${arc} ${inset + notch} ${inset}Z" ${paint("none", color)}/>`;
}
