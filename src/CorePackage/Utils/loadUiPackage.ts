/*
 * Loads a UI package in two steps, first its description and then the atlas textures named there,
 * and registers it with `UIPackage`. Callers that ask for the same path meanwhile share one
 * `PackageLoad` through the `loading` map. The entry in that map also tells a load whether it is
 * still wanted, so it is checked again after waiting. Loaded files stay retained in `files` until
 * `removePackageFiles` releases them; those of a failed or cancelled load are released at once.
 */
import { type Asset, type FileKind, reportError, runSafely } from "#engine";
import { type PackageData, UIPackage } from "#uikit";
import { DownloadManager } from "../Manager/DownloadManager";
import { readTranslated } from "./designTranslations";
import { LazyAtlasPage } from "./lazyAtlasPages";

type LoadCallback = (error: Error | null) => void;

const loading = new Map<string, PackageLoad>();
/** By package name. */
const files = new Map<string, { release(): void }[]>();

/** Returns a function that cancels the caller's wait. When nobody waits any more, loading stops. */
export function loadPackageFiles(path: string, onLoaded: LoadCallback): () => void {
  // For a package that is already there, the callback runs before this function returns.
  if (UIPackage.getByName(nameOf(path))) {
    onLoaded(null);
    return () => {};
  }
  let load = loading.get(path);
  if (!load) {
    load = new PackageLoad(path);
    // Must come before `run`, because `isWanted` compares the load with this entry.
    loading.set(path, load);
    void load.run();
  }
  return load.join(onLoaded);
}

export function removePackageFiles(path: string) {
  const name = nameOf(path);
  UIPackage.remove(name);
  // Files are stored under `data.name` but looked up by the last part of the path, so
  // "uikit_ver/Bag" needs a package named "Bag".
  for (const file of files.get(name) ?? []) file.release();
  files.delete(name);
}

class PackageLoad {
  private readonly waiting = new Set<LoadCallback>();
  private readonly fetched: { release(): void }[] = [];
  private readonly cancelCallbacks: (() => void)[] = [];

  constructor(private readonly path: string) {}

  join(onLoaded: LoadCallback) {
    this.waiting.add(onLoaded);
    return () => {
      // Does nothing on a second call, while others still wait, or once loading has ended.
      if (!this.waiting.delete(onLoaded) || this.waiting.size > 0 || !this.isWanted) return;
      // Deleted first, so that the rejections caused below count as a cancellation and aren't
      // reported as a failure.
      loading.delete(this.path);
      for (const cancel of this.cancelCallbacks) cancel();
    };
  }

  async run() {
    let failure: Error | null = null;
    try {
      const { data, pages } = await this.fetchAll();
      if (this.isWanted) {
        UIPackage.add(data, pages);
        files.set(data.name, this.fetched);
      }
    } catch (error) {
      failure = error as Error;
    }
    // A registered package keeps its files for `removePackageFiles`; otherwise nobody else would
    // release them.
    if (!this.isWanted || failure) for (const file of this.fetched) file.release();
    // After a cancellation the map entry may belong to a newer load, so it must not be deleted
    // here.
    if (!this.isWanted) return;
    loading.delete(this.path);
    if (failure) reportError(`the UI package ${this.path} can't be loaded`, failure);
    // The set is read live: a callback that an earlier one cancels is skipped.
    for (const onLoaded of this.waiting) {
      runSafely(`a callback for the package ${this.path} failed`, () => onLoaded(failure));
    }
  }

  /** False once loading has ended or all callers have cancelled. Another request may have replaced this one then. */
  private get isWanted() {
    return loading.get(this.path) === this;
  }

  private async fetchAll() {
    const folder = this.path.slice(0, this.path.lastIndexOf("/") + 1);
    const data: PackageData = await readTranslated(await this.fetch(`${this.path}.bin`, "text"));
    // Stops before textures are requested if everyone cancelled while the description or the
    // translations were awaited.
    if (!this.isWanted) throw new Error("cancelled");
    const { laterPages = [] } = data;
    const paths = data.pages.map((page) => folder + page);
    // The later pages are the last ones in `data.pages`. With 3 pages and 1 later size,
    // `splice(2)` moves the third path out and leaves two to load now.
    const pathsOfLater = paths.splice(paths.length - laterPages.length);
    // Waits for all pages even if one fails. Otherwise a page could arrive after `run` has
    // released `fetched`, and would stay retained.
    const settled = await Promise.allSettled(paths.map((path) => this.fetch(path, "texture")));
    const pages = settled.map((page) => {
      if (page.status === "rejected") throw page.reason;
      return page.value;
    });
    const later = laterPages.map((size, index) => new LazyAtlasPage(pathsOfLater[index], size));
    this.fetched.push(...later);
    // Keeps the order of `data.pages`, with placeholders at the end.
    return { data, pages: [...pages, ...later.map(({ texture }) => texture)] };
  }

  private fetch<Kind extends FileKind>(path: string, kind: Kind) {
    return new Promise<Asset<Kind>["content"]>((resolve, reject) => {
      const cancel = DownloadManager.addTask<Kind>({
        path,
        kind,
        onDownloadComplete: (error, asset) => {
          if (!asset) return reject(error);
          this.fetched.push(asset.retain());
          resolve(asset.content);
        },
      });
      this.cancelCallbacks.push(() => {
        // Settles the promise when the cancellation took effect, so that `run` can go on to its
        // cleanup.
        if (cancel()) reject(new Error("cancelled"));
      });
    });
  }
}

function nameOf(path: string) {
  return path.slice(path.lastIndexOf("/") + 1);
}
