import {
  type Asset,
  Clock,
  type FileKind,
  getFileCache,
  isDelivered,
  later,
  loadAsset,
  reportError,
  reportMissing,
  runSafely,
} from "#engine";
import { host } from "#host";
import { AssetUtil } from "../Utils/AssetUtil";
import { earlierAddress, isMostlyHere, rememberParcel, unpackParcel } from "./parcels";

/** What waits longer is served later. */
export enum AssetPriority {
  Level_1 = 0,
  /** Pictures that a screen shows: those of the one that has just come go first. */
  Level_2 = 1,
  /** Parcels, two at a time: the first is there before the last has begun. */
  Level_3 = 2,
  Level_4 = 3,
  Level_5 = 4,
  Level_6 = 5,
  /** Music: it starts only when nothing more urgent is on its way. */
  Level_7 = 6,
  /** What may be wanted later. */
  Level_8 = 7,
}

export interface DownloadTask<Kind extends FileKind = FileKind> {
  /** As the game knows the file, or a whole address. */
  path: string;
  /** Without one the file's ending tells. */
  kind?: Kind;
  priority?: AssetPriority;
  /** Preloads take few of the places, whatever their priority. */
  preload?: boolean;
  /** Tries in all. Without a number enough to outlast a minute without the content server, and few elsewhere. */
  tryAgainDownloadCount?: number;
  /** Seconds between two tries. */
  retryInterval?: number;
  /** Milliseconds that the first try may take. */
  timeout?: number;
  /** In place of the content server. */
  serverUrl?: string;
  /** Added to the address, so that a changed file of the same name is fetched again. */
  resVersions?: string | number;
  onProgress?(received: number, total: number): void;
  /** Called once: with the asset, or with the error that ended the last try. */
  onDownloadComplete?(error: Error | null, asset: Asset<Kind> | null): void;
}

/** Tries for files without which the game can't start. */
export const UNLIMITED_TRIES = 9999;
const TRIES = 40;
/** Seconds within which a screen asks for its pictures. */
const COMING = 1;
/** Elsewhere a file may simply not be there. */
const TRIES_ELSEWHERE = 4;
/** Milliseconds that the longest try may take. */
const LONGEST_TRY = 480_000;

interface Download {
  task: DownloadTask;
  address: string;
  askedAt: number;
  triesLeft: number;
  /** Milliseconds that the next try may take. */
  timeout: number;
  /** Set while it waits for its next try, or for the parcel in which it comes. */
  stopWaiting?(): void;
}

const queues = Array.from({ length: AssetPriority.Level_8 + 1 }, (): Download[] => []);
const queueOf = ({ task }: Download) => queues[task.priority ?? AssetPriority.Level_1]!;

function finish({ task }: Download, error: Error | null, asset: Asset | null) {
  if (error) console.log("下载失败", task.path, error);
  if (!task.onDownloadComplete) return asset?.releaseIfUnused();
  runSafely(`${task.path}: its receiver failed`, () => task.onDownloadComplete!(error, asset as never));
}

/** Fetches files from the content server, the most urgent first and only so many at a time. */
export class DownloadManager {
  /** No host carries more at once. */
  static maxTaskNum = 10;
  static preloadMaxTaskNum = 2;
  /** Milliseconds that a first try may take when its task says nothing. */
  static timeout = 60_000;
  /** Hears the path of every file asked for. */
  static onTask: ((path: string) => void) | undefined;

  private static running = 0;
  private static runningPreloads = 0;
  private static readonly underWay = new Set<Download>();
  /** Who waits for a parcel, by its path; null once it has come, or can't be had. */
  static readonly parcels = new Map<string, Set<Download> | null>();
  private static isMusicHeld = false;

  /** For a tester's log: the places taken, and the files that come or wait. */
  static state() {
    const paths = (downloads: Iterable<Download>) => [...downloads].map(({ task }) => task.path);
    const { running, underWay } = DownloadManager;
    return { running, underWay: paths(underWay), waiting: paths(queues.flat()) };
  }

  /** The answer takes the task back and says whether it came in time, before the file was being fetched. */
  static addTask<Kind extends FileKind = FileKind>(task: DownloadTask<Kind>): () => boolean {
    const { path, serverUrl, resVersions, tryAgainDownloadCount, timeout = DownloadManager.timeout } = task;
    const address = AssetUtil.addressOf(path, serverUrl);
    const download: Download = {
      task: task as unknown as DownloadTask,
      address: resVersions === undefined ? address : `${address}?${resVersions}`,
      askedAt: Clock.now(),
      triesLeft: tryAgainDownloadCount || (address === path ? TRIES_ELSEWHERE : TRIES),
      timeout,
    };
    DownloadManager.onTask?.(path);
    if (!address && !task.preload) reportMissing("file", path);
    if (address) DownloadManager.enqueue(download);
    else queueMicrotask(() => finish(download, new Error(`${path} is not on the content server`), null));
    return () => DownloadManager.withdraw(download);
  }

  /** While music is held back, the one before it plays on, and the line is free for what is seen. */
  static holdMusicDownloads(isHeld: boolean) {
    DownloadManager.isMusicHeld = isHeld;
    DownloadManager.startNext();
  }

  /** The content of a file that is wanted once. Rejected when it can't be had. */
  static read<Kind extends "text" | "bytes">(path: string, kind: Kind, tryAgainDownloadCount?: number) {
    return new Promise<Asset<Kind>["content"]>((resolve, reject) =>
      DownloadManager.addTask({
        path,
        kind,
        tryAgainDownloadCount,
        onDownloadComplete(error, file) {
          if (file) resolve(file.content);
          else reject(error);
          file?.releaseIfUnused();
        },
      }),
    );
  }

  private static enqueue(download: Download) {
    const { address } = download;
    // What is on the device costs no transfer and waits for none.
    if (isDelivered(address) || getFileCache()?.has(address)) return void DownloadManager.fetch(download, 0);
    const parcel = AssetUtil.parcelOf(address);
    if (parcel && DownloadManager.awaitParcel(parcel, download)) return;
    const queue = queueOf(download);
    const isBehind = ({ askedAt }: Download) => askedAt < download.askedAt - COMING;
    const place = queue === queues[AssetPriority.Level_2] ? queue.findIndex(isBehind) : -1;
    queue.splice(place < 0 ? queue.length : place, 0, download);
    DownloadManager.startNext();
  }

  /** The answer is whether the file comes that way. Each parcel is fetched once; later its files come by themselves. */
  private static awaitParcel(path: string, download: Download) {
    const { parcels } = DownloadManager;
    if (!parcels.has(path)) void DownloadManager.fetchParcel(path, new Set());
    const waiting = parcels.get(path);
    waiting?.add(download);
    if (waiting) download.stopWaiting = () => waiting.delete(download);
    return !!waiting;
  }

  /** So that what comes with this file is there when it is wanted. */
  static prefetchParcelOf(path: string) {
    const address = AssetUtil.addressOf(path);
    const parcel = AssetUtil.parcelOf(address);
    if (parcel && !DownloadManager.parcels.has(parcel) && !getFileCache()?.has(address))
      void DownloadManager.fetchParcel(parcel, new Set());
  }

  private static async fetchParcel(path: string, waiting: Set<Download>) {
    const { parcels, bringParcel } = DownloadManager;
    parcels.set(path, isMostlyHere(path) ? null : waiting);
    if (!parcels.get(path)) return;
    const earlier = earlierAddress(path);
    if (earlier) await bringParcel(earlier, 1);
    if (!earlier || !isMostlyHere(path)) {
      if (await bringParcel(path)) rememberParcel(path);
      else reportError(`the parcel ${path} can't be had`);
    }
    parcels.set(path, null);
    for (const download of waiting) {
      download.stopWaiting = undefined;
      DownloadManager.enqueue(download);
    }
  }

  /** The answer is whether its files are here. */
  private static bringParcel(path: string, tryAgainDownloadCount?: number) {
    return new Promise<boolean>((resolve) =>
      DownloadManager.addTask({
        path,
        kind: "bytes",
        priority: AssetPriority.Level_3,
        preload: true,
        tryAgainDownloadCount,
        async onDownloadComplete(_error, parcel) {
          // The next one is asked for before the thread is busy with this one: its question takes the turn between.
          await host.yieldToMain?.();
          await host.yieldToMain?.();
          if (parcel) runSafely(`${path} can't be opened`, () => unpackParcel(parcel.content));
          parcel?.releaseIfUnused();
          resolve(!!parcel);
        },
      }),
    );
  }

  /** @published Calls off the first download of this path that hasn't begun yet. */
  static delTaskByPath(path: string) {
    const download = queues.flat().find(({ task }) => task.path === path);
    if (download) DownloadManager.callOff(download);
  }

  /** @published All of them whose paths are true here. */
  static delTaskByTable(paths: Readonly<Record<string, unknown>>) {
    for (const download of queues.flat()) if (paths[download.task.path]) DownloadManager.callOff(download);
  }

  /** Who waits for it, as the cache may, is to ask again. */
  private static callOff(download: Download) {
    if (DownloadManager.withdraw(download)) finish(download, new Error("it was called off"), null);
  }

  private static withdraw(download: Download) {
    const queue = queueOf(download);
    const place = queue.indexOf(download);
    if (place >= 0) queue.splice(place, 1);
    else if (!download.stopWaiting) return false;
    download.stopWaiting?.();
    return true;
  }

  private static startNext() {
    for (const queue of queues) {
      while (queue.length > 0 && DownloadManager.running < DownloadManager.maxTaskNum) {
        if (queue[0]!.task.preload && DownloadManager.runningPreloads >= DownloadManager.preloadMaxTaskNum)
          break;
        if (queue === queues[AssetPriority.Level_7] && !DownloadManager.isTimeForMusic) break;
        void DownloadManager.fetch(queue.shift()!, 1);
      }
    }
  }

  private static get isTimeForMusic() {
    const isMoreUrgent = ({ task }: Download) => (task.priority ?? 0) < AssetPriority.Level_7;
    return !DownloadManager.isMusicHeld && ![...DownloadManager.underWay].some(isMoreUrgent);
  }

  private static async fetch(download: Download, places: number) {
    const { task, address, timeout } = download;
    const { kind, onProgress, retryInterval = 2 } = task;
    const preloads = task.preload ? places : 0;
    DownloadManager.underWay.add(download);
    DownloadManager.running += places;
    DownloadManager.runningPreloads += preloads;
    const [error, asset] = await loadAsset(address, {
      kind,
      timeout,
      onProgress,
      isImmutable: address !== task.path,
    }).then(
      (asset) => [null, asset] as const,
      (error: Error) => [error, null] as const,
    );
    DownloadManager.underWay.delete(download);
    DownloadManager.running -= places;
    DownloadManager.runningPreloads -= preloads;
    DownloadManager.startNext();
    // On a thin line a large file would never come: what has arrived of it is lost with each try.
    if (error?.name === "TimeoutError") download.timeout = Math.min(2 * timeout, LONGEST_TRY);
    if (!error || --download.triesLeft <= 0) finish(download, error, asset);
    else {
      console.log("重试下载", task.path, error.message);
      download.stopWaiting = later(retryInterval, () => {
        download.stopWaiting = undefined;
        DownloadManager.enqueue(download);
      });
    }
  }
}
