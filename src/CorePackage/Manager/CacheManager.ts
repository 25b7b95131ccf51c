import { type Asset, type AssetKind, type FileKind, published, runSafely } from "#engine";
import { type AssetPriority, DownloadManager } from "./DownloadManager";
import { loadSkeleton } from "./loadSkeleton";

export type AssetCallback<Kind extends AssetKind> = (asset: Asset<Kind> | null, atOnce: boolean) => void;

interface Load {
  waiting: Set<AssetCallback<any>>;
  /** Says whether it came in time. */
  withdraw(): boolean;
}

/** What stays loaded, in small letters. Patch scripts may add to it. */
export const permanentAssets = {
  /** Figures of the player and his company, which come and go all the time: parts of their paths. */
  figures: ["spine/pet", "spine/role", "spine/mount", "spine/weapon", "spine/back"],
  /** Small pictures that many screens show, unless memory is short: how their paths begin. */
  common: ["icon/item", "effect/ui/efx_zhencha_2", "spine/change_texiao2"],
};

/** Under which a comparison lists pictures, and what is put together from several files. */
const HEADINGS: Partial<Record<AssetKind, string>> = { texture: "Sprite", skeleton: "resMap" };

/** Loaded files and skeletons by path. Whoever asks for the same one shares it, also while it is on its way. */
export class CacheManager {
  private static readonly loaded = new Map<string, Asset>();
  private static readonly loading = new Map<string, Load>();
  private static mirror = new Set<string>();

  /**
   * Hands over what lies under a path: at once when it is there, else later; nothing when it can't be had.
   * Whoever goes on using it says so with `keep`, and lets go with `release`. The answer ends the waiting.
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
      if (wasLast && load.withdraw()) CacheManager.loading.delete(key);
    };
  }

  /** What is loaded already. */
  static get<Kind extends AssetKind>(path: string, kind: Kind) {
    return CacheManager.loaded.get(keyOf(path, kind)) as Asset<Kind> | undefined;
  }

  /** For developers: notes what is loaded now. */
  static makeMirror() {
    console.log("---- [RemoteCaches] makeMirror ----");
    CacheManager.mirror = new Set(CacheManager.loaded.keys());
    console.log("----------------Make mirror success------------------");
  }

  /** Logs what has been loaded since the last note and is still there, and notes anew. */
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
        // It could not be withdrawn any more.
        if (waiting.size === 0) asset.releaseIfUnused();
      }
      for (const answer of waiting) runSafely(`${path}: its user failed`, () => answer(asset, false));
    };
    const withdraw =
      kind === "skeleton"
        ? loadSkeleton(path, priority, onDownloadComplete)
        : DownloadManager.addTask({ path, kind: kind as FileKind, priority, onDownloadComplete });
    const load = { waiting, withdraw };
    CacheManager.loading.set(key, load);
    return load;
  }
}

/** Only elsewhere the case of a path tells files apart. */
const keyOf = (path: string, kind: AssetKind) =>
  `${kind} ${path.includes("://") ? path : path.toLowerCase()}`;

function isResident(path: string) {
  const key = path.toLowerCase();
  if (permanentAssets.figures.some((part) => key.includes(part))) return true;
  return (
    !published("LoadingConfig")?.isCloseCache() && permanentAssets.common.some((head) => key.startsWith(head))
  );
}
