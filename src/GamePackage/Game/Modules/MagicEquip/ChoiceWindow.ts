import { LayerDepth, type View, ViewManager, withDesign } from "#core";
import { ModelManager, Window } from "#game";
import type { DesignPath } from "#uikit";

/** A pop-up in which the player chooses among pieces. It gives way to any window that isn't about equipment. */
export class ChoiceWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly model = ModelManager.MagicEquipModel;

  view_open(_event: string, opened: View) {
    // Questions, tips and toasts pass over it.
    if (opened === this || !this._isActive || opened._rootDepth > this._rootDepth) return;
    // What an heir shows in its place would cover the window that it makes way for.
    if (!ViewManager.isInMainUIView() && !ViewManager.isEquipView()) super.closeView();
  }
}

export const choiceWindowOf = <A extends DesignPath>(address: A) => withDesign(ChoiceWindow, address);
