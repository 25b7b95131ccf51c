/*
 * Gives game code static access to the UI kit: it loads packages, creates objects and adds touch
 * behaviour to existing ones. Packages are loaded and removed by path but looked up by name;
 * `packagePath` makes a path from a name. Effects such as `shake` don't move objects themselves
 * but hand values to the caller's callbacks.
 */
import { tweenValue } from "#engine";
import {
  createObject,
  createObjectFromURL,
  KitEvent,
  UIComponent,
  type UIEvent,
  UIGraph,
  UILabel,
  UILoader,
  type UIObject,
  UIPackage,
  UIRoot,
} from "#uikit";
import { ConfigManager } from "../Manager/ConfigManager";
import { DownloadManager } from "../Manager/DownloadManager";
import { LazyAtlasPage } from "./lazyAtlasPages";
import { loadPackageFiles, removePackageFiles } from "./loadUiPackage";

export class UiKitUtil {
  static packageFolder = "uikit_ver/";

  static packagePath(packageName: string) {
    return UiKitUtil.packageFolder + packageName;
  }

  static loadPackage(path: string, onLoaded: (error: Error | null) => void = () => {}) {
    return loadPackageFiles(path, onLoaded);
  }

  /** Calls back when they are loaded, or after a timeout. */
  static loadLazyPages(onDone?: () => void) {
    LazyAtlasPage.fetchAll(onDone);
    // Not part of `onDone`: the hold on music ends without waiting for that callback.
    DownloadManager.holdMusicDownloads(false);
  }

  static removePackage(path: string) {
    removePackageFiles(path);
  }

  static hasPackage(packageName: string) {
    return UIPackage.getByName(packageName) !== null;
  }

  static getChild(component: UIComponent, name: string) {
    return component.getChild(name);
  }

  static createObjectFromURL<Kind extends UIObject = any>(address: string, componentName = ""): Kind | null {
    const url = address.includes("ui:") ? address : `ui://${address}/${componentName}`;
    return createObjectFromURL(url) as Kind | null;
  }

  /** Any component, not only that of a screen. */
  static createObjectByView<Kind extends UIComponent = UIComponent>(
    packageName: string,
    componentName: string,
  ) {
    const object = createObject(packageName, componentName);
    // A package item can also be something else than a component; the caller then gets null and
    // must handle it.
    if (object instanceof UIComponent) return object as Kind;
    console.error("创建uikit对象失败", packageName, componentName);
    return null;
  }

  /** Empty, as a parent for engine nodes. @published */
  static createObject() {
    const holder = new UIComponent();
    holder.opaque = false;
    return holder;
  }

  static createLoader(address = "", belong?: string) {
    const loader = new UILoader();
    // Set before `setURL`, so that it is already there when loading begins.
    loader.belong = belong;
    if (address) loader.setURL(address);
    return loader;
  }

  /** @published */
  static createLabel() {
    return new UILabel();
  }

  static createGraph(width = 0, height = 0, lineSize = 0, line = "#000000", fill = "#000000") {
    const graph = new UIGraph();
    // Without a positive width and height the graph is returned with no size or shape, for the
    // caller to set up.
    if (width <= 0 || height <= 0) return graph;
    graph.setSize(width, height);
    graph.drawRect(lineSize, line, fill);
    return graph;
  }

  static getRootViewWidth() {
    return UIRoot.instance.viewWidth;
  }
  static getRootViewHeight() {
    return UIRoot.instance.viewHeight;
  }

  /** @published */
  static shake(
    x: number,
    y: number,
    amplitude: number,
    seconds: number,
    { onStep, onEnd }: { onStep(x: number, y: number): void; onEnd?(): void },
  ) {
    // Between `-reach` and `reach`. As the reach falls evenly to 0, an amplitude of 10 allows
    // offsets up to 5 at half time.
    const randomOffset = (reach: number) => (Math.random() * 2 - 1) * reach;
    const stop = tweenValue(amplitude, 0, seconds, {
      onStep: (reach) => onStep(x + randomOffset(reach), y + randomOffset(reach)),
      onEnd,
      ease: "linear",
    });
    // Ends the shaking early. The last random offset would remain without the extra step back to
    // `x` and `y`.
    return () => {
      stop();
      onStep(x, y);
    };
  }

  /** Makes only the opaque pixels of a picture touchable. @published */
  static setPixelHitData(object: UIObject, picture: string, onReady?: () => void) {
    ConfigManager.loadAlphaFile(picture, (mask) => {
      // The mask starts with the width in four characters, followed by one digit per pixel, row by
      // row. With a width of 3, the point (1, 2) is at 4 + 2 * 3 + 1 = 11. Below the last row
      // there is no character, which gives `NaN > 0`, so the height needn't be checked. Until the
      // mask is loaded, the object keeps its former `containsPoint`.
      const width = Number(mask.slice(0, 4));
      object.containsPoint = (x, y) =>
        x >= 0 && x < width && y >= 0 && Number(mask[4 + Math.floor(y) * width + Math.floor(x)]) > 0;
      onReady?.();
    });
  }

  /** @published */
  static setGestureCall(object: UIObject, onLeft?: () => void, onRight?: () => void, distance = 80) {
    // Shared by the two listeners of this call, so each object has its own start.
    let start = 0;
    object.addEventListener(KitEvent.TouchBegin, ({ pos }: UIEvent) => {
      start = object.globalToLocal(pos).x;
    });
    object.addEventListener(KitEvent.TouchEnd, ({ pos }: UIEvent) => {
      // Measured in the object's own coordinates, so its scale doesn't change the distance needed.
      // Vertical movement is ignored. With the default, 80 to the right calls `onRight`, -80 calls
      // `onLeft`, and 79 calls neither.
      const dx = object.globalToLocal(pos).x - start;
      if (Math.abs(dx) >= distance) (dx > 0 ? onRight : onLeft)?.();
    });
  }
}
