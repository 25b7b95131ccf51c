import type { UIComponent, UIObject } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { ViewEventType } from "../Consts/ViewEventType";
import { Dispatcher } from "./Dispatcher";
import { type Layers, layerOf } from "./Layers";
import { animateOut, keepDrawnUntilCovered, leaveSnapshot } from "./screenTransitions";
import type { View, ViewArgs } from "./View";

/** The bar with page buttons at the bottom of the main screen. It moves to the page in front. */
export interface BottomBar {
  curParentViewName: string;
  /** Does nothing if the screen isn't one of the bar's pages. */
  addToWin(screen: UIComponent): void;
}

/** Screens in these layers don't hide other screens. */
const INDEPENDENT_LAYERS = new Set([LayerDepth.Message, LayerDepth.RollTips, LayerDepth.WindowUI]);

/**
 * Decides after every change which screens are visible: the front window, with the front pop-up over it, and what these
 * leave visible by `noHideLast`; the main screen only if no window is open; and of most other layers only the front
 * screen.
 */
export class ViewVisibility {
  mainView?: View;
  bottomBar?: BottomBar;

  constructor(
    private readonly layers: Layers,
    private readonly viewWithRoot: (component: UIObject) => View | undefined,
  ) {}

  refresh(view: View, isClosing: boolean) {
    const layer = layerOf(view._rootDepth);
    if (!view.view || INDEPENDENT_LAYERS.has(layer)) return;
    const leaving = isClosing ? view.view : undefined;
    if (layer !== LayerDepth.Window && layer !== LayerDepth.OverGame) this.showFront(layer, leaving);
    const hasWindow = this.showFrontWindow(leaving);
    const main = this.layers.get(LayerDepth.MainUI);
    const coversMain = hasWindow && main.visible;
    this.showMainScreen(!hasWindow);
    if (coversMain) keepDrawnUntilCovered(view.view, [main, this.mainView?.view]);
    if (layer === LayerDepth.MainUI) this.changeMainView(isClosing ? undefined : view);
    if (layer === LayerDepth.Window) this.layers.sortChildren(layer);
    Dispatcher.dispatchEvent(ViewEventType.view_change, view);
  }

  showMainScreen(visible: boolean) {
    if (visible && !this.isMainViewCopied()) this.moveBottomBar(this.mainView);
    this.layers.get(LayerDepth.MainUI).visible = visible;
    this.mainView?.setVisible(visible);
  }

  moveBottomBar(view: View | undefined) {
    if (view?.view) this.bottomBar?.addToWin(view.view);
  }

  private changeMainView(view: View | undefined) {
    this.mainView = view;
    view?.setVisible(true);
    this.moveBottomBar(view);
  }

  private showFront(layer: LayerDepth, leaving: UIObject | undefined) {
    const children = this.layers.frontToBack(layer);
    const front = children.find((child) => child !== leaving && !this.viewWithRoot(child)?._isHiding);
    for (const child of children) {
      if (child !== front) animateOut(child);
      child.visible = child === front;
    }
  }

  /** Also shows the front pop-up. Returns whether a window is open, not counting pop-ups. */
  private showFrontWindow(leaving: UIObject | undefined): boolean {
    let front: UIObject | undefined;
    let [hasWindow, hasPopUp] = [false, false];
    for (const child of this.layers.frontToBack(LayerDepth.Window)) {
      if (child === leaving) continue;
      const view = this.viewWithRoot(child);
      const isWindow = view?._rootDepth === LayerDepth.Window;
      if (view && !view._isHiding && !hasWindow && (isWindow || !hasPopUp)) {
        child.visible = true;
        if (isWindow && !front) this.moveBottomBar(view);
        if (isWindow) front ??= child;
        if ((view._args as ViewArgs).noHideLast) continue;
        if (isWindow) hasWindow = true;
        else hasPopUp = true;
      } else {
        if (front) leaveSnapshot(child, front);
        else animateOut(child);
        child.visible = false;
      }
    }
    return front !== undefined;
  }

  /** The dungeon page (`MainUICopyView`) covers the main screen, and has the bottom bar then. */
  private isMainViewCopied() {
    return this.layers
      .get(LayerDepth.PopMainUI)
      .children.map(this.viewWithRoot)
      .some((view) => view?._viewName === "MainUICopyView" && !view._isHiding);
  }
}
