/*
 * Keeps visible buttons in `list_btn` and moves hidden ones back to the view, so that they leave
 * no gap.
 */
import { KitEvent, type UIList, type UIObject } from "#uikit";
import { Widget } from "./Widget";

/** Arranges the visible buttons side by side, in the order of the design. */
export class ButtonList extends Widget<{ list_btn: UIList }> {
  private buttons: UIObject[] = [];

  override _initOnce() {
    this.buttons = this.view.children.filter((child) => child !== this.ui.list_btn).sort((a, b) => a.x - b.x);
    for (const button of this.buttons) {
      button.on(KitEvent.VisibleChanged, () => this.place(button));
      this.place(button);
    }
  }

  private place(button: UIObject) {
    const list = this.ui.list_btn;
    const before = this.buttons.slice(0, this.buttons.indexOf(button));
    // The index counts the earlier buttons now in the list: with A and C shown, B goes in at 1,
    // before C.
    if (button.visible) list.addChildAt(button, before.filter(({ parent }) => parent === list).length);
    else this.view.addChild(button);
  }
}
