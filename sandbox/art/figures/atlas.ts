import { layOnPages } from "../atlasPages";
import { scaled, svgDocument } from "../svg";
import type { Image } from "./figure";

/** `density`: rendered pixels per unit of the drawing. */
export interface Region extends Pick<Image, "width" | "height" | "svg"> {
  name: string;
  density: number;
  /** Size including the empty space around the drawing, which isn't stored on the atlas page. */
  room?: { left: number; bottom: number; width: number; height: number };
}

const PAGE = 4096;

/** Returns the page as SVG markup, and an atlas file that lists the drawings' positions. */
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
