import { fillTexture, freeTexture, placeholderTexture, reportError, withTimeout } from "#engine";
import { DownloadManager } from "../Manager/DownloadManager";

/** Seconds after which a window comes without them. They fill its gaps when they are there. */
const LOAD_TIMEOUT = 10;

/** A page with pictures that nobody meets at the very beginning of the game. Until it has come they show nothing. */
export class LazyAtlasPage {
  /** Those that have still to come. */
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

  /**
   * Fetches all that are missing, and answers when they are there, or take too long. What can't be had now is tried again
   * the next time.
   */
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
        (error) => reportError(`the page ${this.path} can't be loaded`, error),
      )
      .finally(() => (this.load = undefined));
    return this.load;
  }
}
