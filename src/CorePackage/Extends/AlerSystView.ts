/*
 * Adds the choice of a design and a checkbox to the alerts of `AlertBase`. `AlerSystView` can also
 * be closed by a tap on its background, unless it is locked.
 */
import type { UIButton } from "#uikit";
import { ViewManager } from "../FMVC/ViewManager";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { type AlertAnswer, AlertBase, type AlertOptions, type AlertParts } from "./AlertBase";

/** An alert with only text, and a checkbox if requested. */
export class PlainAlert extends AlertBase {
  declare ui: AlertParts & { checkBox: UIButton };

  override init(options: AlertOptions) {
    super.init(options);
    // The fuller design needs all four packages. If one is missing, the alert falls back to the
    // one in `LoginPackage`.
    const isCommonLoaded = ["UIPublic", "UIPublic_Window", "Window2", "common"].every(UiKitUtil.hasPackage);
    this._packName = isCommonLoaded ? "UIPublic_Window" : "LoginPackage";
    this._compName = isCommonLoaded ? "AlertView" : "LoginAlertView";
  }

  override _initUI() {
    super._initUI();
    this.ui.checkBox.visible = this._args.check ?? false;
  }

  /**
   * Unlike in `AlertBase`, the callback runs before the alert closes, and so before `onClose`. It
   * gets the state of the checkbox, which is false if the box is hidden and unticked.
   */
  protected override answer(button: AlertAnswer) {
    this._args[button]?.(this.ui.checkBox.selected);
    this.closeView();
  }
}

/** Opened by `AlertUtil`. */
export class AlerSystView extends PlainAlert {
  override _initUI() {
    super._initUI();
    if (!this._args.lock) this.ui.closeButton.addClickListener(() => this.closeView());
  }

  /** The client's own code never sends this event. */
  battle_end() {
    this.closeView();
  }

  override _closeCallBack() {
    ViewManager.hadShowCloseTips = false;
  }
}
