import { runSafely } from "../errorReporting";
import type { Point } from "../Node";
import type { Animation } from "./Animation";
import type { Attachment } from "./Attachment";
import type { InheritName } from "./skeletonFormat";

export interface BoneData {
  name: string;
  /** Index; -1 for the root. */
  parent: number;
  length: number;
  inherit: InheritName;
}

export type SlotBlend = "normal" | "add" | "multiply" | "screen";

export interface SlotData {
  name: string;
  bone: number;
  attachment: string | null;
  blend: SlotBlend;
}

/** For each slot, the attachments by name. */
export type Skin = readonly ReadonlyMap<string, Attachment>[];

/** Values per bone in a pose: x, y, rotation, scaleX, scaleY, shearX, shearY. */
export const BONE_SIZE = 7;
/** Values per slot: red, green, blue, alpha, then red, green and blue of the dark colour. */
export const COLOR_SIZE = 7;

export interface AnimationSource {
  readonly names: readonly string[];
  /** Throws if the data is invalid. */
  read(name: string): Animation;
}

/** The immutable data of a skeleton file, shared by all characters that use it. */
export class SkeletonData {
  readonly animationNames: readonly string[];
  private readonly animations = new Map<string, Animation | null>();

  constructor(
    readonly name: string,
    readonly bones: readonly BoneData[],
    readonly slots: readonly SlotData[],
    /** Of all bones, without an animation. */
    readonly setupPose: Float32Array,
    readonly setupColors: Float32Array,
    readonly skins: ReadonlyMap<string, Skin>,
    private readonly source: AnimationSource,
  ) {
    this.animationNames = source.names;
  }

  /** Of a bone in the setup pose, y pointing up. Ignores rotations. */
  restingPoint(name: string): Point | undefined {
    const { bones, setupPose } = this;
    let bone = bones.findIndex((one) => one.name === name);
    if (bone < 0) return undefined;
    let [x, y] = [setupPose[bone * BONE_SIZE]!, setupPose[bone * BONE_SIZE + 1]!];
    while ((bone = bones[bone]!.parent) >= 0) {
      const at = bone * BONE_SIZE;
      x = x * setupPose[at + 3]! + setupPose[at]!;
      y = y * setupPose[at + 4]! + setupPose[at + 1]!;
    }
    return { x, y };
  }

  /** Read when first needed: a skeleton may have dozens, and reading all would delay a frame. */
  findAnimation(name: string) {
    if (!this.animations.has(name) && this.animationNames.includes(name)) {
      this.animations.set(name, null);
      runSafely(`"${name}" of the skeleton ${this.name} can't be read`, () =>
        this.animations.set(name, this.source.read(name)),
      );
    }
    return this.animations.get(name) ?? null;
  }
}
