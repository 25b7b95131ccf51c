import { svgDocument } from "./svg";

/** A picture that the content build renders; sizes are units of the 720 x 1280 screen. */
export interface SvgPicture {
  svg(): string;
  width: number;
  height: number;
  /** Pixels for each unit. */
  scale: number;
  /** What must not stretch: left, top, right, bottom. */
  slice?: [left: number, top: number, right: number, bottom: number];
}

/** Markup, or what makes it for a size. */
type Drawing = string | ((width: number, height: number) => string);

/** With so many pixels for each unit; what is large or soft needs few. */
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

/** As sharp as a phone shows it. */
export const sharpPicture = (
  width: number,
  height: number,
  drawing: Drawing,
  slice?: SvgPicture["slice"],
): SvgPicture => ({
  ...pictureWithScale(width, height, drawing, 2),
  slice,
});

/** A picture for each key, as "prefix_key". */
export const picturesByKey = <Key extends string | number>(
  prefix: string,
  keys: readonly Key[],
  make: (key: Key) => SvgPicture,
) => Object.fromEntries(keys.map((key) => [`${prefix}_${key}`, make(key)]));
