import type { Texture } from "pixi.js";
import type { Skeleton } from "./Skeleton";
import { BONE_SIZE } from "./SkeletonData";

/** A bone of one figure as it stands now. Places are y up, angles in degrees counter-clockwise. */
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

  /** Place on the parent bone, as are rotation and scale. */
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

  /** Place in the skeleton's own space, as are the other world values. */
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
  /** Negative where the bone is mirrored. */
  get worldScaleY() {
    const mirrored = this.matrix(0) * this.matrix(3) < this.matrix(1) * this.matrix(2);
    return Math.hypot(this.matrix(2), this.matrix(3)) * (mirrored ? -1 : 1);
  }

  private matrix(part: number) {
    return this.skeleton.matricesUpTo(this.index)[this.index * 6 + part]!;
  }
}

/** A place of one figure where a picture hangs on a bone. */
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

  /** The name of what the slot shows, or nothing. What is set holds until an animation says otherwise. */
  get attachment() {
    return this.skeleton.names[this.index]!;
  }
  set attachment(name: string | null) {
    this.skeleton.setAttachment(this.index, name);
  }

  /** Shows another picture here, `scale` times its size. False when the slot has no place for one. */
  setTexture(texture: Texture, scale = 1) {
    return this.skeleton.swapTexture(this.index, texture, scale);
  }
}
