import { fillTexture, freeTexture, placeholderTexture, reportError, withTimeout } from "#engine";
import { DownloadManager } from "../Manager/DownloadManager";

/** Seconds for which a window may wait: for all missing pages, not only its own. Then it opens without them. */
const LOAD_TIMEOUT = 10;

/**
 * An atlas page with pictures that aren't needed at the beginning of the game. They are invisible until it is loaded.
 */
export class LazyAtlasPage {
  static readonly missing = new Set<LazyAtlasPage>();

  readonly texture;
  private load?: Promise<void>;

  constructor(
    private readonly path: string,
    [width, height]: readonly [width: number, height: number],
  ) {
    this.texture = placeholderTexture(width, height);
    LazyAtlasPage.missing.add(this);
  }

  /** The next call tries the failed ones again. */
  static fetchAll(onDone: () => void = () => {}) {
    const { missing } = LazyAtlasPage;
    if (missing.size === 0) return onDone();
    void withTimeout(LOAD_TIMEOUT, Promise.all([...missing].map((page) => page.fetch()))).then(onDone);
  }

  release() {
    LazyAtlasPage.missing.delete(this);
    freeTexture(this.texture);
  }

  private fetch() {
    this.load ??= DownloadManager.read(this.path, "bytes")
      .then((bytes) => fillTexture(this.texture, bytes))
      .then(
        () => void LazyAtlasPage.missing.delete(this),
        (error) => reportError(`the atlas page ${this.path} can't be loaded`, error),
      )
      .finally(() => (this.load = undefined));
    return this.load;
  }
}
