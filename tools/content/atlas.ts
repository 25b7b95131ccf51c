import { MaxRectsPacker } from "maxrects-packer/dist/maxrects-packer.mjs";
import type { Picture } from "../../sandbox/art/Picture";
import type { PictureData } from "../../src/uikit/format";
import type { Painter, Piece } from "./Painter";

export interface Atlas {
  frames: Record<string, PictureData["frame"]>;
  /** PNG files. */
  pages: Uint8Array[];
}

const PAGE = 2048;
/**
 * Empty pixels between pictures, and what their places are multiples of: also in the copies of half and a quarter of
 * the size, by which the graphics card draws small pictures, none bleeds into its neighbour.
 */
const SPACE = 4;
const spaced = (size: number) => Math.ceil(size / SPACE) * SPACE;

/** Packs pictures into as few pages as they need. */
export async function packAtlas(pictures: Record<string, Picture>, painter: Painter): Promise<Atlas> {
  const names = Object.keys(pictures).sort();
  const pngs = await Promise.all(names.map((name) => painter.paint(pictures[name])));
  const packer = new MaxRectsPacker(PAGE, PAGE, SPACE, {
    smart: true,
    pot: false,
    square: false,
    border: SPACE,
  });
  // Equal pictures are one file, and share a place.
  for (const png of new Set(pngs)) {
    const [width, height] = sizeOf(png);
    packer.add(spaced(width), spaced(height), { png });
  }
  const frames: Atlas["frames"] = {};
  const pages = packer.bins.map(({ rects, width, height }, page) => {
    const pieces: Piece[] = rects.map(({ x, y, data }) => ({ png: data.png, x, y }));
    for (const { png, x, y } of pieces)
      for (const name of names.filter((_, index) => pngs[index] === png))
        frames[name] = [page, x, y, ...sizeOf(png)];
    return painter.compose(pieces, width, height);
  });
  return { frames, pages: await Promise.all(pages) };
}

/** As the head of a PNG file says. */
export function sizeOf({ buffer, byteOffset }: Uint8Array): [width: number, height: number] {
  const head = new DataView(buffer, byteOffset);
  return [head.getUint32(16), head.getUint32(20)];
}
