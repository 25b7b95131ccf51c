type Counts = Record<string, number>;

/** Who waits for which download. The game's own screens use `UICacheManager`. @published */
export class DownloadInfoManager {
  private static readonly instance = new DownloadInfoManager();

  /** Requests for each path, by the owner that made them, such as a screen. */
  readonly infoResView: Record<string, Counts> = {};
  /** Requested paths, by owner. */
  readonly infoResPath: Record<string, Record<string, true>> = {};
  /** Callers that wait for each group of files, such as a package or a skeleton. */
  readonly infoResGroup: Counts = {};
  /** The files of each group. */
  readonly infoResSign: Record<string, Record<string, true>> = {};
  /** Groups that still wait for each file. */
  readonly infoResTable: Counts = {};

  static Instance() {
    return DownloadInfoManager.instance;
  }

  addToInfoResView(owner: string, path: string) {
    (this.infoResPath[owner] ??= {})[path] = true;
    increment((this.infoResView[path] ??= {}), owner);
  }

  delToInfoResView(path: string) {
    delete this.infoResView[path];
  }

  addToInfoResGroupNum(group: string) {
    increment(this.infoResGroup, group);
  }

  addToInfoResGroup(group: string, file: string) {
    (this.infoResSign[group] ??= {})[file] = true;
    increment(this.infoResTable, file);
  }

  /** To be called when a file is loaded. */
  subToInfoResUrl(file: string) {
    decrement(this.infoResTable, file);
  }

  /** To be called when all files of a group are loaded. */
  delToInfoResGroup(group: string) {
    delete this.infoResGroup[group];
    delete this.infoResSign[group];
  }

  /**
   * Removes one caller that waits for a group. Returns the files that nobody needs any more, for
   * `DownloadManager.delTaskByTable`.
   */
  getClearDownloadRes(group: string) {
    const unwanted: Record<string, true> = {};
    if (!this.infoResGroup[group] || decrement(this.infoResGroup, group) > 0) return unwanted;
    delete this.infoResGroup[group];
    for (const file of Object.keys(this.infoResSign[group] ?? {})) {
      if (decrement(this.infoResTable, file) > 0) continue;
      delete this.infoResTable[file];
      unwanted[file] = true;
    }
    return unwanted;
  }
}

function increment(counts: Counts, name: string) {
  counts[name] = (counts[name] ?? 0) + 1;
}

function decrement(counts: Counts, name: string) {
  const left = Math.max((counts[name] ?? 0) - 1, 0);
  if (name in counts) counts[name] = left;
  return left;
}
