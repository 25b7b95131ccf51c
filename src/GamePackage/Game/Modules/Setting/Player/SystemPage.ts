/*
 * Sets up a settings page once, when its UI is created: switches, a button leading to the larger
 * settings window, the version text and the agreement buttons.
 */
import { StringUtil, ViewManager } from "#core";
import { binderOf, DynamicConfigData } from "#game";
import { SDKUtil } from "#login";
import { LoadingConfig } from "../../../../../LoadingPackage/LoadingConfig";
import { globals } from "../../../../../main/globals";
import { bindAgreements, isOffered } from "../settingButtons";
import { bindSwitches } from "../switchesAndVolumeSliders";

export class SystemPage extends binderOf("Player/SystemPage") {
  override _initUI() {
    const { ui } = this;
    bindSwitches(ui, ["switch_sound", "switch_soundEff", "switch_blink", "switch_power"]);
    ui.btn_more.addClickListener(() => {
      ViewManager.close("PlayerSettingView");
      ViewManager.open("SettingView");
    });

    const version = `${globals.__APP_VERSION__}${globals.__SCRIPT_VERSION__}`;
    ui.txt_version.text = StringUtil.format(DynamicConfigData.Desc.Player_tip2, version);
    const isAbroad = LoadingConfig.isOverseasGame();
    // Only an overseas game with isVerifyApp() true hides the first two agreements; either
    // condition alone leaves them to isOffered.
    const mayShow = !(isAbroad && SDKUtil.isVerifyApp());
    // The children's agreement has no offer of its own: it follows "privacyAgreement", and is
    // never shown overseas.
    bindAgreements(ui, {
      privacy: mayShow && isOffered("privacyAgreement"),
      user: mayShow && isOffered("userAgreement"),
      children: !isAbroad && isOffered("privacyAgreement"),
    });
  }
}
