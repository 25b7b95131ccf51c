import { type Asset, type AssetKind, type FileKind, published, runSafely } from "#engine";
import { type AssetPriority, DownloadManager } from "./DownloadManager";
import { loadSkeleton } from "./loadSkeleton";

export type AssetCallback<Kind extends AssetKind> = (asset: Asset<Kind> | null, atOnce: boolean) => void;

interface Load {
  waiting: Set<AssetCallback<any>>;
  /** Returns false if it is too late for that. */
  cancel(): boolean;
}

/** Never freed once they are loaded. Lower-case paths; patch scripts may add more. */
export const permanentAssets = {
  /** Parts of the paths of figures that are shown and hidden often. */
  figures: ["spine/pet", "spine/role", "spine/mount", "spine/weapon", "spine/back"],
  /**
   * Beginnings of the paths of small files that are needed often. If caching is turned off (`isCloseCache`), they are
   * freed like all others.
   */
  common: ["icon/item", "effect/ui/efx_zhencha_2", "spine/change_texiao2"],
};

/** For the log of `mirrorCompare`. */
const HEADINGS: Partial<Record<AssetKind, string>> = { texture: "Sprite", skeleton: "resMap" };

/** Several requests for the same asset share it, also while it is loading. */
export class CacheManager {
  /** By path, with skeletons. `loadAsset` keeps files by address, also those that were only preloaded. */
  private static readonly loaded = new Map<string, Asset>();
  private static readonly loading = new Map<string, Load>();
  private static mirror = new Set<string>();

  /**
   * Calls back at once if the asset is in the cache, and with null if it can't be loaded. To keep using the asset, call
   * `retain`, and `release` when done. Returns a function that cancels the request.
   */
  static getCacheData<Kind extends AssetKind>(
    path: string,
    kind: Kind,
    onLoaded: AssetCallback<Kind>,
    priority?: AssetPriority,
  ): () => void {
    const known = CacheManager.get(path, kind);
    if (known) {
      onLoaded(known, true);
      return () => {};
    }
    const key = keyOf(path, kind);
    const load = CacheManager.loading.get(key) ?? CacheManager.start(path, kind, priority);
    const waiter: AssetCallback<Kind> = (asset, atOnce) => onLoaded(asset, atOnce);
    load.waiting.add(waiter);
    return () => {
      const wasLast = load.waiting.delete(waiter) && load.waiting.size === 0;
      if (wasLast && load.cancel()) CacheManager.loading.delete(key);
    };
  }

  static get<Kind extends AssetKind>(path: string, kind: Kind) {
    return CacheManager.loaded.get(keyOf(path, kind)) as Asset<Kind> | undefined;
  }

  static makeMirror() {
    console.log("---- [RemoteCaches] makeMirror ----");
    CacheManager.mirror = new Set(CacheManager.loaded.keys());
    console.log("----------------Make mirror success------------------");
  }

  /** For developers: logs the assets that were loaded since the last `makeMirror`. */
  static mirrorCompare() {
    const { loaded, mirror } = CacheManager;
    const added = [...loaded].filter(([key]) => !mirror.has(key));
    CacheManager.makeMirror();
    for (const heading of ["Sprite", "Cache", "resMap"]) {
      console.log(`----------------${heading} add------------------`);
      for (const [key, { kind }] of added) if ((HEADINGS[kind] ?? "Cache") === heading) console.log(key);
    }
  }

  private static start(path: string, kind: AssetKind, priority?: AssetPriority) {
    const key = keyOf(path, kind);
    const waiting: Load["waiting"] = new Set();
    const onDownloadComplete = (_error: Error | null, asset: Asset | null) => {
      CacheManager.loading.delete(key);
      if (asset) {
        CacheManager.loaded.set(key, asset);
        asset.onFreed(() => CacheManager.loaded.delete(key));
        if (isResident(path)) asset.retain();
        if (kind === "texture") (asset as Asset<"texture">).content.label = path;
        // Nobody needs the asset any more, but it was too late to cancel the download.
        if (waiting.size === 0) asset.releaseIfUnused();
      }
      for (const callback of waiting)
        runSafely(`a load callback of ${path} failed`, () => callback(asset, false));
    };
    const cancel =
      kind === "skeleton"
        ? loadSkeleton(path, priority, onDownloadComplete)
        : DownloadManager.addTask({ path, kind: kind as FileKind, priority, onDownloadComplete });
    const load = { waiting, cancel };
    CacheManager.loading.set(key, load);
    return load;
  }
}

/** Paths of the content server aren't case-sensitive, but full addresses are. */
const keyOf = (path: string, kind: AssetKind) =>
  `${kind} ${path.includes("://") ? path : path.toLowerCase()}`;

function isResident(path: string) {
  const key = path.toLowerCase();
  if (permanentAssets.figures.some((part) => key.includes(part))) return true;
  return (
    !published("LoadingConfig")?.isCloseCache() && permanentAssets.common.some((head) => key.startsWith(head))
  );
}
