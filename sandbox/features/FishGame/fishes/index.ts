/** All fish. Each is one drawing, from which its silhouette and its jumping pose are generated. */
import type { Pair } from "../../../art/figures/figureNotation";
import { contestFish } from "./contestFishArt";
import { deepSeaFish } from "./deepSeaFishArt";
import { farIslandFish } from "./farIslandFishArt";
import { nearShoreFish } from "./nearShoreFishArt";

/** The drawing of each fish. It fits into 250 x 200 px around (0, 0), and faces right. */
export const FISH = { ...nearShoreFish, ...deepSeaFish, ...farIslandFish, ...contestFish };
export type FishName = keyof typeof FISH;

const GRADIENTS = /<(radial|linear)Gradient.*?<\/\1Gradient>/g;
const painted = (drawing: string, kind: "fill" | "stroke", color: string) =>
  drawing.replace(new RegExp(`${kind}="(?!none)[^"]+"`, "g"), `${kind}="${color}"`);

/** Returns a dark silhouette with a thin light edge, for a fish that the player hasn't caught. */
export function silhouette(fish: FishName, ink = "#0B1620", light = "#7FC4D0") {
  // Remove the fish's own glow: filled with ink it would be a dark spot.
  const flat = FISH[fish]
    .replace(GRADIENTS, "")
    .replace(/<path [^>]*fill="url\(#glow[^>]*>/g, "")
    .replace(/ fill-opacity="[^"]+"/g, "");
  const halo = painted(painted(flat, "fill", ink), "stroke", light).replace(
    /stroke-width="[^"]+"/g,
    'stroke-width="9"',
  );
  return `<g opacity=".5">${halo}</g>${painted(painted(flat, "fill", ink), "stroke", ink)}`;
}

/** Radius of the arc into which a jumping fish is bent. */
const BEND = 110;

/** Returns the fish as it jumps: facing left and up, bent into an arc. Its mouth is at (0, 0). */
export function leaping(fish: FishName, [mouthX, mouthY]: Pair) {
  const along = (x: number, y: number): Pair => {
    const angle = -x / BEND;
    return [(BEND - y) * Math.sin(angle), BEND - (BEND - y) * Math.cos(angle)];
  };
  const bent = FISH[fish].replace(/ d="([^"]+)"/g, (_, d: string) => {
    const points = d.replace(/(-?[\d.]+) (-?[\d.]+)/g, (_pair, x: string, y: string) =>
      along(Number(x), Number(y))
        .map((value) => value.toFixed(1))
        .join(" "),
    );
    return ` d="${points}"`;
  });
  const [x, y] = along(mouthX, mouthY);
  return `<g transform="rotate(36) translate(${-x} ${-y})">${bent}</g>`;
}
