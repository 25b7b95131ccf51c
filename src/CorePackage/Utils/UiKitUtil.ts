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
import { loadPackageFiles, removePackageFiles } from "./packageFiles";

/** Makes UI objects and loads the packages they come from. */
export class UiKitUtil {
  /** Begins the path of every UI package. */
  static packageFolder = "uikit_ver/";

  static packagePath(packageName: string) {
    return UiKitUtil.packageFolder + packageName;
  }

  /** Answers, with the error if there was one, when the package is there. The result ends the waiting. */
  static loadPackage(path: string, onLoaded: (error: Error | null) => void = () => {}) {
    return loadPackageFiles(path, onLoaded);
  }

  /**
   * Fetches what the loaded packages have left for later, and answers when it is there: at once if nothing is missing.
   * After it comes the music, if that was held back.
   */
  static loadLazyPages(onDone?: () => void) {
    LazyAtlasPage.fetchAll(onDone);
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

  /** Takes a whole address ("ui://…"), or the names of a package and of a component in it. */
  static createObjectFromURL<Kind extends UIObject = any>(address: string, componentName = ""): Kind | null {
    const url = address.includes("ui:") ? address : `ui://${address}/${componentName}`;
    return createObjectFromURL(url) as Kind | null;
  }

  /** The root component of a screen, or any component by itself. */
  static createObjectByView<Kind extends UIComponent = UIComponent>(
    packageName: string,
    componentName: string,
  ) {
    const object = createObject(packageName, componentName);
    if (object instanceof UIComponent) return object as Kind;
    console.error("创建uikit对象失败", packageName, componentName);
    return null;
  }

  /** An empty object, to hold nodes of the engine. */
  static createObject() {
    const holder = new UIComponent();
    holder.opaque = false;
    return holder;
  }

  static createLoader(address = "", belong?: string) {
    const loader = new UILoader();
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

  /** Gives a place near the start in every frame, closer and closer to it. The result ends it at the start. */
  static shake(
    x: number,
    y: number,
    amplitude: number,
    seconds: number,
    { onStep, onEnd }: { onStep(x: number, y: number): void; onEnd?(): void },
  ) {
    const stray = (reach: number) => (Math.random() * 2 - 1) * reach;
    const stop = tweenValue(amplitude, 0, seconds, {
      onStep: (reach) => onStep(x + stray(reach), y + stray(reach)),
      onEnd,
      ease: "linear",
    });
    return () => {
      stop();
      onStep(x, y);
    };
  }

  /** @published Only the filled pixels of a picture take touches. */
  static setPixelHitData(object: UIObject, picture: string, onReady?: () => void) {
    ConfigManager.loadAlphaFile(picture, (mask) => {
      const width = Number(mask.slice(0, 4));
      object.containsPoint = (x, y) =>
        x >= 0 && x < width && y >= 0 && Number(mask[4 + Math.floor(y) * width + Math.floor(x)]) > 0;
      onReady?.();
    });
  }

  /** @published Tells swipes to the left and to the right over an object. */
  static setGestureCall(object: UIObject, onLeft?: () => void, onRight?: () => void, distance = 80) {
    let start = 0;
    object.addEventListener(KitEvent.TouchBegin, ({ pos }: UIEvent) => {
      start = object.globalToLocal(pos).x;
    });
    object.addEventListener(KitEvent.TouchEnd, ({ pos }: UIEvent) => {
      const way = object.globalToLocal(pos).x - start;
      if (Math.abs(way) >= distance) (way > 0 ? onRight : onLeft)?.();
    });
  }
}
