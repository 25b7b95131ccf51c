import { type Component, published, reportError } from "#engine";
import { KitEvent, type UIComponent, type UIObject, type UIRoot } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { ViewEventType } from "../Consts/ViewEventType";
import { ConfigManager } from "../Manager/ConfigManager";
import { SoundManager } from "../Manager/SoundManager";
import { Dispatcher, type EventArgsOf, type KnownEvent } from "./Dispatcher";
import { Layers, layerOf } from "./Layers";
import { LoadingSign } from "./LoadingSign";
import { PackageUse } from "./PackageUse";
import { PowerSaving } from "./PowerSaving";
import { ReconnectWait } from "./ReconnectWait";
import { TouchEffect } from "./TouchEffect";
import type { View, ViewArgs } from "./View";
import { type BottomBar, ViewVisibility } from "./ViewVisibility";
import type { AnyArgs, KnownView, OpenArguments, ViewName, ViewNamed } from "./viewNames";

/** What is known of a screen by its name: its class, and in the view table perhaps more. */
export interface ViewInfo {
  viewClass: string;
  viewName?: string;
  /** The module that must be open. */
  mid?: number;
  /** Stays when all others are closed. */
  isResident?: boolean;
  /** Closes all others first. */
  closeOthers?: boolean;
  window?: View;
}

/** What the game tells the manager of its screens. */
interface GameScreens {
  mViewGroup?: { getInfoByName(name: string): ViewInfo | undefined };
  mModuleUtil?: { moduleOpen(module: number, showTip: boolean): boolean };
  /** What stands behind screens, by any key; each row names its screen. */
  bgConfig?: Record<string, BackgroundRow>;
}

interface BackgroundRow {
  view: string;
  /** The page, for windows with pages. */
  exData: string | number;
  [field: string]: any;
}

type OpenScreen = ViewInfo & { window: View };
type ViewClass = new () => View;
type OnOpened = (view?: View) => void;

/** The open and hidden screens by name, the last one opened last. */
const screens = new Map<string, OpenScreen>();
const openViews = () => [...screens.values()].map(({ window }) => window);
/** The screen whose root component this is. */
const viewWithRoot = (component: UIObject) => openViews().find(({ view }) => view === component);

/** The back key looks for something to close in these layers, in this order. Toasts among it take no touches. */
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

/** Opens, hides and closes screens by name, and knows which of them are open and in front. */
export class ViewManager {
  /** The last alert that the game has shown. */
  static lastAlertId: number | string = 0;
  /** The main screen is up. */
  static hadEnterGame = false;
  /** An alert is up that leads back to the login. */
  static hadShowCloseTips = false;
  /** Closed screens whose exit is still to come. */
  static readonly leaving = new Set<View>();
  /** Meanwhile nothing opens: a screen that brings up another as it closes would leave that one to the next player. */
  private static isClearing = false;
  /** All windows are being closed for the main screen or the login: none leads back to the one that it came from. */
  static isLeavingAll = false;
  static readonly loadingSign = new LoadingSign(() => ViewManager.getParentLayer(LayerDepth.Message));

  private static host: Component;
  private static layers: Layers;
  private static visibility: ViewVisibility;
  private static game: GameScreens = {};
  private static readonly classes = new Map<string, ViewClass>();
  private static readonly builtOnce = new Set<string>();
  private static readonly packages = new PackageUse();
  private static readonly powerSaving = new PowerSaving(() => {
    if (ViewManager.hadEnterGame) ViewManager.open("PowerSavingView");
  });
  private static readonly reconnectWait = new ReconnectWait(() =>
    ViewManager.getParentLayer(LayerDepth.OverGame),
  );
  private static windows = 0;
  private static backgrounds?: Map<string, BackgroundRow>;

  // Start

  /** Screens become components of the host; what they show stands on layers of the root. */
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

  /** Whether this build has a screen of that name. */
  static knows(name: string) {
    return ViewManager.classes.has(name);
  }

  /** Lets screens be opened by the names of their classes. */
  static register(classes: Record<string, ViewClass>) {
    for (const [name, kind] of Object.entries(classes)) ViewManager.classes.set(name, kind);
  }

  static setData(game: GameScreens) {
    ViewManager.game = game;
  }

  /** @published The row of the background table that names the screen; a page is named with its number. */
  static getViewBgConfig(key: string) {
    const rows = ViewManager.game.bgConfig;
    if (!rows) return undefined;
    ViewManager.backgrounds ??= new Map(
      Object.values(rows).map((row) => [`${row.view}${row.exData || ""}`, row]),
    );
    return ViewManager.backgrounds.get(key);
  }

  // Opening

  /** Opens a screen unless its module is locked, which the player is then told. */
  static open<Name extends ViewName>(name: Name, ...[args, onOpened]: OpenArguments<Name>) {
    return ViewManager.openByName(name, args, onOpened as OnOpened) as ViewNamed<Name> | undefined;
  }

  /** The same for a name that comes from data, which no compiler can check. */
  static openByName(name: string, args?: AnyArgs, onOpened?: OnOpened) {
    const module = ViewManager.game.mViewGroup?.getInfoByName(args?.className ?? name)?.mid;
    if (module && ViewManager.game.mModuleUtil?.moduleOpen(module, true) === false) return undefined;
    return ViewManager.doOpen(name, args, onOpened);
  }

  /**
   * Opens a screen, or brings it to the front when it is open or hidden. The answer is the new view, not yet
   * built as a rule; `onOpened` gets it when it is, and nothing when the screen was there already.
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

  // Closing

  /** Closes a screen, or hides it when that is its way of closing. With a view, no other one of the same name. */
  static close<Name extends string>(name: KnownView<Name>, _unused?: boolean, view?: View, force = false) {
    if (musicOf(name)) SoundManager.closeViewByBgm(name);
    const open = screens.get(name)?.window;
    // What nobody has seen yet isn't worth keeping, nor what it does when it comes.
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
    // The still that leaves in the page's place keeps the bar in sight.
    view.close();
    if (visibility.bottomBar?.curParentViewName === view._viewName)
      visibility.moveBottomBar(visibility.mainView);
    ViewManager.freshShowView(view, true);
  }

  static hide<Name extends string>(name: KnownView<Name>) {
    const view = screens.get(name)?.window;
    if (!view) return;
    view.goOutOfSight();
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

  /** For a restart of the game: nothing of it stays, not even until the next frame. */
  static clear() {
    ViewManager.powerSaving.stop();
    ViewManager.hadEnterGame = false;
    ViewManager.lastAlertId = 0;
    ViewManager.isClearing = true;
    try {
      ViewManager.closeAll(true);
      for (const view of [...ViewManager.leaving]) view.finishClosing();
    } finally {
      ViewManager.isClearing = false;
    }
  }

  /** Forgets what the game has put here. */
  static clearData() {
    ViewManager.mainBottomBtns = undefined;
  }

  // Ways back

  /** Leaves only the main screen in sight. */
  static showMainView() {
    const layers = [LayerDepth.Window, LayerDepth.PopWindow, LayerDepth.PopMainUI, LayerDepth.Tips];
    for (const view of openViews()) if (layers.includes(view._rootDepth)) ViewManager.close(view._viewName);
    ViewManager.visibility.showMainScreen(true);
  }

  static backToMainView(keep: Record<string, unknown> = {}) {
    const layers = [LayerDepth.MainUI, LayerDepth.PopMainUI, LayerDepth.Message];
    ViewManager.leaveAll(
      (view) => layers.includes(view._rootDepth) || view._viewName === "GuideView" || !!keep[view._viewName],
    );
    ViewManager.hadShowCloseTips = false;
    Dispatcher.dispatchEvent(ViewEventType.view_change);
  }

  static backToLoginView() {
    ViewManager.hadEnterGame = false;
    ViewManager.leaveAll((view) => LOGIN_COMPONENTS.includes(view._compName));
  }

  private static leaveAll(stays: (view: View) => boolean) {
    ViewManager.isLeavingAll = true;
    try {
      for (const view of openViews()) if (!stays(view)) view.closeView();
    } finally {
      ViewManager.isLeavingAll = false;
    }
  }

  /** The device's back key: closes the front screen, also one that is still on its way, or asks to leave the game. */
  static closeTopView(exits: Record<string, unknown> = {}) {
    const SDKUtil = published("SDKUtil");
    const awaited = openViews().findLast(
      (view) =>
        !view.inited &&
        !view._isHiding &&
        !exits[view.constructor.name] &&
        BACK_KEY_LAYERS.includes(layerOf(view._rootDepth)),
    );
    if (awaited) return awaited.goBack();
    const front = BACK_KEY_LAYERS.flatMap((depth) => ViewManager.layers.frontToBack(depth))
      .filter(({ visible, touchable }) => visible && touchable)
      .map(viewWithRoot)
      .find((view) => view !== undefined);
    if (front && !exits[front.constructor.name]) front.goBack();
    else if (openViews().some((view) => view.closeSheet())) return;
    else if (SDKUtil) SDKUtil.exitGameBySdk();
    else console.log("sdkutil null");
  }

  /** A page's back key, which closes tips and rewards before what they lie over; apps pass these over. */
  static goBack() {
    const inFront = ViewManager.getAllLayerTopWindow();
    const over = inFront.get(LayerDepth.Tips) ?? inFront.get(LayerDepth.AlertWindow);
    if (!over || inFront.has(LayerDepth.Alert) || !ViewManager.hadEnterGame)
      Dispatcher.dispatchEvent("Close_Top_View");
    else over.window.goBack();
  }

  /** The developer's back key: closes what was opened last, but for news, which pass by themselves. */
  static closeLastView() {
    const last = openViews().findLast((view) => !view._isHiding && view._rootDepth !== LayerDepth.Message);
    if (!last) ViewManager.close("GuideView");
    else if (!["MainUIView", "LoginView"].includes(last.constructor.name)) last.goBack();
  }

  // Questions

  /** The open or hidden screen of this name, or false. */
  static getView<Name extends string>(name: KnownView<Name>): ViewNamed<Name> | false {
    return (screens.get(name)?.window as ViewNamed<Name>) ?? false;
  }

  /** The open and hidden screens of a class, in the order of opening. */
  static viewsOf<Kind extends View>(kind: new () => Kind) {
    return openViews().filter((view): view is Kind => view instanceof kind);
  }

  /** @published */
  static getViewInfo(name: string) {
    return screens.get(name);
  }

  /** Some screens count as open while they are hidden. */
  static isOpenView<Name extends string>(name: KnownView<Name>) {
    const view = screens.get(name)?.window;
    return !!view && !(view._isHiding && view._closeViewType === 1);
  }

  static isShow<Name extends string>(name: KnownView<Name>) {
    return screens.get(name)?.window._isHiding === false;
  }

  /** Raises an event for a screen; the answer is whether it is there to hear it. Else the player is to be told otherwise. */
  static dispatchIfOpen<Name extends string, Event extends string>(
    name: KnownView<Name>,
    event: KnownEvent<Event>,
    ...args: EventArgsOf<Event>
  ) {
    const view = screens.get(name)?.window;
    const hears = !!view?.inited && !view._isHiding;
    if (hears) Dispatcher.dispatchEvent(event, ...args);
    return hears;
  }

  /** The front screen of each layer that has one. */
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

  /** The front screen of one layer, or of all layers that are not skipped. */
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

  /** Whether another window, or a page over the main screen, lies before the screen that this is part of. */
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

  /** A duel's stage lies in its frame. */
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
    for (const view of openViews()) view.__fitToScreen();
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
    ViewManager.windows++;
  }
  static subWindowCount() {
    ViewManager.windows--;
  }
  static getWindowCount() {
    return ViewManager.windows;
  }

  /** True once for each component. */
  static isFirstBuild(componentName: string) {
    const isFirst = !ViewManager.builtOnce.has(componentName);
    ViewManager.builtOnce.add(componentName);
    return isFirst;
  }

  // Services

  /** The player wants the screen to rest when nobody touches it. */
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

  /** The line is lost, and no tap gets through: what counts a hand's time stands still. */
  static get isConnectionLost() {
    return ViewManager.reconnectWait.isShown;
  }

  // Asked for by screens and tools; there is nothing to do
  static closeGlobalWait() {}
  static closeReconnectWait() {}
  static getAllPackageCount(): { pname: string; count: number }[] {
    return [];
  }
  static showIpadBg() {}
}

const frontWindow = () => ViewManager.getAllLayerTopWindow().get(LayerDepth.Window);

/** The key of the music that the screen brings along. */
function musicOf(name: string): string | number | undefined {
  return ConfigManager.isLoadComplete ? ConfigManager.get("t_Bgm")?.[name]?.music : undefined;
}

function playMusicOf(name: string) {
  const music = musicOf(name);
  if (music) SoundManager.openViewByBgm(music, name);
}
