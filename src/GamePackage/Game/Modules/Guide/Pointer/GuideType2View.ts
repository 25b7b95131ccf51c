import { Dispatcher, entranceSeconds, type View, ViewManager } from "#core";
import type { TouchKind } from "#engine";
import { ModelManager, tabPageOf } from "#game";
import { RPCReq } from "#net";
import { KitEvent, UIComponent, type UIEvent, UIList, UIRoot } from "#uikit";
import { globals } from "../../../../../main/globals";
import type { GuidePage } from "../GuideView";
import { parseList, parseNumbers, type RunningRecord } from "../guideTableTypes";
import { findTarget, isNamed, isOnStage, type Target } from "./findTarget";
import { NamedTimers } from "./NamedTimers";
import { Pointer } from "./Pointer";
import { areaOf, placingOf, pointedNode } from "./pointerPosition";
import { isStillWaiting, SearchOutcome, TargetSearch } from "./TargetSearch";

declare global {
  interface EventNames {
    /** Hides or shows the guide, for example while another window covers the element that it points at. */
    guide_temporary_visible: [isVisible: boolean];
  }
}

const SECONDS = {
  follow: 0.3,
  coverCheck: 1,
  lockAfterChange: 0.5,
  serverWait: 10,
  ignoreScreenTaps: 0.1,
  attemptOnChange: 0.01,
  keepDark: 0.15,
};
/**
 * How often windows may open or close away from the home screen during a search. After that the guide ends, because the
 * player is busy with something else.
 */
const MAX_WINDOW_CHANGES = 10;
/** Identifies the listener on a child of the target, so that it can be removed. */
const DELEGATE_KEY = Symbol("delegate");

type Timer = "arrival" | "follow" | "cover" | "unlock" | "leave" | "listen";

/**
 * Points a hand at the target of a guide's record, and passes the player's tap on to it. Targets may appear late, move,
 * disappear or be covered.
 */
export class GuideType2View extends tabPageOf("Guide/GuideType2View") implements GuidePage {
  protected override ignoresPendingReplies = true;
  private readonly model = ModelManager.GuideModel;
  private pointer?: Pointer;
  /** Cleared when the guide leaves the record. */
  private record?: RunningRecord;
  private search?: TargetSearch;
  private curFindView?: View;
  private target?: Target;
  private viewChangeNum = 0;
  /** The moment of a touch that continues the guide. Undefined if only a complete tap does. */
  private movesOnAt?: "begin" | "end";
  private listensToScreen = false;
  private undelegate?: () => void;
  /** To all orders that were pending right after the last tap; undefined once they have arrived. */
  private replies?: Promise<unknown>;
  private readonly pointerTimers = new NamedTimers<Timer>();

  override _initUI() {
    const { $window: hole, $text: bubble } = this.ui;
    const account = globals.__IS_RELEASE__ ? "" : ModelManager.LoginModel.getUserName();
    hole.ui.window.visible = account.includes("line");
    if (account.includes("debug")) this.model.testMode = true;
    this.pointer = new Pointer(this.view);
    for (const part of [hole, bubble]) part.addClickListener(() => this.clickNext());
    this.view.on(KitEvent.TouchBegin, (touch: UIEvent) => this.touched("begin", touch));
    this.view.on(KitEvent.TouchEnd, (touch: UIEvent) => this.touched("end", touch));
    UIRoot.instance.stage.touches.watchers.add(this.watchScreen);
  }

  override _exit() {
    this.forget();
    UIRoot.instance.stage.touches.watchers.delete(this.watchScreen);
    Dispatcher.dispatchEvent("Guide_end");
  }

  doGuide(record: RunningRecord) {
    this.forget();
    this.record = record;
    this.lock(true);
    if (!record.delay && this.attempt(0, 0) === SearchOutcome.Shown) return;
    this.viewChangeNum = 0;
    this.search = new TargetSearch(record, {
      attempt: (elapsed, unit) => this.attempt(elapsed, unit),
      topWindow: () => this.topWindow,
      unlock: () => this.lock(false),
      giveUp: () => this.skip("timedOut"),
    });
    this.search.run();
  }

  // Finding the element

  private get topWindow() {
    return this.model.getTopView()?.window;
  }

  private attempt(elapsed: number, unit: number) {
    const { record } = this;
    const outcome = record ? this.find(record, unit) : SearchOutcome.NoWindow;
    this.setVisible(outcome === SearchOutcome.Shown);
    if (!record) return outcome;
    this.model.printLog(record, outcome === SearchOutcome.Shown ? "found" : "searching", elapsed);
    if (outcome === SearchOutcome.Shown) this.show(record);
    return outcome;
  }

  private find(record: RunningRecord, unit: number) {
    // While the reply to the last tap is pending, a new tap would be ignored, and the target may only appear with the
    // reply.
    if (!record.isWeak && (this.replies || RPCReq.pendingTapReplies)) return SearchOutcome.WaitingAfterWindow;
    const window = this.topWindow;
    if (!window?.view || !(record.view === "allView" || isNamed(window, record.view)))
      return SearchOutcome.NoWindow;
    this.curFindView = window;
    const { func2 } = record;
    record.func2 = undefined;
    if (func2) window._doGuideFunc(func2);
    const { list, item } = this.target ?? {};
    if (item?.isValid && !(list instanceof UIList)) list?.scrollPane?.scrollToView(item);
    if (isStillWaiting(record, "waitView", unit, () => this.lock(true)))
      return SearchOutcome.WaitingAfterWindow;
    this.target = findTarget(window.view, record);
    if (!this.target) return SearchOutcome.NoNode;
    if (isStillWaiting(record, "waitNode", unit, () => this.lock(true)))
      return SearchOutcome.WaitingAfterNode;
    return this.place() ? SearchOutcome.Shown : SearchOutcome.OffScreen;
  }

  private place() {
    const { target, record, curFindView } = this;
    const placing =
      target && record && placingOf(this.view, target, record, isNamed(curFindView, "MainUIView"));
    if (placing) this.pointer?.place(placing);
    return !!placing;
  }

  // Showing the pointer

  private show(record: RunningRecord) {
    this.stopSearch();
    this.lock(true);
    this.pointer?.showMask(record);
    this.pointer?.showBubble(record);
    this.takeTouches(record);
    this.showHand(record);
    this.pointWhenArrived();
    this.pointerTimers.every("follow", SECONDS.follow, () => this.follow());
  }

  /** During the window's opening animation, the hand would point at the wrong place. */
  private pointWhenArrived() {
    const root = this.curFindView?.view;
    const seconds = root ? entranceSeconds(root) : 0;
    this.pointer?.point(seconds === 0);
    if (seconds > 0) this.pointerTimers.once("arrival", seconds, () => this.pointer?.point(true));
  }

  private takeTouches(record: RunningRecord) {
    const { $window: hole, $text: bubble } = this.ui;
    const [delegate, childName] = parseList(record.tounchDelegate);
    const holeIsPage = !!record.isWeak && parseNumbers(record.winRect)[0] === 2;
    if (delegate === "0") record.noclick = true;
    if (delegate === "1") this.delegateTo(childName);
    if (delegate === "2" || record.doNode === "anySelection") this.movesOnAt = "end";
    if (delegate === "3") this.movesOnAt = "begin";
    // Usually the highlighted area takes the taps, and the guide then clicks its target itself.
    const passesThrough = delegate === "1" || (delegate === "0" && !!record.isWeak);
    hole.touchable = !holeIsPage && !passesThrough;
    bubble.touchable = holeIsPage;
    this.pointerTimers.once("listen", SECONDS.ignoreScreenTaps, () => (this.listensToScreen = true));
  }

  private delegateTo(childName: string) {
    const { found } = this.target ?? {};
    const child = found instanceof UIComponent ? found.getChild(childName) : null;
    if (!child) return this.pointerTimers.once("leave", 0, () => this.skip("faulty"));
    this.undelegate = () => child.removeClickListener(DELEGATE_KEY);
    child.addClickListener(() => {
      this.undelegate?.();
      this.clickNext();
    }, DELEGATE_KEY);
    this.block(false);
  }

  private showHand(record: RunningRecord) {
    const [style, seconds, ...ends] = parseList(record.doNode);
    this.pointer?.hideHand();
    if (!style || style === "h_hide") this.pointer?.showGlow();
    if (!style) this.pointer?.showHand(record);
    const [from, to] = ends
      .map((name) => this.curFindView?.view?.getChild(name))
      .map((end) => end && areaOf(end, this.view));
    if (style !== "1" || !from || !to) return;
    this.pointer?.swing({ x: to.x - from.x, y: to.y - from.y }, Number(seconds));
    if (record.tounchDelegate) this.model.waitEvent = true;
  }

  private follow() {
    const { record, target, curFindView: window } = this;
    const pointed = target && record && pointedNode(target, record);
    // While another window covers the target, the guide waits.
    const isOnTop = window === this.topWindow;
    // A target in the bottom bar outlives its window: the bar moves to the next page.
    const isPutAway = window?._isHiding || window?._isClosing || (isOnTop && !isOnStage(pointed));
    if (!pointed?.isValid || isPutAway) this.skip("vanished");
    else if (isOnTop && !this.place() && !record?.isWeak) this.skip("vanished");
  }

  // The player's tap

  private touched(moment: "begin" | "end", { pos }: UIEvent) {
    const { $window: hole, $hand: hand } = this.ui;
    const { x, y } = hole.globalToLocal(pos);
    const isInside = x >= 0 && y >= 0 && x <= hole.width && y <= hole.height;
    if (moment === this.movesOnAt && (isInside || this.record?.doNode === "anySelection")) this.runNext();
    else if (moment === "begin" && !isInside && hand.visible) this.play("handscale");
  }

  /** A tap anywhere on the screen continues a hint that doesn't tap its target for the player (`noclick`). */
  private readonly watchScreen = (kind: TouchKind) => {
    const { isWeak, noclick } = this.record ?? {};
    if (kind === "click" && this.listensToScreen && isWeak && noclick && this.getVisible()) this.clickNext();
  };

  private clickNext() {
    const { record, target, curFindView: window } = this;
    if (!record || !target || !window || record.finish) return;
    const isStray = record.isWeak && record.noclick;
    if (target.list instanceof UIList && target.index !== undefined && !isStray)
      target.list.selectedIndex = target.index;
    if (!window.view || !(record.noclick || record.noNext || target.event.isValid))
      return this.pointerTimers.once("leave", 0, () => this.skip("faulty"));
    if (record.noNext) return this.waitForEvent(false);
    record.finish = true;
    this.model.printLog(record, "guided");
    if (!record.noclick) target.event.fireClick();
    this.awaitOrders();
    // A listener of the tap may have continued or ended the guide.
    if (this.record !== record) return;
    if (!record.waitServer) return this.runNext();
    this.waitForEvent(true);
    this.pointerTimers.once("leave", SECONDS.serverWait, () => this.runNext());
  }

  /** Includes orders that don't count as the player's, because the tap may have caused them. */
  private awaitOrders() {
    const replies = RPCReq.pendingReplies;
    this.replies = replies;
    replies?.then(() => {
      if (this.replies === replies) this.replies = undefined;
    });
  }

  private waitForEvent(isLocked: boolean) {
    this.pointerTimers.stop("follow");
    this.setVisible(false);
    this.lock(isLocked);
  }

  // The next record

  guidetype2_runNext() {
    this.runNext();
  }

  guideType2_checkNext(_event: string, step?: number | string, index?: number) {
    if (!Number(step) || Number(step) === this.model.step) this.runNext(step, index);
  }

  private skip(why: "timedOut" | "vanished" | "faulty") {
    if (this.record) this.model.printLog(this.record, why);
    this.runNext();
  }

  private runNext(step?: number | string, index?: number) {
    if (!this.record) return;
    this.lock(true);
    this.forget();
    // The next target is usually found within a frame or two. The darkened screen stays until then, so that it doesn't
    // flicker.
    const isDark = this.getVisible();
    this.setVisible(false);
    if (isDark) this.view.node.keepDrawn(SECONDS.keepDark);
    Dispatcher.dispatchEvent("guide_runNext", step, index);
  }

  private forget() {
    this.stopSearch();
    this.undelegate?.();
    this.pointer?.hideHand();
    this.pointerTimers.stopAll();
    this.record = this.curFindView = this.target = this.movesOnAt = this.undelegate = undefined;
    this.listensToScreen = false;
  }

  private stopSearch() {
    this.search?.stop();
    this.search = undefined;
  }

  // Window changes

  view_change(_event: string, view?: View) {
    if (view !== this._parentWin) this.windowsChanged();
  }

  view_open() {
    this.windowsChanged();
  }

  view_restore() {
    this.windowsChanged();
  }

  private windowsChanged() {
    const { record } = this;
    if (!record || this._parentWin?._isClosing) return;
    if (!this.search) return this.pointerTimers.once("cover", 0, () => this.checkCover());
    if (this.attempt(SECONDS.attemptOnChange, SECONDS.attemptOnChange) === SearchOutcome.Shown)
      return this.block(false);
    this.search.windowsChanged();
    const isFoundOnTop = () => !!this.curFindView && this.curFindView === this.topWindow;
    if (guideWindow()?.isLocked && isFoundOnTop()) return;
    const home = ViewManager.getView("MainUIView");
    if (home && !home.getVisible() && ++this.viewChangeNum > MAX_WINDOW_CHANGES)
      return this.closeViewNextFrame();
    this.lock(true);
    this.pointerTimers.once("unlock", record.lockTime ?? SECONDS.lockAfterChange, () => {
      const isWaiting = record.waitViewdt !== undefined || record.waitNodedt !== undefined;
      if (!isFoundOnTop() || !isWaiting) this.lock(false);
    });
  }

  private checkCover() {
    if (!this.curFindView) return;
    Dispatcher.dispatchEvent("guide_temporary_visible", this.curFindView === this.topWindow);
    this.pointerTimers.once("cover", SECONDS.coverCheck, () => this.checkCover());
  }

  /** Unlocking hides the whole guide. */
  private lock(isLocked: boolean) {
    this.pointerTimers.stop("unlock");
    if (this.search) this.search.ownsLock = false;
    Dispatcher.dispatchEvent("guide_temporary_visible", isLocked);
    this.block(isLocked && !this.record?.isWeak);
  }

  private block(isBlocked: boolean) {
    const window = guideWindow();
    if (window) window.isLocked = isBlocked;
  }
}

const guideWindow = () => ViewManager.getView("GuideView") || undefined;
