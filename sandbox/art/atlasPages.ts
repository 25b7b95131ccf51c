import { MaxRectsPacker } from "maxrects-packer/dist/maxrects-packer.mjs";

/**
 * Minimum distance between pictures, in pixels. Their positions are multiples of it too, so that neighbours don't mix
 * in the mipmaps of half and quarter size.
 */
const SPACE = 4;
const spaced = (size: number) => Math.ceil(size / SPACE) * SPACE;

interface Sized<Thing> {
  thing: Thing;
  width: number;
  height: number;
}

/** `size`: maximum width and height of a page. */
export function layOnPages<Thing>(things: Sized<Thing>[], size: number) {
  const packer = new MaxRectsPacker(size, size, SPACE, {
    smart: true,
    pot: false,
    square: false,
    border: SPACE,
  });
  for (const { thing, width, height } of things) packer.add(spaced(width), spaced(height), thing);
  return packer.bins.map(({ width, height, rects }) => ({
    width,
    height,
    places: rects.map(({ x, y, data }) => ({ x, y, thing: data as Thing })),
  }));
}
