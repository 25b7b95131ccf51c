import { MaxRectsPacker } from "maxrects-packer/dist/maxrects-packer.mjs";
import { picture, scaled } from "../svg";
import type { Image } from "./figure";

/** A drawing that becomes part of a page, and how many pixels each of its units gets. */
export interface Region extends Pick<Image, "width" | "height" | "svg"> {
  name: string;
  density: number;
  /** Empty room around the drawing that needs no place on the page. */
  room?: { left: number; bottom: number; width: number; height: number };
}

/** Empty pixels between drawings, and what their places are multiples of: the pages' smaller copies need it. */
const SPACE = 4;
const spaced = (size: number) => Math.ceil(size / SPACE) * SPACE;

/** Puts drawings on one page (SVG markup) and writes where each of them lies. */
export function packRegions(pageName: string, regions: Region[]) {
  const packer = new MaxRectsPacker(4096, 4096, SPACE, {
    smart: true,
    pot: false,
    square: false,
    border: SPACE,
  });
  for (const region of regions) {
    const { width, height, density } = region;
    packer.add(spaced(width * density), spaced(height * density), region);
  }
  const [page, overflow] = packer.bins;
  if (overflow) throw new Error(`the drawings of ${pageName} don't fit on one page`);

  const lines = [pageName, `size: ${page.width}, ${page.height}`, "filter: Linear, Linear"];
  let drawing = "";
  for (const { x, y, data } of page.rects) {
    const { name, width, height, svg, density, room }: Region = data;
    drawing += scaled(x, y, density, svg);
    lines.push(name, `bounds: ${x}, ${y}, ${Math.ceil(width * density)}, ${Math.ceil(height * density)}`);
    if (room) {
      const sides = [room.left, room.bottom, room.width, room.height].map((side) => side * density);
      lines.push(`offsets: ${sides.join(", ")}`);
    }
  }
  return { atlas: `${lines.join("\n")}\n`, page: picture(page.width, page.height, drawing) };
}
