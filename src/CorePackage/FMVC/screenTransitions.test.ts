/*
 * Checks what is drawn and what can be touched while screens open and close with an animation. The
 * view classes share one design and differ in their layer, their closing type and whether they
 * call animateIn, which PlainView and HomeView don't. Snapshots are found as nodes called "still"
 * in the layer of the screen they replace, and their textures come from a mocked renderer. Time
 * passes only through advance, so a test can look into the middle of an animation.
 */
import { Texture } from "pixi.js";
import { beforeEach, expect, test, vi } from "vitest";
import { blankSource } from "../../engine/textures";
import { LayerDepth } from "../Consts/LayerDepthType";
import { animateIn } from "./screenTransitions";
import { addPackage, advance, component, startScreens, text } from "./testScreens";
import { View } from "./View";
import { ViewManager } from "./ViewManager";

class PlainView extends View {
  override _packName = "Test";
  override _compName = "Framed";
}

class PopView extends PlainView {
  /**
   * With declare, no field is created here that would reset the arguments set by the base class.
   */
  declare _args: { hides?: boolean };
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * animateIn also remembers the background, and animateOut does nothing for a screen without a
   * remembered one.
   */
  override _initUI() {
    this._closeViewType = this._args.hides ? 1 : 0;
    animateIn(this.view!, this.background, "popup");
  }
  get background() {
    return this.view!.getChild("ground")!;
  }
}

class TipView extends PopView {
  override _rootDepth = LayerDepth.Tips;
}

class HomeView extends PlainView {
  override _rootDepth = LayerDepth.MainUI;
}

class PageView extends PopView {
  override _rootDepth = LayerDepth.Window;
}

class BarPage extends PageView {
  override _compName = "Barred";
}

const backgroundPart = text("ground", { type: "component", size: [720, 1280] });
/**
 * The bar ends at the lower edge of the screen: 1092 + 188 = 1280.
 */
const barPlace = text("bottomBtnBar", { type: "component", xy: [0, 1092], size: [720, 188] });
addPackage("Test", {
  Framed: component("0001", [backgroundPart, text("title")]),
  Barred: component("0002", [backgroundPart, text("title"), barPlace]),
});
const stage = startScreens();
ViewManager.register({ PlainView, PopView, TipView, HomeView, PageView, BarPage });
const layer = ViewManager.getParentLayer(LayerDepth.Window).node;
const stills = ({ children } = layer) => children.filter(({ name }) => name === "still");

const generateTexture = vi.fn<() => Texture>();
Object.assign(stage, { renderer: { generateTexture } });

// The order matters: clearing may itself leave snapshots, one second outlasts them, and only then
// are the recorded calls dropped. The implementation is set again because one test makes it throw.
// It returns a new texture per call, since a snapshot destroys its own.
beforeEach(() => {
  generateTexture.mockImplementation(() => new Texture({ source: blankSource(8, 8) }));
  ViewManager.clear();
  advance(1);
  generateTexture.mockClear();
});

/**
 * One second is longer than the entrance of 0.24 seconds, so both screens are at rest when they
 * are returned.
 */
function openBoth(args = {}) {
  const behind = ViewManager.openByName("PlainView")!;
  const popUp = ViewManager.openByName("PopView", args) as PopView;
  advance(1);
  return { behind, popUp };
}

test.each([{ hides: false }, { hides: true }])(
  "a pop-up is gone at once, and a snapshot of it shrinks and fades in its place (%o)",
  (args) => {
    const { behind, popUp } = openBoth(args);
    const { background } = popUp;
    popUp.closeView();
    expect(ViewManager.isShow<string>("PopView")).toBe(false);
    expect(behind.view!.node.isAbove(stage.scene.hitTest({ x: 360, y: 640 })!)).toBe(true);
    // animateOut enlarges the background by 1 / 0.94 for the picture and must set it back, because
    // a hidden pop-up is used again.
    expect(background.scaleX).toBe(1);
    expect(stills()).toHaveLength(1);

    const [still] = stills();
    expect(layer.drawnChildren.findLast(({ active }) => active)?.name).toBe("still");
    expect(still.localToGlobal({ x: 0, y: 0 })).toEqual({ x: 360, y: 640 });
    const { width, height } = still;
    const looks = [];
    // Samples the snapshot per frame until it is destroyed. The limit of 30 only keeps a snapshot
    // that never ends from hanging the test.
    for (; still.isValid && looks.length < 30; advance(1 / 30)) looks.push([still.scale, still.opacity]);
    expect(looks[0]).toEqual([1, 255]);
    expect(looks.length).toBeGreaterThan(2);
    // The slice starts at the second sample, so looks[frame] is the sample before the current one.
    for (const [frame, [scale, opacity]] of looks.slice(1).entries()) {
      expect(scale).toBeLessThan(looks[frame][0]);
      expect(opacity).toBeLessThan(looks[frame][1]);
      // At the final scale of 0.94 a stage 720 wide is still covered only if the snapshot is at
      // least 720 / 0.94, about 766, wide.
      expect(scale * width).toBeGreaterThanOrEqual(stage.width);
      expect(scale * height).toBeGreaterThanOrEqual(stage.height);
    }
    expect(stills()).toEqual([]);
    expect(generateTexture.mock.results.map(({ value }) => value.destroyed)).toEqual([true]);
  },
);

test.each(["PopView", "TipView"])(
  "a snapshot of a %s fades while another one appears over it",
  (className) => {
    const { node } = ViewManager.openByName(className)!.view!;
    advance(1);
    // The same class under another name gives a second screen in the same layer, which hides the
    // first.
    ViewManager.openByName("another", { className });
    expect([node.activeInHierarchy, stills(node.parent!).length]).toEqual([false, 1]);
    advance(1);
    expect(stills(node.parent!)).toEqual([]);
  },
);

test.each([
  ["stays open", false],
  ["closes at once", true],
])("the main screen is still drawn while a window that %s is appearing over it", (_case, closes) => {
  const { node } = ViewManager.openByName("HomeView")!.view!;
  const isDrawn = () => node.view.visible && node.parent!.view.visible;
  const page = ViewManager.openByName("PageView")!;
  // 0.1 seconds is less than the 0.18 for which a covered screen stays drawn, so the main screen
  // is already inactive but still visible.
  advance(0.1);
  expect([node.activeInHierarchy, isDrawn()]).toEqual([false, true]);
  if (closes) page.closeView();
  advance(1);
  expect(isDrawn()).toBe(closes);
});

test("the bottom bar doesn't move or fade while its page appears over a snapshot of the previous page", () => {
  ViewManager.openByName("PageView");
  advance(1);
  const { view } = ViewManager.openByName("BarPage")!;
  const [bar, title] = ["bottomBtnBar", "title"].map((name) => view!.getChild(name)!);
  // Ten frames are about 0.33 seconds, longer than the entrance. The page scales around its middle
  // while the bar is scaled the opposite way around the same point, so only rounding may move it.
  for (let frame = 0; frame < 10; frame++, advance(1 / 30)) {
    const { x, y } = bar.localToGlobal();
    expect(Math.hypot(x, y - 1092)).toBeLessThan(0.01);
    // On a page with a bar the other parts fade one by one. Fading the page itself would fade the
    // bar too.
    expect(view!.alpha * bar.alpha).toBe(1);
    if (title.alpha < 1) expect(stills()).toHaveLength(1);
  }
  expect([title.alpha, stills()]).toEqual([1, []]);
});

test("a screen that appeared without animation closes without one, and a failed snapshot doesn't stop a screen from closing", () => {
  const { behind, popUp } = openBoth();
  // This screen never called animateIn, so closing it must not take a picture.
  behind.closeView();
  expect(generateTexture).not.toHaveBeenCalled();

  const complaint = vi.spyOn(console, "error").mockImplementation(() => {});
  generateTexture.mockImplementation(() => {
    throw new Error("the card is lost");
  });
  popUp.closeView();
  expect(complaint).toHaveBeenCalledOnce();
  expect(layer.children).toEqual([]);
});

test("a new screen ignores touches for a moment, because they may be meant for what was there before", () => {
  ViewManager.openByName("PlainView");
  advance(1);
  ViewManager.openByName("PopView");
  const isTouched = () => stage.touches.pathAt(360, 640).length > 0;
  // The path is empty although PlainView lies behind: the touch is swallowed, not passed on.
  expect(isTouched()).toBe(false);
  advance(0.5);
  expect(isTouched()).toBe(true);
});
