/** Numbers by name. */
type Counts = Record<string, number>;

/**
 * @published Books for patch scripts who waits for which download. The game's own screens are booked by `UICacheManager`.
 */
export class DownloadInfoManager {
  private static readonly instance = new DownloadInfoManager();

  /** By path, how often each owner has asked for it. */
  readonly infoResView: Record<string, Counts> = {};
  /** By owner, the paths asked for. */
  readonly infoResPath: Record<string, Record<string, true>> = {};
  /** How many wait for a group of files, such as a package or a skeleton. */
  readonly infoResGroup: Counts = {};
  /** By group, its files. */
  readonly infoResSign: Record<string, Record<string, true>> = {};
  /** By file, how many groups still wait for it. */
  readonly infoResTable: Counts = {};

  static Instance() {
    return DownloadInfoManager.instance;
  }

  addToInfoResView(owner: string, path: string) {
    (this.infoResPath[owner] ??= {})[path] = true;
    add((this.infoResView[path] ??= {}), owner);
  }

  delToInfoResView(path: string) {
    delete this.infoResView[path];
  }

  addToInfoResGroupNum(group: string) {
    add(this.infoResGroup, group);
  }

  addToInfoResGroup(group: string, file: string) {
    (this.infoResSign[group] ??= {})[file] = true;
    add(this.infoResTable, file);
  }

  /** The file has come. */
  subToInfoResUrl(file: string) {
    take(this.infoResTable, file);
  }

  /** The whole group has come. */
  delToInfoResGroup(group: string) {
    delete this.infoResGroup[group];
    delete this.infoResSign[group];
  }

  /** One less waits for the group. The answer is the files that nobody needs any more, for `DownloadManager.delTaskByTable`. */
  getClearDownloadRes(group: string) {
    const unwanted: Record<string, true> = {};
    if (!this.infoResGroup[group] || take(this.infoResGroup, group) > 0) return unwanted;
    delete this.infoResGroup[group];
    for (const file of Object.keys(this.infoResSign[group] ?? {})) {
      if (take(this.infoResTable, file) > 0) continue;
      delete this.infoResTable[file];
      unwanted[file] = true;
    }
    return unwanted;
  }
}

function add(counts: Counts, name: string) {
  counts[name] = (counts[name] ?? 0) + 1;
}

function take(counts: Counts, name: string) {
  const left = Math.max((counts[name] ?? 0) - 1, 0);
  if (name in counts) counts[name] = left;
  return left;
}
