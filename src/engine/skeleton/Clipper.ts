import { earcut } from "pixi.js";
import type { ClippingAttachment } from "./Attachment";
import type { Skeleton } from "./Skeleton";

/** x, y and texture coordinates. */
const VERTEX_SIZE = 4;
/** Of a clipped triangle: it is cut along three lines, each of which adds at most one vertex. */
const MAX_VERTICES = 6;

/** Clips triangles with a polygon of any shape, which is first split into triangles. */
export class Clipper {
  /** What the last `cut` has kept of the triangle. */
  result = new Float32Array(MAX_VERTICES * VERTEX_SIZE);
  private nextResult = new Float32Array(MAX_VERTICES * VERTEX_SIZE);
  private polygon = new Float32Array(0);
  private polygonTriangles: number[] = [];
  private shape: ClippingAttachment | null = null;

  start(skeleton: Skeleton, slot: number, shape: ClippingAttachment) {
    if (shape !== this.shape) this.polygon = new Float32Array(shape.vertexCount * 2);
    skeleton.computeVertices(slot, shape, this.polygon, 0);
    // A polygon without an area, such as one with a scale of 0, has no triangles: try again in the next pose.
    if (shape !== this.shape || this.partCount === 0) this.polygonTriangles = earcut(this.polygon);
    this.shape = shape;
  }

  get partCount() {
    return this.polygonTriangles.length / 3;
  }

  /** `part`: one of the polygon's triangles. Returns the number of vertices in `result`. */
  cut(corners: Float32Array, uvs: Float32Array, triangles: Uint16Array, triangle: number, part: number) {
    for (let corner = 0; corner < 3; corner++) {
      const from = triangles[triangle * 3 + corner]! * 2;
      this.result[corner * VERTEX_SIZE] = corners[from]!;
      this.result[corner * VERTEX_SIZE + 1] = corners[from + 1]!;
      this.result[corner * VERTEX_SIZE + 2] = uvs[from]!;
      this.result[corner * VERTEX_SIZE + 3] = uvs[from + 1]!;
    }
    const { polygon, polygonTriangles } = this;
    const a = polygonTriangles[part * 3]! * 2;
    const b = polygonTriangles[part * 3 + 1]! * 2;
    const c = polygonTriangles[part * 3 + 2]! * 2;
    const ccw = side(polygon, a, b, polygon[c]!, polygon[c + 1]!) > 0;
    let count = this.cutEdge(ccw ? a : b, ccw ? b : a, 3);
    count = this.cutEdge(ccw ? b : c, ccw ? c : b, count);
    return this.cutEdge(ccw ? c : a, ccw ? a : c, count);
  }

  /** Along the line between two vertices of the polygon. Keeps what is to the left. */
  private cutEdge(from: number, to: number, count: number) {
    const { polygon, result, nextResult } = this;
    let kept = 0;
    for (let corner = 0; corner < count; corner++) {
      const here = corner * VERTEX_SIZE;
      const next = ((corner + 1) % count) * VERTEX_SIZE;
      const hereSide = side(polygon, from, to, result[here]!, result[here + 1]!);
      const nextSide = side(polygon, from, to, result[next]!, result[next + 1]!);
      if (hereSide >= 0) {
        for (let part = 0; part < VERTEX_SIZE; part++)
          nextResult[kept * VERTEX_SIZE + part] = result[here + part]!;
        kept++;
      }
      if (hereSide >= 0 !== nextSide >= 0) {
        const share = hereSide / (hereSide - nextSide);
        for (let part = 0; part < VERTEX_SIZE; part++) {
          nextResult[kept * VERTEX_SIZE + part] =
            result[here + part]! + (result[next + part]! - result[here + part]!) * share;
        }
        kept++;
      }
    }
    this.result = nextResult;
    this.nextResult = result;
    return kept;
  }
}

/** Positive if the point is to the left of the line. */
function side(polygon: Float32Array, from: number, to: number, x: number, y: number) {
  const startX = polygon[from]!;
  const startY = polygon[from + 1]!;
  return (polygon[to]! - startX) * (y - startY) - (polygon[to + 1]! - startY) * (x - startX);
}
