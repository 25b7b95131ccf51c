import type { Asset, AssetKind } from "#engine";
import { CacheManager, permanentAssets } from "../Manager/CacheManager";
import type { AssetPriority } from "../Manager/DownloadManager";

/** Which asset is meant. All lie in one bundle. */
interface ResourceInfo {
  url: string;
  type: AssetKind;
  bundle?: string;
}

/** A load that has ended, well or badly. */
interface ResourceCacheData {
  isLoaded: true;
  data: Asset | null;
  info: ResourceInfo;
}

interface LoadOptions {
  priority?: AssetPriority;
  /** They hear of the asset too. */
  getCb?: ((asset: Asset | null) => void)[];
}

/** @published Loads, keeps and frees assets for patch scripts, with the game's own cache. */
export class ResourceManager {
  private static readonly instance = new ResourceManager();

  /** Beginnings of paths whose files stay once they are loaded. */
  readonly retainResPath = permanentAssets.common;
  /** Parts of the paths of skeletons that stay. */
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
      callback?.({ isLoaded: true, data, info });
      for (const hear of getCb) hear(data);
    };
    CacheManager.getCacheData(path, kind, onLoaded, priority);
  }

  /** The path has no ending. */
  loadSpineRemote(
    path: string,
    done: (error: Error | undefined, skeleton: Asset<"skeleton"> | null) => void,
    { priority }: LoadOptions = {},
  ) {
    const onLoaded = (skeleton: Asset<"skeleton"> | null) =>
      done(skeleton ? undefined : new Error(`${path} can't be had`), skeleton);
    CacheManager.getCacheData(path, "skeleton", onLoaded, priority);
  }

  retainAsset({ url, type }: ResourceInfo) {
    CacheManager.get(url, type)?.retain();
  }

  releaseAsset({ url, type }: ResourceInfo) {
    CacheManager.get(url, type)?.release();
  }

  isRetainSpineRes(path: string) {
    return this.retainSpinePath.some((part) => path.toLowerCase().includes(part));
  }
}
