/*
 * Tests the life of a screen through ViewManager: building, showing, hiding, closing and freeing
 * it, also when its package, its picture or a server reply comes late. The small view classes
 * inherit hooks that write their names into the shared list of calls, so the tests can compare the
 * exact order. What a screen looks like and how it closes is chosen by the arguments it is opened
 * with. Simulated time drives frames and timers, while promises need a real turn of the event
 * loop, so tests of late loading wait for both. After each test the screens are cleared, because
 * ViewManager is shared.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { Clock, Node } from "#engine";
import { host, setHost } from "#host";
import { UIComponent, type UIObject, UIPackage, type UIText } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { Scheduler } from "../Extends/Scheduler";
import { CacheManager } from "../Manager/CacheManager";
import { Dispatcher } from "./Dispatcher";
import { addPackage, advance, component, holdPackages, startScreens, text } from "./testScreens";
import { View } from "./View";
import { ViewManager } from "./ViewManager";
import type { AnyArgs } from "./viewTypes";

/** Hooks and events, in the order of their calls. */
let calls: string[];

/**
 * The arguments choose the component, the layer and the closing type, and can make _initUI throw.
 * The fields marked with declare only tell their types, so they don't overwrite what the base
 * class has set.
 */
class PlainView extends View {
  declare _args: AnyArgs;
  declare ui: { title: UIText };
  override init({ component = "Plain", depth = LayerDepth.Window, closes = 0 }: AnyArgs) {
    // The package "Late" isn't added in the general setup, so a LateView has to wait until a test
    // delivers it.
    this._packName = this.constructor.name === "LateView" ? "Late" : "Test";
    this._compName = component;
    this._rootDepth = depth;
    this._closeViewType = closes;
  }
  override _initUI() {
    // Thrown before the hook is recorded, so a broken screen leaves no _initUI in the list.
    if (this._args.breaks) throw new Error("broken on purpose");
    this.record("_initUI");
  }
  override _initEvent() {
    this.record("_initEvent");
  }
  override _onActived() {
    this.record("_onActived");
  }
  override _onUnActived() {
    this.record("_onUnActived");
  }
  override _onUIShowAgain(args: AnyArgs) {
    this.record(`_onUIShowAgain ${args.news}`);
  }
  override _onHide() {
    this.record("_onHide");
  }
  override _exit() {
    this.record("_exit");
  }
  override _exitFinish() {
    this.record("_exitFinish");
  }
  /**
   * Nothing here registers this method: an event of the same name reaches it while the screen is
   * open.
   */
  Bag_Update() {
    this.record("Bag_Update");
  }
  /**
   * Uses the name under which the screen was opened, which can differ from its class.
   */
  private record(what: string) {
    calls.push(`${this._viewName} ${what}`);
  }
}
class BagView extends PlainView {}
class MailView extends PlainView {}
class ShopView extends PlainView {}
class TipView extends PlainView {}
class LateView extends PlainView {}
class PlaceView extends PlainView {
  protected override backgroundPath = "Bg/hall.jpg";
}

beforeAll(() => {
  addPackage("Test", {
    Plain: component("0001", [text("title"), text("hint")]),
    Twelve: component(
      "0002",
      Array.from({ length: 12 }, (_, index) => text(`text${index}`)),
    ),
  });
  startScreens();
  ViewManager.register({ BagView, MailView, ShopView, TipView, LateView, PlaceView });
});
beforeEach(() => {
  // A new list, because clearing the screens after the previous test also ran hooks.
  calls = [];
  vi.spyOn(console, "log").mockImplementation(() => {});
});
afterEach(() => {
  // Cleared before the mocks are restored, so that closing the screens doesn't write to the
  // console.
  ViewManager.clear();
  vi.restoreAllMocks();
});

/**
 * Despite the cast, the result is undefined if the screen couldn't be built or was only shown
 * again.
 */
const open = (name: string, args?: AnyArgs) => ViewManager.openByName(name, args) as PlainView;
/**
 * The result follows the order of the given names, not the order on the screen. The first check is
 * needed because getView answers false for an unknown name.
 */
const inSight = (...names: string[]) =>
  names.filter(
    (name) => (ViewManager.getView(name) as View | false) && (ViewManager.getView(name) as View).getVisible(),
  );

test("a screen is built at once, receives its events, and frees everything in the frame after closing", () => {
  const listeners = Dispatcher.listenerCount;
  const view = open("BagView");
  expect(view.ui.title).toBe(view.view!.getChild("title"));
  Dispatcher.dispatchEvent("Bag_Update" as string);
  const root = view.view!;
  ViewManager.close<string>("BagView");
  // The second call must change nothing: the list below has just one _exit.
  ViewManager.close<string>("BagView");
  expect(calls).toEqual(["BagView _initUI", "BagView _initEvent", "BagView Bag_Update"]);
  // Closing takes the component off the screen at once but disposes of it only with the next
  // frame. The view object lives on for a while and is destroyed within the following two seconds.
  expect([root.parent, root.isValid]).toEqual([null, true]);
  advance(0.1);
  expect(calls.slice(3)).toEqual(["BagView _exit", "BagView _exitFinish"]);
  expect([root.isValid, view.isDestroy, Dispatcher.listenerCount]).toEqual([false, false, listeners]);
  advance(2);
  expect(view.isDestroy).toBe(true);
});

test("a screen exits only once if other code disposes of its component", () => {
  const view = open("BagView");
  // Disposing of the component must also end the screen: the event no longer arrives, and
  // closeView adds no second _exit.
  view.view!.dispose();
  Dispatcher.dispatchEvent("Bag_Update" as string);
  view.closeView();
  advance(0.1);
  // The end mark in the pattern keeps _exitFinish out of the comparison.
  expect(calls.filter((what) => /_exit$|Bag_Update/.test(what))).toEqual(["BagView _exit"]);
});

test("the front window and the front pop-up are visible, and the main screen only if no window is open", () => {
  const main = ViewManager.getParentLayer(LayerDepth.MainUI);
  open("TipView", { depth: LayerDepth.PopWindow });
  expect([inSight("TipView"), main.visible]).toEqual([["TipView"], true]);
  // A window hides the pop-up opened earlier, the window before it and the main screen.
  open("BagView");
  open("MailView");
  expect([inSight("TipView", "BagView", "MailView"), main.visible]).toEqual([["MailView"], false]);
  // Opening the pop-up again puts it over MailView without hiding that window.
  open("TipView");
  expect(inSight("TipView", "BagView", "MailView")).toEqual(["TipView", "MailView"]);
  // noHideLast leaves the previous pop-up of the same layer visible, so both are seen.
  open("ShopView", { depth: LayerDepth.PopWindow, noHideLast: true });
  expect(inSight("TipView", "ShopView", "MailView")).toEqual(["TipView", "ShopView", "MailView"]);
  // Opening and closing a screen in the effect layer must not change which of the others are
  // visible.
  open("LateView", { depth: LayerDepth.UIEffect });
  ViewManager.close<string>("LateView");
  expect(inSight("TipView", "ShopView", "MailView")).toEqual(["TipView", "ShopView", "MailView"]);
  ViewManager.close<string>("ShopView");
  // With the front window gone, the one below it comes back. The main screen returns only after
  // that one is closed too.
  ViewManager.close<string>("MailView");
  expect(inSight("TipView", "BagView")).toEqual(["TipView", "BagView"]);
  ViewManager.close<string>("BagView");
  expect([inSight("TipView"), main.visible]).toEqual([["TipView"], true]);
  expect(calls).toContain("BagView _onUnActived");
});

test("in layers other than that of the windows only the front screen is visible, and messages don't hide other screens", () => {
  const changed = vi.fn();
  open("TipView", { depth: LayerDepth.Tips });
  open("BagView", { depth: LayerDepth.Tips });
  expect(inSight("TipView", "BagView")).toEqual(["BagView"]);
  // Registered after the two tips are open, so that only the message could trigger it.
  Dispatcher.addEventListener("view_change", changed, { name: "test" });
  open("MailView", { depth: LayerDepth.Message });
  expect(changed).not.toHaveBeenCalled();
  expect(inSight("TipView", "BagView", "MailView")).toEqual(["BagView", "MailView"]);
  ViewManager.close<string>("BagView");
  expect(inSight("TipView", "MailView")).toEqual(["TipView", "MailView"]);
});

// Both types keep the closed screen. They differ in isOpenView, which still says true for type 2.
test.each([
  [1, false],
  [2, true],
])("a screen with closing type %i is hidden until it is opened again", (closes, isOpen) => {
  const view = open("BagView", { closes });
  ViewManager.close<string>("BagView");
  // Longer than it takes to destroy an ordinary closed screen, so this one has really been kept.
  advance(3);
  expect(inSight("BagView")).toEqual([]);
  expect([ViewManager.isShow<string>("BagView"), ViewManager.isOpenView<string>("BagView")]).toEqual([
    false,
    isOpen,
  ]);
  // No screen is returned when a hidden one is shown again, but the next check finds the same
  // object in sight.
  expect(open("BagView", { news: "fresh" })).toBeUndefined();
  expect([ViewManager.getView<string>("BagView"), inSight("BagView")]).toEqual([view, ["BagView"]]);
  // The first two entries, _initUI and _initEvent, are skipped. They don't occur again, so the
  // screen wasn't rebuilt.
  expect(calls.slice(2)).toEqual([
    "BagView _onUnActived",
    "BagView _onHide",
    "BagView _onActived",
    "BagView _onUIShowAgain fresh",
  ]);
  // With true as the fourth argument, even a screen of these types is removed instead of hidden.
  ViewManager.close<string>("BagView", false, undefined, true);
  expect(ViewManager.getView<string>("BagView")).toBe(false);
});

describe("a screen whose package isn't loaded yet", () => {
  const part = (name: string, src: string) => text(name, { type: "component", src });
  // Nested three deep: Rows holds two Row, and each Row holds two Plain with a title, which gives
  // four titles.
  const designs = {
    Plain: component("0001", [text("title")]),
    Row: component("0002", [part("left", "Plain"), part("right", "Plain")]),
    Rows: component("0003", [part("upper", "Row"), part("lower", "Row")]),
  };
  let deliver: (error?: Error) => void;
  beforeEach(() => {
    const finishLoading = holdPackages();
    // The designs are added before loading is reported as finished, because the waiting screen is
    // built from them. After an error nothing is added.
    deliver = (error) => {
      if (!error) addPackage("Late", designs);
      finishLoading(error);
    };
  });
  // The immediate lets the waiting promise callbacks run first, then one frame passes in which the
  // screen can be built.
  async function arrive(error?: Error) {
    deliver(error);
    await new Promise(setImmediate);
    advance(1 / 30);
  }
  // Without this the package would still be there in the next test, and nothing would load late.
  afterEach(() => {
    for (const name of ["Late", "UIPublic"]) UIPackage.remove(name);
  });

  test("a screen whose package loads late uses the arguments it was opened with last", async () => {
    const view = open("LateView", { news: "old" });
    // The second call replaces the arguments and runs init again, so the component changes from
    // Plain to Row before anything is built.
    open("LateView", { news: "new", component: "Row" });
    expect([calls, view._args.news, view._compName]).toEqual([[], "new", "Row"]);
    await arrive();
    // The second opening counts as showing the screen again, so that hook follows once the screen
    // is built.
    expect(calls).toEqual(["LateView _initUI", "LateView _initEvent", "LateView _onUIShowAgain new"]);
    expect(inSight("LateView")).toEqual(["LateView"]);
  });

  describe("a screen that is built while the device draws frames", () => {
    const device = host;
    /** As if the device had drawn a frame. */
    let resume: () => void;
    // resume() is evaluated before setImmediate is called, so the code waiting for a frame
    // continues before this promise resolves.
    const step = () => new Promise((resolve) => setImmediate(resolve, resume()));
    beforeEach(() => setHost({ ...device, yieldToMain: () => new Promise((resolve) => (resume = resolve)) }));
    afterEach(() => setHost(device));

    test("a screen is built in parts, each of them once, and its texts still appear over several frames", async () => {
      const view = open("LateView", { component: "Rows" })!;
      deliver();
      const madeInSteps = [];
      // Counts the nodes made per step, until the screen reports that it is ready.
      while (!view.inited) {
        const before = Node.createdCount;
        await step();
        advance(1 / 30);
        madeInSteps.push(Node.createdCount - before);
      }
      // Parts come before the component that holds them: two Plain with a title (2, 2), their Row
      // (1), the same again, then Rows (1). That is 4 × 2 + 2 + 1 = 11 nodes, none of them made
      // twice. The last step makes none.
      expect(madeInSteps).toEqual([2, 2, 1, 2, 2, 1, 1, 0]);
      const titles = ["upper.left", "upper.right", "lower.left", "lower.right"].map(
        (path) => view.view!.getChild(`${path}.title`)!,
      );
      const shown = () => titles.filter((title) => title.node.activeInHierarchy).length;
      expect(shown()).toBe(0);
      advance(0.2);
      expect(shown()).toBe(4);
    });

    test("a screen disposes of its parts, and builds no more, if it is closed while it is being built", async () => {
      const constructed = vi.spyOn(UIComponent.prototype, "construct");
      open("LateView", { component: "Rows" });
      deliver();
      // Four steps construct two Plain, one Row and a third Plain, so the screen is closed
      // half-built.
      for (let steps = 0; steps < 4; steps++) await step();
      ViewManager.close<string>("LateView");
      advance(0.1);
      // This further step must not construct a fifth part.
      await step();
      advance(0.1);
      // The contexts of the spy are the components on which construct was called, including those
      // that never got a parent.
      const parts = constructed.mock.contexts as UIComponent[];
      expect(parts.map((part) => part.isDisposed)).toEqual([true, true, true, true]);
      expect(calls).toEqual(["LateView _exit", "LateView _exitFinish"]);
    });
  });

  test.each([
    ["window", LayerDepth.Window],
    ["page of the home screen", LayerDepth.PopMainUI],
  ])("a %s whose package loads late causes a loading sign after a while", async (_kind, depth) => {
    // The sign comes from this package, which must be there while the other one is still loading.
    addPackage("UIPublic", { LoadingSign: component("0001", [text("words")]) });
    const isAnnounced = () =>
      ViewManager.getParentLayer(LayerDepth.Message).children.some(({ visible }) => visible);
    open("LateView", { depth });
    // Nothing is announced after 0.15 seconds, so that short waits don't flicker. After 0.15 + 0.1
    // = 0.25 seconds the sign is there.
    advance(0.15);
    expect(isAnnounced()).toBe(false);
    advance(0.1);
    expect(isAnnounced()).toBe(true);
    await arrive();
    expect(isAnnounced()).toBe(false);
  });

  test("a screen whose package loads late never appears if it was closed before", async () => {
    open("LateView");
    ViewManager.close<string>("LateView");
    advance(0.1);
    await arrive();
    // A screen closed before its package arrives still runs its exit hooks, but never _initUI.
    expect(calls).toEqual(["LateView _exit", "LateView _exitFinish"]);
  });

  test("a screen whose package is still loading is closed by the back key before visible screens are", async () => {
    open("BagView");
    open("LateView");
    // LateView isn't visible yet but was opened last, so it goes first and BagView stays.
    ViewManager.closeTopView();
    expect(ViewManager.getView<string>("LateView")).toBe(false);
    await arrive();
    expect(inSight("BagView", "LateView")).toEqual(["BagView"]);
  });

  test("a screen whose package loads late leaves nothing behind if it is opened twice and closed as soon as it appears", async () => {
    const closer = { name: "closer" };
    // Closes the screen from inside the event that announces it, while ViewManager is still busy
    // showing it.
    Dispatcher.addEventListener("view_open", () => ViewManager.close<string>("LateView"), closer);
    open("LateView");
    open("LateView");
    await arrive();
    // Removed before the check, so that a failure doesn't leave a listener that closes screens in
    // later tests.
    Dispatcher.removeAllEventListener(closer);
    expect(ViewManager.viewsOf(View)).toEqual([]);
  });

  // Closing type 1 only hides the screen, so both calls act on the same waiting object, and the
  // last one decides.
  test.each([
    [["open", "open", "close"], []],
    [["open", "close", "open"], ["LateView"]],
  ])("a late screen is shown or hidden as the last of these calls says: %s", async (actions, visible) => {
    for (const action of actions)
      if (action === "open") open("LateView", { closes: 1 });
      else ViewManager.close<string>("LateView");
    await arrive();
    expect(inSight("LateView")).toEqual(visible);
  });

  test("a screen closes if its package can't be loaded, and can be opened again", async () => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    open("LateView");
    await arrive(new Error("gone"));
    expect(ViewManager.getView<string>("LateView")).toBe(false);
    open("LateView");
    await arrive();
    expect(inSight("LateView")).toEqual(["LateView"]);
  });
});

test.each(["is loaded", "can't be loaded"])(
  "a screen with a background appears when its picture %s",
  async (end) => {
    // Keeps the callbacks, so that the test decides when loading ends. A failure is reported as
    // undefined in place of the picture.
    const waiting: (() => void)[] = [];
    const picture: any = { retain: () => picture, release() {} };
    vi.spyOn(CacheManager, "getCacheData").mockImplementation((_path, _kind, onLoaded) => {
      waiting.push(() => onLoaded(end === "is loaded" ? picture : undefined, false));
      return () => {};
    });
    open("PlaceView");
    await new Promise(setImmediate);
    advance(0.1);
    // No hook has run yet, because the screen isn't built before its picture is settled.
    expect(calls).toEqual([]);
    for (const finishLoading of waiting) finishLoading();
    await new Promise(setImmediate);
    advance(1 / 30);
    expect(inSight("PlaceView")).toEqual(["PlaceView"]);
  },
);

test("a background that is still loaded isn't freed while its screen waits to be built", () => {
  const picture: any = { retain: vi.fn(() => picture), release() {} };
  vi.spyOn(CacheManager, "get").mockReturnValue(picture);
  // This promise never resolves, so the screen stays waiting. The picture must be retained already
  // at that point, or it could be freed before the screen uses it.
  vi.stubGlobal("RPCReq", { pendingReplies: new Promise(() => {}) });
  open("PlaceView");
  expect(picture.retain).toHaveBeenCalledOnce();
  // Restoring mocks doesn't undo a stubbed global, and this one would keep later screens waiting.
  vi.unstubAllGlobals();
});

test("a screen that is opened while a request is pending waits for the reply", async () => {
  let sendReply = () => {};
  // The executor runs at once, so sendReply is the real resolver before it is called.
  const pendingReplies = new Promise<void>((resolve) => (sendReply = resolve));
  vi.stubGlobal("RPCReq", { pendingReplies });
  open("BagView");
  await new Promise(setImmediate);
  // Time alone must not open the screen, only the reply does.
  advance(1);
  expect(inSight("BagView")).toEqual([]);
  sendReply();
  await new Promise(setImmediate);
  advance(1 / 30);
  expect(inSight("BagView")).toEqual(["BagView"]);
  vi.unstubAllGlobals();
});

test("a screen that throws an error while it is built is closed, and can be opened again", () => {
  // Three ways to fail: a hook that throws, a component that isn't in the package, and a name that
  // isn't registered. None may leave a remainder that blocks the next opening.
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(open("BagView", { breaks: true })).toBeUndefined();
  expect(open("MailView", { component: "Nowhere" })).toBeUndefined();
  expect(open("NobodyKnowsView")).toBeUndefined();
  expect([open("BagView"), open("MailView")].every((view) => view.inited)).toBe(true);
});

test("a restart closes all screens at once, although it also stops all timers", () => {
  const [first, second] = [open("BagView"), open("MailView", { closes: 2 })];
  // The exit of this screen still waits for the next frame. clear has to run it at once, since the
  // timers are dropped right after, and it must not run twice.
  ViewManager.close<string>("BagView");
  ViewManager.clear();
  Scheduler.unscheduleAll();
  expect(calls.filter((what) => what.endsWith("_exit"))).toEqual(["BagView _exit", "MailView _exit"]);
  advance(3);
  expect([first.isDestroy, second.isDestroy]).toEqual([true, true]);
});

test("the back key closes the front screen, or asks to leave the game if there is none", () => {
  const exit = vi.fn();
  // The request to leave the game goes through this global, so its calls can be counted.
  Object.assign(globalThis, { SDKUtil: { isIosReview: () => false, exitGameBySdk: exit } });
  open("BagView");
  open("MailView", { depth: LayerDepth.PopWindow });
  // The class is given separately, so several screens of one class can be open under different
  // names.
  open("AlertView7", { className: "ShopView", depth: LayerDepth.Alert });
  open("TipView", { depth: LayerDepth.Tips });
  open("AdviceView", { className: "ShopView", depth: LayerDepth.RollTips });
  // A screen that can't be touched is passed over by the back key, although it was opened last.
  open("ToastView", { className: "TipView", depth: LayerDepth.RollTips }).view!.touchable = false;
  ViewManager.closeTopView();
  expect(inSight("AdviceView", "ToastView")).toEqual(["ToastView"]);
  ViewManager.closeTopView();
  expect([ViewManager.getView<string>("AlertView7"), inSight("MailView", "BagView")]).toEqual([
    false,
    ["MailView", "BagView"],
  ]);
  ViewManager.closeTopView();
  expect(inSight("MailView", "BagView")).toEqual(["BagView"]);
  // The excluded window stays open and counts as if no screen were left, so the game asks to
  // leave.
  ViewManager.closeTopView({ BagView: true });
  expect([inSight("BagView"), exit.mock.calls.length]).toEqual([["BagView"], 1]);
  // The first call closes the window, and the second finds nothing to close and asks to leave
  // again.
  ViewManager.closeTopView();
  ViewManager.closeTopView();
  expect([inSight("BagView"), exit.mock.calls.length]).toEqual([[], 2]);
});

test("the browser's back button closes a tip before the window below it", () => {
  const dispatched = vi.spyOn(Dispatcher, "dispatchEvent");
  open("BagView");
  open("TipView", { depth: LayerDepth.Tips });
  ViewManager.hadEnterGame = true;
  // With a tip open, the tip is closed directly and no event is sent. The second call finds no tip
  // and sends the event instead.
  ViewManager.goBack();
  expect(inSight("TipView", "BagView")).toEqual(["BagView"]);
  expect(dispatched).not.toHaveBeenCalledWith("Close_Top_View");
  ViewManager.goBack();
  expect(dispatched).toHaveBeenCalledWith("Close_Top_View");
  // ViewManager keeps this flag when its screens are cleared, so it is reset by hand.
  ViewManager.hadEnterGame = false;
});

test("the front screen can be queried for one layer, or for all that aren't excluded", () => {
  open("BagView");
  open("MailView", { depth: LayerDepth.PopWindow });
  open("TipView", { depth: LayerDepth.Message });
  expect(ViewManager.getLayerTopWindow(LayerDepth.Window)?.viewClass).toBe("MailView");
  // The third argument excludes screens by their component, and BagView uses Plain.
  expect(ViewManager.getLayerTopWindow(LayerDepth.Window, [], ["Plain"])).toBeUndefined();
  // With null the front screen of any layer is sought. The message is excluded, so the pop-up wins
  // over the window.
  expect(ViewManager.getLayerTopWindow(null, [LayerDepth.Message])?.viewClass).toBe("MailView");
  expect(ViewManager.isInMainUIView()).toBe(false);
});

test("the texts of a screen that is built for the first time appear over several frames, except hidden ones", () => {
  const view = open("BagView", { component: "Twelve" });
  const texts = view.view!.children as readonly UIText[];
  // Hidden by the code of a screen, this text must not be revealed by the gradual appearance, so
  // the count ends at 11 instead of 12.
  texts[2]!.visible = false;
  const shown = () => texts.filter((one: UIObject) => one.internalVisible).length;
  const counts = Array.from({ length: 5 }, () => {
    Clock.tick(1 / 30);
    return shown();
  });
  expect(counts).toEqual([2, 5, 7, 9, 11]);
  ViewManager.close<string>("BagView");
  // A new screen of the same design shows its twelve texts at once, without waiting for a frame.
  const again = open("BagView", { component: "Twelve" });
  expect(again.view!.children.every((one) => one.internalVisible)).toBe(true);
});

// Up to a height of 1440 nothing is left free. At 1500 there are 80 above and 1500 - 80 - 1410 =
// 10 below, at 1600 it is 80 and 1600 - 80 - 1488 = 32.
test.each([
  ["an ordinary screen", 1280, 1280, 0],
  ["the highest normal screen", 1440, 1440, 0],
  ["a tall screen", 1500, 1410, 80],
  ["a very tall screen", 1600, 1488, 80],
])("a full screen leaves space for the device's notch and home bar: %s", (_case, height, viewHeight, top) => {
  vi.stubGlobal("__SCREEN_HEAD_HEIGHT__", 80);
  const stage = startScreens(720, height);
  const view = open("BagView");
  expect([view.view!.height, view.view!.localToGlobal().y]).toEqual([viewHeight, top]);
  // The open screen must follow a change of size: at 1280 it fills the stage again, without the
  // space on top.
  stage.fit(720, 1280);
  expect([view.view!.height, view.view!.localToGlobal().y]).toEqual([1280, 0]);
  vi.unstubAllGlobals();
});

test("a closed screen's timers stop, and it is destroyed even if its hooks throw errors", () => {
  const logged = vi.spyOn(console, "error").mockImplementation(() => {});
  const view = open("BagView");
  const tick = vi.fn();
  view.schedule(tick, 0.5);
  // This error is logged once and must not stop the rest of the closing.
  view._closeCallBack = () => {
    throw new Error("broken on purpose");
  };
  view.closeView();
  advance(1);
  // Clearing the timers of a closed screen must not cancel its own destruction.
  view.unscheduleAllCallbacks();
  advance(2);
  expect([tick.mock.calls.length, logged.mock.calls.length, view.isDestroy]).toEqual([0, 1, true]);
});
