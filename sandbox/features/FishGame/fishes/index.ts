/*
 * Merges four groups of fish drawings into one table and rewrites their SVG text in two ways:
 * `silhouette` gives a dark shape with a light rim, `leaping` a fish bent along an arc. Both use
 * regular expressions, so they rely on double quotes and on coordinates written as "x y".
 */
import type { Pair } from "../../../art/figures/figureNotation";
import { contestFish } from "./contestFishArt";
import { deepSeaFish } from "./deepSeaFishArt";
import { farIslandFish } from "./farIslandFishArt";
import { nearShoreFish } from "./nearShoreFishArt";

/** Each drawing fits into 250 x 200 px around (0, 0), and faces right. */
export const FISH = { ...nearShoreFish, ...deepSeaFish, ...farIslandFish, ...contestFish };
export type FishName = keyof typeof FISH;

const GRADIENTS = /<(radial|linear)Gradient.*?<\/\1Gradient>/g;
const painted = (drawing: string, kind: "fill" | "stroke", color: string) =>
  drawing.replace(new RegExp(`${kind}="(?!none)[^"]+"`, "g"), `${kind}="${color}"`);

const INK = "#0B1620";
const withoutGlow = (fish: FishName) => FISH[fish].replace(/<path [^>]*fill="url\(#glow[^>]*>/g, "");

const EDGE_WIDTH = 2.5;

export function silhouette(fish: FishName, ink = INK, light = "#7FC4D0") {
  // The glow would become a dark spot when filled with ink.
  const flat = withoutGlow(fish)
    .replace(GRADIENTS, "")
    .replace(/ fill-opacity="[^"]+"/g, "");
  // A stroke grows equally to both sides: width 3 becomes 3 + 2 * 2.5 = 8, so 2.5 px of light show
  // around the dark copy painted over it.
  const halo = painted(painted(flat, "fill", ink), "stroke", light).replace(
    /stroke-width="([^"]+)"/g,
    (_, width: string) => `stroke-width="${Number(width) + 2 * EDGE_WIDTH}"`,
  );
  return `<g opacity=".8">${halo}</g>${painted(painted(flat, "fill", ink), "stroke", ink)}`;
}

const BEND_RADIUS = 110;

/** Facing left and up. The mouth is at (0, 0). */
export function leaping(fish: FishName, [mouthX, mouthY]: Pair) {
  const along = (x: number, y: number): Pair => {
    // The minus sign turns the fish to the left: (82, 0) gives -0.745 and lands at about (-74.6,
    // 29.1).
    const angle = -x / BEND_RADIUS;
    return [(BEND_RADIUS - y) * Math.sin(angle), BEND_RADIUS - (BEND_RADIUS - y) * Math.cos(angle)];
  };
  const bent = FISH[fish].replace(/ d="([^"]+)"/g, (_, d: string) => {
    const points = d.replace(/(-?[\d.]+) (-?[\d.]+)/g, (_pair, x: string, y: string) =>
      along(Number(x), Number(y))
        .map((value) => value.toFixed(1))
        .join(" "),
    );
    return ` d="${points}"`;
  });
  // The mouth must take the same bend as the paths, or it would miss (0, 0).
  const [x, y] = along(mouthX, mouthY);
  return `<g transform="rotate(36) translate(${-x} ${-y})">${bent}</g>`;
}
