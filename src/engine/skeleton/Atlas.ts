import type { Texture } from "pixi.js";

/** A picture within an atlas texture. It may be trimmed (without its transparent edges) and rotated to save space. */
export class AtlasRegion {
  /** Of the atlas page. Null if the page is missing: then nothing is drawn, but sizes are still known. */
  texture: Texture | null = null;
  pageWidth = 0;
  pageHeight = 0;
  x = 0;
  y = 0;
  width = 0;
  height = 0;
  /** Pixels that were trimmed on the left and at the bottom. */
  offsetX = 0;
  offsetY = 0;
  originalWidth = 0;
  originalHeight = 0;
  /** Counter-clockwise quarter turns by which the picture is rotated in the atlas. */
  turns = 0;

  static whole(texture: Texture | null) {
    const region = new AtlasRegion();
    region.texture = texture;
    region.pageWidth = region.width = region.originalWidth = texture?.width || 1;
    region.pageHeight = region.height = region.originalHeight = texture?.height || 1;
    return region;
  }

  /** From a point of the untrimmed picture (fractions of its size from the top left) to texture coordinates. */
  map(u: number, v: number, out: Float32Array, at: number) {
    const { width, height, turns } = this;
    const x = u * this.originalWidth - this.offsetX;
    const y = v * this.originalHeight - (this.originalHeight - this.offsetY - height);
    const pageX = this.x + [x, y, width - x, height - y][turns]!;
    const pageY = this.y + [y, width - x, height - y, x][turns]!;
    const { uvs } = this.texture ?? UNIT;
    out[at] = uvs.x0 + (pageX / this.pageWidth) * (uvs.x1 - uvs.x0);
    out[at + 1] = uvs.y0 + (pageY / this.pageHeight) * (uvs.y3 - uvs.y0);
  }
}

const UNIT = { uvs: { x0: 0, y0: 0, x1: 1, y3: 1 } };

/** `pages`: by file name. */
export function readAtlas(text: string, pages: ReadonlyMap<string, Texture>) {
  const regions = new Map<string, AtlasRegion>();
  let page: { texture: Texture | null; width: number; height: number } | null = null;
  let region: AtlasRegion | null = null;

  for (const line of text.split(/\r?\n/).map((line) => line.trim())) {
    const [, key, value = ""] = line.match(/^(\w+)\s*:\s*(.*)$/) ?? [];
    const numbers = value.split(",").map(Number);
    if (line === "") {
      page = region = null;
    } else if (!page) {
      const texture = pages.get(line) ?? null;
      page = { texture, width: texture?.width ?? 1, height: texture?.height ?? 1 };
    } else if (!key) {
      region = new AtlasRegion();
      region.texture = page.texture;
      region.pageWidth = page.width;
      region.pageHeight = page.height;
      regions.set(line, region);
    } else if (region) {
      readRegionLine(region, key, value, numbers);
    } else if (key === "size") {
      [page.width = 1, page.height = 1] = numbers;
    }
  }
  return regions;
}

function readRegionLine(region: AtlasRegion, key: string, value: string, numbers: number[]) {
  const [a = 0, b = 0, c = 0, d = 0] = numbers;
  const setSize = (width: number, height: number) => {
    region.width = width;
    region.height = height;
    region.originalWidth ||= width;
    region.originalHeight ||= height;
  };
  if (key === "bounds") {
    [region.x, region.y] = [a, b];
    setSize(c, d);
  } else if (key === "offsets") {
    [region.offsetX, region.offsetY, region.originalWidth, region.originalHeight] = [a, b, c, d];
  } else if (key === "xy") {
    [region.x, region.y] = [a, b];
  } else if (key === "size") {
    setSize(a, b);
  } else if (key === "orig") {
    [region.originalWidth, region.originalHeight] = [a, b];
  } else if (key === "offset") {
    [region.offsetX, region.offsetY] = [a, b];
  } else if (key === "rotate") {
    region.turns = value === "true" ? 1 : Math.round((Number(value) || 0) / 90) % 4;
  }
}
