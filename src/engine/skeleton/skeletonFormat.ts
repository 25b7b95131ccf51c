/** Positions are relative to the parent bone, y pointing up. Angles are in degrees, counter-clockwise. */
export interface SkeletonFile {
  skeleton?: { spine?: string };
  /** Parents come before their children. */
  bones: BoneEntry[];
  /** From back to front. */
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
  /** Older name of `inherit`. */
  transform?: InheritName;
}

export type InheritName =
  "normal" | "onlyTranslation" | "noRotationOrReflection" | "noScale" | "noScaleOrReflection";

export interface SlotEntry {
  name: string;
  bone: string;
  attachment?: string | null;
  /** As "RRGGBBAA". */
  color?: string;
  /** As "RRGGBB". Tints the dark parts of the picture. */
  dark?: string;
  blend?: "normal" | "additive" | "multiply" | "screen";
}

export interface SkinEntry {
  name: string;
  /** By slot name, then by their own name. */
  attachments?: Record<string, Record<string, AttachmentEntry>>;
}

export interface AttachmentEntry {
  type?: string;
  /** Name in the atlas, if it differs from the attachment's. */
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
  /** The last slot that a clipping polygon affects. */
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
   * them in seconds and values, four numbers per channel; older ones as fractions, four numbers for all channels, of
   * which `c2` to `c4` may have the last three.
   */
  curve?: "stepped" | number | number[];
  c2?: number;
  c3?: number;
  c4?: number;
}

export interface NumberKey extends KeyframeEntry {
  value?: number;
  /** Older name of `value` for rotations, which then take the shorter direction. */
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

/** From 0 to 1; missing channels are 1. */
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
