import { Clock, later, monotonicNow, published } from "#engine";
import { host } from "#host";
import { UiKitPoolExtension } from "../Extends/UiKitPoolExtension";
import { Dispatcher } from "../FMVC/Dispatcher";
import { ViewManager } from "../FMVC/ViewManager";
import { AssetUtil } from "../Utils/AssetUtil";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { UICacheManager } from "./UICacheManager";

/** Many screens use their parts: loaded at the start. */
const BASE = ["UIPublic", "UIPublic_Window", "Window2", "common", "MainUI", "BattleScene"];
/** Opened all the time, so they stay: loaded once the main screen is up. */
const KEPT = ["BattleScene", "Territory", "Guild"];

/** Seconds. */
const RETRY_AFTER = 2;

/** Loads the UI packages that must always be there, and removes those that no screen has used for a while. */
export class UIPackageManager {
  /** Seconds for which a package stays after its last screen has closed. */
  static idleTime = 180;
  private static checkInterval = 20;
  private static nextCheck = Number.POSITIVE_INFINITY;
  private static readonly staying = new Set<string>();
  private static readonly loadedByViews = new Set<string>();

  /** Answers when the packages are there that all screens build on. */
  static initPackage(onLoaded: () => void) {
    if (published("LoadingConfig")?.isCloseCache()) {
      UIPackageManager.idleTime = 0;
      UIPackageManager.checkInterval = 5;
    }
    const { app } = host;
    app?.onMemoryWarning?.(() => {
      UIPackageManager.freeMemory();
      app.triggerGC?.();
    });
    let missing = BASE.length;
    for (const name of BASE)
      UIPackageManager.loadForGood(name, () => {
        if (--missing > 0) return;
        onLoaded();
        UIPackageManager.nextCheck = Clock.now() + UIPackageManager.checkInterval;
      });
  }

  static initCommonPackage() {
    UIPackageManager.keep(KEPT);
  }

  /** Loads packages that stay from now on, unless memory is too short for that. */
  static keep(names: readonly string[]) {
    if (published("LoadingConfig")?.isCloseCache()) return;
    for (const name of names) UIPackageManager.loadForGood(name, () => UiKitPoolExtension.preCreateUI(name));
  }

  /** A screen has loaded this package. */
  static addPackage(path: string) {
    UIPackageManager.loadedByViews.add(path);
  }

  static removePackage(path: string) {
    UIPackageManager.loadedByViews.delete(path);
    UiKitUtil.removePackage(path);
  }

  /** Removes the packages that have been idle for long enough; with `force`, all idle ones. */
  static clearUnusedAssets(force = false) {
    const { staying, loadedByViews, idleTime } = UIPackageManager;
    for (const path of loadedByViews) {
      if (staying.has(path) || ViewManager.getPackageCount(path) > 0) continue;
      const idle = (monotonicNow() - ViewManager.getPackageRemoveTime(path)) / 1000;
      if (!force && idle <= idleTime) continue;
      console.log("移除", path);
      UIPackageManager.removePackage(path);
    }
  }

  /** Frees all that nobody uses, because memory runs short. */
  static freeMemory() {
    Dispatcher.dispatchEvent("clear_SpineAllPool");
    UIPackageManager.clearUnusedAssets(true);
    UICacheManager.takeOutTheTrash(true);
  }

  /** Without these packages nothing can be shown, so it is tried until they come. */
  private static loadForGood(name: string, onLoaded: () => void) {
    const path = UiKitUtil.packagePath(name);
    UIPackageManager.staying.add(path);
    if (!AssetUtil.getFileMd5(`${path}.bin`)) return onLoaded();
    UiKitUtil.loadPackage(path, (error) => {
      if (error) later(RETRY_AFTER, () => UIPackageManager.loadForGood(name, onLoaded));
      else onLoaded();
    });
  }

  static {
    // Not a timer of the game's: it goes on after a restart.
    Clock.onFrame(() => {
      if (Clock.now() < UIPackageManager.nextCheck) return;
      UIPackageManager.nextCheck = Clock.now() + UIPackageManager.checkInterval;
      UIPackageManager.clearUnusedAssets();
    });
  }
}
