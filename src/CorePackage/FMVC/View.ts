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
  StepwiseScreenBuilder,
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
import { ListEntranceAnimation, type ListEntranceOptions } from "./ListEntranceAnimation";
import { runInSteps, type Steps } from "./runInSteps";
import { animateOut, blockTapsBehind, ignoreTouches } from "./screenTransitions";
import { ViewManager } from "./ViewManager";

declare global {
  interface EventNames {
    /** The running guide has a command for `GuideModel`. */
    guide_doGuideFunc: [command: string];
  }
}

/** For every screen. Each adds its own. */
export interface ViewArgs {
  /** Instead of one of the UI's layers. */
  parent?: UIComponent;
  /** The windows and pop-ups behind this one stay visible. */
  noHideLast?: boolean;
  /** Needed if several screens of one class are open with different names. */
  className?: string;
  viewName?: string;
}

/** Seconds. Other code may still have a reference to the closed view. */
const DESTROY_DELAY = 2;

/** Maximum seconds that a screen waits for replies to earlier requests before it opens. */
const REPLY_TIMEOUT = 3;

/** Reported to the backend by the login screen. */
const LOGIN_STEP = { created: 371, loaded: 372, failed: 4002 };

/**
 * Base class of every screen. It loads the UI package, builds the component, adds it to its layer, and binds methods to
 * the events they are named after. Closing undoes that, except that the package may stay loaded.
 */
export class View extends Component {
  /** Path "Package/Component". */
  static design?: string;

  /** Set by `viewOf` and similar functions, or by the screen itself. */
  _packName = "";
  _compName = "";
  _rootDepth = LayerDepth.Window;
  _isFullScreen = true;
  /**
   * 0: closing destroys the screen; 1: hides it until it is opened again; 2: the same, but it counts as open while it
   * is hidden.
   */
  _closeViewType: 0 | 1 | 2 = 0;
  /** `init` may complete them. Screens declare their own type: `declare _args: { id: number }`. */
  _args: object = {};
  _viewName = "";
  /** The screen's assets are registered under this key. They can be freed when it closes. */
  SymbolId = "???";
  /** Order within the layer: higher numbers are further in front. */
  layerNum = 0;
  /** Root component of the design. Null until it is built, and after the screen has closed. */
  view: UIComponent | null = null;
  /** Children of the root component, by name. */
  ui: object = {};
  _parent: UIComponent | null = null;
  /** The tabbed window that shows this view as one of its pages. */
  _parentWin?: View;
  inited = false;
  _isClosing = false;
  isDestroy = false;
  _isHiding = false;
  _isActive = true;
  isAddToParent = true;
  isAutoSizeToParent = false;
  /** Too large to be built in one frame: it is built in steps even if its package is already loaded. */
  protected isLarge = false;
  /** The screen waits for this picture before it appears. */
  protected backgroundPath = "";
  /**
   * Seconds after opening in which touches are ignored: they may be the second of two quick taps on what was there
   * before. After a tap has closed the screen, further taps at the same place are ignored for at least this time.
   */
  protected touchBlockSeconds = 0.4;
  /** For screens whose content they don't change, or that update themselves. */
  protected ignoresPendingReplies = false;
  /**
   * For a screen that is built while another one covers it, such as the loading screen: milliseconds of work between
   * two frames.
   */
  protected unseenFor?: number;
  /** For screens that players rarely open twice. */
  protected freesAssetsOnClose = false;
  /**
   * The screen doesn't use the atlas pages that are loaded after the game has started. It waits neither for them nor
   * for its background picture or pending replies.
   */
  protected needsNoLazyPages = false;
  _eventListeners: Record<string, { name: string; listener: object }> = {};

  private onCreated?: (view: any) => void;
  private waiting: (() => void)[] = [];
  private stopLoading?: () => void;
  private usedPackage?: string;
  private hasExited = false;
  private entrance?: ListEntranceAnimation;

  // Hooks, roughly in the order of their calls

  _preInit(_args: this["_args"]) {}
  /**
   * Sets the screen's layer and options, and fills in missing arguments. Called again if the screen is opened again
   * before it is built.
   */
  init(_args: this["_args"]) {}
  _enter() {}
  _initUI() {}
  _initBg(_className: string) {}
  _loadBigImg() {}
  /** See `BoundOwner`. */
  excludebindMapFun(): Record<string, unknown> {
    return {};
  }
  _initEvent() {}
  _addRed() {}
  /** The screen has been built and added to its parent. */
  onUILoaded() {}
  registerTouchColse() {}
  onUILoadedAllComplete() {}
  /** The screen is visible again. Not called when it opens. */
  _onActived() {}
  _onUnActived() {}
  /** The screen was opened again while it was open or hidden. */
  _onUIShowAgain(_args: this["_args"]) {}
  /** Like `_onUIShowAgain`, but not if the screen was hidden. */
  _showOpenView(_args: this["_args"]) {}
  /** Replaces `_showOpenView` in windows with pages. */
  openPage?(args: this["_args"]): void;
  playBgm() {}
  _onHide() {}
  _closeCallBack() {}
  _exit() {}
  _exitFinish() {}

  // Opening and building

  /** Called once, right after the view was added as a component. `onCreated` follows when the screen is built. */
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
    if (isLoaded && !this.isLarge && this.hasBackground && !this.pendingReplies) return this.packageLoaded();
    if (this.isOpenedByPlayer) ViewManager.loadingSign.expect(this);
    // Load it at the same time as the UI package.
    this.loadBackground();
    if (isLoaded) return this.buildWhenComplete();
    this.stopLoading = UiKitUtil.loadPackage(this.packagePath, () => this.buildWhenComplete());
  }

  takeArgs(args: ViewArgs) {
    this._args = args;
    this._preInit(args);
    this.init(args);
  }

  private buildWhenComplete() {
    // Register the package now, so that it is freed later even if the screen closes before it is built.
    UIPackageManager.addPackage(this.packagePath);
    if (this.needsNoLazyPages) this.buildInSteps();
    else this.loadEssentials(this.whileOpen(() => this.buildInSteps()));
  }

  protected loadEssentials(onDone: () => void) {
    UiKitUtil.loadLazyPages(() => this.loadBackground(() => this.awaitReplies(onDone)));
  }

  /** The player then sees a loading sign. The main screen, guides and announcements open by themselves. */
  private get isOpenedByPlayer() {
    return this._rootDepth > LayerDepth.MainUI && this._rootDepth < LayerDepth.Message;
  }

  private get pendingReplies() {
    const readsModels = this._rootDepth === LayerDepth.Window || this._rootDepth === LayerDepth.PopWindow;
    return readsModels && !this.ignoresPendingReplies ? published("RPCReq")?.pendingReplies : undefined;
  }

  private awaitReplies(onDone: () => void) {
    const { pendingReplies } = this;
    if (pendingReplies) withTimeout(REPLY_TIMEOUT, pendingReplies).then(onDone);
    else onDone();
  }

  private get hasBackground() {
    return !this.backgroundPath || !!CacheManager.get(this.backgroundPath, "texture");
  }

  /** Also if it is loaded already: an earlier screen's picture may be freed before this one is built. */
  private loadBackground(onDone = () => {}) {
    if (!this.backgroundPath) onDone();
    else UICacheManager.load(this.SymbolId, this.backgroundPath, "texture", () => onDone());
  }

  private buildInSteps() {
    const parts = new StepwiseScreenBuilder(this.SymbolId);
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

  /** Runs over several frames, so that little is left to do when the screen is shown. */
  protected *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* parts.prepare(UIPackage.getItemByURL(`${this._packName}/${this._compName}`));
  }

  /** Doesn't call back if the screen closes before that. */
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

  /** So that `prepare` can use `view` and `ui`. The component isn't in its layer yet. */
  protected buildEarly(parts: StepwiseScreenBuilder) {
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
    // The screen may have closed itself while it was being built.
    if (!root || this._isClosing) return;
    if (this._isHiding) root.visible = false;
    const runCallback = (callback: () => void) =>
      runSafely(`a callback for the opening of ${this._viewName} failed`, callback);
    runCallback(() => this.onCreated?.(this));
    this._isActive = root.visible;
    root.on(KitEvent.VisibleChanged, () => this.visibleChanged(root.visible));
    this.inited = true;
    for (const hook of ["onUILoaded", "registerTouchColse", "onUILoadedAllComplete"] as const)
      if (!this._isClosing) runSafely(`${this.constructor.name}.${hook} failed`, () => this[hook]());
    // Other screens react to `view_open`, for example by closing.
    const isGone = this._isClosing || this._isHiding || this._parentWin?._isHiding;
    if (!isGone) runCallback(() => Dispatcher.dispatchEvent(ViewEventType.view_open, this));
    for (const callback of this.waiting.splice(0)) if (!this._isClosing) runCallback(callback);
  }

  /** Classes from which several screens are derived override this to add their own steps. */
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

  // While open

  bringToFront() {
    this.layerNum = ViewManager.takeLayerNumber(this._rootDepth);
    if (!this.view) return;
    this.view.sortingOrder = this.sortingOrder;
    ViewManager.freshShowView(this, false);
  }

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

  /** By controller of the root component. */
  setPages(pages: never) {
    this.view?.setPages(pages);
  }

  pageOf(controller: never) {
    return this.view?.pageOf(controller);
  }

  play(transition: never, onEnd?: () => void) {
    this.view?.play(transition, onEnd);
  }

  /** For replies and other late results. */
  whileOpen<Args extends unknown[]>(callback: (...args: Args) => void) {
    return (...args: Args) => {
      if (!this._isClosing && !this.hasExited) callback(...args);
    };
  }

  runTransitionByName(name: string, onEnd?: () => void) {
    this.view?.getTransition(name)?.play(onEnd);
  }

  /** Restarts the transitions that play automatically. @published */
  runAutoPlayByView() {
    for (const transition of this.view?.transitions ?? []) transition.ownerActive(true);
  }

  /** Covers this view when added to it. @published */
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

  // Event handlers

  _initAutoEvent() {
    for (const [event] of handlersOf(this))
      if (!this._eventListeners[event]) this.addEventListener(event, this);
  }

  /** The handler gets this view as `this`, not `holder`. */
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

  /** Lets the method that is named after the event `from` handle another event instead. */
  changeListenerKey(from: string, to: string) {
    const known = this._eventListeners[from];
    if (!known) return;
    Dispatcher.removeEventListener(known.name, undefined, this);
    Dispatcher.addEventListener(to, handlerNamed(this, from), this);
    this._eventListeners[from] = { name: to, listener: this };
  }

  // List animations

  /** Set it before the lists are filled. */
  get needEffect() {
    return this.entrance?.isOn ?? false;
  }
  set needEffect(on: boolean) {
    this.entrance ??= new ListEntranceAnimation();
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

  closeView() {
    if (this._parentWin) this._parentWin.closeView();
    else ViewManager.close(this._viewName, false, this);
  }

  /** Called for the device's back key if this is the front screen, even before it is built. */
  goBack() {
    this.closeView();
  }

  /**
   * Closes a panel that covers other parts of this screen. Returns whether one was open. Called by the back key before
   * it asks to leave the game.
   */
  closeOpenPanel() {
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

  /** Called just before the screen is closed or hidden. */
  playExitAnimation() {
    if (!this.view) return;
    blockTapsBehind(this.view, this.touchBlockSeconds);
    animateOut(this.view);
  }

  /** Called by `ViewManager`, and by a tabbed window for its pages. */
  close() {
    if (this._isClosing) return;
    this._isClosing = true;
    ViewManager.loadingSign.forget(this);
    runSafely(`${this.constructor.name}._closeCallBack failed`, () => this._closeCallBack());
    if (this.view) {
      Dispatcher.dispatchEvent(String(`${this.SymbolId}_exit`));
      this.playExitAnimation();
      this.view.removeFromParent();
    }
    ViewManager.closingViews.add(this);
    Scheduler.scheduleNextFrame(() => this.finishClosing());
    // The timers of the view and of `Scheduler` may be stopped before that.
    later(DESTROY_DELAY, () => this.destroy());
  }

  /** A restart of the game calls this early, so that nothing stays from the old game. */
  finishClosing() {
    if (!ViewManager.closingViews.delete(this)) return;
    this.__onExit();
    this.view?.dispose();
    runSafely(`${this.constructor.name}._exitFinish failed`, () => this._exitFinish());
    this.unscheduleAllCallbacks();
    this.enabled = false;
    this.view = null;
    this.ui = {};
  }

  /** Also called if other code disposes of the component. */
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
