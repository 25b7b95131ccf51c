import { matchesHashInName, published, reportError, runSafely } from "#engine";
import { retryWithBackoff } from "../main/retryWithBackoff";
import { settings } from "../settings";
import { wrapPatchInClass } from "./wrapPatchInClass";

/** Where patch archives come from. */
export interface PatchSource {
  /** The file behind a path of the file list; nothing when there is none, or when this client takes no patches. */
  find(path: string): string | undefined;
  download(file: string): Promise<Uint8Array>;
  /** A download failed, for that many times in a row; it goes on. */
  onFailure?(failures: number): void;
}

/** Fetches the scripts that correct code bundles after their release, and runs them. */
export class HotUpdateUtil {
  /** Set once, as soon as the file list is known. */
  static source: PatchSource | undefined;
  /** The checked scripts by bundle. */
  static readonly HotUpdateScripts = new Map<string, string>();

  /** Done when the bundle's script is there, or when it goes without one. */
  static async loadHotUpdate(bundle: string): Promise<void> {
    const { source } = HotUpdateUtil;
    const file = source?.find(`bin_config/${bundle}.bin`.toLowerCase());
    if (!source || !file) return;
    const [archive, readPatch] = await retryWithBackoff(
      async () => {
        // Most starts have no patch, and go without what checks one.
        const { readPatch } = await import("./patchArchive");
        const bytes = await source.download(file);
        if (!matchesHashInName(file, bytes)) throw new Error(`${file} arrived damaged`);
        return [bytes, readPatch] as const;
      },
      (failures, error) => {
        reportError(`${bundle}下载热更新失败，再次尝试下载。。。。。`, error);
        source.onFailure?.(failures);
      },
    );
    try {
      HotUpdateUtil.HotUpdateScripts.set(bundle, readPatch(bundle, archive, settings.patchKey));
    } catch (error) {
      reportError(`The patch of ${bundle} is refused`, error);
    }
  }

  /** Runs the bundle's script. When it fails, the game goes on with what the script had changed by then. */
  static runScripts(bundle: string) {
    const script = HotUpdateUtil.HotUpdateScripts.get(bundle);
    if (!script) return console.log(`暂无热更新${bundle}`);
    runSafely(`The patch of ${bundle} failed`, () => HotUpdateUtil.run(bundle, script));
  }

  /** Runs statements with the global object around them. */
  static run(title: string, script: string) {
    const interpreter = published("lx");
    if (!interpreter) throw new Error("the script interpreter is not loaded");
    const name = `HotUpdate_${title}`;
    interpreter.run(wrapPatchInClass(name, script), name, globalThis);
  }
}

declare global {
  interface PublishedClasses {
    HotUpdateUtil: typeof HotUpdateUtil;
  }
}
