import { published } from "#engine";
import { ConfigManager } from "../Manager/ConfigManager";
import { AssetPriority, DownloadManager } from "../Manager/DownloadManager";

type Level = string | number;

/** Files by guide. */
export interface PreloadTable {
  RecordLevelList: Level[];
  [level: string]: Record<string, unknown> | Level[];
}

/** Guides, including the current one. */
const PRELOADED_STEPS = 3;

/** Preloads the files that a new player needs during the next guides, and can record which ones these are. */
export class PreloadUtil {
  static isOpen = false;
  static record: PreloadTable | undefined;

  /** Index in `RecordLevelList` of the guide whose files are preloaded next; 0 before the first preload. */
  private static nextStep = 0;
  private static readonly cancelCallbacks = new Map<Level, (() => void)[]>();

  static startRecord() {
    const record: PreloadTable = { RecordLevelList: [] };
    PreloadUtil.record = record;
    DownloadManager.onTask = (path) => {
      const files = (record[record.RecordLevelList.at(-1) ?? 0] ??= {}) as Record<string, unknown>;
      files[path] = 1;
    };
  }

  /** `level`: name of the guide that has begun or is continued. */
  static loadPreloadAssetByLevel(level: Level) {
    PreloadUtil.record?.RecordLevelList.push(level);
    if (!PreloadUtil.isOpen || PreloadUtil.record || published("LoadingConfig")?.isCloseCache()) return;
    ConfigManager.getBulkJson("PreloadAssetConfig", (table) => {
      if (table?.RecordLevelList) PreloadUtil.fetchAhead(level, table as PreloadTable);
    });
  }

  static preloadFile(path: string) {
    preload(path);
  }

  private static fetchAhead(level: Level, table: PreloadTable) {
    const levels = table.RecordLevelList;
    const reached = Math.max(
      levels.findIndex((other) => String(other) === String(level)),
      0,
    );
    const start = PreloadUtil.nextStep || reached;
    const end = PreloadUtil.nextStep ? start + 1 : reached + PRELOADED_STEPS;
    PreloadUtil.nextStep = end;
    // Except the previous guide, whose files may still be needed.
    for (const past of levels.slice(0, Math.max(reached - 1, 0))) {
      for (const cancel of PreloadUtil.cancelCallbacks.get(past) ?? []) cancel();
      PreloadUtil.cancelCallbacks.delete(past);
    }
    for (const next of levels.slice(start, end))
      PreloadUtil.cancelCallbacks.set(next, Object.keys(table[next] ?? {}).map(preload));
  }
}

/** The host stores the file (browser cache or device), but it isn't kept in memory. */
const preload = (path: string) =>
  DownloadManager.addTask({
    path,
    kind: "bytes",
    preload: true,
    priority: AssetPriority.Level_8,
    onDownloadComplete: (_error, file) => file?.release(),
  });
