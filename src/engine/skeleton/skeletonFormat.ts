/**
 * Format of a skeleton's JSON file. Positions are relative to the parent bone, y pointing up, angles in degrees
 * counter-clockwise.
 */
export interface SkeletonFile {
  skeleton?: { spine?: string };
  /** The skeleton's bones. Parents come before their children. */
  bones: BoneEntry[];
  /** The skeleton's slots in drawing order, from back to front. */
  slots?: SlotEntry[];
  skins?: SkinEntry[] | Record<string, SkinEntry["attachments"]>;
  events?: Record<string, EventValues>;
  animations?: Record<string, AnimationEntry>;
}

export interface BoneEntry {
  name: string;
  parent?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  shearX?: number;
  shearY?: number;
  length?: number;
  inherit?: InheritName;
  /** Older name of the bone's field `inherit`. */
  transform?: InheritName;
}

export type InheritName =
  "normal" | "onlyTranslation" | "noRotationOrReflection" | "noScale" | "noScaleOrReflection";

export interface SlotEntry {
  name: string;
  bone: string;
  attachment?: string | null;
  /** Colour of the skeleton's slot as "RRGGBBAA". */
  color?: string;
  /** Second colour of the skeleton's slot, as "RRGGBB": tints the dark parts of its picture. */
  dark?: string;
  blend?: "normal" | "additive" | "multiply" | "screen";
}

export interface SkinEntry {
  name: string;
  /** The skin's attachments, by slot name, then by their own name. */
  attachments?: Record<string, Record<string, AttachmentEntry>>;
}

export interface AttachmentEntry {
  type?: string;
  /** Name of the picture in the atlas, if it differs from the attachment's. */
  path?: string;
  name?: string;
  color?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  width?: number;
  height?: number;
  uvs?: number[];
  triangles?: number[];
  /**
   * x and y of each vertex; or for each vertex the number of its bones, and for each bone its index, x, y and weight.
   */
  vertices?: number[];
  vertexCount?: number;
  /** Name of the last slot that a clipping polygon affects. */
  end?: string;
}

export interface EventValues {
  int?: number;
  float?: number;
  string?: string;
}

export interface KeyframeEntry {
  time?: number;
  /**
   * Easing until the next keyframe: "stepped", or the two control points of a Bézier curve. Files of version 4 give
   * them in seconds and values, four numbers per channel; older ones as fractions, four numbers for all channels.
   */
  curve?: "stepped" | number | number[];
  c2?: number;
  c3?: number;
  c4?: number;
}

export interface NumberKey extends KeyframeEntry {
  value?: number;
  /** Older name of the field `value` for a bone's rotation. Such rotations take the shorter direction. */
  angle?: number;
  x?: number;
  y?: number;
}

export interface ColorKey extends KeyframeEntry {
  color?: string;
  light?: string;
  dark?: string;
}

export interface DeformKey extends KeyframeEntry {
  offset?: number;
  vertices?: number[];
}

export interface AnimationEntry {
  bones?: Record<string, Partial<Record<"rotate" | "translate" | "scale" | "shear", NumberKey[]>>>;
  slots?: Record<
    string,
    {
      attachment?: { time?: number; name?: string | null }[];
      rgba?: ColorKey[];
      color?: ColorKey[];
      rgba2?: ColorKey[];
      twoColor?: ColorKey[];
    }
  >;
  drawOrder?: { time?: number; offsets?: { slot: string; offset: number }[] }[];
  events?: ({ time?: number; name: string } & EventValues)[];
  attachments?: Record<string, Record<string, Record<string, { deform?: DeformKey[] }>>>;
}

/** Converts a hex colour with two digits per channel to numbers from 0 to 1. */
export function readColor(text: string, channels: number) {
  const parts: number[] = [];
  for (let at = 0; at < channels * 2; at += 2) {
    const value = Number.parseInt(text.slice(at, at + 2), 16);
    parts.push(Number.isNaN(value) ? 1 : value / 255);
  }
  return parts;
}

export function findIndexByName(list: readonly { name: string }[], name: string, what: string) {
  const index = list.findIndex((entry) => entry.name === name);
  if (index < 0) throw new Error(`there is no ${what} "${name}"`);
  return index;
}
