import { type Asset, type AssetKind, Clock, published } from "#engine";
import { type AssetCallback, CacheManager } from "./CacheManager";
import type { AssetPriority } from "./DownloadManager";

interface Owner {
  name: string;
  assets: Set<Asset>;
  /** End the waiting for what is on its way. */
  withdrawals: Set<() => void>;
}

/** Seconds for which a closed screen's assets stay, at most: many are opened again before. */
const LONGEST_STAY = 1200;
/** Each time memory runs short, they stay this much shorter from then on. */
const SHORTENING = 180;
/** Seconds for which a skeleton stays after its last use. */
const SKELETON_STAY = 20;
const SKELETON_STAY_WITHOUT_CACHE = 10;

/**
 * Books what is loaded for whom. An owner is a screen, by its `SymbolId`, or anything else that begins and ends. What
 * only closed owners have used is freed some time later.
 */
export class UICacheManager {
  private static readonly owners = new Map<string, Owner>();
  /** Books what has no owner, or one that is unknown. Nobody can tell when it may go, so it stays. */
  private static readonly nobody: Owner = { name: "nobody", assets: new Set(), withdrawals: new Set() };
  private static closed: Owner[] = [];
  private static leaving: { asset: Asset; since: number }[] = [];
  private static stay = LONGEST_STAY;
  private static nextPass = LONGEST_STAY;

  /** Opens an owner's book, unless it is open. */
  static initViewLoadData(owner: string, name = owner) {
    if (UICacheManager.owners.has(owner)) return;
    UICacheManager.owners.set(owner, { name, assets: new Set(), withdrawals: new Set() });
  }

  /**
   * Loads something for an owner, and keeps it for as long as he is there. Once he has closed he hears no more of it.
   */
  static load<Kind extends AssetKind>(
    owner: string | undefined,
    path: string,
    kind: Kind,
    onLoaded: AssetCallback<Kind>,
    priority?: AssetPriority,
  ) {
    const book = UICacheManager.bookOf(owner, path);
    const take: AssetCallback<Kind> = (asset, atOnce) => {
      if (asset) keep(book, asset);
      onLoaded(asset, atOnce);
    };
    const known = CacheManager.get(path, kind);
    if (known) return take(known, true);
    const stopWaiting = CacheManager.getCacheData(
      path,
      kind,
      (asset) => {
        book.withdrawals.delete(stopWaiting);
        take(asset, false);
      },
      priority,
    );
    book.withdrawals.add(stopWaiting);
  }

  /** @published Keeps an asset that was loaded otherwise for as long as its owner is there. */
  static addViewLoadData(owner: string, asset: Asset) {
    keep(UICacheManager.bookOf(owner, asset.address), asset);
  }

  private static bookOf(owner: string | undefined, path: string) {
    const book = UICacheManager.owners.get(owner ?? "");
    if (!book) console.warn("尚未绑定界面的加载信息", owner, path);
    return book ?? UICacheManager.nobody;
  }

  /** Ends an owner: he waits for nothing any more, and his assets go with the next pass, or at once if he won't be back. */
  static clearViewLoadData(owner: string, isGoneForGood = false) {
    const book = UICacheManager.owners.get(owner);
    if (!book) return console.warn("尚未初始化该界面的加载信息", owner);
    UICacheManager.owners.delete(owner);
    for (const stopWaiting of book.withdrawals) stopWaiting();
    if (isGoneForGood) for (const asset of book.assets) asset.release();
    else UICacheManager.closed.push(book);
  }

  /** Lets go of a kept asset some seconds from now: skeletons are often wanted again at once. */
  static releaseLater(asset: Asset) {
    UICacheManager.leaving.push({ asset, since: Clock.now() });
  }

  /** Frees what is due; with `force`, when memory runs short, all that nobody uses. */
  static takeOutTheTrash(force = false) {
    const { stay, leaving, closed } = UICacheManager;
    const now = Clock.now();
    // They stand in the order of their leaving.
    while (leaving.length > 0 && (force || now - leaving[0].since >= skeletonStay()))
      leaving.shift()?.asset.release();
    if (!force && now < UICacheManager.nextPass) return;
    UICacheManager.closed = [];
    for (const { assets } of closed) for (const asset of assets) asset.release();
    if (force) UICacheManager.stay = Math.max(stay - SHORTENING, SHORTENING);
    UICacheManager.nextPass = now + UICacheManager.stay;
  }

  static {
    // Not a timer of the game's: it goes on after a restart.
    Clock.onFrame(() => UICacheManager.takeOutTheTrash());
  }
}

const skeletonStay = () =>
  published("LoadingConfig")?.isCloseCache() ? SKELETON_STAY_WITHOUT_CACHE : SKELETON_STAY;

function keep({ assets }: Owner, asset: Asset) {
  if (assets.has(asset)) return;
  assets.add(asset.retain());
}
