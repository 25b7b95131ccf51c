/*
 * Shows a short text that doesn't take touches, and moves it up when an alert would cover it.
 */
import type { UIComponent, UIRichText } from "#uikit";
import { LayerDepth } from "../Consts/LayerDepthType";
import { View } from "../FMVC/View";
import { AlertBase } from "./AlertBase";

/** A toast. `RollTipsUtil` opens, moves and closes it. */
export class RollTipsView extends View {
  declare ui: { title: UIRichText; node_root?: UIComponent };
  declare _args: { text: string | number; _rootDepth?: LayerDepth };

  override init({ _rootDepth }: this["_args"]) {
    this._packName = "UIPublic_Window";
    this._compName = "RollTipsView";
    this._rootDepth = _rootDepth ?? LayerDepth.RollTips;
  }

  override _initUI() {
    // Taps go through to what is behind the toast.
    this.view!.touchable = false;
    this.ui.title.text = String(this._args.text);
  }

  view_open(_event: string, view: View) {
    if (view instanceof AlertBase) this.stayAbove(view);
  }

  /**
   * Only ever moves the toast up. With a frame top of 300 and a toast 40 high, `y` becomes 260,
   * unless it was less already. Designs without `node_root` stay where they are.
   */
  stayAbove({ ui: { frame } }: AlertBase) {
    const { node_root: toast } = this.ui;
    if (toast) toast.y = Math.min(toast.y, frame.top - toast.height);
  }
}
