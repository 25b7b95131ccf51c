import type { Texture } from "pixi.js";
import { AtlasRegion } from "./Atlas";

/**
 * Vertices of a picture or clipping polygon. They follow the slot's bone or, if `bones` is set, several bones by
 * weight.
 */
export interface Shape {
  /** x and y of each vertex; for vertices that follow several bones, x, y and weight for each bone. */
  readonly vertices: Float32Array;
  /** The number of bones of each vertex, followed by their indices. */
  readonly bones: Uint16Array | null;
  readonly vertexCount: number;
}

/** Of a rectangular picture, relative to its bone. */
export interface AttachmentTransform {
  x: number;
  y: number;
  rotation: number;
  scaleX: number;
  scaleY: number;
  width: number;
  height: number;
}

/** A picture that a slot can show: a rectangle or a mesh. */
export class PictureAttachment implements Shape {
  readonly bones: Uint16Array | null = null;
  readonly vertices: Float32Array;
  readonly vertexCount: number;
  readonly triangles: Uint16Array;
  readonly uvs: Float32Array;
  readonly texture: Texture | null;

  constructor(
    readonly name: string,
    region: AtlasRegion,
    /** Red, green, blue and alpha, from 0 to 1. */
    readonly color: Float32Array,
    readonly source: AttachmentTransform | Mesh,
  ) {
    const mesh = "triangles" in source ? source : rectangle(source, region);
    this.bones = mesh.bones;
    this.vertices = mesh.vertices;
    this.vertexCount = mesh.vertexCount;
    this.triangles = mesh.triangles;
    this.texture = region.texture;
    this.uvs = new Float32Array(mesh.pictureUvs.length);
    for (let at = 0; at < mesh.pictureUvs.length; at += 2) {
      region.map(mesh.pictureUvs[at]!, mesh.pictureUvs[at + 1]!, this.uvs, at);
    }
  }

  withTexture(texture: Texture, scale: number) {
    const { source } = this;
    const size = { width: texture.width * scale, height: texture.height * scale };
    const newSource = "triangles" in source ? source : { ...source, ...size };
    return new PictureAttachment(this.name, AtlasRegion.whole(texture), this.color, newSource);
  }
}

export interface Mesh extends Shape {
  readonly triangles: Uint16Array;
  /** In the untrimmed picture, as fractions of its size from the top left. */
  readonly pictureUvs: Float32Array;
}

const QUAD = new Uint16Array([0, 1, 2, 2, 3, 0]);

/** Without the transparent edges that were trimmed. */
function rectangle(transform: AttachmentTransform, region: AtlasRegion): Mesh {
  const { originalWidth, originalHeight } = region;
  const left = region.offsetX / originalWidth;
  const right = left + region.width / originalWidth;
  const bottom = region.offsetY / originalHeight;
  const top = bottom + region.height / originalHeight;
  const cos = Math.cos((transform.rotation * Math.PI) / 180);
  const sin = Math.sin((transform.rotation * Math.PI) / 180);

  const corners = [left, bottom, right, bottom, right, top, left, top];
  const vertices = new Float32Array(8);
  const pictureUvs = new Float32Array(8);
  for (let at = 0; at < 8; at += 2) {
    const x = (corners[at]! - 0.5) * transform.width * transform.scaleX;
    const y = (corners[at + 1]! - 0.5) * transform.height * transform.scaleY;
    vertices[at] = transform.x + x * cos - y * sin;
    vertices[at + 1] = transform.y + x * sin + y * cos;
    pictureUvs[at] = corners[at]!;
    pictureUvs[at + 1] = 1 - corners[at + 1]!;
  }
  return { vertices, bones: null, vertexCount: 4, triangles: QUAD, pictureUvs };
}

/** A polygon that clips the slots from its own to `lastSlot`. */
export class ClippingAttachment implements Shape {
  constructor(
    readonly name: string,
    readonly vertices: Float32Array,
    readonly bones: Uint16Array | null,
    readonly vertexCount: number,
    readonly lastSlot: number,
  ) {}
}

export type Attachment = PictureAttachment | ClippingAttachment;
