import type { Texture } from "pixi.js";
import type { Skeleton } from "./Skeleton";
import { BONE_SIZE } from "./SkeletonData";

/** A bone of one character in its current pose. y points up, angles are in degrees counter-clockwise. */
export class Bone {
  constructor(
    private readonly skeleton: Skeleton,
    private readonly index: number,
  ) {}

  get name() {
    return this.skeleton.data.bones[this.index]!.name;
  }

  get parent(): Bone | null {
    const { parent } = this.skeleton.data.bones[this.index]!;
    return parent < 0 ? null : new Bone(this.skeleton, parent);
  }

  /** Relative to the parent bone. */
  get x() {
    return this.skeleton.pose[this.index * BONE_SIZE]!;
  }
  get y() {
    return this.skeleton.pose[this.index * BONE_SIZE + 1]!;
  }
  get rotation() {
    return this.skeleton.pose[this.index * BONE_SIZE + 2]!;
  }
  get scaleX() {
    return this.skeleton.pose[this.index * BONE_SIZE + 3]!;
  }
  get scaleY() {
    return this.skeleton.pose[this.index * BONE_SIZE + 4]!;
  }

  /** In the skeleton's coordinates. */
  get worldX() {
    return this.matrix(4);
  }
  get worldY() {
    return this.matrix(5);
  }
  get worldRotation() {
    return (Math.atan2(this.matrix(1), this.matrix(0)) * 180) / Math.PI;
  }
  get worldScaleX() {
    return Math.hypot(this.matrix(0), this.matrix(1));
  }
  get worldScaleY() {
    const mirrored = this.matrix(0) * this.matrix(3) < this.matrix(1) * this.matrix(2);
    return Math.hypot(this.matrix(2), this.matrix(3)) * (mirrored ? -1 : 1);
  }

  private matrix(part: number) {
    return this.skeleton.matricesUpTo(this.index)[this.index * 6 + part]!;
  }
}

/** A place on a bone of one character that shows a picture (attachment). */
export class Slot {
  constructor(
    private readonly skeleton: Skeleton,
    private readonly index: number,
  ) {}

  get name() {
    return this.skeleton.data.slots[this.index]!.name;
  }

  get bone() {
    return new Bone(this.skeleton, this.skeleton.data.slots[this.index]!.bone);
  }

  /** A value that was set stays until an animation changes it. */
  get attachment() {
    return this.skeleton.names[this.index]!;
  }
  set attachment(name: string | null) {
    this.skeleton.setAttachment(this.index, name);
  }

  /**
   * Shown at `scale` times its size, but in a mesh with the mesh's size. Returns false if the slot has no picture to
   * replace.
   */
  setTexture(texture: Texture, scale = 1) {
    return this.skeleton.swapTexture(this.index, texture, scale);
  }
}
