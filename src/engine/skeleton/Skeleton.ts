/*
 * Holds what one character currently looks like and turns it into bone matrices, vertex positions
 * and a bounding box on demand. `invalidatePose` only stores a poser; the first read through
 * `pose`, `colors`, `order`, `names` or `matrices` runs it. Bone matrices follow from the pose in
 * a second lazy step, guarded by `haveBonesMoved`, and `matricesUpTo` can work ahead for the first
 * bones. Methods that change bones or slots first let a waiting poser finish, or drop it, because
 * it would overwrite their changes later.
 */
import type { Texture } from "pixi.js";
import { reportError } from "../errorReporting";
import { type Attachment, PictureAttachment, type Shape } from "./Attachment";
import { Bone, Slot } from "./boneAndSlot";
import { BONE_SIZE, COLOR_SIZE, type SkeletonData, type Skin } from "./SkeletonData";
import type { InheritName } from "./skeletonFormat";

/**
 * Rotations and shears in a pose are in degrees, while `Math.sin` and `Math.cos` take radians.
 */
const RADIANS = Math.PI / 180;
/** Of a bone: a, b, c, d, x, y. */
const MATRIX_SIZE = 6;

export interface Poser {
  /**
   * Runs at most once for each `invalidatePose`. It may read the skeleton's getters, because the
   * skeleton has forgotten the poser by then.
   */
  pose(): void;
  /** Mustn't read `Skeleton.pose`: that would compute all bones. */
  poseBones(pose: Float32Array, count: number): void;
}

/**
 * The current pose of one character: the positions of its bones and the contents of its slots. It is computed only when
 * somebody reads it.
 */
export class Skeleton {
  private readonly _pose: Float32Array;
  private readonly _colors: Float32Array;
  private readonly _order: Uint16Array;
  private readonly _names: (string | null)[];
  private pendingPoser: Poser | null = null;
  private readonly boneMatrices: Float32Array;
  /**
   * What each slot shows without an animation. It starts as a copy of the shared data because
   * `setAttachment` changes it for this character; `reset` copies the data again.
   */
  private readonly setupNames: (string | null)[];
  private readonly attachments: (Attachment | null)[];
  /**
   * The name for which `attachments` holds the result. Undefined means that the slot must be
   * looked up again; null is a valid result for an empty slot.
   */
  private readonly resolvedNames: (string | null | undefined)[];
  /**
   * From the attachment in a skin to this character's own copy. The key isn't the slot, so a swap
   * survives when an animation shows something else for a while.
   */
  private readonly swappedAttachments = new Map<Attachment, Attachment>();
  private readonly deforms: (Deform | undefined)[] = [];
  private skin: Skin | null = null;
  private haveBonesMoved = true;
  /** While the pose is out of date: number of bones whose matrices `matricesUpTo` has computed. */
  private earlyMatrices = 0;

  constructor(readonly data: SkeletonData) {
    this._pose = data.setupPose.slice();
    this._colors = data.setupColors.slice();
    this._order = Uint16Array.from(data.slots, (_, index) => index);
    this.setupNames = data.slots.map(({ attachment }) => attachment);
    this._names = [...this.setupNames];
    this.attachments = data.slots.map(() => null);
    this.resolvedNames = data.slots.map(() => undefined);
    this.boneMatrices = new Float32Array(data.bones.length * MATRIX_SIZE);
  }

  /** Position, rotation, scale and shear of each bone, relative to its parent. Animations write to this array. */
  get pose() {
    this.updatePose();
    return this._pose;
  }

  get colors() {
    this.updatePose();
    return this._colors;
  }

  /** Indices of the slots, from back to front. */
  get order() {
    this.updatePose();
    return this._order;
  }

  /** Of the attachment that each slot shows. */
  get names() {
    this.updatePose();
    return this._names;
  }

  /**
   * A poser that is still waiting is replaced without ever running. Matrices computed early belong
   * to the old pose, so their count starts again at 0.
   */
  invalidatePose(poser: Poser) {
    this.pendingPoser = poser;
    this.earlyMatrices = 0;
  }

  updatePose() {
    const { pendingPoser } = this;
    if (!pendingPoser) return;
    // Cleared before the call: the poser may read `pose` or `colors`, which come back here and
    // would otherwise recurse without end.
    this.pendingPoser = null;
    pendingPoser.pose();
  }

  reset() {
    // Dropping the poser first keeps the getters used below from computing a pose that is
    // overwritten at once.
    this.pendingPoser = this.skin = null;
    if (this.swappedAttachments.size > 0) this.swappedAttachments.clear();
    this.resolvedNames.fill(undefined);
    const { slots } = this.data;
    for (let slot = 0; slot < slots.length; slot++) this.setupNames[slot] = slots[slot]!.attachment;
    this.setBonesToSetupPose();
    this.setSlotsToSetupPose();
  }

  setBonesToSetupPose() {
    // The getter runs a waiting poser before the values are replaced. Here is also the only place
    // that marks the matrices as outdated, so a poser that writes bones without calling this
    // method leaves `matrices` with its old result.
    this.pose.set(this.data.setupPose);
    this.haveBonesMoved = true;
  }

  setSlotsToSetupPose() {
    this.colors.set(this.data.setupColors);
    for (let slot = 0; slot < this._names.length; slot++) {
      this._names[slot] = this.setupNames[slot]!;
      this._order[slot] = slot;
      const deform = this.deforms[slot];
      // Switches the offsets off but keeps their array, so that `deform` can use it again.
      if (deform) deform.mesh = null;
    }
  }

  /** Attachments that it doesn't have come from the skin "default". */
  setSkin(name: string) {
    const skin = this.data.skins.get(name);
    if (!skin && name !== "") {
      reportError(`skeleton ${this.data.name} has no skin "${name}"`);
      return false;
    }
    this.skin = skin ?? null;
    // The names in the slots stay the same while the attachments behind them change, which the
    // comparison in `attachmentOf` wouldn't notice.
    this.resolvedNames.fill(undefined);
    return true;
  }

  attachmentOf(slot: number) {
    const name = this.names[slot]!;
    // Looks an attachment up only when the slot's name has changed since the last call, which
    // spares two map lookups per slot and frame.
    if (name !== this.resolvedNames[slot]) {
      this.resolvedNames[slot] = name;
      this.attachments[slot] = name === null ? null : this.resolve(slot, name);
    }
    return this.attachments[slot]!;
  }

  private resolve(slot: number, name: string) {
    const shared = this.findAttachment(slot, name);
    return (shared && this.swappedAttachments.get(shared)) ?? shared;
  }

  private findAttachment(slot: number, name: string) {
    // The worn skin wins, then "default"; null if neither has the name for this slot.
    return this.skin?.[slot]?.get(name) ?? this.data.skins.get("default")?.[slot]?.get(name) ?? null;
  }

  /** Shown while no animation sets another one. */
  setAttachment(slot: number, name: string | null) {
    // Without this, a waiting poser would run after the change and could undo it in `_names`.
    this.updatePose();
    this._names[slot] = this.setupNames[slot] = name;
  }

  /** Only for this character. `scale`: see `Slot.setTexture`. */
  swapTexture(slot: number, texture: Texture, scale: number) {
    // A slot that is empty at the moment falls back to its setup attachment, so a texture can be
    // swapped before the picture appears.
    const name = this.names[slot] ?? this.setupNames[slot]!;
    // Searches the skins rather than calling `attachmentOf`, so that a second swap starts from the
    // shared attachment again and replaces the first copy.
    const shared = name === null ? null : this.findAttachment(slot, name);
    if (!(shared instanceof PictureAttachment)) return false;
    this.swappedAttachments.set(shared, shared.withTexture(texture, scale));
    this.resolvedNames[slot] = undefined;
    return true;
  }

  /** Offsets of a mesh's vertices, into which an animation writes. */
  deform(slot: number, mesh: PictureAttachment["source"], size: number) {
    let deform = this.deforms[slot];
    // A new array is filled with zeros, but one of the right size is returned with its old values,
    // so the animation has to write every entry. The size is two numbers per vertex, or two per
    // bone influence in a weighted mesh.
    if (deform?.offsets.length !== size)
      deform = this.deforms[slot] = { mesh, offsets: new Float32Array(size) };
    deform.mesh = mesh;
    return deform.offsets;
  }

  /** Of all bones, in the skeleton's coordinates. */
  matrices() {
    this.updatePose();
    if (this.haveBonesMoved) {
      this.haveBonesMoved = false;
      this.updateMatrices(this.data.bones.length);
    }
    return this.boneMatrices;
  }

  /** Parents come before their children, so the rest of the pose can wait. */
  matricesUpTo(bone: number) {
    // With bone 4, this poses bones 0 to 4. A later request for bone 2 reuses them, and one for
    // bone 9 poses 0 to 9 from the start. Matrices behind the requested bone may be old. The poser
    // keeps waiting, so the full pose is still computed when somebody reads it.
    if (!this.pendingPoser) return this.matrices();
    if (bone >= this.earlyMatrices) {
      this.earlyMatrices = bone + 1;
      this.pendingPoser.poseBones(this._pose, this.earlyMatrices);
      this.updateMatrices(this.earlyMatrices);
    }
    return this.boneMatrices;
  }

  private updateMatrices(count: number) {
    const { _pose: pose, boneMatrices, data } = this;
    const { bones } = data;
    for (let bone = 0, from = 0, to = 0; bone < count; bone++, from += BONE_SIZE, to += MATRIX_SIZE) {
      const rotation = pose[from + 2]! * RADIANS;
      const scaleX = pose[from + 3]!;
      const scaleY = pose[from + 4]!;
      const shearX = pose[from + 5]!;
      const shearY = pose[from + 6]!;
      let cos = Math.cos(rotation);
      let sin = Math.sin(rotation);
      // `a` and `b` are the bone's x axis, `c` and `d` its y axis. A rotation of 90 with scaleX 2
      // and scaleY 1 gives a = 0, b = 2, c = -1, d = 0.
      let c = -sin * scaleY;
      let d = cos * scaleY;
      if (shearY !== 0) {
        c = -Math.sin(rotation + shearY * RADIANS) * scaleY;
        d = Math.cos(rotation + shearY * RADIANS) * scaleY;
      }
      // Must follow the computation of `c` and `d`: shearX turns only the x axis, and they need
      // the unchanged sine and cosine.
      if (shearX !== 0) {
        cos = Math.cos(rotation + shearX * RADIANS);
        sin = Math.sin(rotation + shearX * RADIANS);
      }
      const a = cos * scaleX;
      const b = sin * scaleX;
      const x = pose[from]!;
      const y = pose[from + 1]!;

      const { parent, inherit } = bones[bone]!;
      // A root has nothing to inherit, so its own matrix is already in the skeleton's coordinates.
      if (parent < 0) {
        boneMatrices[to] = a;
        boneMatrices[to + 1] = b;
        boneMatrices[to + 2] = c;
        boneMatrices[to + 3] = d;
        boneMatrices[to + 4] = x;
        boneMatrices[to + 5] = y;
        continue;
      }
      const parentMatrix = parent * MATRIX_SIZE;
      let pa = boneMatrices[parentMatrix]!;
      let pb = boneMatrices[parentMatrix + 1]!;
      let pc = boneMatrices[parentMatrix + 2]!;
      let pd = boneMatrices[parentMatrix + 3]!;
      // The position uses the parent's full matrix, whatever the bone inherits; only the axes
      // below use the reduced one. A parent with scale 2 at (10, 0) puts a child at (3, 1) on (16,
      // 2).
      boneMatrices[to + 4] = pa * x + pc * y + boneMatrices[parentMatrix + 4]!;
      boneMatrices[to + 5] = pb * x + pd * y + boneMatrices[parentMatrix + 5]!;
      if (inherit !== "normal") {
        computeInherited(inherit, pa, pb, pc, pd);
        pa = linear[0]!;
        pb = linear[1]!;
        pc = linear[2]!;
        pd = linear[3]!;
      }
      boneMatrices[to] = pa * a + pc * b;
      boneMatrices[to + 1] = pb * a + pd * b;
      boneMatrices[to + 2] = pa * c + pc * d;
      boneMatrices[to + 3] = pb * c + pd * d;
    }
  }

  /** In the skeleton's coordinates. */
  computeVertices(slot: number, shape: Shape, out: Float32Array, at: number) {
    // Has to come before `deforms` is read, because it may run the poser, which can write new
    // offsets.
    const world = this.matrices();
    const { vertices, bones, vertexCount } = shape;
    const deform = this.deforms[slot];
    // Offsets count only for the mesh they were written for. If the slot shows another shape by
    // now, they are ignored.
    const offsets =
      deform?.mesh && (shape as PictureAttachment).source === deform.mesh ? deform.offsets : null;
    if (!bones) {
      const matrix = this.data.slots[slot]!.bone * MATRIX_SIZE;
      const a = world[matrix]!;
      const b = world[matrix + 1]!;
      const c = world[matrix + 2]!;
      const d = world[matrix + 3]!;
      const e = world[matrix + 4]!;
      const f = world[matrix + 5]!;
      for (let from = 0, end = vertexCount * 2; from < end; from += 2) {
        const x = vertices[from]! + (offsets ? offsets[from]! : 0);
        const y = vertices[from + 1]! + (offsets ? offsets[from + 1]! : 0);
        out[at++] = a * x + c * y + e;
        out[at++] = b * x + d * y + f;
      }
      return;
    }
    // `bones` lists, for each vertex, a count and then that many bone indices; `vertices` has x, y
    // and weight for each influence. With bones = [2, 0, 3, 1, 0], the first vertex mixes bones 0
    // and 3 from `vertices` 0 to 5, and the second follows bone 0 with 6 to 8. Weights aren't
    // normalised here, so they must add up to 1.
    for (let vertex = 0, bone = 0, influence = 0; vertex < vertexCount; vertex++) {
      let placeX = 0;
      let placeY = 0;
      for (let left = bones[bone++]!; left > 0; left--, influence++) {
        const matrix = bones[bone++]! * MATRIX_SIZE;
        const x = vertices[influence * 3]! + (offsets ? offsets[influence * 2]! : 0);
        const y = vertices[influence * 3 + 1]! + (offsets ? offsets[influence * 2 + 1]! : 0);
        const weight = vertices[influence * 3 + 2]!;
        placeX += (world[matrix]! * x + world[matrix + 2]! * y + world[matrix + 4]!) * weight;
        placeY += (world[matrix + 1]! * x + world[matrix + 3]! * y + world[matrix + 5]!) * weight;
      }
      out[at++] = placeX;
      out[at++] = placeY;
    }
  }

  /** Bounding box of the pictures in all visible slots, even if they are missing or clipped. */
  measure(out: { minX: number; minY: number; maxX: number; maxY: number }) {
    out.minX = out.minY = Number.POSITIVE_INFINITY;
    out.maxX = out.maxY = Number.NEGATIVE_INFINITY;
    for (let slot = 0; slot < this.names.length; slot++) {
      const shape = this.attachmentOf(slot);
      if (!(shape instanceof PictureAttachment) || this.colors[slot * COLOR_SIZE + 3] === 0) continue;
      // The array may be longer than this shape needs, so the loop below ends at `vertexCount` and
      // not at its length.
      if (corners.length < shape.vertexCount * 2) corners = new Float32Array(shape.vertexCount * 2);
      this.computeVertices(slot, shape, corners, 0);
      for (let at = 0; at < shape.vertexCount * 2; at += 2) {
        out.minX = Math.min(out.minX, corners[at]!);
        out.maxX = Math.max(out.maxX, corners[at]!);
        out.minY = Math.min(out.minY, corners[at + 1]!);
        out.maxY = Math.max(out.maxY, corners[at + 1]!);
      }
    }
    // No slot contributed a corner, so the infinities are still there; an empty box at the origin
    // replaces them.
    if (out.minX > out.maxX) out.minX = out.minY = out.maxX = out.maxY = 0;
  }

  findBone(name: string): Bone | null {
    const index = this.data.bones.findIndex((bone) => bone.name === name);
    return index < 0 ? null : new Bone(this, index);
  }

  findSlot(name: string): Slot | null {
    const index = this.data.slots.findIndex((slot) => slot.name === name);
    return index < 0 ? null : new Slot(this, index);
  }
}

interface Deform {
  mesh: PictureAttachment["source"] | null;
  offsets: Float32Array;
}

/**
 * Scratch space of `measure`, shared by all skeletons and overwritten for each slot.
 */
let corners = new Float32Array(8);

/**
 * Result of `computeInherited`, shared to avoid an allocation per bone; it must be read before the
 * next call.
 */
const linear = new Float64Array(4);

/** Writes to `linear` what a bone inherits of its parent's matrix. */
function computeInherited(mode: InheritName, a: number, b: number, c: number, d: number) {
  // The 1 prevents a division by zero when the parent's x axis has no length.
  const scaleX = Math.hypot(a, b) || 1;
  const keepsTurn = mode === "noScale" || mode === "noScaleOrReflection";
  const keepsScale = mode === "noRotationOrReflection";
  // A negative determinant means that the parent is mirrored. Only "noScale" passes that on, by
  // flipping the y axis.
  const mirror = mode === "noScale" && a * d < b * c ? -1 : 1;
  const cos = keepsTurn ? a / scaleX : 1;
  const sin = keepsTurn ? b / scaleX : 0;
  // For a parent with a = 0, b = 2, c = 3, d = 0, "noScale" gives 0, 1, 1, 0,
  // "noScaleOrReflection" gives 0, 1, -1, 0 and "noRotationOrReflection" gives 2, 0, 0, 3. The
  // remaining modes get the identity, so only the position follows the parent.
  linear[0] = keepsScale ? scaleX : cos;
  linear[1] = sin;
  linear[2] = -sin * mirror;
  linear[3] = keepsScale ? Math.hypot(c, d) : cos * mirror;
}
