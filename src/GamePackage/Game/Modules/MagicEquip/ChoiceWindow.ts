import { LayerDepth, type View, ViewManager, withDesign } from "#core";
import { ModelManager, Window } from "#game";
import type { DesignPath } from "#uikit";

/**
 * Base of pop-ups in which the player chooses magic equipment. They close when another window opens, unless it is also
 * one for choosing equipment.
 */
export class ChoiceWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly model = ModelManager.MagicEquipModel;

  view_open(_event: string, opened: View) {
    // Confirmations, item details and toasts don't close it.
    if (opened === this || !this._isActive || opened._rootDepth > this._rootDepth) return;
    // A subclass's `closeView` may also open another window, which would cover the one that has just opened.
    if (!ViewManager.isInMainUIView() && !ViewManager.isEquipView()) super.closeView();
  }
}

export const choiceWindowOf = <A extends DesignPath>(address: A) => withDesign(ChoiceWindow, address);
