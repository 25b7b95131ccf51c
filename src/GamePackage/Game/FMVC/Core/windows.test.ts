/*
 * Runs `Window` and `MutiWindow` on small designs built in memory, with simulated touches and a
 * clock that moves only when a test calls `advance`. Pages write their lifecycle into `calls`, and
 * a simple currency bar keeps the codes it was last given in `shown`. The package "Late" isn't
 * added at the start, so tests can decide when, or whether, the page that needs it arrives.
 * `beforeEach` closes the views and empties `calls`, but leaves `shown` as it is.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, Scheduler, type View, ViewManager } from "#core";
import {
  type ChildData,
  editing,
  type UIComponent,
  UIInput,
  type UIList,
  type UIObject,
  UIPackage,
} from "#uikit";
import {
  addPackage,
  advance,
  component,
  holdPackages,
  startScreens,
  text,
} from "../../../../CorePackage/FMVC/testScreens";
import { RedManager } from "../../Manager/RedManager";
import type { ShownMoney } from "../../UI/Global/MoneyBar";
import { ModuleUtil } from "../../Utils/ModuleUtil";
import { BindView } from "./BindView";
import { MutiWindow, type Tab } from "./MutiWindow";
import { registerFeature } from "./registerFeature";
import { Window } from "./Window";

const part = (name: string, src: string, size: [number, number] = [600, 900]): ChildData => ({
  type: "component",
  name,
  src,
  xy: [60, 100],
  size,
});
const loader: ChildData = { type: "loader", name: "fullScreen", xy: [0, 0], size: [600, 900] };
/**
 * Also used for the dark background and the currency bar, which need nothing more than a component
 * with the right name.
 */
const buttonAt = (name: string, x = 60) => ({
  ...part(name, "Button", [60, 60]),
  xy: [x, 100] as [number, number],
});

let calls: string[];
let stage: ReturnType<typeof startScreens>;

class TestWindow extends Window {
  /**
   * Lets a test tap right after it has opened the window.
   */
  protected override touchBlockSeconds = 0;
  /**
   * The argument `design` selects one of the components of the package "Test", so one class covers
   * the different frames.
   */
  override init({ design = "Framed" }) {
    this._packName = "Test";
    this._compName = design;
  }
}

class PageView extends Window {
  override isAutoSizeToParent = true;
  override showMoneyType = [{ type: 2, code: 1 }];
  override init() {
    // LateView has its design in a package of its own, which has to load first; the other pages
    // are built at once.
    this._packName = this.constructor.name === "LateView" ? "Late" : "Test";
    this._compName = "Page";
    this._isFullScreen = false;
  }
  override _initUI() {
    this.record("built");
  }
  _refresh() {
    this.record("refreshed");
  }
  override _exit() {
    this.record("ended");
  }
  private record(what: string) {
    calls.push(`${this.constructor.name} ${what}`);
  }
}
class FirstView extends PageView {}
class SecondView extends PageView {
  /**
   * An empty list is a choice too: selecting this page empties the currency bar.
   */
  override showMoneyType: ShownMoney[] = [];
}
class LateView extends PageView {}

class TabbedWindow extends MutiWindow {
  protected override touchBlockSeconds = 0;
  override init() {
    this._packName = "Test";
    this._compName = "Tabbed";
  }
}

/**
 * The name matters: registering it as a binder creates `bindMoneyBar`, which `Window` calls for
 * the child "moneyComp" of its frame.
 */
class MoneyBar extends BindView {
  setData(currencies: ShownMoney[]) {
    shown = currencies.map(({ code }) => code);
  }
}
let shown: number[];

beforeAll(() => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  // Framed, Nested and Bare cover the three places where `Window` looks for its frame: "frame",
  // "win.frame" and the root itself. Older differs from Framed in the spelling "blackbg". The
  // controller of Tabbed lists its pages in another order than `tabs` below: SecondView is page 2
  // there, but tab 1.
  addPackage("Test", {
    Button: component("0001", [text("title"), { ...text("img_red"), visible: false }], {
      role: "button",
      size: [60, 60],
      controllers: [{ name: "lock", pages: ["open", "locked"] }],
    }),
    Frame: component("0002", [
      loader,
      buttonAt("closeButton"),
      buttonAt("moneyComp", 160),
      part("contentNode", "Room", [600, 700]),
    ]),
    Room: component("0009", [], { size: [600, 700], opaque: false }),
    Win: component("0003", [part("frame", "Frame")]),
    Framed: component("0004", [{ ...buttonAt("blackBg"), size: [720, 1280] }, part("frame", "Frame")]),
    Older: component("0010", [{ ...buttonAt("blackbg"), size: [720, 1280] }, part("frame", "Frame")]),
    Nested: component("0005", [part("win", "Win")]),
    Bare: component("0006", [buttonAt("closeButton")]),
    Page: component("0007", [text("title")]),
    Tabbed: component(
      "0008",
      [
        part("frame", "Frame"),
        {
          type: "list",
          name: "tabBar",
          xy: [0, 0],
          size: [600, 64],
          list: { item: "Button", layout: "row", controller: "viewCtrl" },
        },
      ],
      {
        controllers: [{ name: "viewCtrl", pages: ["FirstView", "LateView", "SecondView", "plain"] }],
      },
    ),
  });
  stage = startScreens();
  registerFeature({
    views: { TestWindow, TabbedWindow, FirstView, SecondView, LateView },
    binders: { MoneyBar },
  });
});

beforeEach(() => {
  ViewManager.clear();
  calls = [];
});

const open = <Kind extends View>(name: string, args = {}) => ViewManager.openByName(name, args) as Kind;

/**
 * Taps the middle unless a point inside the object is given. Touches count their height from the
 * bottom of the stage, global coordinates from the top, hence the subtraction.
 */
function tap(object: UIObject | null, across = object!.width / 2, down = object!.height / 2) {
  const { x, y } = object!.localToGlobal(across, down);
  stage.touches.begin(1, x, stage.height - y);
  stage.touches.end(1, x, stage.height - y);
}

test.each([
  ["Framed", "frame.closeButton"],
  ["Nested", "win.frame.closeButton"],
  ["Bare", "closeButton"],
])("a window of the design %s closes with its close button", (design, button) => {
  const window = open("TestWindow", { design });
  expect(ViewManager.getWindowCount()).toBe(1);
  tap(window.view!.getChild(button));
  expect(ViewManager.getView<string>("TestWindow")).toBe(false);
  // The window is gone from `getView` at once, but it is counted until its `__onExit` has run a
  // moment later.
  advance(0.1);
  expect(ViewManager.getWindowCount()).toBe(0);
});

test.each(["Framed", "Older"])("a tap beside the window %s closes it only if that is allowed", (design) => {
  const window = open<TestWindow>("TestWindow", { design });
  // The second run taps where the first has just closed its window: a quick second tap there would be ignored.
  advance(0.5);
  // `_bgClose` is read at each tap, so it can change while the window is open.
  window._bgClose = false;
  // In the design the background starts at 60, 100, so this point is at 710, 110 of the window, to
  // the right of the frame, which ends at 660.
  tap(window.blackBg, 650, 10);
  expect(ViewManager.isShow<string>("TestWindow")).toBe(true);
  window._bgClose = true;
  tap(window.blackBg, 650, 10);
  expect(ViewManager.isShow<string>("TestWindow")).toBe(false);
});

test("a tap beside a window closes only the keyboard while the player is typing", () => {
  // The least an editor must offer: opening it returns something that can be closed. Without one
  // the input could not be edited in a test.
  editing.editor = { open: () => ({ close() {} }) };
  const window = open<TestWindow>("TestWindow");
  const input = window.view!.addChild(new UIInput());
  input.requestFocus();
  advance(0.5);
  tap(window.blackBg, 650, 10);
  input.loseFocus();
  expect(ViewManager.isShow<string>("TestWindow")).toBe(true);
  // Leaves a pause between the taps, as a quick second tap at the same place would be ignored.
  advance(0.5);
  tap(window.blackBg, 650, 10);
  expect(ViewManager.isShow<string>("TestWindow")).toBe(false);
  // The editor is shared by all inputs, so later tests must not find this one.
  editing.editor = null;
});

test('the background is an image of the folder "Bg", or any image given by its full path', () => {
  const window = open<TestWindow>("TestWindow");
  const picture = () => window._frame.getChild("fullScreen")!.icon;
  expect(picture()).toBe("Bg/common_bg.jpg");
  window.setBg("hall.png");
  expect(picture()).toBe("Bg/hall.png");
  window.setBg("UI/hall.png", true);
  window.setBg("");
  // Without a path `setBg` clears the image and returns before it assigns `_defaultBg`, which
  // therefore keeps the last image.
  expect([picture(), window._defaultBg]).toEqual(["", "UI/hall.png"]);
});

/**
 * `mid` is the module that can lock the tab and `red` the key of its red dot; "plain" has neither,
 * nor a view class. No child of the tab's design is called "nobody", and the tab must appear all
 * the same.
 */
const tabs: Tab[] = [
  { page: "FirstView", mid: 1, btData: { title: "one" } },
  { page: "SecondView", mid: 2, red: "test_second", btData: { title: "two", nobody: "x" } },
  { page: "LateView", mid: 3 },
  { page: "plain" },
];
/**
 * `args` comes last, so a test can replace the tabs with a `viewData` of its own.
 */
const openTabbed = (args = {}) => open<TabbedWindow>("TabbedWindow", { viewData: tabs, ...args });
const tabAt = (window: MutiWindow, index: number) =>
  (window.view!.getChild("tabBar") as UIList).getChildAt<UIComponent>(index)!;

test("a page of a tabbed window is built when it is first selected, and then kept", () => {
  const window = openTabbed();
  expect([calls, shown]).toEqual([["FirstView built"], [1]]);
  tap(tabAt(window, 1));
  expect([window.ctlView.FirstView!.getVisible(), window.ctlView.SecondView!.getVisible()]).toEqual([
    false,
    true,
  ]);
  // SecondView has an empty list of currencies, which replaces the one of FirstView.
  expect(shown).toEqual([]);
  // Coming back refreshes the existing page. A second "FirstView built" would mean that its state
  // was lost.
  window._setPage("FirstView");
  expect([calls, shown]).toEqual([["FirstView built", "SecondView built", "FirstView refreshed"], [1]]);
  expect(window._tabBar!.selectedIndex).toBe(0);
  // Closing a page closes the window around it, and with it the hidden pages.
  window.ctlView.FirstView!.closeView();
  advance(0.1);
  expect(ViewManager.getView<string>("TabbedWindow")).toBe(false);
  // Skips the three lines logged before the closing.
  expect(calls.slice(3)).toEqual(["FirstView ended", "SecondView ended"]);
  expect(ViewManager.getWindowCount()).toBe(0);
});

test("a page fills its place in the tabbed window, also after the device was rotated", () => {
  const window = openTabbed();
  const place = window._frame.getChild<UIComponent>("contentNode")!;
  const { view: page } = window.ctlView.FirstView!;
  expect([page!.width, page!.height]).toEqual([600, 700]);
  // Resizing the place is the effect that a rotation has on the page, which must follow without
  // being selected again.
  place.setSize(600, 1020);
  expect([page!.width, page!.height]).toEqual([600, 1020]);
});

test("a window that is opened again about something else is replaced, unless the player is doing something in it", () => {
  class ItemWindow extends TestWindow {}
  // Keeps its first arguments whatever it is opened with, as a game in progress would.
  class GameWindow extends TestWindow {
    protected override isReplacedByNext = false;
  }
  registerFeature({ views: { ItemWindow, GameWindow } });
  const shownAfter = (name: string, args: object) => {
    ViewManager.openByName(name, args);
    // `getView` returns false for a window that isn't open; `|| undefined` lets the optional
    // access handle that.
    return (ViewManager.getView(name) || undefined)?._args;
  };
  for (const name of ["ItemWindow", "GameWindow"]) {
    const first = { code: 1 };
    ViewManager.openByName(name, first);
    // Without arguments, or with the same, the window only comes to the front.
    expect([shownAfter(name, {}), shownAfter(name, { code: 1 })]).toEqual([first, first]);
    // `code` changes from 1 to 2, a different value under a name the window already has. That
    // replaces ItemWindow, while GameWindow still shows 1.
    expect(shownAfter(name, { code: 2 })).toEqual({ code: name === "ItemWindow" ? 2 : 1 });
    ViewManager.close(name);
  }
});

test("a window shows the currencies it is given; a page of a tabbed window is notified when the player returns to it, and shows its own currencies again", () => {
  const window = openTabbed();
  const page = window.ctlView.FirstView!;
  const comesBack = vi.fn();
  page.ctrlViewChangeEnter = comesBack;
  // Changes the page's own list, so 5 and not the original 1 must return with the page.
  page.setMoneyType([{ type: 2, code: 5 }]);
  window._setPage("SecondView");
  window.setMoneyType([{ type: 2, code: 7 }]);
  // Without a list the call changes nothing, so 7 stays.
  window.setMoneyType();
  expect([shown, comesBack.mock.calls.length]).toEqual([[7], 0]);
  window._setPage("FirstView");
  // The page's 5 wins over the 7 that the window was given in the meantime.
  expect([shown, comesBack.mock.calls.length]).toEqual([[5], 1]);
});

test("a tabbed window that is only hidden hides its pages too, and comes back with the requested page", () => {
  const window = openTabbed();
  const page = window.ctlView.FirstView!;
  const stateOf = () => ({ isHidden: page._isHiding, isActive: page._isActive });
  const comesBack = vi.spyOn(page, "_onUIShowAgain");
  // With this value `closeView` hides the window and keeps it, so the same page object can be
  // checked before and after.
  window._closeViewType = 1;
  window.closeView();
  expect(stateOf()).toEqual({ isHidden: true, isActive: false });
  ViewManager.openByName("TabbedWindow");
  expect([stateOf(), comesBack.mock.calls.length]).toEqual([{ isHidden: false, isActive: true }, 1]);
  window.closeView();
  ViewManager.openByName("TabbedWindow", { page: "SecondView" });
  expect(window.viewCtrl!.selectedPage).toBe("SecondView");
});

test("the requested page is selected once, also if it is the first, and its tab is selected", () => {
  // FirstView would also be selected without a request. Selecting it twice would add a "FirstView
  // refreshed".
  const window = openTabbed({ page: "FirstView" });
  expect(calls).toEqual(["FirstView built"]);
  // The number isn't a position in `tabs`, where 2 would be LateView.
  ViewManager.openByName("TabbedWindow", { page: 2 });
  expect(calls).toEqual(["FirstView built", "SecondView built"]);
  window._setPage("FirstView");
  window._setPage("SecondView");
  // The tab bar follows the order of `tabs`, so SecondView is 1 here although it is page 2 of the
  // controller.
  expect(window._tabBar!.selectedIndex).toBe(1);
});

/**
 * Closes the given modules and opens all others. The mock is removed when the test ends, even if
 * it fails, so that no tab stays locked for the next test.
 */
function lock(...modules: number[]) {
  const moduleOpen = vi.spyOn(ModuleUtil, "moduleOpen").mockImplementation((id) => !modules.includes(id));
  onTestFinished(() => moduleOpen.mockRestore());
}

test("a locked tab can't be opened, and a tab shows the red dot of its feature", () => {
  lock(3);
  const window = openTabbed();
  tap(tabAt(window, 2));
  // The tap on the locked tab must not even start to load its page.
  expect(window.incompleteView).toEqual({});
  expect([window.viewCtrl!.selectedPage, window._tabBar!.selectedIndex]).toEqual(["FirstView", 0]);
  const tabStates = [0, 1, 2]
    .map((index) => tabAt(window, index))
    .map((tab) => [tab.text, tab.getController("lock")!.selectedPage]);
  expect(tabStates).toEqual([
    ["one", "open"],
    ["two", "open"],
    ["", "locked"],
  ]);
  // The dot appears a moment after the value has changed, hence the `advance`.
  RedManager.updateValue("test_second", true);
  advance(0.1);
  expect(tabAt(window, 1).getChild("img_red")!.visible).toBe(true);
});

// Each case lists the lit red dots, the locked modules, the arguments, and the expected page and
// tab. In the third, SecondView has a red dot but module 2 is locked, so FirstView is chosen. In
// the fourth, the dot of "plain" doesn't count because that tab has no module.
test.each<[string, string[], number[], object, string, number]>([
  ["the first unlocked one", [], [1], {}, "SecondView", 2],
  ["the first unlocked one with a red dot", ["test_second"], [], {}, "SecondView", 2],
  ["an unlocked one, even if a locked one has a red dot", ["test_second"], [2], {}, "FirstView", 1],
  ["one that belongs to a module, even if another has a red dot", ["test_plain"], [], {}, "FirstView", 1],
  ["the requested page", ["test_second"], [], { page: "plain" }, "plain", 0],
])("a window that chooses its first tab itself chooses %s", (_case, lit, locked, args, page, tab) => {
  lock(...locked);
  // Sets both keys each time, so a dot lit by the previous case goes out.
  for (const key of ["test_plain", "test_second"] as const) RedManager.updateValue(key, lit.includes(key));
  advance(0.1);
  // "plain" comes first here, so the expected tabs are 0 for it, 1 for FirstView and 2 for
  // SecondView.
  const viewData: Tab[] = [
    { page: "plain", red: "test_plain" },
    { page: "FirstView", mid: 1 },
    { page: "SecondView", mid: 2, red: "test_second" },
  ];
  const window = openTabbed({ viewData, ...args });
  window.openNorMal();
  expect([window.viewCtrl!.selectedPage, window._tabBar!.selectedIndex]).toEqual([page, tab]);
});

/** The pages are built a frame after their package has arrived. */
async function arrive(finishLoading: () => void) {
  addPackage("Late", { Page: component("0001", []) });
  // Later tests need the package to be missing again.
  onTestFinished(() => void UIPackage.remove("Late"));
  finishLoading();
  // Waiting for `setImmediate` lets the promises of the finished loading settle before the next
  // frame.
  await new Promise(setImmediate);
  advance(1 / 30);
}

test("a page that loads late stays hidden until the player returns to it", async () => {
  const finishLoading = holdPackages();
  const window = openTabbed({ page: "LateView" });
  window._setPage("plain");
  await arrive(finishLoading);
  // The page is built although another one is selected, but it stays invisible and must not put
  // its currency into the bar.
  expect([calls, window.ctlView.LateView!.getVisible(), shown]).toEqual([["LateView built"], false, []]);
  window._setPage("LateView");
  expect([calls, window.ctlView.LateView!.getVisible(), shown]).toEqual([
    ["LateView built", "LateView refreshed"],
    true,
    [1],
  ]);
});

test("a page that loads after its window was closed is never built", async () => {
  const listeners = Dispatcher.listenerCount;
  const finishLoading = holdPackages();
  const window = openTabbed({ page: "LateView" });
  // Leaving and returning while the page loads must wait for the load under way; a second LateView
  // would show up as another `addComponent`.
  const addPage = vi.spyOn(window.node, "addComponent");
  window._setPage("plain");
  window._setPage("LateView");
  expect(addPage.mock.calls.filter(([kind]) => kind === LateView)).toEqual([]);
  window.closeView();
  advance(3);
  await arrive(finishLoading);
  expect(calls).toEqual([]);
  // The abandoned page leaves neither listeners nor scheduled calls behind.
  expect([Dispatcher.listenerCount, Scheduler.stack.size]).toEqual([listeners, 0]);
});

test("a page that failed to load or to build is tried again at the next tap", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const finishLoading = holdPackages();
  const window = openTabbed({ page: "LateView" });
  finishLoading(new Error("gone"));
  await new Promise(setImmediate);
  advance(3);
  // Fails the first time only; the next attempt runs the real `_initUI`.
  vi.spyOn(SecondView.prototype, "_initUI").mockImplementationOnce(() => {
    throw new Error("once");
  });
  tap(tabAt(window, 1));
  advance(3);
  // A page that failed must not stay registered, or the next tap would take it for finished.
  expect(Object.keys(window.ctlView)).toEqual([]);
  // Also ends the silencing of `console.log` from `beforeAll`, so the next line sets it up again.
  vi.restoreAllMocks();
  vi.spyOn(console, "log").mockImplementation(() => {});
  addPackage("Late", { Page: component("0001", []) });
  onTestFinished(() => void UIPackage.remove("Late"));
  for (const tab of [2, 1]) {
    tap(tabAt(window, tab));
    advance(1);
  }
  // The keys are in the order of the taps: tab 2 is LateView, tab 1 SecondView.
  expect(Object.keys(window.ctlView)).toEqual(["LateView", "SecondView"]);
});
