import { earcut } from "pixi.js";
import type { ClippingAttachment } from "./Attachment";
import type { Skeleton } from "./Skeleton";

/** Numbers per vertex: x, y and texture coordinates. */
const CORNER = 4;
/** A triangle is cut along three lines, each of which adds at most one vertex. */
const MOST_CORNERS = 6;

/** Clips triangles with a polygon of any shape, which is first split into triangles. */
export class Clipper {
  /** Vertices that the last `cut` has left. */
  result = new Float32Array(MOST_CORNERS * CORNER);
  private spare = new Float32Array(MOST_CORNERS * CORNER);
  private polygon = new Float32Array(0);
  private parts: number[] = [];
  private shape: ClippingAttachment | null = null;

  start(skeleton: Skeleton, slot: number, shape: ClippingAttachment) {
    if (shape !== this.shape) this.polygon = new Float32Array(shape.vertexCount * 2);
    skeleton.computeVertices(slot, shape, this.polygon, 0);
    if (shape !== this.shape) this.parts = earcut(this.polygon);
    this.shape = shape;
  }

  get partCount() {
    return this.parts.length / 3;
  }

  /** Clips a triangle with one part of the polygon. Writes the vertices to `result`, and returns their number. */
  cut(corners: Float32Array, uvs: Float32Array, triangles: Uint16Array, triangle: number, part: number) {
    for (let corner = 0; corner < 3; corner++) {
      const from = triangles[triangle * 3 + corner]! * 2;
      this.result[corner * CORNER] = corners[from]!;
      this.result[corner * CORNER + 1] = corners[from + 1]!;
      this.result[corner * CORNER + 2] = uvs[from]!;
      this.result[corner * CORNER + 3] = uvs[from + 1]!;
    }
    const { polygon, parts } = this;
    const a = parts[part * 3]! * 2;
    const b = parts[part * 3 + 1]! * 2;
    const c = parts[part * 3 + 2]! * 2;
    const ccw = side(polygon, a, b, polygon[c]!, polygon[c + 1]!) > 0;
    let count = this.cutEdge(ccw ? a : b, ccw ? b : a, 3);
    count = this.cutEdge(ccw ? b : c, ccw ? c : b, count);
    return this.cutEdge(ccw ? c : a, ccw ? a : c, count);
  }

  /** Keeps what is to the left of the line between two vertices of the polygon. */
  private cutEdge(from: number, to: number, count: number) {
    const { polygon, result, spare } = this;
    let kept = 0;
    for (let corner = 0; corner < count; corner++) {
      const here = corner * CORNER;
      const next = ((corner + 1) % count) * CORNER;
      const hereSide = side(polygon, from, to, result[here]!, result[here + 1]!);
      const nextSide = side(polygon, from, to, result[next]!, result[next + 1]!);
      if (hereSide >= 0) {
        for (let part = 0; part < CORNER; part++) spare[kept * CORNER + part] = result[here + part]!;
        kept++;
      }
      if (hereSide >= 0 !== nextSide >= 0) {
        const share = hereSide / (hereSide - nextSide);
        for (let part = 0; part < CORNER; part++) {
          spare[kept * CORNER + part] =
            result[here + part]! + (result[next + part]! - result[here + part]!) * share;
        }
        kept++;
      }
    }
    this.result = spare;
    this.spare = result;
    return kept;
  }
}

/** Returns a positive number if the point is to the left of the line between the two vertices. */
function side(polygon: Float32Array, from: number, to: number, x: number, y: number) {
  const startX = polygon[from]!;
  const startY = polygon[from + 1]!;
  return (polygon[to]! - startX) * (y - startY) - (polygon[to + 1]! - startY) * (x - startX);
}
