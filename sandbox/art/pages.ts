import { MaxRectsPacker } from "maxrects-packer/dist/maxrects-packer.mjs";

/**
 * Empty pixels between pictures, and what their places are multiples of: also in the copies of half and a quarter of
 * the size, by which the graphics card draws small pictures, none bleeds into its neighbour.
 */
const SPACE = 4;
const spaced = (size: number) => Math.ceil(size / SPACE) * SPACE;

interface Sized<Thing> {
  thing: Thing;
  width: number;
  height: number;
}

/** Lays things on as few pages of at most this size as they need. */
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
