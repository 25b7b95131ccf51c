/*
 * Builds a grid of 4 by 4 corners whose nine cells show a texture with edges of fixed thickness.
 * The triangles and colours are the same for all instances and shared between them, so they must
 * not be written to. `cut` only rewrites the texture, positions and texture coordinates.
 */
import type { Texture } from "pixi.js";
import type { MeshRun } from "./skeleton/SkeletonTriangles";

/** Widths of a nine-slice picture's edges, which are only stretched lengthwise. */
export type Insets = readonly [left: number, top: number, right: number, bottom: number];

const GRID_LINES = 4;
const CORNERS = GRID_LINES * GRID_LINES;

const WHITE = new Uint32Array(CORNERS).fill(0xffffffff);
const NO_DARK = new Uint32Array(CORNERS);
/**
 * Each number is a cell's first corner; 3, 7 and 11 are left out because they end a row. Cell 5
 * becomes the triangles 5, 6, 10 and 5, 10, 9.
 */
const TRIANGLES = new Uint16Array(
  [0, 1, 2, 4, 5, 6, 8, 9, 10].flatMap((at) => [at, at + 1, at + 5, at, at + 5, at + 4]),
);

/** Batched together with skeletons. */
export class NineSliceMesh {
  readonly positions = new Float32Array(CORNERS * 2);
  readonly uvs = new Float32Array(CORNERS * 2);
  readonly lights = WHITE;
  readonly darks = NO_DARK;
  readonly indices = TRIANGLES;
  readonly runs: MeshRun[];
  readonly runCount = 1;

  constructor(texture: Texture) {
    const all = { vertexStart: 0, vertexCount: CORNERS, indexStart: 0, indexCount: TRIANGLES.length };
    this.runs = [{ texture, blend: "normal", ...all }];
  }

  cut(texture: Texture, insets: Insets, x: number, y: number, width: number, height: number) {
    this.runs[0]!.texture = texture;
    const [left, top, right, bottom] = insets;
    // Edges wider than the rectangle would overlap, so they are reduced.
    const squeeze = Math.min(1, width / (left + right || 1), height / (top + bottom || 1));
    // The texture coordinates use the full insets even when the edges are squeezed. With insets of
    // 30 on both sides and a width of 40, each edge is drawn 20 wide but still shows all 30 of its
    // texture.
    const { x0, y0, x2, y2 } = texture.uvs;
    const { positions, uvs } = this;
    setGridLines(positions, 0, x, x + left * squeeze, x + width - right * squeeze, x + width);
    setGridLines(positions, 1, y, y + top * squeeze, y + height - bottom * squeeze, y + height);
    const across = (x2 - x0) / texture.width;
    const down = (y2 - y0) / texture.height;
    setGridLines(uvs, 0, x0, x0 + left * across, x2 - right * across, x2);
    setGridLines(uvs, 1, y0, y0 + top * down, y2 - bottom * down, y2);
  }
}

/** `axis`: 0 for x, 1 for y. */
function setGridLines(out: Float32Array, axis: 0 | 1, ...lines: [number, number, number, number]) {
  // Corners are numbered row by row: corner 6 is in column 2 and row 1, so it takes `lines[2]` for
  // x and `lines[1]` for y.
  for (let corner = 0; corner < CORNERS; corner++)
    out[corner * 2 + axis] = lines[axis === 0 ? corner % GRID_LINES : (corner / GRID_LINES) | 0]!;
}
