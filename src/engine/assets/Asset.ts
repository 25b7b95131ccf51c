import type { Texture } from "pixi.js";
import type { Clip } from "../audio/Speaker";
import type { SkeletonData } from "../skeleton/SkeletonData";
import type { Archive } from "./Archive";

export interface AssetContents {
  text: string;
  bytes: Uint8Array;
  archive: Archive;
  texture: Texture;
  audio: Clip;
  skeleton: SkeletonData;
}

export type AssetKind = keyof AssetContents;

/** A loaded file, or a skeleton made of several. It is freed when its last user releases it. */
export class Asset<Kind extends AssetKind = AssetKind> {
  isValid = true;
  private references = 0;
  private readonly freeCallbacks: (() => void)[];

  constructor(
    readonly kind: Kind,
    readonly address: string,
    readonly content: AssetContents[Kind],
    free: () => void,
  ) {
    this.freeCallbacks = [free];
  }

  retain() {
    this.references++;
    return this;
  }

  /** Also frees an asset that was never retained. */
  release() {
    if (!this.isValid || --this.references > 0) return;
    this.isValid = false;
    for (const end of this.freeCallbacks) end();
  }

  /** Waits a moment, so that others who have requested the same file can retain it. */
  releaseIfUnused() {
    this.retain();
    setTimeout(() => this.release());
  }

  onFreed(callback: () => void) {
    this.freeCallbacks.push(callback);
  }
}
