import { monotonicNow } from "#engine";

interface Use {
  views: number;
  /** When the last view was closed, in milliseconds. */
  since: number;
}

/** Counts open and hidden screens by package path, so that unused packages can be freed. */
export class UiPackageUseCounter {
  private readonly uses = new Map<string, Use>();

  add(path: string) {
    this.useOf(path).views++;
  }

  remove(path: string) {
    const use = this.useOf(path);
    use.views = Math.max(use.views - 1, 0);
    if (use.views === 0) use.since = monotonicNow();
  }

  count(path: string) {
    return this.uses.get(path)?.views ?? 0;
  }

  unusedSince(path: string) {
    return this.uses.get(path)?.since ?? monotonicNow();
  }

  private useOf(path: string) {
    let use = this.uses.get(path);
    if (!use) this.uses.set(path, (use = { views: 0, since: monotonicNow() }));
    return use;
  }
}
