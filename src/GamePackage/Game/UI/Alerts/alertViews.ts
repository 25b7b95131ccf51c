/*
 * Three pop-ups that put a question from `_args` to the player. The plain one runs the callback
 * named after the pressed button itself, and can mute its `alertType` for the day. The two others
 * share a base, leave the callbacks to `AlertBase`, and add a cost with a hint, or digits to type.
 * Each reports its end to `Alert.ended` from `_closeCallBack`.
 */
import { type AlertAnswer, AlertBase, PlainAlert, StringUtil, withDesign } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { BindManager } from "../../FMVC/Core/BindManager";
import { Alert, type Question } from "../../Manager/Alert";
import { MathUtil } from "../../Utils/MathUtil";
import { RollTips } from "../RollTips";

export class AlertView extends PlainAlert {
  declare _args: Question;

  override _initUI() {
    super._initUI();
    if (this._args.checkTxt) this.ui.checkBox.text = this._args.checkTxt;
  }

  view_close(_event: string, name: string) {
    if (name === this._args.about?._viewName) Alert.close(this._viewName);
  }

  /**
   * The callback runs before the window is told to close, and learns whether the box is ticked.
   * Muting also needs `onYes`, `check` and an `alertType`, so a tick with `onNo` mutes nothing.
   */
  protected override answer(button: AlertAnswer) {
    const { check, alertType } = this._args;
    const isTicked = this.ui.checkBox.selected;
    this._args[button]?.(isTicked);
    if (button === "onYes" && check && isTicked && alertType) Alert.setTodayNoAlert(alertType);
    this.closeView();
  }

  override _closeCallBack() {
    Alert.ended(this._viewName);
  }
}

/** When its callbacks run, it has already closed. */
class AlertWithContent extends AlertBase {
  declare _args: Question;

  override _initUI() {
    super._initUI();
    this.ui.closeButton.touchable = this._args.swallow !== "no";
  }

  override _closeCallBack() {
    Alert.ended(this._viewName);
  }
}

const GAP_BELOW_HINT = 16;

export class AlertViewCost extends withDesign(AlertWithContent, "UIPublic_Window/AlertViewCost") {
  override _initUI() {
    const { cost = [], costType = [], needCostBar = false, noHasNum, onlyHasNum, hintEx = "" } = this._args;
    const { moneyComp, costBar, txt_hint, okBtn } = this.ui;
    BindManager.bindMoneyBar(moneyComp).setData(costType);
    costBar.visible = needCostBar;
    if (needCostBar) BindManager.bindCostBar(costBar).setData(cost, noHasNum, onlyHasNum);
    txt_hint.text = hintEx;
    // The hint ends 16 units above the cost bar or, without one, the button: for a top of 300 and
    // a height of 24, `y` is 260. An empty hint sits at 300 itself.
    txt_hint.y = (needCostBar ? costBar : okBtn).top - (hintEx ? txt_hint.height + GAP_BELOW_HINT : 0);
    super._initUI();
  }

  protected override get belowMessage() {
    return this.ui.txt_hint;
  }
}

const CODE_DIGITS = 4;

/** Only confirmed if the player types the digits shown. */
export class AlertInputComfirmView extends withDesign(
  AlertWithContent,
  "UIPublic_Window/AlertInputComfirmView",
) {
  private readonly code = Array.from({ length: CODE_DIGITS }, () => MathUtil.random(0, 9)).join("");

  protected override get hasCloseButton() {
    return false;
  }

  protected override get message() {
    return StringUtil.format(this._args.text, this.code);
  }

  protected override get belowMessage() {
    return this.ui.field;
  }

  /**
   * A wrong entry shows a tip and doesn't reach the base, so the player can try again with the
   * same digits; `onNo` needs no digits.
   */
  protected override answer(button: AlertAnswer) {
    if (button === "onNo" || this.ui.txt_input.text === this.code) super.answer(button);
    else RollTips.show(DynamicConfigData.Desc.alert_inputError);
  }
}
