import { runSafely } from "../log";
import type { Point } from "../Node";
import type { Animation } from "./Animation";
import type { Attachment } from "./Attachment";
import type { InheritName } from "./skeletonFormat";

export interface BoneData {
  name: string;
  /** -1 for the root. */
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

/** The attachments of each slot by name. */
export type Skin = readonly ReadonlyMap<string, Attachment>[];

/** Numbers of a bone in a pose: x, y, rotation, scaleX, scaleY, shearX, shearY. */
export const BONE_SIZE = 7;
/** Numbers of a slot's colour: red, green, blue, alpha, then red, green, blue of the dark colour. */
export const COLOR_SIZE = 7;

/** Has a skeleton's animations in the form of its file. */
export interface AnimationSource {
  readonly names: readonly string[];
  /** Throws when it is broken. */
  read(name: string): Animation;
}

/** All that the figures of one skeleton share. Nothing here changes once it is read. */
export class SkeletonData {
  readonly animationNames: readonly string[];
  private readonly animations = new Map<string, Animation | null>();

  constructor(
    readonly name: string,
    readonly bones: readonly BoneData[],
    readonly slots: readonly SlotData[],
    /** How the bones stand when no animation moves them. */
    readonly setupPose: Float32Array,
    readonly setupColors: Float32Array,
    readonly skins: ReadonlyMap<string, Skin>,
    private readonly source: AnimationSource,
  ) {
    this.animationNames = source.names;
  }

  /** Where a bone lies when no animation moves it, y up; bones that turn don't count. */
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

  /** Each is read when it is first asked for: a skeleton may have dozens, which together would hold up a frame. */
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
