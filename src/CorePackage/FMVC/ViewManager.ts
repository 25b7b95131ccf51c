import { type Component, published, reportError } from "#engine";
import { KitEvent, type UIComponent, type UIObject, type UIRoot } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { ViewEventType } from "../Consts/ViewEventType";
import { ConfigManager } from "../Manager/ConfigManager";
import { SoundManager } from "../Manager/SoundManager";
import { ButtonSpinners } from "./ButtonSpinners";
import { Dispatcher, type EventArgsOf, type KnownEvent } from "./Dispatcher";
import { Layers, layerOf } from "./Layers";
import { LoadingSign } from "./LoadingSign";
import { PowerSaving } from "./PowerSavingTimer";
import { ReconnectCover } from "./ReconnectCover";
import { TouchEffect } from "./TouchEffect";
import { UiPackageUseCounter } from "./UiPackageUseCounter";
import type { View, ViewArgs } from "./View";
import { type BottomBar, ViewVisibility } from "./ViewVisibility";
import type { AnyArgs, KnownView, OpenArguments, ViewName, ViewNamed } from "./viewTypes";

/** `mid`, `isResident` and `closeOthers` are only for patch scripts. */
export interface ViewInfo {
  viewClass: string;
  viewName?: string;
  /** Id of a feature. While it is locked, the player sees a message instead of the screen. */
  mid?: number;
  /** `closeAll` leaves it open by default. */
  isResident?: boolean;
  /** Opening this screen first closes all others that aren't resident, unless it is resident itself. */
  closeOthers?: boolean;
  window?: View;
}

/** Missing until the game is loaded. */
interface GameScreens {
  mViewGroup?: { getInfoByName(name: string): ViewInfo | undefined };
  mModuleUtil?: { moduleOpen(module: number, showTip: boolean): boolean };
  /** Only for patch scripts. */
  bgConfig?: Record<string, BackgroundRow>;
}

interface BackgroundRow {
  view: string;
  /** The page's number, in windows with pages. */
  exData: string | number;
  [field: string]: any;
}

type OpenScreen = ViewInfo & { window: View };
type ViewClass = new () => View;
type OnOpened = (view?: View) => void;

/** The open and hidden screens by name. The last one opened is at the end. */
const screens = new Map<string, OpenScreen>();
const existingViews = () => [...screens.values()].map(({ window }) => window);
const viewWithRoot = (component: UIObject) => existingViews().find(({ view }) => view === component);

/** In this order. Toasts are skipped, because they take no touches. */
const BACK_KEY_LAYERS = [
  LayerDepth.RollTips,
  LayerDepth.Alert,
  LayerDepth.TipsLow,
  LayerDepth.WindowUI,
  LayerDepth.Window,
  LayerDepth.PopMainUI,
];
const LOGIN_COMPONENTS = ["RollTipsView", "LoginView", "AlertView", "LoginAlertView", "LoginNoticeView"];
const EQUIP_VIEWS = ["EquipComparisonView", "EquipHasView", "MagicEquipComparisonView", "MagicEquipHasView"];

export class ViewManager {
  /** Only patch scripts read it. */
  static lastAlertId: number | string = 0;
  /** The player has reached the main screen. */
  static hadEnterGame = false;
  /** An alert is shown that leads back to the login. */
  static hadShowCloseTips = false;
  /** They haven't freed everything yet. */
  static readonly closingViews = new Set<View>();
  /**
   * True while a restart of the game closes all screens. None can be opened then: it would stay open for the next
   * player.
   */
  private static isClearing = false;
  /**
   * True while `leaveAll` closes screens to show something else: the main screen, the login or a fight. A closing
   * screen mustn't open another one then.
   */
  static isLeavingAll = false;
  static readonly loadingSign = new LoadingSign(() => ViewManager.getParentLayer(LayerDepth.Message));
  static readonly buttonSpinners = new ButtonSpinners(ViewManager.loadingSign);

  private static host: Component;
  private static layers: Layers;
  private static visibility: ViewVisibility;
  private static game: GameScreens = {};
  private static readonly classes = new Map<string, ViewClass>();
  private static readonly builtOnce = new Set<string>();
  private static readonly packages = new UiPackageUseCounter();
  private static readonly powerSaving = new PowerSaving(() => {
    if (ViewManager.hadEnterGame) ViewManager.open("PowerSavingView");
  });
  private static readonly reconnectWait = new ReconnectCover(() =>
    ViewManager.getParentLayer(LayerDepth.OverGame),
  );
  private static windowCount = 0;
  private static backgrounds?: Map<string, BackgroundRow>;

  // Start

  /** Screens become components of the node of `host`; their UI objects are in the layers of `root`. */
  static init(host: Component, root: UIRoot) {
    ViewManager.host = host;
    ViewManager.layers = new Layers(root);
    ViewManager.visibility = new ViewVisibility(ViewManager.layers, viewWithRoot);
    root.on(KitEvent.SizeChanged, () => ViewManager.fitAllViews());
    const touchEffect = new TouchEffect(root);
    root.stage.touches.watchers.add((kind, touch) => {
      if (kind !== "begin") return;
      touchEffect.play(touch);
      ViewManager.powerSaving.restart();
      Dispatcher.dispatchEvent("TouchEffect_Start");
    });
  }

  static isRegistered(name: string) {
    return ViewManager.classes.has(name);
  }

  static register(classes: Record<string, ViewClass>) {
    for (const [name, kind] of Object.entries(classes)) ViewManager.classes.set(name, kind);
  }

  static setData(game: GameScreens) {
    ViewManager.game = game;
  }

  /** @published */
  static getViewBgConfig(key: string) {
    const rows = ViewManager.game.bgConfig;
    if (!rows) return undefined;
    ViewManager.backgrounds ??= new Map(
      Object.values(rows).map((row) => [`${row.view}${row.exData || ""}`, row]),
    );
    return ViewManager.backgrounds.get(key);
  }

  // Opening screens

  static open<Name extends ViewName>(name: Name, ...[args, onOpened]: OpenArguments<Name>) {
    return ViewManager.openByName(name, args, onOpened as OnOpened) as ViewNamed<Name> | undefined;
  }

  /** For names from data. */
  static openByName(name: string, args?: AnyArgs, onOpened?: OnOpened) {
    const module = ViewManager.game.mViewGroup?.getInfoByName(args?.className ?? name)?.mid;
    if (module && ViewManager.game.mModuleUtil?.moduleOpen(module, true) === false) return undefined;
    return ViewManager.doOpen(name, args, onOpened);
  }

  /**
   * Returns the new view, and passes it to `onOpened` once it is built. If the screen is already open or hidden, it
   * comes to the front; then this returns undefined, and `onOpened` is called without a view.
   */
  static doOpen(name: string, args: AnyArgs = {}, onOpened?: OnOpened): View | undefined {
    if (ViewManager.isClearing) return undefined;
    if (name === "ItemNotEnoughView" && published("SDKUtil")?.isIosReview()) return undefined;
    const known = screens.get(name)?.window;
    if (known) {
      const wasLoading = !known.inited;
      if (wasLoading) {
        known._isHiding = false;
        known.takeArgs(args);
      }
      known.whenBuilt(() => {
        if (!wasLoading || !known._isHiding) ViewManager.openAgain(known, args, onOpened);
      });
      return undefined;
    }
    const className = args.className ?? name;
    const info: ViewInfo = ViewManager.game.mViewGroup?.getInfoByName(className) ?? { viewClass: className };
    const Kind = ViewManager.classes.get(info.viewClass);
    if (!Kind) {
      console.log(`无法找到${name}界面的信息`);
      return undefined;
    }
    if (info.closeOthers && !info.isResident) ViewManager.closeAll();
    const view = ViewManager.host.node.addComponent(Kind);
    screens.set(name, { ...info, viewName: args.viewName, window: view });
    try {
      view.create(name, args, () => {
        ViewManager.freshShowView(view, false);
        view.blockEarlyTouches();
        onOpened?.(view);
        playMusicOf(name);
      });
    } catch (error) {
      reportError(`${name} can't be opened`, error);
      ViewManager.close(name, false, view, true);
    }
    return view._isClosing ? undefined : view;
  }

  private static openAgain(view: View, args: ViewArgs, onOpened?: OnOpened) {
    const name = view._viewName;
    const info = screens.get(name)!;
    screens.delete(name);
    screens.set(name, info);
    const wasHidden = view._isHiding;
    view._isHiding = false;
    if (wasHidden) {
      view.setVisible(true);
      view.blockEarlyTouches();
    }
    view.bringToFront();
    view.playBgm();
    view._onUIShowAgain(args);
    if (wasHidden) view._initAutoEvent();
    else if (view.openPage) view.openPage(args);
    else view._showOpenView(args);
    Dispatcher.dispatchEvent(ViewEventType.view_restore, name);
    onOpened?.();
    playMusicOf(name);
  }

  // Closing and hiding screens

  /**
   * Hides the screen instead if its `_closeViewType` says so. If `view` is given, another screen of the same name stays
   * open.
   */
  static close<Name extends string>(name: KnownView<Name>, _unused?: boolean, view?: View, force = false) {
    if (musicOf(name)) SoundManager.closeViewByBgm(name);
    const open = screens.get(name)?.window;
    const hides =
      !force && !!open?._closeViewType && open.inited && !published("LoadingConfig")?.isCloseCache();
    if (!open || (view && view !== open)) view?.close();
    else if (!hides) ViewManager.finish(open);
    else if (!open._isHiding) {
      ViewManager.hide(name);
      ViewManager.freshShowView(open, true);
    }
    Dispatcher.dispatchEvent(ViewEventType.view_close, name);
  }

  private static finish(view: View) {
    const { visibility } = ViewManager;
    screens.delete(view._viewName);
    view.close();
    // The closing animation shows a picture of the bottom bar, so the bar itself can already move to the main screen.
    if (visibility.bottomBar?.curParentViewName === view._viewName)
      visibility.moveBottomBar(visibility.mainView);
    ViewManager.freshShowView(view, true);
  }

  static hide<Name extends string>(name: KnownView<Name>) {
    const view = screens.get(name)?.window;
    if (!view) return;
    view.playExitAnimation();
    view.setVisible(false);
    view._isHiding = true;
    view.onHideByView();
  }

  static closeAll(closeResident = false, _unused?: boolean) {
    for (const [name, { isResident, window }] of [...screens]) {
      if (closeResident || !isResident) ViewManager.close(name, false, window, true);
    }
    ViewManager.showReconnectWait(false);
  }

  /** For a restart of the game. */
  static clear() {
    ViewManager.powerSaving.stop();
    ViewManager.hadEnterGame = false;
    ViewManager.lastAlertId = 0;
    ViewManager.isClearing = true;
    try {
      ViewManager.closeAll(true);
      for (const view of [...ViewManager.closingViews]) view.finishClosing();
    } finally {
      ViewManager.isClearing = false;
    }
  }

  /** Called right after `clear`. */
  static clearData() {
    ViewManager.mainBottomBtns = undefined;
  }

  // Back key and main screen

  static showMainView() {
    const layers = [LayerDepth.Window, LayerDepth.PopWindow, LayerDepth.PopMainUI, LayerDepth.Tips];
    for (const view of existingViews())
      if (layers.includes(view._rootDepth)) ViewManager.close(view._viewName);
    ViewManager.visibility.showMainScreen(true);
  }

  static backToMainView(screensToKeep: Record<string, unknown> = {}) {
    const layers = [LayerDepth.MainUI, LayerDepth.PopMainUI, LayerDepth.Message];
    ViewManager.leaveAll(
      (view) =>
        layers.includes(view._rootDepth) || view._viewName === "GuideView" || !!screensToKeep[view._viewName],
    );
    ViewManager.hadShowCloseTips = false;
    Dispatcher.dispatchEvent(ViewEventType.view_change);
  }

  static backToLoginView() {
    ViewManager.hadEnterGame = false;
    ViewManager.leaveAll((view) => LOGIN_COMPONENTS.includes(view._compName));
  }

  static leaveAll(shouldStay: (view: View) => boolean) {
    ViewManager.isLeavingAll = true;
    try {
      for (const view of existingViews()) if (!shouldStay(view)) view.closeView();
    } finally {
      ViewManager.isLeavingAll = false;
    }
  }

  /**
   * Handles the device's back key: closes the front screen in `BACK_KEY_LAYERS`, even if it is still loading. If there
   * is none, or it is one of `viewsThatExit`, this closes an open panel, or asks to leave the game.
   */
  static closeTopView(viewsThatExit: Record<string, unknown> = {}) {
    const SDKUtil = published("SDKUtil");
    const loadingView = existingViews().findLast(
      (view) =>
        !view.inited &&
        !view._isHiding &&
        !viewsThatExit[view.constructor.name] &&
        BACK_KEY_LAYERS.includes(layerOf(view._rootDepth)),
    );
    if (loadingView) return loadingView.goBack();
    const front = BACK_KEY_LAYERS.flatMap((depth) => ViewManager.layers.frontToBack(depth))
      .filter(({ visible, touchable }) => visible && touchable)
      .map(viewWithRoot)
      .find((view) => view !== undefined);
    if (front && !viewsThatExit[front.constructor.name]) front.goBack();
    else if (existingViews().some((view) => view.closeOpenPanel())) return;
    else if (SDKUtil) SDKUtil.exitGameBySdk();
    else console.log("the SDK isn't loaded, so the game can't be left");
  }

  /** For the browser's back button. Unlike `closeTopView`, it closes tips and rewards first. */
  static goBack() {
    const inFront = ViewManager.getAllLayerTopWindow();
    const overlay = inFront.get(LayerDepth.Tips) ?? inFront.get(LayerDepth.AlertWindow);
    if (!overlay || inFront.has(LayerDepth.Alert) || !ViewManager.hadEnterGame)
      Dispatcher.dispatchEvent("Close_Top_View");
    else overlay.window.goBack();
  }

  /** Back key for developers. */
  static closeLastView() {
    const last = existingViews().findLast(
      (view) => !view._isHiding && view._rootDepth !== LayerDepth.Message,
    );
    if (!last) ViewManager.close("GuideView");
    else if (!["MainUIView", "LoginView"].includes(last.constructor.name)) last.goBack();
  }

  // Open screens

  /** Open or hidden. */
  static getView<Name extends string>(name: KnownView<Name>): ViewNamed<Name> | false {
    return (screens.get(name)?.window as ViewNamed<Name>) ?? false;
  }

  /** Open and hidden ones, in the order of opening. */
  static viewsOf<Kind extends View>(kind: new () => Kind) {
    return existingViews().filter((view): view is Kind => view instanceof kind);
  }

  /** @published */
  static getViewInfo(name: string) {
    return screens.get(name);
  }

  static isOpenView<Name extends string>(name: KnownView<Name>) {
    const view = screens.get(name)?.window;
    return !!view && !(view._isHiding && view._closeViewType === 1);
  }

  static isShow<Name extends string>(name: KnownView<Name>) {
    return screens.get(name)?.window._isHiding === false;
  }

  /**
   * For events that only this screen handles. Returns false if it isn't open: then the caller must inform the player in
   * another way.
   */
  static dispatchIfOpen<Name extends string, Event extends string>(
    name: KnownView<Name>,
    event: KnownEvent<Event>,
    ...args: EventArgsOf<Event>
  ) {
    const view = screens.get(name)?.window;
    const isListening = !!view?.inited && !view._isHiding;
    if (isListening) Dispatcher.dispatchEvent(event, ...args);
    return isListening;
  }

  static getAllLayerTopWindow(skippedComponents: readonly string[] = [], builtOnly = false) {
    const front = new Map<LayerDepth, OpenScreen>();
    for (const info of screens.values()) {
      const { window, isResident } = info;
      if (isResident || window._isHiding || (builtOnly && !window.inited)) continue;
      if (skippedComponents.includes(window._compName)) continue;
      const layer = layerOf(window._rootDepth);
      const other = front.get(layer);
      if (!other || other.window.layerNum < window.layerNum) front.set(layer, info);
    }
    return front;
  }

  static getLayerTopWindow(
    layer?: LayerDepth | null,
    skippedLayers: readonly LayerDepth[] = [],
    skippedComponents: readonly string[] = [],
    builtOnly = false,
  ) {
    const front = ViewManager.getAllLayerTopWindow(skippedComponents, builtOnly);
    if (layer !== undefined && layer !== null) return front.get(layerOf(layer));
    return [...front]
      .filter(([depth]) => !skippedLayers.includes(depth))
      .sort(([a, one], [b, other]) => other.window._rootDepth - one.window._rootDepth || a - b)
      .map(([, info]) => info)[0];
  }

  static isInMainUIView() {
    return !frontWindow();
  }

  /** By another window, or by a page over the main screen. */
  static isCovered(part: UIObject) {
    const inFront = ViewManager.getAllLayerTopWindow();
    const screen = (inFront.get(LayerDepth.Window) ?? inFront.get(LayerDepth.PopMainUI))?.window.view;
    return !!screen && !screen.isAncestorOf(part);
  }

  static isPataView() {
    return frontWindow()?.viewClass === "PataView";
  }

  static isEquipView() {
    return EQUIP_VIEWS.includes(frontWindow()?.viewClass ?? "");
  }

  /** In duels the battle scene is inside a frame. */
  static isInBattleView() {
    const view = frontWindow()?.window.view;
    return !!(view?.getChild("BattleScene") ?? view?.getChild("frame.BattleScene"));
  }

  // Layers

  static getParentLayer(depth: LayerDepth) {
    return ViewManager.layers.get(depth);
  }
  static isLayer(component: UIObject) {
    return ViewManager.layers.has(component);
  }
  static takeLayerNumber(depth: LayerDepth) {
    return ViewManager.layers.takeNumber(depth);
  }
  static orderOf(depth: LayerDepth, layerNum: number) {
    return ViewManager.layers.orderOf(depth, layerNum);
  }
  static fitScreen(component: UIComponent) {
    ViewManager.layers.fitScreen(component);
  }
  static fitAllViews() {
    ViewManager.layers.fit();
    for (const view of existingViews()) view.__fitToScreen();
  }
  static freshShowView(view: View, isClosing: boolean) {
    ViewManager.visibility.refresh(view, isClosing);
  }
  /** @published */
  static freshRenderOrder(depth: LayerDepth) {
    ViewManager.layers.sortChildren(depth);
  }

  static get mainBottomBtns(): BottomBar | undefined {
    return ViewManager.visibility.bottomBar;
  }
  static set mainBottomBtns(bar: BottomBar | undefined) {
    ViewManager.visibility.bottomBar = bar;
  }

  // Counts

  static addCount(packagePath: string, _componentName?: string) {
    ViewManager.packages.add(packagePath);
  }
  static subCount(packagePath: string, _componentName?: string) {
    ViewManager.packages.remove(packagePath);
  }
  static getPackageCount(packagePath: string) {
    return ViewManager.packages.count(packagePath);
  }
  static getPackageRemoveTime(packagePath: string) {
    return ViewManager.packages.unusedSince(packagePath);
  }

  static addWindowCount() {
    ViewManager.windowCount++;
  }
  static subWindowCount() {
    ViewManager.windowCount--;
  }
  static getWindowCount() {
    return ViewManager.windowCount;
  }

  static isFirstBuild(componentName: string) {
    const isFirst = !ViewManager.builtOnce.has(componentName);
    ViewManager.builtOnce.add(componentName);
    return isFirst;
  }

  // Power saving and lost connections

  /** By the player's settings; on by default on phones. */
  static get openPowerSaveMode() {
    return ViewManager.powerSaving.isWanted;
  }
  static set openPowerSaveMode(isWanted: boolean) {
    ViewManager.powerSaving.isWanted = isWanted;
  }
  static checkEnterPowerSaveMode() {
    ViewManager.powerSaving.restart();
  }

  static showReconnectWait(shown: boolean) {
    ViewManager.reconnectWait.show(shown);
  }

  /** Taps are blocked then. Timers that wait for the player should pause. */
  static get isConnectionLost() {
    return ViewManager.reconnectWait.isShown;
  }

  // Without effect, for patch scripts and the developers' test window

  /** @published */
  static closeGlobalWait() {}
  /** @published */
  static closeReconnectWait() {}
  /** @published */
  static showIpadBg() {}
  static getAllPackageCount(): { pname: string; count: number }[] {
    return [];
  }
}

const frontWindow = () => ViewManager.getAllLayerTopWindow().get(LayerDepth.Window);

function musicOf(name: string): string | number | undefined {
  return ConfigManager.isLoadComplete ? ConfigManager.get("t_Bgm")?.[name]?.music : undefined;
}

function playMusicOf(name: string) {
  const music = musicOf(name);
  if (music) SoundManager.openViewByBgm(music, name);
}
