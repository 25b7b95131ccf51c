/** The fish. Each is one drawing, from which code makes its outline and its leap. */
import type { Pair } from "../../../art/figures/notation";
import { champions } from "./contest";
import { deep } from "./deep";
import { far } from "./far";
import { near } from "./near";

/** About 150 wide around (0, 0), looking right. */
export const FISH = { ...near, ...deep, ...far, ...champions };
export type FishName = keyof typeof FISH;

const GRADIENTS = /<(radial|linear)Gradient.*?<\/\1Gradient>/g;
const painted = (drawing: string, kind: "fill" | "stroke", color: string) =>
  drawing.replace(new RegExp(`${kind}="(?!none)[^"]+"`, "g"), `${kind}="${color}"`);

/** A fish that nobody has caught: ink alone, with a thin light around it. */
export function silhouette(fish: FishName, ink = "#0B1620", light = "#7FC4D0") {
  // Its own light would be a dark spot.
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

/** How far a leaping fish bends: the radius of its back. */
const BEND = 110;

/** A fish in the air, looking left and up, its back an arch: every point of the drawing wanders onto that. The mouth is on (0, 0). */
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
