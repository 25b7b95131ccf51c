import type { Stage, Touch, TouchKind } from "#engine";
import { UIComponent } from "./UIComponent";
import { editing } from "./UIInput";
import type { UIObject } from "./UIObject";
import { uiContext } from "./uiContext";

/** Also shows popups, which a tap elsewhere closes. */
export class UIRoot extends UIComponent {
  static instance: UIRoot;
  /** Each with the object at which it was opened. */
  private readonly popups = new Map<UIObject, UIObject | undefined>();
  /** Whether the last touch began while the player was typing. On phones it is meant to close the keyboard. */
  hasEndedTyping = false;

  constructor(readonly stage: Stage) {
    super();
    this.name = "root";
    this.opaque = false;
    uiContext.top = this.node;
    uiContext.touches = stage.touches;
    stage.root.addChild(this.node);
    stage.touches.watchers.add((kind, touch) => this.watchTouch(kind, touch));
    stage.onFit(() => this.fitStage());
    this.fitStage();
  }

  static start(stage: Stage) {
    UIRoot.instance = new UIRoot(stage);
    return UIRoot.instance;
  }

  private fitStage() {
    this.setSize(this.stage.designWidth, this.stage.height);
    for (const [popup, target] of this.popups) this.putBeside(popup, target);
  }

  /**
   * Below `target`, or above it if there isn't enough room. A tap on `target` doesn't close the popup, because `target`
   * handles its taps itself.
   */
  showPopup(popup: UIObject, target?: UIObject) {
    this.hidePopup(popup);
    this.popups.set(popup, target);
    this.addChild(popup);
    popup.sortingOrder = POPUP_ORDER;
    this.putBeside(popup, target);
  }

  private putBeside(popup: UIObject, target?: UIObject) {
    if (!target) return;
    const { x, y } = target.localToGlobal();
    const below = y + target.height;
    const top = below + popup.height > this.height ? y - popup.height : below;
    popup.setPosition(Math.max(0, Math.min(x, this.width - popup.width)), Math.max(top, 0));
  }

  hidePopup(popup?: UIObject) {
    for (const open of popup ? [popup] : [...this.popups.keys()]) {
      if (!this.popups.delete(open)) continue;
      this.stage.touches.ignoreSecondTapOn(open.node);
      this.removeChild(open);
    }
  }

  private watchTouch(kind: TouchKind, touch: Touch) {
    if (kind !== "begin") return;
    this.hasEndedTyping = !!editing.input;
    if (touch.isRepeatedTap) return;
    const isTouched = (object: UIObject | undefined) => {
      let node = touch.target;
      while (node && node !== object?.node) node = node.parent;
      return !!node;
    };
    for (const [popup, target] of [...this.popups])
      if (!isTouched(popup) && !isTouched(target)) this.hidePopup(popup);
  }
}

const POPUP_ORDER = 1_000_000;
