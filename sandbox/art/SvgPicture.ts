import { svgDocument } from "./svg";

/** A picture that the content build renders from SVG. Sizes are in units of the 720 x 1280 screen. */
export interface SvgPicture {
  svg(): string;
  width: number;
  height: number;
  /** Resolution: rendered pixels per unit of the picture. */
  scale: number;
  /** Widths of the borders that don't stretch when the picture is resized (nine-slice): left, top, right, bottom. */
  slice?: [left: number, top: number, right: number, bottom: number];
}

/** A picture's SVG markup, or a function that returns it for a size. */
type Drawing = string | ((width: number, height: number) => string);

/** Creates a picture with `scale` pixels per unit. Large or soft pictures need few. */
export const pictureWithScale = (
  width: number,
  height: number,
  drawing: Drawing,
  scale: number,
): SvgPicture => ({
  svg: () => svgDocument(width, height, typeof drawing === "string" ? drawing : drawing(width, height)),
  width,
  height,
  scale,
});

/** A picture with enough pixels to look sharp on a phone. */
export const sharpPicture = (
  width: number,
  height: number,
  drawing: Drawing,
  slice?: SvgPicture["slice"],
): SvgPicture => ({
  ...pictureWithScale(width, height, drawing, 2),
  slice,
});

/** Creates one picture for each key. Their names consist of the prefix and the key, such as "portrait_jianke". */
export const picturesByKey = <Key extends string | number>(
  prefix: string,
  keys: readonly Key[],
  make: (key: Key) => SvgPicture,
) => Object.fromEntries(keys.map((key) => [`${prefix}_${key}`, make(key)]));
