import { layOnPages } from "../pages";
import { scaled, svgDocument } from "../svg";
import type { Image } from "./figure";

/** A drawing that becomes part of a page, and how many pixels each of its units gets. */
export interface Region extends Pick<Image, "width" | "height" | "svg"> {
  name: string;
  density: number;
  /** Empty room around the drawing that needs no place on the page. */
  room?: { left: number; bottom: number; width: number; height: number };
}

const PAGE = 4096;

/** Puts drawings on one page (SVG markup) and writes where each of them lies. */
export function packRegions(pageName: string, regions: Region[]) {
  const sized = regions.map((region) => {
    const { width, height, density } = region;
    return { thing: region, width: width * density, height: height * density };
  });
  const [page, overflow] = layOnPages(sized, PAGE);
  if (overflow) throw new Error(`the drawings of ${pageName} don't fit on one atlas page`);

  const lines = [pageName, `size: ${page.width}, ${page.height}`, "filter: Linear, Linear"];
  let drawing = "";
  for (const { x, y, thing } of page.places) {
    const { name, width, height, svg, density, room } = thing;
    drawing += scaled(x, y, density, svg);
    lines.push(name, `bounds: ${x}, ${y}, ${Math.ceil(width * density)}, ${Math.ceil(height * density)}`);
    if (room) {
      const sides = [room.left, room.bottom, room.width, room.height].map((side) => side * density);
      lines.push(`offsets: ${sides.join(", ")}`);
    }
  }
  return { atlas: `${lines.join("\n")}\n`, page: svgDocument(page.width, page.height, drawing) };
}
