import type { UIComponent, UIObject } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { ViewEventType } from "../Consts/ViewEventType";
import { awaitArrival, depart, leaveStill } from "./arrive";
import { Dispatcher } from "./Dispatcher";
import { type Layers, layerOf } from "./Layers";
import type { View, ViewArgs } from "./View";

/** The bar of pages at the foot of the main screen. It follows whichever of its pages is in front. */
export interface BottomBar {
  /** The screen that holds the bar now. */
  curParentViewName: string;
  /** Does nothing for a screen that is none of the bar's pages. */
  addToWin(screen: UIComponent): void;
}

/** Screens of these layers leave all others as they are. */
const BYSTANDERS = new Set([LayerDepth.Message, LayerDepth.RollTips, LayerDepth.WindowUI]);

/**
 * Decides after every change what can be seen: of the windows the front one with the front pop-up over it,
 * of the main screen nothing while a window is open, of every other layer its front screen.
 */
export class Sight {
  mainView?: View;
  bottomBar?: BottomBar;

  constructor(
    private readonly layers: Layers,
    /** The screen that a component of a layer belongs to. */
    private readonly viewOf: (component: UIObject) => View | undefined,
  ) {}

  refresh(view: View, isClosing: boolean) {
    const layer = layerOf(view._rootDepth);
    if (!view.view || BYSTANDERS.has(layer)) return;
    const leaving = isClosing ? view.view : undefined;
    if (layer !== LayerDepth.Window && layer !== LayerDepth.OverGame) this.showFront(layer, leaving);
    const hasWindow = this.showFrontWindow(leaving, !(view._args as ViewArgs).noHideLast);
    const main = this.layers.get(LayerDepth.MainUI);
    const coversMain = hasWindow && main.visible;
    this.showMainScreen(!hasWindow);
    if (coversMain) awaitArrival(view.view, [main, this.mainView?.view]);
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
    const front = children.find((child) => child !== leaving && !this.viewOf(child)?._isHiding);
    for (const child of children) child.visible = child === front;
  }

  /** The answer is whether a window is open, pop-ups aside. */
  private showFrontWindow(leaving: UIObject | undefined, hidesOthers: boolean) {
    let window: UIObject | undefined;
    let popUp: UIObject | undefined;
    for (const child of this.layers.frontToBack(LayerDepth.Window)) {
      if (child === leaving) continue;
      const view = this.viewOf(child);
      const canShow = !!view && !view._isHiding;
      if (canShow && !window && view._rootDepth === LayerDepth.Window) {
        window = child;
        child.visible = true;
        this.moveBottomBar(view);
      } else if (canShow && !window && !popUp && view._rootDepth === LayerDepth.PopWindow) {
        popUp = child;
        child.visible = true;
      } else if (hidesOthers) {
        if (window) leaveStill(child, window);
        else depart(child);
        child.visible = false;
      }
    }
    return window !== undefined;
  }

  /** The copy page shows the main screen's own bar. */
  private isMainViewCopied() {
    return this.layers
      .get(LayerDepth.PopMainUI)
      .children.map(this.viewOf)
      .some((view) => view?._viewName === "MainUICopyView" && !view._isHiding);
  }
}
