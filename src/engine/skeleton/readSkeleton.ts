/*
 * Reads a skeleton file and its atlas into the data that characters share. Names are resolved to
 * indexes on the way: bones come first because slots refer to them, and skins come before the
 * animation reader because it looks up their attachments. A reference to something that doesn't
 * exist stops the reading, and the caller gets null after one reported error. Pictures missing
 * from the atlas don't stop it; they are collected and reported together.
 */
import type { Texture } from "pixi.js";
import { reportError } from "../errorReporting";
import { AtlasRegion, readAtlas } from "./Atlas";
import { type Attachment, ClippingAttachment, PictureAttachment } from "./Attachment";
import { AnimationReader } from "./readAnimations";
import {
  BONE_SIZE,
  type BoneData,
  COLOR_SIZE,
  SkeletonData,
  type Skin,
  type SlotBlend,
} from "./SkeletonData";
import {
  type AttachmentEntry,
  findIndexByName,
  readColor,
  type SkeletonFile,
  type SkinEntry,
} from "./skeletonFormat";

export interface SkeletonSources {
  /** For error messages. */
  name: string;
  /**
   * JSON as text, JSON as UTF-8 bytes, or an object that is already parsed. The object is used
   * directly, not copied.
   */
  skeleton: string | Uint8Array | SkeletonFile;
  atlas: string;
  /** By file name. */
  pages: ReadonlyMap<string, Texture>;
}

/**
 * Never lets an error in the files out, so callers only need to check for null.
 */
export function readSkeleton(sources: SkeletonSources): SkeletonData | null {
  try {
    return new SkeletonReader(sources).read();
  } catch (error) {
    reportError(`skeleton ${sources.name} can't be read`, error);
    return null;
  }
}

class SkeletonReader {
  private readonly file: SkeletonFile;
  private readonly regions: Map<string, AtlasRegion>;
  /**
   * A set, because several attachments and skins can ask for the same picture.
   */
  private readonly missing = new Set<string>();

  constructor(private readonly sources: SkeletonSources) {
    const { skeleton } = sources;
    if (typeof skeleton === "string") this.file = JSON.parse(skeleton);
    else if (skeleton instanceof Uint8Array) this.file = JSON.parse(new TextDecoder().decode(skeleton));
    else this.file = skeleton;
    this.regions = readAtlas(sources.atlas, sources.pages);
  }

  read() {
    const bones = this.readBones();
    const slots = (this.file.slots ?? []).map(({ name, bone, attachment, blend = "normal" }) => ({
      name,
      bone: findIndexByName(bones, bone, "bone"),
      attachment: attachment ?? null,
      blend: (blend === "additive" ? "add" : blend) as SlotBlend,
    }));
    const skins = new Map<string, Skin>();
    for (const { name, attachments } of this.skinEntries()) skins.set(name, this.readSkin(attachments ?? {}));

    const setupPose = this.readSetupPose();
    const setupColors = this.readSetupColors();
    // Only keeps what it needs to convert an animation later, when its name is asked for.
    const animations = new AnimationReader(this.file, skins, setupPose);
    // Complete only after all skins were read.
    if (this.missing.size > 0) {
      reportError(
        `skeleton ${this.sources.name} lacks these pictures in its atlas: ${[...this.missing].join(", ")}`,
      );
    }
    return new SkeletonData(this.sources.name, bones, slots, setupPose, setupColors, skins, animations);
  }

  private readBones(): BoneData[] {
    const bones: BoneData[] = [];
    for (const { name, parent, length = 0, inherit, transform } of this.file.bones) {
      // Only among the bones before this one, so that parents always come before their children.
      const parentIndex = parent === undefined ? -1 : findIndexByName(bones, parent, "parent bone");
      bones.push({ name, parent: parentIndex, length, inherit: inherit ?? transform ?? "normal" });
    }
    return bones;
  }

  private readSetupPose() {
    const pose = new Float32Array(this.file.bones.length * BONE_SIZE);
    this.file.bones.forEach((bone, index) => {
      const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0 } = bone;
      // Tracks of animations write to fixed places in this order: x and y at 0, rotation at 2,
      // scale at 3, shear at 5. Change both together.
      pose.set([x, y, rotation, scaleX, scaleY, shearX, shearY], index * BONE_SIZE);
    });
    return pose;
  }

  /**
   * Seven numbers for each slot: the light colour with its alpha, then the dark colour without
   * one. The defaults are opaque white and black, which leave a picture's colours as they are.
   */
  private readSetupColors() {
    const slots = this.file.slots ?? [];
    const colors = new Float32Array(slots.length * COLOR_SIZE);
    slots.forEach(({ color = "ffffffff", dark = "000000" }, index) => {
      colors.set(readColor(color, 4), index * COLOR_SIZE);
      colors.set(readColor(dark, 3), index * COLOR_SIZE + 4);
    });
    return colors;
  }

  /**
   * Skins are either a list or an object with the skins' names as keys. Both become a list here.
   */
  private skinEntries(): SkinEntry[] {
    const { skins = [] } = this.file;
    if (Array.isArray(skins)) return skins;
    return Object.entries(skins).map(([name, attachments]) => ({ name, attachments }));
  }

  private readSkin(entries: NonNullable<SkinEntry["attachments"]>): Skin {
    // Every slot gets a map, even if the skin has nothing for it, so that a slot's index is also
    // its place in the skin.
    const skin = (this.file.slots ?? []).map(() => new Map<string, Attachment>());
    for (const [slotName, slotEntries] of Object.entries(entries)) {
      const slot = findIndexByName(this.file.slots ?? [], slotName, "slot");
      for (const [name, entry] of Object.entries(slotEntries)) {
        const attachment = this.readAttachment(name, entry, slot);
        if (attachment) skin[slot]!.set(name, attachment);
      }
    }
    return skin;
  }

  private readAttachment(name: string, entry: AttachmentEntry, slot: number): Attachment | null {
    const { type = "region", vertexCount = 0 } = entry;
    if (type === "clipping") {
      // Without an end, the clipping ends at its own slot.
      const lastSlot = entry.end ? findIndexByName(this.file.slots ?? [], entry.end, "slot") : slot;
      const { vertices, bones } = this.readVertices(entry.vertices ?? [], vertexCount);
      return new ClippingAttachment(name, vertices, bones, vertexCount, lastSlot);
    }
    // Other types of attachment aren't drawn, so the skin leaves them out.
    if (type !== "region" && type !== "mesh") return null;

    const path = entry.path ?? entry.name ?? name;
    const region = this.regions.get(path);
    // The region may be missing, or only the texture of its page. The attachment is created in
    // both cases, so the slot keeps it and just draws nothing.
    if (!region?.texture) this.missing.add(path);
    return new PictureAttachment(
      name,
      region ?? AtlasRegion.whole(null),
      new Float32Array(readColor(entry.color ?? "", 4)),
      type === "mesh" ? this.readMesh(entry) : readTransform(entry),
    );
  }

  private readMesh({ uvs = [], triangles = [], vertices: numbers = [] }: AttachmentEntry) {
    const vertexCount = uvs.length / 2;
    // Checked once here, because a corner without a vertex would otherwise only show up as
    // undefined coordinates while drawing.
    if (triangles.some((corner) => corner >= vertexCount))
      throw new Error("the triangles of a mesh refer to a vertex that doesn't exist");
    return {
      ...this.readVertices(numbers, vertexCount),
      vertexCount,
      pictureUvs: new Float32Array(uvs),
      triangles: new Uint16Array(triangles),
    };
  }

  /** `numbers`: see `AttachmentEntry.vertices`. */
  private readVertices(numbers: number[], vertexCount: number) {
    // Exactly two numbers for each vertex mean a mesh without weights. Weighted ones can't be
    // mistaken for it, as a vertex with one bone already takes five.
    if (numbers.length === vertexCount * 2) return { vertices: new Float32Array(numbers), bones: null };
    const vertices: number[] = [];
    const bones: number[] = [];
    for (let at = 0; at < numbers.length; ) {
      // Each vertex starts with its number of bones, followed by bone, x, y and weight for each.
      // The bones array keeps the counts between the indexes: a vertex on bone 0 and one on bones
      // 0 and 1 give 1, 0, 2, 0, 1.
      const count = numbers[at++]!;
      bones.push(count);
      for (const end = at + count * 4; at < end; at += 4) {
        const [bone = 0, x = 0, y = 0, weight = 0] = numbers.slice(at, at + 4);
        if (!this.file.bones[bone]) throw new Error(`a mesh refers to bone ${bone}, which doesn't exist`);
        bones.push(bone);
        vertices.push(x, y, weight);
      }
    }
    return { vertices: new Float32Array(vertices), bones: new Uint16Array(bones) };
  }
}

function readTransform(entry: AttachmentEntry) {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, width = 0, height = 0 } = entry;
  return { x, y, rotation, scaleX, scaleY, width, height };
}
