import {
  Component,
  canvasTexture,
  later,
  Picture,
  published,
  reportError,
  runSafely,
  withTimeout,
} from "#engine";
import {
  buildFor,
  KitEvent,
  PrebuiltComponents,
  type UIComponent,
  type UIList,
  UIPackage,
  UIRoot,
} from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { ViewEventType } from "../Consts/ViewEventType";
import { Scheduler } from "../Extends/Scheduler";
import { UiKitExtends } from "../Extends/UiKitExtends";
import { UiKitPoolExtension } from "../Extends/UiKitPoolExtension";
import { CacheManager } from "../Manager/CacheManager";
import { UICacheManager } from "../Manager/UICacheManager";
import { UIPackageManager } from "../Manager/UIPackageManager";
import { UIDUtil } from "../Utils/UIDUtil";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { Dispatcher } from "./Dispatcher";
import { handlerNamed, handlersOf } from "./handlersOf";
import { ListEntrance, type ListEntranceOptions } from "./ListEntrance";
import { runInSteps, type Steps } from "./runInSteps";
import { animateOut, blockTapsBehind, ignoreTouches } from "./screenTransitions";
import { ViewManager } from "./ViewManager";

declare global {
  interface EventNames {
    /** A command of the running guide. */
    guide_doGuideFunc: [command: string];
  }
}

/** What a screen is opened with. Each screen names its own; these the base reads. */
export interface ViewArgs {
  /** Build into this object instead of a layer. */
  parent?: UIComponent;
  /** Leave the screens behind as they are. */
  noHideLast?: boolean;
  /** The class, where several screens of one class are open under names of their own. */
  className?: string;
  viewName?: string;
}

/** How many seconds a closed view stays for those who still hold it. */
const DESTROY_DELAY = 2;

/** For how many seconds a screen waits at most for the answers to what was ordered before it. */
const REPLY_TIMEOUT = 3;

/** Steps of the start that are counted, up to the first screen. */
const LOGIN_STEP = { created: 371, loaded: 372, failed: 4002 };

/**
 * Base of every screen. It loads its package, builds its component and puts it on its layer, binds its methods
 * to the events they are named after, and takes all of that back when it closes. Screens fill in the hooks.
 */
export class View extends Component {
  /** "Package/Component", of the classes that `viewOf` and its kin make. */
  static design?: string;

  /** Names of the package and the component to build. `viewOf` and its kin set them; `init` may too. */
  _packName = "";
  _compName = "";
  _rootDepth = LayerDepth.Window;
  _isFullScreen = true;
  /** 0 closes for good; 1 hides until the next opening; 2 hides too, and counts as open meanwhile. */
  _closeViewType: 0 | 1 | 2 = 0;
  /** What it was opened with, and `init` may have completed. A screen declares what it takes: `declare _args: { id: number }`. */
  _args: object = {};
  /** The name it was opened by. */
  _viewName = "";
  /** Under this key the assets of the screen are booked. */
  SymbolId = "???";
  /** Place in the layer: the larger, the further in front. */
  layerNum = 0;
  /** The root component, from the building to the exit. */
  view: UIComponent | null = null;
  /** The children of the root component by name, as its design has them. */
  ui: object = {};
  _parent: UIComponent | null = null;
  /** The tabbed window that shows this view as a page. */
  _parentWin?: View;
  inited = false;
  _isClosing = false;
  isDestroy = false;
  _isHiding = false;
  _isActive = true;
  isAddToParent = true;
  isAutoSizeToParent = false;
  /** Too large for one frame: it is prepared in steps even when its package is there. */
  protected isLarge = false;
  /** The picture that fills it, if the code chooses it: the screen doesn't come without. */
  protected backgroundPath = "";
  /**
   * Seconds after its coming in which a finger may still mean what stood there before, as the second of two quick taps;
   * and after a tap that has closed it, in which another one on the same spot may still mean this screen.
   */
  protected touchBlockSeconds = 0.4;
  /** It shows nothing that an order may be about to change, or redraws itself. */
  protected ignoresPendingOrders = false;
  /** It is prepared where nobody looks, so no frame is missed for so many milliseconds. */
  protected unseenFor?: number;
  /** Players seldom see it twice, so its pictures need not wait for that. */
  protected freesAssetsOnClose = false;
  /** It shows nothing that comes only after the game has begun, so it doesn't wait for that. */
  protected needsNoLazyPages = false;
  _eventListeners: Record<string, { name: string; listener: object }> = {};

  private onCreated?: (view: any) => void;
  private waiting: (() => void)[] = [];
  private stopLoading?: () => void;
  private usedPackage?: string;
  private hasExited = false;
  private entrance?: ListEntrance;

  // Hooks, in the order in which they run

  _preInit(_args: this["_args"]) {}
  /** Declares layer and options, and completes the arguments. Runs again if the screen is opened anew before it is built. */
  init(_args: this["_args"]) {}
  _enter() {}
  _initUI() {}
  _initBg(_className: string) {}
  _loadBigImg() {}
  /** Methods that look like event handlers and are none. */
  excludebindMapFun(): Record<string, unknown> {
    return {};
  }
  _initEvent() {}
  _addRed() {}
  /** The screen is built and has its place among the others. */
  onUILoaded() {}
  registerTouchColse() {}
  onUILoadedAllComplete() {}
  /** It has come into sight, or gone out of it. */
  _onActived() {}
  _onUnActived() {}
  /** Opened again while it was open or hidden. */
  _onUIShowAgain(_args: this["_args"]) {}
  /** Opened again while it was open. */
  _showOpenView(_args: this["_args"]) {}
  /** The same, for windows with pages. */
  openPage?(args: this["_args"]): void;
  playBgm() {}
  _onHide() {}
  _closeCallBack() {}
  _exit() {}
  _exitFinish() {}

  // Opening

  /** Called once, right after the component was added. `onCreated` hears when the screen is built. */
  create(viewName: string, args: ViewArgs = {}, onCreated?: (view: this) => void) {
    this.SymbolId = `${this.constructor.name}<${UIDUtil.getViewUID()}>`;
    this._viewName = viewName;
    this.onCreated = onCreated;
    this.countLoginStep("created");
    UICacheManager.initViewLoadData(this.SymbolId, this.constructor.name);
    this.takeArgs(args);
    this.layerNum = ViewManager.takeLayerNumber(this._rootDepth);
    this._enter();
    this._parent = args.parent ?? ViewManager.getParentLayer(this._rootDepth);
    this.usedPackage = this.packagePath;
    ViewManager.addCount(this.usedPackage);
    const isLoaded = !!UIPackage.getByName(this._packName);
    if (isLoaded && !this.isLarge && this.hasScenery && !this.pendingReplies) return this.packageLoaded();
    if (this.isAskedFor) ViewManager.loadingSign.expect(this);
    // It comes beside the package.
    this.fetchScenery();
    if (isLoaded) return this.buildWhenComplete();
    this.stopLoading = UiKitUtil.loadPackage(this.packagePath, () => this.buildWhenComplete());
  }

  /** From here on the arguments are the screen's own. */
  takeArgs(args: ViewArgs) {
    this._args = args;
    this._preInit(args);
    this.init(args);
  }

  private buildWhenComplete() {
    if (this.needsNoLazyPages) this.buildInSteps();
    else this.loadEssentials(this.whileOpen(() => this.buildInSteps()));
  }

  /** Fetches what the screen isn't to come without. Also the packages that all screens share have all their pictures then. */
  protected loadEssentials(onDone: () => void) {
    UiKitUtil.loadLazyPages(() => this.fetchScenery(() => this.awaitReplies(onDone)));
  }

  /** The home screen, guides and news come by themselves, so nobody is told to wait for them. */
  private get isAskedFor() {
    return this._rootDepth >= LayerDepth.Window && this._rootDepth < LayerDepth.Message;
  }

  /** Those that may change what it reads from the models. What stands over windows was told what to say. */
  private get pendingReplies() {
    const reads = this._rootDepth === LayerDepth.Window || this._rootDepth === LayerDepth.PopWindow;
    return reads && !this.ignoresPendingOrders ? published("RPCReq")?.pendingReplies : undefined;
  }

  private awaitReplies(onDone: () => void) {
    const { pendingReplies } = this;
    if (pendingReplies) withTimeout(REPLY_TIMEOUT, pendingReplies).then(onDone);
    else onDone();
  }

  private get hasScenery() {
    return !this.backgroundPath || !!CacheManager.get(this.backgroundPath, "texture");
  }

  private fetchScenery(onDone = () => {}) {
    if (this.hasScenery) onDone();
    else UICacheManager.load(this.SymbolId, this.backgroundPath, "texture", () => onDone());
  }

  /** Nobody can count on a screen that had to be loaded being there at once, so no frame need bear all of it. */
  private buildInSteps() {
    const parts = new PrebuiltComponents(this.SymbolId);
    UIPackageManager.addPackage(this.packagePath);
    const end = () => {
      parts.use(() => this.packageLoaded());
      parts.dispose();
    };
    const stop = runInSteps(this._viewName, this.prepare(parts), end, this.unseenFor);
    this.stopLoading = () => {
      stop();
      parts.dispose();
    };
  }

  /** What can be done before the screen comes. */
  protected *prepare(parts: PrebuiltComponents): Steps {
    yield* parts.prepare(UIPackage.getItemByURL(`${this._packName}/${this._compName}`));
  }

  /** Runs the callback when the screen is built: at once, later, or never when it closes before. */
  whenBuilt(callback: () => void) {
    if (this.inited) callback();
    else this.waiting.push(callback);
  }

  private get packagePath() {
    return UiKitUtil.packagePath(this._packName);
  }

  private packageLoaded() {
    if (this._isClosing) return;
    ViewManager.loadingSign.forget(this);
    this.countLoginStep("loaded");
    UIPackageManager.addPackage(this.packagePath);
    if (this.build()) return this.built();
    this.countLoginStep("failed");
    ViewManager.close(this._viewName, false, this, true);
  }

  /** The answer is whether it worked. */
  private build() {
    try {
      this.view ??= this.buildComponent();
      if (this.view) this.setUp(this.view);
      else console.error("组件出现错误", this._packName, this._compName);
      return this.view !== null;
    } catch (error) {
      reportError(`${this.constructor.name} can't be built`, error);
      return false;
    }
  }

  private buildComponent() {
    const isFirst = ViewManager.isFirstBuild(this._compName);
    UiKitPoolExtension.delayUpdate();
    UiKitExtends._TextField_doview = isFirst;
    try {
      return buildFor(this.SymbolId, () => UiKitUtil.createObjectByView(this._packName, this._compName));
    } finally {
      UiKitExtends._TextField_doview = false;
    }
  }

  /** For `prepare`: the screen has its component and `ui` from now on; it isn't on its layer yet. */
  protected buildEarly(parts: PrebuiltComponents) {
    const root = parts.use(() => this.buildComponent());
    if (!root) throw new Error(`${this._compName} has no design`);
    this.view = root;
    this.adopt(root);
    this.__fitToScreen();
    return root;
  }

  private adopt(root: UIComponent) {
    root.externalDispose = () => {
      if (!this._isClosing) this.__onExit();
    };
    root.belong = this.SymbolId;
    root.name = this.constructor.name;
    this.ui = root.ui;
  }

  private setUp(root: UIComponent) {
    this.adopt(root);
    this.addToParent();
    this.__toInit();
  }

  private built() {
    const root = this.view;
    // It may have closed itself while it was built.
    if (!root || this._isClosing) return;
    if (this._isHiding) root.visible = false;
    const tell = (callback: () => void) => runSafely(`who waited for ${this._viewName} failed`, callback);
    tell(() => this.onCreated?.(this));
    this._isActive = root.visible;
    root.on(KitEvent.VisibleChanged, () => this.visibleChanged(root.visible));
    this.inited = true;
    for (const hook of ["onUILoaded", "registerTouchColse", "onUILoadedAllComplete"] as const)
      if (!this._isClosing) runSafely(`${this.constructor.name}.${hook} failed`, () => this[hook]());
    // Whoever opened it may have closed it at once, or have left before it came: then nobody need make room for it.
    const isGone = this._isClosing || this._isHiding || this._parentWin?._isHiding;
    if (!isGone) tell(() => Dispatcher.dispatchEvent(ViewEventType.view_open, this));
    for (const callback of this.waiting.splice(0)) if (!this._isClosing) tell(callback);
  }

  /** The steps of building. Bases of many screens add theirs around them. */
  protected __toInit() {
    this.__fitToScreen();
    this._initUI();
    this._initBg(this.constructor.name);
    this._loadBigImg();
    this._initAutoEvent();
    this._initEvent();
    this._addRed();
  }

  __fitToScreen() {
    if (this._isFullScreen && this.view) ViewManager.fitScreen(this.view);
  }

  private addToParent() {
    const { view: root, _parent: parent } = this;
    if (!root?.isValid || !parent?.isValid || this.isDestroy) return;
    if (this.isAddToParent) parent.addChild(root);
    if (this.isAutoSizeToParent) {
      this.autoSizeToParent();
      parent.on(KitEvent.SizeChanged, this.autoSizeToParent, this);
    }
    if (ViewManager.isLayer(parent)) root.sortingOrder = this.sortingOrder;
  }

  private get sortingOrder() {
    return ViewManager.orderOf(this._rootDepth, this.layerNum);
  }

  private visibleChanged(visible: boolean) {
    this._isActive = visible;
    if (visible) this._onActived();
    else this._onUnActived();
  }

  private countLoginStep(step: keyof typeof LOGIN_STEP) {
    if (this.constructor.name === "LoginView") published("LoadingPHPUtil")?.reportStep(LOGIN_STEP[step]);
  }

  // While it is open

  bringToFront() {
    this.layerNum = ViewManager.takeLayerNumber(this._rootDepth);
    if (!this.view) return;
    this.view.sortingOrder = this.sortingOrder;
    ViewManager.freshShowView(this, false);
  }

  /** It has just come into sight. */
  blockEarlyTouches() {
    if (this.view && this.touchBlockSeconds > 0) ignoreTouches(this.view, this.touchBlockSeconds);
  }

  setVisible(visible: boolean) {
    if (this.view) this.view.visible = visible;
  }

  getVisible() {
    return this.view?.visible ?? false;
  }

  /** @published */
  getParent() {
    return this._parent;
  }

  autoSizeToParent() {
    const parent = this.view?.parent;
    if (parent) this.view!.setSize(parent.width, parent.height);
  }

  /** As on its root component. */
  setPages(pages: never) {
    this.view?.setPages(pages);
  }

  pageOf(controller: never) {
    return this.view?.pageOf(controller);
  }

  play(move: never, onEnd?: () => void) {
    this.view?.play(move, onEnd);
  }

  /** For replies and whatever else may come late: the callback, but only as long as the screen is there. */
  whileOpen<Args extends unknown[]>(callback: (...args: Args) => void) {
    return (...args: Args) => {
      if (!this._isClosing && !this.hasExited) callback(...args);
    };
  }

  runTransitionByName(name: string, onEnd?: () => void) {
    this.view?.getTransition(name)?.play(onEnd);
  }

  /** @published Plays again the movements that play by themselves. */
  runAutoPlayByView() {
    for (const transition of this.view?.transitions ?? []) transition.ownerActive(true);
  }

  /** @published A picture of all that is seen now, placed to cover the root component; nothing without a screen. */
  _captureScreen() {
    const { stage } = UIRoot.instance;
    const canvas = stage.capture();
    if (!canvas || !this.view) return undefined;
    const picture = new Picture("capture", canvasTexture(canvas));
    picture.setSize(stage.width, stage.height);
    picture.setPosition(this.view.width / 2, -this.view.height / 2);
    return picture;
  }

  _doGuideFunc(command: string) {
    Dispatcher.dispatchEvent("guide_doGuideFunc", command);
  }

  // Events

  /** Lets the methods named after events handle them. */
  _initAutoEvent() {
    for (const [event] of handlersOf(this))
      if (!this._eventListeners[event]) this.addEventListener(event, this);
  }

  /** The holder's method of the event's name handles it, called on this view. */
  addEventListener(event: string, holder: object) {
    Dispatcher.addEventListener(event, handlerNamed(holder, event), this);
    this._eventListeners[event] = { name: event, listener: holder };
  }

  clearEventListeners() {
    for (const { name } of Object.values(this._eventListeners)) {
      Dispatcher.removeEventListener(name, undefined, this);
    }
    this._eventListeners = {};
  }

  /** Lets the method named after one event handle another one instead. */
  changeListenerKey(from: string, to: string) {
    const known = this._eventListeners[from];
    if (!known) return;
    Dispatcher.removeEventListener(known.name, undefined, this);
    Dispatcher.addEventListener(to, handlerNamed(this, from), this);
    this._eventListeners[from] = { name: to, listener: this };
  }

  // Lists whose items come in one after the other

  /** Set by a screen before it fills its lists. */
  get needEffect() {
    return this.entrance?.isOn ?? false;
  }
  set needEffect(on: boolean) {
    this.entrance ??= new ListEntrance();
    this.entrance.isOn = on;
  }

  /** @published */
  addListInEffectByCode(list: UIList, options?: ListEntranceOptions) {
    if (this.needEffect) this.entrance!.add(list, options);
  }

  _refreshNeedEffect() {
    this.entrance?.replay();
  }

  // Closing

  /** Closes the screen; a page takes its tabbed window with it. */
  closeView() {
    if (this._parentWin) this._parentWin.closeView();
    else ViewManager.close(this._viewName, false, this);
  }

  /** The device's back key in front of this screen, perhaps before it is built. */
  goBack() {
    this.closeView();
  }

  /** Closes what lies over the rest of the screen, if anything does; the back key asks before it leaves the game. */
  closeSheet() {
    return false;
  }

  closeViewNextFrame() {
    Scheduler.scheduleNextFrame(() => {
      if (this.view) this.closeView();
    });
  }

  runTransitionClose() {
    this.closeViewNextFrame();
    return 3;
  }

  /** @published */
  hideView() {
    ViewManager.hide(this._viewName);
  }

  onHideByView() {
    this._onHide();
  }

  /** Its last moment before it closes or hides. */
  goOutOfSight() {
    if (!this.view) return;
    blockTapsBehind(this.view, this.touchBlockSeconds);
    animateOut(this.view);
  }

  /** The manager's part of closing for good: out of sight at once, all else in the next frame. */
  close() {
    if (this._isClosing) return;
    this._isClosing = true;
    ViewManager.loadingSign.forget(this);
    runSafely(`${this.constructor.name}._closeCallBack failed`, () => this._closeCallBack());
    if (this.view) {
      Dispatcher.dispatchEvent(String(`${this.SymbolId}_exit`));
      this.goOutOfSight();
      this.view.removeFromParent();
    }
    ViewManager.leaving.add(this);
    Scheduler.scheduleNextFrame(() => this.finishClosing());
    // Neither the view's timer nor the scheduler's: it must outlast both.
    later(DESTROY_DELAY, () => this.destroy());
  }

  /** A restart calls it early, so that nothing outlives the game it belongs to. */
  finishClosing() {
    if (!ViewManager.leaving.delete(this)) return;
    this.__onExit();
    this.view?.dispose();
    runSafely(`${this.constructor.name}._exitFinish failed`, () => this._exitFinish());
    this.unscheduleAllCallbacks();
    this.enabled = false;
    this.view = null;
    this.ui = {};
  }

  /** Gives back, once, all that the screen has taken. Also runs when somebody else disposes of its component. */
  protected __onExit() {
    if (this.hasExited) return;
    this.hasExited = true;
    runSafely(`${this.constructor.name}._exit failed`, () => this._exit());
    this.entrance?.end();
    this.clearEventListeners();
    this.stopLoading?.();
    this._parent?.off(KitEvent.SizeChanged, this.autoSizeToParent, this);
    UICacheManager.clearViewLoadData(this.SymbolId, this.freesAssetsOnClose);
    if (this.usedPackage) ViewManager.subCount(this.usedPackage);
  }

  override onDestroy() {
    this.isDestroy = true;
    this.onCreated = undefined;
    this.waiting = [];
  }
}
