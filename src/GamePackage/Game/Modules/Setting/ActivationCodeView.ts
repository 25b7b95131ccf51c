/*
 * Lets the player type in a gift code, sends it off and shows the result as a tip. The button and
 * the Enter key share one method. A successful reply also closes the window if its item list can
 * be parsed, while a refusal leaves it open for another code.
 */
import { LayerDepth } from "#core";
import { BindManager, DynamicConfigData, RollTips, type TextInput, windowOf } from "#game";
import { BugInfoType, LoadingPHPUtil, PHPUtil } from "#net";
import { escapeMarkup } from "#uikit";

/** The gift may have been sent all the same. */
const NO_REPLY = -1;

/** The web backend checks the gift code and sends the gift. */
export class ActivationCodeView extends windowOf("ActivationCode/ActivationCodeView") {
  override _rootDepth = LayerDepth.PopWindow;
  override isBgPos = false;

  override _initUI() {
    const input = BindManager.bindTextInput(this.ui.txt_input);
    this.ui.btn_exchange.addSingleTapListener(() => this.redeem(input));
    input.onEnter(() => this.redeem(input));
  }

  private redeem(input: TextInput) {
    const { Desc } = DynamicConfigData;
    const code = input.getText();
    if (!code) return RollTips.show(Desc.activationCode_tips);
    // Emptied before the request, so a second press finds no code and doesn't send the same one
    // again.
    input.setText("");
    const close = this.whileOpen(() => this.closeView());
    PHPUtil.handleActivationCode(
      "get",
      code,
      ({ data }) => {
        console.log("兑换结果", data);
        RollTips.show(Desc.activationCode_success);
        // A reply without items counts as an empty list, which can be parsed, so the window
        // closes.
        if (isReadable(data?.item ?? "[]")) close();
      },
      ({ code, data }) =>
        RollTips.show(
          code === NO_REPLY ? Desc.activationCode_noReply : escapeMarkup(String(data?.msg ?? data)),
        ),
    );
  }
}

/**
 * Parses only to find out whether it works, and drops the value. Unreadable text is logged and
 * reported, and the window then stays open although the success tip has been shown.
 */
function isReadable(items: string) {
  try {
    JSON.parse(items);
    return true;
  } catch {
    const complaint = `ActivationCodeView json err :${items}`;
    console.warn(complaint);
    LoadingPHPUtil.reportBug(BugInfoType.TS_ERROR, complaint);
    return false;
  }
}
