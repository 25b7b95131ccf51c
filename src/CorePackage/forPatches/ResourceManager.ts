/*
 * Loads, retains and releases assets by path and kind, with `CacheManager` doing the actual work.
 * `load` and `loadSpineRemote` differ in how they report the result: the first wraps it in an
 * entry, the second passes an error beside the skeleton. The class has no cache or counts of its
 * own, so callers must balance `retainAsset` and `releaseAsset` themselves.
 */
import type { Asset, AssetKind } from "#engine";
import { CacheManager, permanentAssets } from "../Manager/CacheManager";
import type { AssetPriority } from "../Manager/DownloadManager";

/** `bundle` is ignored: assets are found by path. */
interface ResourceInfo {
  url: string;
  type: AssetKind;
  bundle?: string;
}

/** `data` is null if the asset couldn't be loaded. */
interface ResourceCacheData {
  isLoaded: true;
  data: Asset | null;
  info: ResourceInfo;
}

interface LoadOptions {
  priority?: AssetPriority;
  getCb?: ((asset: Asset | null) => void)[];
}

/** Uses the same cache as the game. @published */
export class ResourceManager {
  private static readonly instance = new ResourceManager();

  /**
   * Both lists are taken over without copying, so they must not be changed for a local purpose.
   */
  readonly retainResPath = permanentAssets.common;
  readonly retainSpinePath = permanentAssets.figures;

  static Instance() {
    return ResourceManager.instance;
  }

  load(
    bundle: string,
    path: string,
    kind: AssetKind,
    callback?: (entry: ResourceCacheData) => void,
    { priority, getCb = [] }: LoadOptions = {},
  ) {
    const info = { url: path, type: kind, bundle };
    const onLoaded = (data: Asset | null) => {
      // `isLoaded` is true even after a failure, so callers must look at `data`. The `getCb`
      // functions run afterwards and get only the asset or null.
      callback?.({ isLoaded: true, data, info });
      for (const onAsset of getCb) onAsset(data);
    };
    CacheManager.getCacheData(path, kind, onLoaded, priority);
  }

  /** The path has no file extension. */
  loadSpineRemote(
    path: string,
    done: (error: Error | undefined, skeleton: Asset<"skeleton"> | null) => void,
    { priority }: LoadOptions = {},
  ) {
    const onLoaded = (skeleton: Asset<"skeleton"> | null) =>
      done(skeleton ? undefined : new Error(`${path} can't be loaded`), skeleton);
    CacheManager.getCacheData(path, "skeleton", onLoaded, priority);
  }

  /**
   * Does nothing if the asset isn't in the cache; it doesn't start loading.
   */
  retainAsset({ url, type }: ResourceInfo) {
    CacheManager.get(url, type)?.retain();
  }

  releaseAsset({ url, type }: ResourceInfo) {
    CacheManager.get(url, type)?.release();
  }

  isRetainSpineRes(path: string) {
    // Matches a part anywhere in the lower-cased path, so entries with capital letters would never
    // match.
    return this.retainSpinePath.some((part) => path.toLowerCase().includes(part));
  }
}
