/*
 * Lists attribute changes, one line each, and closes when the animation t0 has ended. Showing the
 * view again refills the list and plays t0 once more. The view takes no touches itself.
 */
import { LayerDepth, viewOf } from "#core";
import { ColorUtil } from "../../Utils/ColorUtil";
import type { AttributeChange } from "./compareAttributes";

export class AttrTipsView extends viewOf("UIPublic/AttrTipsView") {
  declare _args: { changes: readonly AttributeChange[] };
  override _rootDepth = LayerDepth.Message;

  override _initUI() {
    this.view.touchable = false;
    this.refreshUI(this._args.changes);
  }

  override _onUIShowAgain({ changes }: this["_args"]) {
    this.refreshUI(changes);
  }

  refreshUI(changes: readonly AttributeChange[]) {
    this.ui.list_attr.fill(changes, (row, [name, change]) => {
      // The sign is read from the text: "-5" is red, "+5" is green.
      const color = ColorUtil.textColorStr_Light[change.startsWith("-") ? "red" : "green"];
      row.ui.lbl_desc.text = `${name} ${ColorUtil.formatColorString1(change, color)}`;
    });
    this.play("t0", () => this.closeView());
  }
}
