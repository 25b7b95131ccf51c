import { createCanvas, loadImage } from "@napi-rs/canvas";
import { MaxRectsPacker } from "maxrects-packer/dist/maxrects-packer.mjs";
import type { Picture } from "../../sandbox/art/Picture";
import type { PictureData } from "../../src/uikit/format";
import { type Cache, hashOf } from "./cache";
import type { Painter } from "./Painter";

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
export async function packAtlas(
  pictures: Record<string, Picture>,
  painter: Painter,
  cache: Cache,
): Promise<Atlas> {
  const names = Object.keys(pictures).sort();
  if (names.length === 0) return { frames: {}, pages: [] };
  const drawings = names.map((name) => ({ name, svg: pictures[name].svg(), scale: pictures[name].scale }));
  const key = hashOf(
    ...drawings.flatMap(({ name, svg, scale }) => [name, svg, String(scale)]),
    `${PAGE} ${SPACE}`,
  );

  const kept = await cache.get(`${key}.atlas.json`);
  if (kept) {
    const { frames, count } = JSON.parse(Buffer.from(kept).toString());
    const pages = await Promise.all(Array.from({ length: count }, (_, i) => cache.get(`${key}.${i}.png`)));
    if (pages.every((page) => page !== undefined)) return { frames, pages: pages as Uint8Array[] };
  }

  // Equal pictures share a place.
  const twinsOf = (one: (typeof drawings)[number]) =>
    drawings.filter(({ svg, scale }) => svg === one.svg && scale === one.scale);
  const images = await Promise.all(
    drawings
      .filter((one) => twinsOf(one)[0] === one)
      .map(async (one) => ({
        names: twinsOf(one).map(({ name }) => name),
        image: await loadImage(await painter.paint(one.svg, one.scale)),
      })),
  );
  const packer = new MaxRectsPacker(PAGE, PAGE, SPACE, {
    smart: true,
    pot: false,
    square: false,
    border: SPACE,
  });
  for (const { names, image } of images)
    packer.add(spaced(image.width), spaced(image.height), { names, image });
  const frames: Atlas["frames"] = {};
  const pages = packer.bins.map((bin, page) => {
    const canvas = createCanvas(bin.width, bin.height);
    const context = canvas.getContext("2d");
    for (const { x, y, data } of bin.rects) {
      const { names, image } = data;
      context.drawImage(image, x, y);
      for (const name of names) frames[name] = [page, x, y, image.width, image.height];
    }
    return canvas.toBuffer("image/png") as Uint8Array;
  });
  await Promise.all(pages.map((page, i) => cache.set(`${key}.${i}.png`, page)));
  await cache.set(`${key}.atlas.json`, JSON.stringify({ frames, count: pages.length }));
  return { frames, pages };
}
