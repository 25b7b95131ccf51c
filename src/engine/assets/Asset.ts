import type { Texture } from "pixi.js";
import type { Clip } from "../audio/Speaker";
import type { SkeletonData } from "../skeleton/SkeletonData";
import type { Archive } from "./Archive";

/** What files become once they are loaded. */
export interface AssetContents {
  text: string;
  bytes: Uint8Array;
  archive: Archive;
  texture: Texture;
  audio: Clip;
  skeleton: SkeletonData;
}

export type AssetKind = keyof AssetContents;

/** Something loaded that several use at once. It goes when the last of those who keep it lets go. */
export class Asset<Kind extends AssetKind = AssetKind> {
  isValid = true;
  private keepers = 0;
  private readonly ends: (() => void)[];

  constructor(
    readonly kind: Kind,
    readonly address: string,
    readonly content: AssetContents[Kind],
    free: () => void,
  ) {
    this.ends = [free];
  }

  retain() {
    this.keepers++;
    return this;
  }

  /** Also frees what nobody has ever kept. */
  release() {
    if (!this.isValid || --this.keepers > 0) return;
    this.isValid = false;
    for (const end of this.ends) end();
  }

  /** Frees it unless somebody keeps it. Others who have waited for the same file get it first. */
  releaseIfUnused() {
    this.retain();
    setTimeout(() => this.release());
  }

  onFreed(callback: () => void) {
    this.ends.push(callback);
  }
}
