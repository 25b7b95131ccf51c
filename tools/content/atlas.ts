import type { Picture } from "../../sandbox/art/Picture";
import { layOnPages } from "../../sandbox/art/pages";
import type { PictureData } from "../../src/uikit/format";
import type { Painter, Piece } from "./Painter";

export interface Atlas {
  frames: Record<string, PictureData["frame"]>;
  /** PNG files. */
  pages: Uint8Array[];
}

const PAGE = 2048;

/** Packs pictures into as few pages as they need. */
export async function packAtlas(pictures: Record<string, Picture>, painter: Painter): Promise<Atlas> {
  const names = Object.keys(pictures).sort();
  const pngs = await Promise.all(names.map((name) => painter.paint(pictures[name])));
  // Equal pictures are one file, and share a place.
  const sized = [...new Set(pngs)].map((png) => {
    const [width, height] = sizeOf(png);
    return { thing: png, width, height };
  });
  const frames: Atlas["frames"] = {};
  const pages = layOnPages(sized, PAGE).map(({ places, width, height }, page) => {
    const pieces: Piece[] = places.map(({ x, y, thing }) => ({ png: thing, x, y }));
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
