/*
 * Shows a text in a bubble sized to fit it. `showAt` hides the bubble, measures the text, and
 * schedules the positioning for a moment later. The window passes both its first opening and each
 * reopening through `showAt`, so one bubble serves them all.
 */
import { LayerDepth } from "#core";
import { KitEvent, type UIObject } from "#uikit";
import { BindManager } from "../../FMVC/Core/BindManager";
import { binderOf, windowOf } from "../../FMVC/Core/viewBaseClasses";
import { type Anchor, anchorOf, positionBubble, widestBubble } from "./positionBubble";

/** Seconds from the tap to the bubble. */
const DELAY = 0.1;
const LOWER_IN_WINDOW = 50;

/** A text bubble, alone in `GameTipsView` or inside another window. */
export class GameTipsFrame extends binderOf("UIPublic_Window/GameTipsFrame") {
  /**
   * Kept in a field because `hide` needs the same function to unschedule it.
   */
  private point = () => {};

  override _initOnce() {
    this.hide();
  }

  show(text: string, anchor: UIObject) {
    this.showAt(text, anchorOf(anchor), LOWER_IN_WINDOW);
  }

  showAt(text: string, anchor: Anchor, lowerBy = 0) {
    const { txt_desc } = this.ui;
    const widest = widestBubble() - 2 * txt_desc.x;
    // Must run before `point` is replaced, or the positioning for the previous anchor could no
    // longer be cancelled.
    this.hide();
    txt_desc.autoSize = "both";
    txt_desc.text = text;
    // The text is first measured unwrapped. Only if it is too wide does it get a fixed width and
    // grow in height instead.
    if (txt_desc.width > widest) {
      txt_desc.autoSize = "height";
      txt_desc.width = widest;
    }
    this.view.setSize(txt_desc.width + 2 * txt_desc.x, txt_desc.height + 2 * txt_desc.y);
    this.point = () => positionBubble(this.view, anchor, lowerBy);
    this.scheduleOnce(this.point, DELAY);
  }

  hide() {
    this.unschedule(this.point);
    this.view.visible = false;
  }
}

/** Any tap closes it. */
export class GameTipsView extends windowOf("UIPublic_Window/GameTipsView") {
  declare _args: Anchor & { desc: string };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    // When the device is rotated, the object at which the bubble points moves.
    this.view?.on(KitEvent.SizeChanged, () => this.closeView());
    this._onUIShowAgain(this._args);
  }

  override _onUIShowAgain(args: this["_args"]) {
    BindManager.bindGameTipsFrame(this.ui.bubble).showAt(args.desc, args);
  }

  public_close_tips() {
    this.closeView();
  }
}
