import type { Picture } from "../../art/Picture";
import { COLOR, disc, fade, line, mirrored, mix, paint, picture } from "../../art/svg";

const drawn = (width: number, height: number, draw: () => string, scale = 2): Picture => ({
  ...{ width, height, scale },
  svg: () => picture(width, height, draw()),
});

/** Two realms share a colour: jade, water, gold, violet, cinnabar. */
const REALMS = ["#277A6D", "#2C62A8", "#A8701C", "#6E38A8", "#B02C1C"];

/** A pointed tablet in a bronze edge, 200 x 52. The higher realms have more clouds at its ends. */
function plaque(color: string, rank: number) {
  const shape = (inset: number) =>
    `M${10 + inset * 1.3} 26L${28 + inset * 0.5} ${4 + inset}H${172 - inset * 0.5}L${190 - inset * 1.3} 26L${172 - inset * 0.5} ${48 - inset}H${28 + inset * 0.5}Z`;
  const bronze = fade(COLOR.bronzeLight, COLOR.bronzeDark);
  const curls = ["M24 12C12 2 2 12 10 17", "M24 40C12 50 2 40 10 35"].slice(0, Math.floor(rank / 2));
  return [
    mirrored(200, curls.map((d) => line(d, COLOR.ink, 7) + line(d, COLOR.bronzeLight, 3)).join("")),
    `<path d="${shape(0)}" ${paint(bronze, COLOR.ink, 2.5)} stroke-linejoin="round"/>`,
    `<path d="${shape(4.5)}" ${paint(fade(mix(color, "#FFFFFF", 0.12), mix(color, COLOR.ink, 0.45)), COLOR.ink, 1.5)}/>`,
    mirrored(200, disc(32, 26, 3.5, paint(COLOR.bronzeLight, COLOR.ink, 1.5))),
  ].join("");
}

export const pictures: Record<string, Picture> = Object.fromEntries(
  REALMS.map((color, i) => [`gradePlaque_${i + 1}`, drawn(200, 52, () => plaque(color, i))]),
);
