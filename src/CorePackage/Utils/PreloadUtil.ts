import { published } from "#engine";
import { ConfigManager } from "../Manager/ConfigManager";
import { AssetPriority, DownloadManager } from "../Manager/DownloadManager";

type Level = string | number;

/** The table "PreloadAssetConfig": which files a new player's client asked for, by the tutorial step he had reached. */
export interface PreloadTable {
  RecordLevelList: Level[];
  [level: string]: Record<string, unknown> | Level[];
}

/** Levels that are fetched ahead, the present one included. */
const AHEAD = 3;

/** Fetches ahead what the next tutorial steps of a new player need, and records what they do need. */
export class PreloadUtil {
  static isOpen = false;
  /** What has been recorded so far; missing while nothing is. */
  static record: PreloadTable | undefined;

  /** Number of levels, in the table's order, that have had their turn. */
  private static done = 0;
  private static readonly withdrawals = new Map<Level, (() => void)[]>();

  static startRecord() {
    const record: PreloadTable = { RecordLevelList: [] };
    PreloadUtil.record = record;
    DownloadManager.onTask = (path) => {
      const files = (record[record.RecordLevelList.at(-1) ?? 0] ??= {}) as Record<string, unknown>;
      files[path] = 1;
    };
  }

  /** The player has reached a step of the tutorial. */
  static loadPreloadAssetByLevel(level: Level) {
    PreloadUtil.record?.RecordLevelList.push(level);
    if (!PreloadUtil.isOpen || PreloadUtil.record || published("LoadingConfig")?.isCloseCache()) return;
    ConfigManager.getBulkJson("PreloadAssetConfig", (table) => {
      if (table?.RecordLevelList) PreloadUtil.fetchAhead(level, table as PreloadTable);
    });
  }

  /** Fetches one file that will soon be wanted in a hurry. */
  static preloadFile(path: string) {
    preload(path);
  }

  private static fetchAhead(level: Level, table: PreloadTable) {
    const levels = table.RecordLevelList;
    const reached = Math.max(
      levels.findIndex((other) => String(other) === String(level)),
      0,
    );
    const start = PreloadUtil.done || reached;
    const end = PreloadUtil.done ? start + 1 : reached + AHEAD;
    PreloadUtil.done = end;
    // The step before may still be wanted.
    for (const past of levels.slice(0, Math.max(reached - 1, 0))) {
      for (const withdraw of PreloadUtil.withdrawals.get(past) ?? []) withdraw();
      PreloadUtil.withdrawals.delete(past);
    }
    for (const next of levels.slice(start, end))
      PreloadUtil.withdrawals.set(next, Object.keys(table[next] ?? {}).map(preload));
  }
}

/** The host keeps the file for when it is wanted; memory need not. */
const preload = (path: string) =>
  DownloadManager.addTask({
    path,
    kind: "bytes",
    preload: true,
    priority: AssetPriority.Level_8,
    onDownloadComplete: (_error, file) => file?.release(),
  });
