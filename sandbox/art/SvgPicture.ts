import { svgDocument } from "./svg";

/** A picture that the content build renders from SVG. Sizes are in units of the 720 x 1280 screen. */
export interface SvgPicture {
  svg(): string;
  width: number;
  height: number;
  /** Rendered pixels per unit. */
  scale: number;
  /** Widths of the borders that don't stretch (nine-slice). */
  slice?: [left: number, top: number, right: number, bottom: number];
}

type SvgMarkup = string | ((width: number, height: number) => string);

/** Large or soft pictures need only a small `scale`. */
export const pictureWithScale = (
  width: number,
  height: number,
  drawing: SvgMarkup,
  scale: number,
): SvgPicture => ({
  svg: () => svgDocument(width, height, typeof drawing === "string" ? drawing : drawing(width, height)),
  width,
  height,
  scale,
});

export const sharpPicture = (
  width: number,
  height: number,
  drawing: SvgMarkup,
  slice?: SvgPicture["slice"],
): SvgPicture => ({
  ...pictureWithScale(width, height, drawing, 2),
  slice,
});

export const picturesByKey = <Key extends string | number>(
  prefix: string,
  keys: readonly Key[],
  make: (key: Key) => SvgPicture,
) => Object.fromEntries(keys.map((key) => [`${prefix}_${key}`, make(key)]));
