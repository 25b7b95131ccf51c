/*
 * Keeps a mesh that its owner redraws at most once per refresh. `refresh` only marks the mesh as
 * stale; the next read of `mesh`, for instance for the bounds, runs the draw callback and then
 * `finish`. The callback has to call `start` first, then add vertices and the triangles that name
 * them by index. The arrays in `Triangles` are reused from draw to draw and only ever grow.
 */
import { Texture, ViewContainer } from "pixi.js";
import type { MeshRun } from "../skeleton/SkeletonTriangles";
import "../skeleton/TrianglePipe";

/** For triangles that change in every frame, y pointing up. */
export class TrianglesView extends ViewContainer {
  override readonly renderPipeId = "triangles";
  override readonly batched = true;
  private readonly triangles = new Triangles();
  private stale = true;

  constructor(private readonly draw: (mesh: Triangles) => void) {
    super({ label: "triangles" });
    // PixiJS counts y downwards, so the view is mirrored.
    this.scale.y = -1;
  }

  refresh() {
    this.stale = true;
    this.onViewUpdate();
  }

  get mesh() {
    if (this.stale) {
      // Reset before drawing, so that a read of `mesh` within the callback doesn't start another
      // draw.
      this.stale = false;
      this.draw(this.triangles);
      this.triangles.finish();
    }
    return this.triangles;
  }

  protected override updateBounds() {
    // Goes through the getter, so that stale triangles are redrawn before they are measured.
    this.mesh.measure(this._bounds);
  }
}

export type Blend = MeshRun["blend"] | "add";

/**
 * Triangles that share a texture. If there are any, the whole arrays are drawn, with unused triangles of zero size, so
 * that the batch is rarely rebuilt when their number changes.
 */
export class Triangles {
  positions = new Float32Array(128);
  uvs = new Float32Array(128);
  lights = new Uint32Array(64);
  darks = new Uint32Array(64);
  indices = new Uint16Array(96);
  readonly runs: MeshRun[] = [
    { texture: Texture.EMPTY, blend: "normal", vertexStart: 0, vertexCount: 0, indexStart: 0, indexCount: 0 },
  ];
  runCount = 0;

  private dark = 0;
  private vertexCount = 0;
  private indexCount = 0;

  start(texture: Texture, blend: Blend) {
    const run = this.runs[0]!;
    run.texture = texture;
    // A run knows no "add": it is drawn as "normal", and the dark colour of its vertices does the
    // adding.
    run.blend = blend === "add" ? "normal" : blend;
    this.dark = blend === "add" ? ADDITIVE : 0;
    this.vertexCount = this.indexCount = 0;
  }

  /** Returns the vertex's index. `u` and `v` are fractions of the picture's size from its upper left corner. */
  addVertex(x: number, y: number, u: number, v: number, color: number) {
    // `lights` has one entry per vertex, so its length is the room for vertices, 64 at first. All
    // four vertex arrays must grow together.
    if (this.vertexCount === this.lights.length) this.growVertices();
    const { x0, y0, x2, y2 } = this.runs[0]!.texture.uvs;
    const at = this.vertexCount * 2;
    this.positions[at] = x;
    this.positions[at + 1] = y;
    // Maps the fraction into the texture's part of its source: from 0.2 to 0.6, a `u` of 0.5 gives
    // 0.4.
    this.uvs[at] = x0 + (x2 - x0) * u;
    this.uvs[at + 1] = y0 + (y2 - y0) * v;
    this.lights[this.vertexCount] = color;
    this.darks[this.vertexCount] = this.dark;
    return this.vertexCount++;
  }

  addTriangle(a: number, b: number, c: number) {
    // One check is enough for three indices: the length starts at 96, and doubling keeps it
    // divisible by 3.
    if (this.indexCount === this.indices.length) this.indices = doubled(this.indices, Uint16Array);
    this.indices[this.indexCount++] = a;
    this.indices[this.indexCount++] = b;
    this.indices[this.indexCount++] = c;
  }

  finish() {
    const run = this.runs[0]!;
    this.runCount = this.indexCount > 0 ? 1 : 0;
    // Indices of an earlier, larger draw would show old triangles. Three zeros name the same
    // vertex and cover nothing.
    this.indices.fill(0, this.indexCount);
    run.vertexCount = this.lights.length;
    run.indexCount = this.indices.length;
  }

  measure(out: { minX: number; minY: number; maxX: number; maxY: number }) {
    out.minX = out.minY = out.maxX = out.maxY = 0;
    for (let at = 0; at < this.vertexCount * 2; at += 2) {
      const [x, y] = [this.positions[at]!, this.positions[at + 1]!];
      // The first vertex replaces the zeros, or the box would always include the origin. Without
      // vertices it stays 0.
      out.minX = at ? Math.min(out.minX, x) : x;
      out.maxX = at ? Math.max(out.maxX, x) : x;
      out.minY = at ? Math.min(out.minY, y) : y;
      out.maxY = at ? Math.max(out.maxY, y) : y;
    }
  }

  private growVertices() {
    this.positions = doubled(this.positions, Float32Array);
    this.uvs = doubled(this.uvs, Float32Array);
    this.lights = doubled(this.lights, Uint32Array);
    this.darks = doubled(this.darks, Uint32Array);
  }
}

/** Dark colour that selects additive blending. */
const ADDITIVE = 0xff000000;

/**
 * The old numbers keep their places and the new half is 0. Callers must store the result, as the
 * old array isn't changed.
 */
function doubled<Numbers extends Float32Array | Uint32Array | Uint16Array>(
  old: Numbers,
  Kind: new (length: number) => Numbers,
) {
  const larger = new Kind(old.length * 2);
  larger.set(old);
  return larger;
}
