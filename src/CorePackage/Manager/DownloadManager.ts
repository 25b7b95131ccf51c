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
  UnusableFileError,
} from "#engine";
import type { HttpRequest } from "#host";
import { AssetUtil } from "../Utils/AssetUtil";
import { earlierAddress, isMostlyOnDevice, parcelReader, rememberParcel } from "./parcels";

/** The first level is the most urgent. */
export enum AssetPriority {
  Level_1 = 0,
  /** Pictures of screens. Those of the latest screen are loaded first. */
  Level_2 = 1,
  /** Parcels, one after the other, so that the one requested first arrives first. */
  Level_3 = 2,
  Level_4 = 3,
  Level_5 = 4,
  Level_6 = 5,
  /** Music and other sounds that loop, only while nothing more urgent is loading. */
  Level_7 = 6,
  /** Preloaded files. */
  Level_8 = 7,
}

export interface DownloadTask<Kind extends FileKind = FileKind> {
  /** In the game's content, or a full address. */
  path: string;
  /** By default chosen by the file extension. */
  kind?: Kind;
  priority?: AssetPriority;
  /** Only a few preloads run at the same time, whatever their priority. */
  preload?: boolean;
  /**
   * Number of attempts. By default enough for the quarter of an hour in which the game reconnects; fewer if the server
   * answers without a usable file, and only a few if `path` is a full address.
   */
  tryAgainDownloadCount?: number;
  /** Seconds. */
  retryInterval?: number;
  /** Of the first attempt, in milliseconds. */
  timeout?: number;
  /** Instead of the content server. */
  serverUrl?: string;
  /** Added to the address, so that no cache returns an outdated copy. */
  resVersions?: string | number;
  onProgress?: HttpRequest["onProgress"];
  /** Called once, unless the caller cancels. */
  onDownloadComplete?(error: Error | null, asset: Asset<Kind> | null): void;
}

/** For files that the game can't start without. */
export const UNLIMITED_TRIES = 9999;
const TRIES = 450;
/** If the server answers without a usable file: it may never have it, and a window waits for its background picture. */
const TRIES_IF_UNUSABLE = 40;
/** Pictures that are requested within this time of each other count as those of one screen. */
const SAME_SCREEN_SECONDS = 1;
/** For files with a full address: they may not exist on that server. */
const TRIES_ELSEWHERE = 4;
const MAX_TIMEOUT_MS = 480_000;

interface Download {
  task: DownloadTask;
  address: string;
  requestedAt: number;
  triesLeft: number;
  /** Attempts that may still end with an answer without a usable file. */
  unusableLeft: number;
  /** Of the next attempt, in milliseconds. */
  timeout: number;
  /** Cancels waiting for the next attempt, or for the parcel that contains the file. */
  stopWaiting?(): void;
}

/** By priority. Patch scripts may also use the last four, which have no name. */
const queues = Array.from({ length: 12 }, (): Download[] => []);
const queueOf = ({ task }: Download) => queues[task.priority ?? AssetPriority.Level_1]!;

function finish({ task }: Download, error: Error | null, asset: Asset | null) {
  if (error) console.log("下载失败", task.path, error);
  if (!task.onDownloadComplete) return asset?.releaseIfUnused();
  runSafely(`the download callback of ${task.path} failed`, () =>
    task.onDownloadComplete!(error, asset as never),
  );
}

/** In the order of their priority. */
export class DownloadManager {
  /** Mini-game apps don't allow more simultaneous downloads. */
  static maxTaskNum = 10;
  static preloadMaxTaskNum = 2;
  /** Default for the first attempt, in milliseconds. */
  static timeout = 60_000;
  /** Set by `PreloadUtil`, to record the requested files. */
  static onTask: ((path: string) => void) | undefined;

  private static running = 0;
  private static runningPreloads = 0;
  private static readonly underWay = new Set<Download>();
  /**
   * Downloads that wait for a parcel, by its path. Null if the parcel's files are downloaded individually: it was
   * loaded or has failed, or most of them are already on the device.
   */
  static readonly downloadsByParcel = new Map<string, Set<Download> | null>();
  private static isMusicHeld = false;

  /** For support and tests. */
  static state() {
    const paths = (downloads: Iterable<Download>) => [...downloads].map(({ task }) => task.path);
    const { running, underWay } = DownloadManager;
    return { running, underWay: paths(underWay), waiting: paths(queues.flat()) };
  }

  /** The returned function cancels the download, or returns false if that is running or has ended. */
  static addTask<Kind extends FileKind = FileKind>(task: DownloadTask<Kind>): () => boolean {
    const { path, serverUrl, resVersions, tryAgainDownloadCount, timeout = DownloadManager.timeout } = task;
    // A parcel's files are then downloaded individually.
    const triesIfUnusable = task.priority === AssetPriority.Level_3 ? 1 : TRIES_IF_UNUSABLE;
    const address = AssetUtil.addressOf(path, serverUrl);
    const download: Download = {
      task: task as unknown as DownloadTask,
      address: resVersions === undefined ? address : `${address}?${resVersions}`,
      requestedAt: Clock.now(),
      triesLeft: tryAgainDownloadCount || (address === path ? TRIES_ELSEWHERE : TRIES),
      unusableLeft: tryAgainDownloadCount || triesIfUnusable,
      timeout,
    };
    if (!queueOf(download)) {
      console.error("暂时无该队列位置，无法下载", path);
      return () => false;
    }
    DownloadManager.onTask?.(path);
    if (!address && !task.preload) reportMissing("file", path);
    if (address) DownloadManager.enqueue(download);
    else queueMicrotask(() => finish(download, new Error(`${path} is not on the content server`), null));
    return () => DownloadManager.cancel(download);
  }

  /** So that what the player sees loads faster. Meanwhile the previous music plays on. */
  static holdMusicDownloads(isHeld: boolean) {
    DownloadManager.isMusicHeld = isHeld;
    DownloadManager.startNext();
  }

  /** For a file that is needed only once. */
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
    // Files that are already on the device need no download slot.
    if (isDelivered(address) || getFileCache()?.has(address)) return void DownloadManager.fetch(download, 0);
    const parcel = AssetUtil.parcelOf(address);
    if (parcel && DownloadManager.awaitParcel(parcel, download)) return;
    const queue = queueOf(download);
    const isBehind = ({ requestedAt }: Download) => requestedAt < download.requestedAt - SAME_SCREEN_SECONDS;
    const place = queue === queues[AssetPriority.Level_2] ? queue.findIndex(isBehind) : -1;
    queue.splice(place < 0 ? queue.length : place, 0, download);
    DownloadManager.startNext();
  }

  /** Returns false if the parcel's files are downloaded individually. */
  private static awaitParcel(path: string, download: Download) {
    const { downloadsByParcel } = DownloadManager;
    if (!downloadsByParcel.has(path)) void DownloadManager.fetchParcel(path, new Set());
    const waiting = downloadsByParcel.get(path);
    waiting?.add(download);
    if (waiting) download.stopWaiting = () => waiting.delete(download);
    return !!waiting;
  }

  static prefetchParcelOf(path: string) {
    const address = AssetUtil.addressOf(path);
    const parcel = AssetUtil.parcelOf(address);
    if (parcel && !DownloadManager.downloadsByParcel.has(parcel) && !getFileCache()?.has(address))
      void DownloadManager.fetchParcel(parcel, new Set());
  }

  private static async fetchParcel(path: string, waiting: Set<Download>) {
    const { downloadsByParcel, downloadParcel } = DownloadManager;
    downloadsByParcel.set(path, isMostlyOnDevice(path) ? null : waiting);
    if (!downloadsByParcel.get(path)) return;
    const releaseAll = (isReady = (_download: Download) => true) => {
      for (const download of [...waiting].filter(isReady)) {
        waiting.delete(download);
        download.stopWaiting = undefined;
        DownloadManager.enqueue(download);
      }
    };
    const earlier = earlierAddress(path);
    if (earlier) await downloadParcel(earlier, { tries: 1 });
    if (!earlier || !isMostlyOnDevice(path)) {
      if (await downloadParcel(path, { onFiles: () => releaseAll(({ address }) => isDelivered(address)) }))
        rememberParcel(path);
      else reportError(`the parcel ${path} can't be loaded`);
    }
    downloadsByParcel.set(path, null);
    releaseAll();
  }

  /** With `onFiles`, the parcel is already unpacked while it arrives. */
  private static downloadParcel(path: string, { tries, onFiles }: { tries?: number; onFiles?(): void }) {
    const reader = parcelReader();
    return new Promise<boolean>((resolve) =>
      DownloadManager.addTask({
        path,
        kind: "bytes",
        priority: AssetPriority.Level_3,
        preload: true,
        tryAgainDownloadCount: tries,
        onProgress(_received, _total, body) {
          if (!onFiles || !body) return;
          reader.read(body);
          onFiles();
        },
        onDownloadComplete(_error, parcel) {
          if (parcel) reader.read(parcel.content);
          parcel?.releaseIfUnused();
          resolve(!!parcel);
        },
      }),
    );
  }

  /** @published */
  static delTaskByPath(path: string) {
    const download = queues.flat().find(({ task }) => task.path === path);
    if (download) DownloadManager.cancelWithError(download);
  }

  /** @published */
  static delTaskByTable(paths: Readonly<Record<string, unknown>>) {
    for (const download of queues.flat())
      if (paths[download.task.path]) DownloadManager.cancelWithError(download);
  }

  /**
   * Reports an error to the callers, so that they don't wait for ever. The next request for the file starts a new
   * download.
   */
  private static cancelWithError(download: Download) {
    if (DownloadManager.cancel(download)) finish(download, new Error("the download was cancelled"), null);
  }

  private static cancel(download: Download) {
    const queue = queueOf(download);
    const index = queue.indexOf(download);
    if (index >= 0) queue.splice(index, 1);
    else if (!download.stopWaiting) return false;
    download.stopWaiting?.();
    return true;
  }

  private static startNext() {
    for (const queue of queues) {
      while (queue.length > 0 && DownloadManager.running < DownloadManager.maxTaskNum) {
        if (queue[0]!.task.preload && DownloadManager.runningPreloads >= DownloadManager.preloadMaxTaskNum)
          break;
        if (queue === queues[AssetPriority.Level_3] && DownloadManager.isLoadingParcel) break;
        if (queue === queues[AssetPriority.Level_7] && !DownloadManager.isTimeForMusic) break;
        void DownloadManager.fetch(queue.shift()!, 1);
      }
    }
  }

  private static get isLoadingParcel() {
    return [...DownloadManager.underWay].some(({ task }) => task.priority === AssetPriority.Level_3);
  }

  private static get isTimeForMusic() {
    const isMoreUrgent = ({ task }: Download) => (task.priority ?? 0) < AssetPriority.Level_7;
    return !DownloadManager.isMusicHeld && ![...DownloadManager.underWay].some(isMoreUrgent);
  }

  private static async fetch(download: Download, slots: number) {
    const { task, address, timeout } = download;
    const { kind, onProgress, retryInterval = 2 } = task;
    const preloads = task.preload ? slots : 0;
    DownloadManager.underWay.add(download);
    DownloadManager.running += slots;
    DownloadManager.runningPreloads += preloads;
    const [error, asset] = await loadAsset(address, {
      kind,
      timeout,
      onProgress,
      isListed: address !== task.path,
    }).then(
      (asset) => [null, asset] as const,
      (error: Error) => [error, null] as const,
    );
    DownloadManager.underWay.delete(download);
    DownloadManager.running -= slots;
    DownloadManager.runningPreloads -= preloads;
    DownloadManager.startNext();
    // Each attempt starts from the beginning. Without a longer timeout, a large file would never load on a slow
    // connection.
    if (error?.name === "TimeoutError") download.timeout = Math.min(2 * timeout, MAX_TIMEOUT_MS);
    download.triesLeft--;
    if (error instanceof UnusableFileError) download.unusableLeft--;
    if (!error || Math.min(download.triesLeft, download.unusableLeft) <= 0) finish(download, error, asset);
    else {
      console.log("重试下载", task.path, error.message);
      download.stopWaiting = later(retryInterval, () => {
        download.stopWaiting = undefined;
        DownloadManager.enqueue(download);
      });
    }
  }
}
