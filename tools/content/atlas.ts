/*
 * Arranges pictures on atlas pages in two stages. The layout is computed at once from sizes alone
 * and gives the frame of each name, while the pixels are only made when a page's `draw` paints its
 * pictures and has them composed at the same places.
 */
import { layOnPages } from "../../sandbox/art/atlasPages";
import type { SvgPicture } from "../../sandbox/art/SvgPicture";
import type { PictureData } from "../../src/uikit/packageFormat";
import { type ArtMaker, keyOf } from "./ArtMaker";

export interface AtlasPage {
  size: [width: number, height: number];
  /** Returns a PNG file. */
  draw(): Promise<Uint8Array>;
}

const PAGE_SIZE = 2048;

/** Nothing is drawn until a page's `draw` is called. */
export function packAtlas(pictures: Record<string, SvgPicture>, artMaker: ArtMaker) {
  // Pictures that look the same share one place on an atlas page.
  const namesByContent = new Map<string, string[]>();
  // Sorted, so that the order in which the record was filled doesn't change the layout.
  for (const name of Object.keys(pictures).sort()) {
    const key = keyOf(pictures[name]);
    namesByContent.set(key, [...(namesByContent.get(key) ?? []), name]);
  }
  const sized = [...namesByContent.values()].map((names) => {
    // The first name can stand for all, because equal keys mean equal markup and scale.
    const [width, height] = pixelsOf(pictures[names[0]]);
    return { thing: names, width, height };
  });
  const frames: Record<string, PictureData["frame"]> = {};
  const pages = layOnPages(sized, PAGE_SIZE).map(({ places, width, height }, page): AtlasPage => {
    // Each name gets its own frame, also when several share a place.
    for (const { x, y, thing } of places)
      for (const name of thing) frames[name] = [page, x, y, ...pixelsOf(pictures[name])];
    const paint = async ({ x, y, thing: [name] }: (typeof places)[0]) => ({
      png: await artMaker.paint(pictures[name]),
      x,
      y,
    });
    // `compose` needs the finished PNG files, so it waits for all of the page's pictures.
    const draw = async () => artMaker.compose(await Promise.all(places.map(paint)), width, height);
    return { size: [width, height], draw };
  });
  return { frames, pages };
}

/** Rounded as the renderer does it. */
export const pixelsOf = ({ width, height, scale }: SvgPicture): [width: number, height: number] => [
  Math.round(width * scale),
  Math.round(height * scale),
];
