import { LayerDepth, type View, ViewManager, withDesign } from "#core";
import { ModelManager, Window } from "#game";
import type { Address } from "#uikit";

/** A pop-up in which the player decides about waiting pieces. It is needed again and again, so closing only hides it. */
export class DecisionWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;
  override _closeViewType = 1 as const;
  protected readonly model = ModelManager.EquipModel;

  override _initEvent() {
    this._closeBtn?.addClickListener(() => this.onBgCloseView());
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.arrive();
  }

  /** Who walks away from a decision doesn't want automatic refining to go on. */
  override onBgCloseView() {
    this.model.setCheckAutoRestart(false);
    this.closeView();
  }

  view_open(_event: string, opened: View) {
    if (opened === this || !this._isActive) return;
    if (!ViewManager.isInMainUIView() && !ViewManager.isEquipView()) this.closeView();
  }
}

export const decisionWindowOf = <A extends Address>(address: A) => withDesign(DecisionWindow, address);
