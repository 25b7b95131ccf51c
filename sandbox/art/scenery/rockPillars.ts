/** In the mist, with bridges between them, seen slightly from above. */
import { COLOR, line, mix, paint, verticalGradient } from "../svg";
import { gradientShape, times } from "./landscapePainting";

type Land = Record<"rock" | "grass" | "leaf", string>;

/**
 * Rock and grass are mixed with it, and the pillar fades out into it at the bottom, so no foot has
 * to be drawn.
 */
const HAZE = "#F2E8CC";
const MEADOW: Land = { rock: "#4F8580", grass: "#8DB565", leaf: "#2F6A54" };

export const groundEllipse = (rx: number, ry: number, attributes: string, y = 0) =>
  `<ellipse cy="${y}" rx="${rx}" ry="${ry}" ${attributes}/>`;

/** The centre of the meadow is at (0, 0). `half`: half of its width. */
export function terrace(half: number, { rock, grass, leaf }: Land = MEADOW) {
  const side = `M${-half} 0C${-half - 8} 70 ${-half + 26} 110 ${-half + 12} 300H${half - 16}C${half - 30} 130 ${half + 10} 80 ${half} 0Z`;
  // The right part of `side`. Its outer edge repeats the same curve, so change both together.
  const shade = `M${half * 0.3} 20C${half * 0.4} 90 ${half * 0.1} 160 ${half * 0.25} 300H${half - 16}C${half - 30} 130 ${half + 10} 80 ${half} 0Z`;
  // Bends, starts and lengths alternate by index, so the five cracks look irregular without random
  // numbers.
  const cracks = times(
    5,
    (i) => `M${half * (0.36 * i - 0.75)} ${42 + (i % 2) * 14}q${i % 2 ? 7 : -7} 30 0 ${50 + (i % 3) * 16}`,
  );
  // The darker ellipse lies 7 lower and shows below the meadow as the thickness of the turf.
  return [
    gradientShape(side, { 0: rock, 35: mix(rock, HAZE, 0.3), 100: `${HAZE}/0` }),
    gradientShape(shade, { 0: "#1F5560/55", 80: "#1F5560/0" }),
    `<g opacity=".25">${line(cracks.join(""), COLOR.night, 3)}</g>`,
    groundEllipse(half + 2, half * 0.3, `fill="${mix(grass, leaf, 0.6)}"`, 7),
    groundEllipse(half, half * 0.29, `fill="${verticalGradient(mix(grass, HAZE, 0.2), grass)}"`),
  ].join("");
}

export type Spot = { x: number; y: number };

export function bridge(from: Spot, to: Spot) {
  // A larger `lift` raises the curve. The control point is 26 below the middle of the ends, so a
  // level bridge sags by 13.
  const curve = (lift: number) =>
    `M${from.x} ${from.y - lift}Q${(from.x + to.x) / 2} ${(from.y + to.y) / 2 + 26 - lift} ${to.x} ${to.y - lift}`;
  const planks = `<path d="${curve(0)}" ${paint("none", "#C9A468", 14)} stroke-dasharray="7 3"/>`;
  // The dark line under the planks is wider and 2 lower, so it shows in their gaps and along the
  // edge. The last curve is a rope 20 above.
  return line(curve(-2), "#6E4A30", 16) + planks + line(curve(20), "#6E4A30", 2.5);
}
