import { matchesHashInName, published, reportError, runSafely } from "#engine";
import { preloadCode } from "../main/bundles";
import { importCode } from "../main/importCode";
import { retryWithBackoff } from "../main/retryWithBackoff";
import { settings } from "../settings";
import { wrapPatchInClass } from "./wrapPatchInClass";

export interface PatchSource {
  /** Name on the content server; undefined if there is no such archive, or if this client takes no patches. */
  find(path: string): string | undefined;
  download(file: string): Promise<Uint8Array>;
  /** `failures`: in a row. The download is retried. */
  onFailure?(failures: number): void;
}

/** Downloads and runs patch scripts, which fix code bundles after their release. */
export class HotUpdateUtil {
  /** Set once the file list is loaded. */
  static source: PatchSource | undefined;
  /** Verified, by bundle name. */
  static readonly HotUpdateScripts = new Map<string, string>();

  /** Also resolves if the bundle has no patch, or if its patch is refused. */
  static async loadHotUpdate(bundle: string): Promise<void> {
    const { source } = HotUpdateUtil;
    const file = source?.find(`bin_config/${bundle}.bin`.toLowerCase());
    if (!source || !file) return;
    preloadCode("patches");
    const [archive, readPatch] = await retryWithBackoff(
      async () => {
        // Loaded only now, because most starts have no patch.
        const { readPatch } = await importCode(() => import("./patchArchive"));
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

  /** If the script fails, the game goes on with the changes made so far. */
  static runScripts(bundle: string) {
    const script = HotUpdateUtil.HotUpdateScripts.get(bundle);
    if (!script) return console.log(`暂无热更新${bundle}`);
    runSafely(`The patch of ${bundle} failed`, () => HotUpdateUtil.run(bundle, script));
  }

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
