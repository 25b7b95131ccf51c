/*
 * Makes the parts that landscapes are painted with: gradients, glows, stars, and mountains with
 * shading and trees. Everything is returned as SVG text, `mountainRange` as a list with one entry
 * per peak, which callers flatten or join. Random details come from fixed seeds, so the same
 * arguments give the same picture.
 */
import { draw } from "../figures/figureNotation";
import { seededRandom } from "../seededRandom";
import { COLOR, mix, place, scaled } from "../svg";

/** Of battle maps, which repeat seamlessly. */
export const MAP_WIDTH = 1440;

/** `colors`, from top to bottom: { percent: "#colour" or "#colour/opacity" }. */
export function gradientShape(d: string, colors: Record<number, string>) {
  // The id is made from the colours alone, so shapes with the same colours share an id and an
  // equal gradient. The path isn't needed in it, because the gradient stretches over the box of
  // whichever shape uses it.
  const id = `wash${Object.entries(colors).join().replace(/\W/g, "-")}`;
  const stops = Object.entries(colors).map(([percent, color]) => {
    const [paint, opacity = "100"] = color.split("/");
    return `<stop offset="${percent}%" stop-color="${paint}" stop-opacity="${+opacity / 100}"/>`;
  });
  const gradient = `<linearGradient id="${id}" x2="0" y2="1">${stops.join("")}</linearGradient>`;
  return `${gradient}<path d="${d}" fill="url(#${id})"/>`;
}

/**
 * The separators must be exact: a second space between numbers would add a 0.
 */
export const parseRows = (text: string) => text.split(", ").map((row) => row.split(" ").map(Number));
export const times = <T>(count: number, make: (i: number) => T) =>
  Array.from({ length: count }, (_, i) => make(i));
export const outline = (points: number[][]) =>
  points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join("L");
export const glow = (x: number, y: number, rx: number, ry: number, color: string) =>
  draw(`glow ${color} ${x} ${y} ${rx} ${ry}`);

export function sunbeams(x: number, y: number, reach: number, count: number, color: string) {
  const at = (angle: number) =>
    `${(x + Math.cos(angle) * reach).toFixed(1)} ${(y + Math.sin(angle) * reach).toFixed(1)}`;
  const beams = times(count, (i) => {
    const angle = (i * 2 * Math.PI) / count;
    return `M${x} ${y}L${at(angle - 0.06)}L${at(angle + 0.06)}Z`;
  });
  return `<path d="${beams.join("")}" fill="${color}" fill-opacity=".34"/>`;
}

/**
 * `reach` is how far the drawing may extend to either side. With x = 60 and a reach of 220, copies
 * are placed at 60 and 1500, as the second may still show at the right edge.
 */
export function wrapAround(x: number, reach: number, body: string) {
  const visible = [x - MAP_WIDTH, x, x + MAP_WIDTH].filter((at) => at + reach > 0 && at - reach < MAP_WIDTH);
  return visible.map((at) => place(at, 0, body)).join("");
}

export function stars(width: number, height: number, count: number) {
  const random = seededRandom(500);
  const star = () =>
    `<circle cx="${random() * width}" cy="${random() * height}" r="${0.8 + random() * 1.4}"/>`;
  return `<g fill="#FFF6DC" fill-opacity=".65">${times(count, star).join("")}</g>`;
}

export const scatter = (places: string, drawing: string) =>
  parseRows(places)
    .map(([x, y, size]) => scaled(x, y, size, drawing))
    .join("");

interface Rock {
  color: string;
  haze: string;
  tree?: string;
}

/** Its foot, at (0, 0), is in the haze. */
function peak(width: number, height: number, { color, haze, tree }: Rock, seed: number) {
  const random = seededRandom(seed);
  const lean = (random() - 0.5) * 0.35;
  const top = times(23, (i) => {
    const side = i / 11 - 1;
    // 1 at the summit, which `lean` moves sideways, and 0 at both feet. A negative base would give
    // NaN, which `|| 0` replaces.
    const profile = (1 - Math.abs(side - lean * (1 - Math.abs(side))) ** 2.3) ** 0.62 || 0;
    const ledge = (random() - 0.5) * 0.063 * (1 - side ** 4);
    return [(side * width) / 2, i % 22 ? -height * Math.max(0, profile + ledge) : 0];
  });
  // The shaded side starts 8 to 18% of the width right of the middle. Its border, `crease`,
  // wanders down to the foot and is reversed later to close the shape.
  const fold = width * (0.08 + random() * 0.1);
  const face = top.filter(([x]) => x >= fold);
  const crease = times(7, (i) => [
    fold + width * ((random() - 0.5) * 0.12 - i * 0.012),
    (face[0][1] * (6 - i)) / 6,
  ]);
  const cracks = times(5, () => {
    const [x, y] = top[3 + Math.floor(random() * 16)];
    const length = height * (0.12 + random() * 0.22);
    return `M${x} ${y + 8}q${(random() - 0.5) * 14} ${length / 2} ${(random() - 0.3) * 10} ${length}`;
  });
  // Trees use the random numbers last, so adding or removing them leaves the rock unchanged.
  const trees = [5, 9, 14].map((i) => {
    const [x, y] = top[i + Math.floor(random() * 3)];
    return tree ? scaled(x, y + 4, (width / 150) * (0.16 + random() * 0.12), tree) : "";
  });
  const shade = mix(color, "#1F5560", 0.5);
  const lines = mix(color, COLOR.night, 0.4);
  return [
    gradientShape(`M${outline(top)}Z`, { 0: color, 35: mix(color, haze, 0.22), 100: haze }),
    gradientShape(`M${outline([...face, ...crease.toReversed()])}Z`, {
      0: `${shade}/70`,
      70: `${shade}/12`,
      100: `${shade}/0`,
    }),
    `<path d="${cracks.join("")}" fill="none" stroke="${lines}" stroke-width="3" stroke-opacity=".28"/>`,
    trees.join(""),
  ].join("");
}

/**
 * Each peak's seed depends on its position in the list, so reordering the peaks changes their
 * shapes.
 */
export const mountainRange = (peaks: string, base: number, rock: Rock, seed: number) =>
  parseRows(peaks).map(([x, width, height], i) =>
    wrapAround(x, width, place(0, base, peak(width, height, rock, seed + 7 * i + 3))),
  );
