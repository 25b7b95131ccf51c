/*
 * Collects the triangles of a skeleton's visible slots in shared arrays and divides them into runs
 * that can be drawn in one go. For each picture, `add` finds the run, appends the whole or clipped
 * triangles, colours the new vertices and then updates the run's counts. The counters
 * `vertexCount` and `indexCount` mark where the next data goes, and `reserve` must come before
 * writing there. A new build overwrites the arrays and run objects and may replace the arrays, so
 * readers should fetch them anew each time.
 */
import type { Texture } from "pixi.js";
import { packColor } from "../packColor";
import { ClippingAttachment, type PictureAttachment } from "./Attachment";
import { Clipper } from "./Clipper";
import type { Skeleton } from "./Skeleton";
import { COLOR_SIZE, type SlotBlend } from "./SkeletonData";

/** Consecutive triangles with the same texture and blend mode. */
export interface MeshRun {
  /**
   * That of the run's first picture. Others in the run may have different textures from the same
   * source.
   */
  texture: Texture;
  blend: "normal" | "multiply" | "screen";
  /**
   * Where the run begins in the vertex arrays. Its `indices` count from here and not from the
   * start of the arrays.
   */
  vertexStart: number;
  vertexCount: number;
  indexStart: number;
  indexCount: number;
}

/** Changes the vertices before the skeleton is drawn: `count` pairs of x and y in its coordinates. */
export type VertexEffect = (positions: Float32Array, count: number) => void;

/** The triangles of all slots, from back to front. The arrays are reused, and only grow. */
export class SkeletonTriangles {
  /**
   * Two numbers per vertex, here and in `uvs`, but one in `lights` and `darks`: all four have room
   * for 128 vertices. They must grow together, because `reserve` checks only `lights`.
   */
  positions = new Float32Array(256);
  uvs = new Float32Array(256);
  /** Two colours for each vertex, as 0xAABBGGRR: for light and for dark parts of the picture. */
  lights = new Uint32Array(128);
  /** The highest byte is 255 for additive blending. */
  darks = new Uint32Array(128);
  indices = new Uint16Array(384);
  /**
   * Only the first `runCount` are valid; the others are left from earlier builds for reuse.
   */
  readonly runs: MeshRun[] = [];
  runCount = 0;
  /** Share of white that is mixed into all colours. */
  whiteness = 0;

  private vertexCount = 0;
  private indexCount = 0;
  /**
   * Created at the first clipping attachment, so skeletons without one don't pay for it.
   */
  private ownClipper?: Clipper;
  private uncut = new Float32Array(8);

  private get clipper() {
    this.ownClipper ??= new Clipper();
    return this.ownClipper;
  }

  build(skeleton: Skeleton | null, effect: VertexEffect | null) {
    this.runCount = this.vertexCount = this.indexCount = 0;
    if (!skeleton) return;
    // The slot after which clipping ends, or -1 while nothing is clipped.
    let clipEnd = -1;
    for (const slot of skeleton.order) {
      const attachment = skeleton.attachmentOf(slot);
      if (attachment instanceof ClippingAttachment) {
        this.clipper.start(skeleton, slot, attachment);
        clipEnd = attachment.lastSlot;
      } else if (attachment?.texture && skeleton.colors[slot * COLOR_SIZE + 3]! > 0) {
        this.add(skeleton, slot, attachment, attachment.texture, clipEnd >= 0);
      }
      // Checked for every slot, even an empty or transparent one, or clipping would go on too
      // long. With `lastSlot` 7, slot 7 itself is still clipped and the next one drawn isn't.
      if (slot === clipEnd) clipEnd = -1;
    }
    // The array is usually longer than the vertices in use, so the effect must respect the count.
    effect?.(this.positions, this.vertexCount);
  }

  private add(
    skeleton: Skeleton,
    slot: number,
    picture: PictureAttachment,
    texture: Texture,
    isClipped: boolean,
  ) {
    const firstVertex = this.vertexCount;
    const run = this.runFor(texture, skeleton.data.slots[slot]!.blend);
    if (isClipped) this.addClipped(skeleton, slot, picture, run);
    else this.addWhole(skeleton, slot, picture, run);
    this.paint(skeleton, slot, picture, firstVertex);
    // Computed from the start of the run, because earlier pictures may already be in it. A picture
    // that is clipped away completely adds 0.
    run.vertexCount = this.vertexCount - run.vertexStart;
    run.indexCount = this.indexCount - run.indexStart;
  }

  private addWhole(skeleton: Skeleton, slot: number, picture: PictureAttachment, run: MeshRun) {
    const { vertexCount, triangles, uvs } = picture;
    // Has to precede the use of `this.positions`, which it may replace with a larger array.
    this.reserve(vertexCount, triangles.length);
    skeleton.computeVertices(slot, picture, this.positions, this.vertexCount * 2);
    this.uvs.set(uvs, this.vertexCount * 2);
    // If the run starts at vertex 100 and 20 vertices are in it, the triangle 0, 1, 2 becomes 20,
    // 21, 22.
    const offset = this.vertexCount - run.vertexStart;
    for (let at = 0; at < triangles.length; at++)
      this.indices[this.indexCount + at] = triangles[at]! + offset;
    this.vertexCount += vertexCount;
    this.indexCount += triangles.length;
  }

  private addClipped(skeleton: Skeleton, slot: number, picture: PictureAttachment, run: MeshRun) {
    const { clipper } = this;
    const { vertexCount, triangles, uvs } = picture;
    if (this.uncut.length < vertexCount * 2) this.uncut = new Float32Array(vertexCount * 2);
    // The corners are computed once into scratch space, and each triangle is then cut with each
    // part of the clipping shape.
    skeleton.computeVertices(slot, picture, this.uncut, 0);
    for (let triangle = 0; triangle < triangles.length / 3; triangle++) {
      for (let part = 0; part < clipper.partCount; part++) {
        const corners = clipper.cut(this.uncut, uvs, triangles, triangle, part);
        // Fewer than three corners have no area: the triangle lies outside this part.
        if (corners >= 3) this.addFan(clipper.result, corners, run);
      }
    }
  }

  private addFan(corners: Float32Array, count: number, run: MeshRun) {
    // A fan around the first corner: 5 corners make 3 triangles, (0, 1, 2), (0, 2, 3) and (0, 3,
    // 4), and so 9 indices.
    this.reserve(count, (count - 2) * 3);
    const first = this.vertexCount - run.vertexStart;
    for (let corner = 0; corner < count; corner++) {
      const at = this.vertexCount++ * 2;
      this.positions[at] = corners[corner * 4]!;
      this.positions[at + 1] = corners[corner * 4 + 1]!;
      this.uvs[at] = corners[corner * 4 + 2]!;
      this.uvs[at + 1] = corners[corner * 4 + 3]!;
    }
    for (let corner = 2; corner < count; corner++) {
      this.indices[this.indexCount++] = first;
      this.indices[this.indexCount++] = first + corner - 1;
      this.indices[this.indexCount++] = first + corner;
    }
  }

  private paint(skeleton: Skeleton, slot: number, picture: PictureAttachment, firstVertex: number) {
    const { colors } = skeleton;
    const { color } = picture;
    const at = slot * COLOR_SIZE;
    const light = packColor(
      colors[at]! * color[0]!,
      colors[at + 1]! * color[1]!,
      colors[at + 2]! * color[2]!,
      colors[at + 3]! * color[3]!,
    );
    const adds = skeleton.data.slots[slot]!.blend === "add" ? 1 : 0;
    const { whiteness } = this;
    // Any whiteness replaces the slot's own dark colour, but the mark for additive blending stays.
    const dark = whiteness
      ? packColor(whiteness, whiteness, whiteness, adds)
      : packColor(colors[at + 4]!, colors[at + 5]!, colors[at + 6]!, adds);
    // Only the vertices that this picture has just added; those before keep the colours of their
    // slots.
    this.lights.fill(light, firstVertex, this.vertexCount);
    this.darks.fill(dark, firstVertex, this.vertexCount);
  }

  /** Additive blending needs no run of its own: `darks` marks it for each vertex. */
  private runFor(texture: Texture, slotBlend: SlotBlend): MeshRun {
    const blend = slotBlend === "add" ? "normal" : slotBlend;
    const last = this.runs[this.runCount - 1];
    // Only the last run can be continued: joining an earlier one would draw the picture behind
    // what came between. Comparing sources lets different pictures of one atlas share a run.
    if (this.runCount > 0 && last!.texture.source === texture.source && last!.blend === blend) return last!;
    // An object from an earlier build still has its old values, so the lines below set everything
    // but the counts, which `add` sets at the end.
    const run = (this.runs[this.runCount] ??= {
      texture,
      blend,
      vertexStart: 0,
      vertexCount: 0,
      indexStart: 0,
      indexCount: 0,
    });
    this.runCount++;
    run.texture = texture;
    run.blend = blend;
    run.vertexStart = this.vertexCount;
    run.indexStart = this.indexCount;
    return run;
  }

  private reserve(vertices: number, indices: number) {
    const vertexCount = this.vertexCount + vertices;
    if (vertexCount > this.lights.length) {
      // Makes room for twice what is needed, so that growing stays rare: 150 vertices give 600
      // positions and 300 colours.
      this.positions = grown(this.positions, new Float32Array(vertexCount * 4));
      this.uvs = grown(this.uvs, new Float32Array(vertexCount * 4));
      this.lights = grown(this.lights, new Uint32Array(vertexCount * 2));
      this.darks = grown(this.darks, new Uint32Array(vertexCount * 2));
    }
    const indexCount = this.indexCount + indices;
    if (indexCount > this.indices.length) this.indices = grown(this.indices, new Uint16Array(indexCount * 2));
  }
}

function grown<Numbers extends Float32Array | Uint32Array | Uint16Array>(old: Numbers, larger: Numbers) {
  // Keeps what the current build has already written. `larger` must be at least as long as `old`,
  // or `set` throws.
  larger.set(old);
  return larger;
}
