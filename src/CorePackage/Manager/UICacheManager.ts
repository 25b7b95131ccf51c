import { type Asset, type AssetKind, Clock, decodedMegabytes, published } from "#engine";
import { type AssetCallback, CacheManager } from "./CacheManager";
import type { AssetPriority } from "./DownloadManager";
import { maxUnusedMegabytes } from "./unusedPictureLimit";

interface Owner {
  name: string;
  assets: Set<Asset>;
  cancelCallbacks: Set<() => void>;
}

/** Closed screens keep their assets for at most this long, because many are opened again soon. */
const MAX_KEEP_SECONDS = 1200;
/** Seconds by which that limit falls each time memory runs low, and its minimum. */
const KEEP_REDUCTION = 180;
/** For `releaseLater`. */
const RELEASE_DELAY_SECONDS = 20;
const RELEASE_DELAY_SECONDS_WITHOUT_CACHE = 10;

/**
 * Records which assets each owner uses. An owner is a screen (by its `SymbolId`), or anything else with a beginning and
 * an end. Assets that no open owner uses are released after a while.
 */
export class UICacheManager {
  private static readonly owners = new Map<string, Owner>();
  /** Its assets are never freed, because nobody can tell when they are no longer needed. */
  private static readonly unknownOwner: Owner = {
    name: "nobody",
    assets: new Set(),
    cancelCallbacks: new Set(),
  };
  /** Those that closed longest ago come first. */
  private static readonly closed: Owner[] = [];
  private static releaseQueue: { asset: Asset; since: number }[] = [];
  private static keepSeconds = MAX_KEEP_SECONDS;
  private static nextPass = MAX_KEEP_SECONDS;

  static initViewLoadData(owner: string, name = owner) {
    if (UICacheManager.owners.has(owner)) return;
    UICacheManager.owners.set(owner, { name, assets: new Set(), cancelCallbacks: new Set() });
  }

  /** Once the owner has closed, `onLoaded` isn't called any more. */
  static load<Kind extends AssetKind>(
    owner: string | undefined,
    path: string,
    kind: Kind,
    onLoaded: AssetCallback<Kind>,
    priority?: AssetPriority,
  ) {
    const record = UICacheManager.recordOf(owner, path);
    const take: AssetCallback<Kind> = (asset, atOnce) => {
      if (asset) keepLoaded(record, asset);
      onLoaded(asset, atOnce);
    };
    const known = CacheManager.get(path, kind);
    if (known) return take(known, true);
    const stopWaiting = CacheManager.getCacheData(
      path,
      kind,
      (asset) => {
        record.cancelCallbacks.delete(stopWaiting);
        take(asset, false);
      },
      priority,
    );
    record.cancelCallbacks.add(stopWaiting);
  }

  /** For an asset that other code has loaded. @published */
  static addViewLoadData(owner: string, asset: Asset) {
    keepLoaded(UICacheManager.recordOf(owner, asset.address), asset);
  }

  private static recordOf(owner: string | undefined, path: string) {
    const record = UICacheManager.owners.get(owner ?? "");
    if (!record) console.warn("尚未绑定界面的加载信息", owner, path);
    return record ?? UICacheManager.unknownOwner;
  }

  static clearViewLoadData(owner: string, isGoneForGood = false) {
    const record = UICacheManager.owners.get(owner);
    if (!record) return console.warn("尚未初始化该界面的加载信息", owner);
    UICacheManager.owners.delete(owner);
    for (const stopWaiting of record.cancelCallbacks) stopWaiting();
    if (isGoneForGood) return releaseAssets([record]);
    UICacheManager.closed.push(record);
    UICacheManager.releaseOldest();
  }

  private static releaseOldest() {
    const { owners, closed } = UICacheManager;
    const counted = new Set([...owners.values()].flatMap(({ assets }) => [...assets]));
    let megabytes = 0;
    let oldestKept = closed.length;
    while (oldestKept > 0 && megabytes < maxUnusedMegabytes()) {
      for (const asset of closed[--oldestKept].assets) {
        if (!counted.has(asset)) megabytes += megabytesOf(asset);
        counted.add(asset);
      }
    }
    releaseAssets(closed.splice(0, oldestKept));
  }

  /** For skeletons, weapons' pictures and music, which are often needed again soon. */
  static releaseLater(asset: Asset) {
    UICacheManager.releaseQueue.push({ asset, since: Clock.now() });
  }

  /** `force`: set when memory runs low. */
  static takeOutTheTrash(force = false) {
    const { keepSeconds, releaseQueue, closed } = UICacheManager;
    const now = Clock.now();
    while (releaseQueue.length > 0 && (force || now - releaseQueue[0].since >= releaseDelaySeconds()))
      releaseQueue.shift()?.asset.release();
    if (!force && now < UICacheManager.nextPass) return;
    releaseAssets(closed.splice(0));
    if (force) UICacheManager.keepSeconds = Math.max(keepSeconds - KEEP_REDUCTION, KEEP_REDUCTION);
    UICacheManager.nextPass = now + UICacheManager.keepSeconds;
  }

  static {
    // The game's own timers end with a restart.
    Clock.onFrame(() => UICacheManager.takeOutTheTrash());
  }
}

const releaseDelaySeconds = () =>
  published("LoadingConfig")?.isCloseCache() ? RELEASE_DELAY_SECONDS_WITHOUT_CACHE : RELEASE_DELAY_SECONDS;

function keepLoaded({ assets }: Owner, asset: Asset) {
  if (assets.has(asset)) return;
  assets.add(asset.retain());
}

function releaseAssets(owners: Owner[]) {
  for (const { assets } of owners) for (const asset of assets) asset.release();
}

/** 0 for other assets than pictures. */
const megabytesOf = (asset: Asset) =>
  asset.kind === "texture" ? decodedMegabytes((asset as Asset<"texture">).content) : 0;
