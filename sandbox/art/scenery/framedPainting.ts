import { pictureWithScale, type SvgPicture } from "../SvgPicture";
import { box, COLOR, paint, place } from "../svg";
import { glow, gradientShape, times } from "./landscapePainting";

/**
 * For a window's panel. Put whole figures into `inFront`, within the edge: the renderer loses their feet if it has to
 * clip them.
 */
export function framed(
  width: number,
  height: number,
  layers: () => (string | string[])[],
  inFront: () => string = () => "",
): SvgPicture {
  // A painting may contain another, of another height.
  const id = `framed${height}`;
  const clip = `<clipPath id="${id}">${box(width, height, 1, 12, "")}</clipPath>`;
  const edge = box(width, height, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
  const draw = () => `${clip}<g clip-path="url(#${id})">${layers().flat().join("")}</g>${edge}${inFront()}`;
  return pictureWithScale(width, height, draw, 1.5);
}

/** Gets denser from y = `top` to y = `bottom`, where it covers everything. */
export const cloudSea = (width: number, top: number, bottom: number, color: string) =>
  times(Math.ceil(width / 90) + 1, (i) => glow(i * 90, top + 30 + (i % 3) * 12, 110, 44, `${color}/95`)).join(
    "",
  ) + gradientShape(`M0 ${top}H${width}V${bottom}H0Z`, { 0: `${color}/0`, 60: `${color}/90`, 100: color });

/** Behind a whole screen, 720 x 1600. On taller screens, the colours of its upper and lower edges continue. */
export const backdrop = (above: string, below: string, layers: () => (string | string[])[]): SvgPicture =>
  pictureWithScale(
    720,
    1800,
    () => gradientShape("M0 0H720V1800H0Z", { 49: above, 51: below }) + place(0, 100, ...layers().flat()),
    1,
  );
