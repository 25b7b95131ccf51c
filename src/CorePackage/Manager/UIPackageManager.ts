import { Clock, decodedMegabytes, later, monotonicNow, published } from "#engine";
import { host } from "#host";
import { createObject, UIPackage } from "#uikit";
import { UiKitPoolExtension } from "../Extends/UiKitPoolExtension";
import { Dispatcher } from "../FMVC/Dispatcher";
import { ViewManager } from "../FMVC/ViewManager";
import { AssetUtil } from "../Utils/AssetUtil";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { UICacheManager } from "./UICacheManager";
import { maxUnusedMegabytes } from "./unusedPictureLimit";

/** For the main screen and many others. Loaded before the main screen opens. */
const BASE = ["UIPublic", "UIPublic_Window", "Window2", "common", "MainUI", "BattleScene"];
/**
 * For screens that are opened often. Preloaded after the main screen has opened; `BattleScene` is listed only for
 * `preCreateUI`, as it is already loaded.
 */
const KEPT = ["BattleScene", "Territory", "Guild"];

const RETRY_SECONDS = 2;

/** Loads some UI packages permanently, and removes others after a while without use. */
export class UIPackageManager {
  /** Seconds for which a package is kept after the last screen that uses it has closed. */
  static idleTime = 180;
  private static checkInterval = 20;
  private static nextCheck = Number.POSITIVE_INFINITY;
  private static readonly permanentPaths = new Set<string>();
  private static readonly loadedByViews = new Set<string>();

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
      UIPackageManager.loadPermanently(name, () => {
        if (--missing > 0) return;
        onLoaded();
        UIPackageManager.nextCheck = Clock.now() + UIPackageManager.checkInterval;
      });
  }

  static initCommonPackage() {
    UIPackageManager.preload(KEPT);
  }

  static preload(names: readonly string[]) {
    if (!published("LoadingConfig")?.isCloseCache()) UIPackageManager.keep(names);
  }

  /** Even if caching is turned off: for packages that are needed while none of their screens is open. */
  static keep(names: readonly string[]) {
    for (const name of names)
      UIPackageManager.loadPermanently(name, () => UiKitPoolExtension.preCreateUI(name));
  }

  static addPackage(path: string) {
    UIPackageManager.loadedByViews.add(path);
  }

  static removePackage(path: string) {
    UIPackageManager.loadedByViews.delete(path);
    UiKitUtil.removePackage(path);
  }

  static clearUnusedAssets(force = false) {
    const { permanentPaths, loadedByViews, idleTime } = UIPackageManager;
    const unusedSince = (path: string) => ViewManager.getPackageRemoveTime(path);
    const unused = [...loadedByViews]
      .filter((path) => !permanentPaths.has(path) && ViewManager.getPackageCount(path) === 0)
      .sort((a, b) => unusedSince(b) - unusedSince(a));
    let megabytes = 0;
    for (const path of unused) {
      const isTooMuch = megabytes > maxUnusedMegabytes();
      megabytes += megabytesOf(path);
      const idle = (monotonicNow() - unusedSince(path)) / 1000;
      if (!force && !isTooMuch && idle <= idleTime) continue;
      console.log("移除", path);
      UIPackageManager.removePackage(path);
    }
  }

  static freeMemory() {
    Dispatcher.dispatchEvent("clear_SpineAllPool");
    UIPackageManager.clearUnusedAssets(true);
    UICacheManager.takeOutTheTrash(true);
  }

  /** Retries until it succeeds: without the base packages, the player can't enter the game. */
  private static loadPermanently(name: string, onLoaded: () => void) {
    const path = UiKitUtil.packagePath(name);
    UIPackageManager.permanentPaths.add(path);
    if (!AssetUtil.getFileMd5(`${path}.bin`)) return onLoaded();
    UiKitUtil.loadPackage(path, (error) => {
      if (error) later(RETRY_SECONDS, () => UIPackageManager.loadPermanently(name, onLoaded));
      else onLoaded();
    });
  }

  /** The package must be loaded. @published */
  static createObject(packageName: string, component: string) {
    return createObject(packageName, component);
  }

  /** @published */
  static createGComponent(packageName: string, component: string) {
    return UIPackageManager.createObject(packageName, component);
  }

  /** @published */
  static getUIURL(packageName: string, component: string) {
    return `ui://${packageName}/${component}`;
  }

  static {
    // The game's own timers end with a restart.
    Clock.onFrame(() => {
      if (Clock.now() < UIPackageManager.nextCheck) return;
      UIPackageManager.nextCheck = Clock.now() + UIPackageManager.checkInterval;
      UIPackageManager.clearUnusedAssets();
    });
  }
}

function megabytesOf(path: string) {
  const loaded = UIPackage.all.find(({ name }) => UiKitUtil.packagePath(name) === path);
  return (loaded?.pages ?? []).reduce((sum, page) => sum + decodedMegabytes(page), 0);
}
