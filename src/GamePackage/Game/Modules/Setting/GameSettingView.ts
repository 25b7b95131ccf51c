/*
 * Fills the settings sheet: who the player is, switches, volume sliders, buttons and agreements.
 * It works as a window of its own or as a page within a parent window, and `_parentWin` tells the
 * two apart. Switches and sliders redraw each other, since they show the same sound settings. The
 * club button belongs to the platform and not to the game's UI, so its visibility is worked out
 * again whenever windows or the active page change. Leaving saves the settings and removes that
 * button.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  clubButtonOver,
  DynamicConfigData,
  GlobalUtil,
  MathUtil,
  ModelManager,
  RollTips,
  windowOf,
} from "#game";
import { type ClubButton, host } from "#host";
import { SDKUtil } from "#login";
import { escapeMarkup } from "#uikit";
import { globals } from "../../../../main/globals";
import { settings } from "../../../../settings";
import { SoundKind } from "./SettingModel";
import {
  bindAgreements,
  bindHeadRefresh,
  bindHiddenConsole,
  bindRoundButtons,
  isOffered,
  openServerList,
} from "./settingButtons";
import { bindSwitches, bindVolume } from "./switchesAndVolumeSliders";

/** Also the first tab of `SettingView`. */
export class GameSettingView extends windowOf("Setting/GameSettingView") {
  override _rootDepth = LayerDepth.PopWindow;
  private gameClub?: ClubButton;

  private get sheet() {
    return this.ui.sheet.ui;
  }

  override _initUI() {
    const { sheet } = this;
    this.setPages({ place: this._parentWin ? "page" : "window" });
    bindHiddenConsole(this.ui.loader_log);
    this.showIdentity();
    this._refresh();
    this.bindButtons();
    bindAgreements(sheet, {
      privacy: isOffered("privacyAgreement"),
      user: isOffered("userAgreement") || SDKUtil.isVerifyApp(),
      children: isOffered("privacyAgreement"),
    });
    this.play("show");
  }

  /** The other tab may have changed the volumes. */
  _refresh() {
    this.showSwitches();
    this.showVolumes();
  }

  /** Also called after a volume has changed: a volume of 0 switches the sound off. */
  private showSwitches() {
    bindSwitches(
      this.sheet,
      ["switch_sound", "switch_soundEff", "switch_blink", "switch_fps", "switch_power"],
      () => this.showVolumes(),
    );
  }

  private showVolumes() {
    const { $soundSetting1: music, $soundSetting2: effects } = this.sheet;
    // The counterpart of the callback in `showSwitches`: a moved slider redraws the switches, and
    // a changed switch redraws both sliders.
    bindVolume(music, SoundKind.Music, () => this.showSwitches());
    bindVolume(effects, SoundKind.Effects, () => this.showSwitches());
  }

  /**
   * A window opened on top, such as the one for editing the name, must hide the platform's button,
   * which would otherwise cover it.
   */
  view_open() {
    this.updateClubButton();
  }

  override _onActived() {
    this.updateClubButton();
  }

  override _onUnActived() {
    this.updateClubButton();
  }

  view_change() {
    this.updateClubButton();
  }

  /**
   * The platform's button covers everything that the game draws, so it is only shown while the settings are in front.
   */
  private updateClubButton() {
    // For a page, the window in front is the parent, so that is what gets compared. The parent is
    // also in front while its other tab is shown, which is why `_isActive` is checked as well.
    // Where no club button was created, nothing happens.
    const front = ModelManager.GuideModel.getTopView()?.window;
    if (this._isActive && front === (this._parentWin ?? this)) this.gameClub?.show();
    else this.gameClub?.hide();
  }

  override _exit() {
    ModelManager.SettingModel.saveSettingData();
    // The platform's button isn't a child of this window and would stay on the screen after it has
    // closed.
    this.gameClub?.destroy();
  }

  player_updateName() {
    // Players choose their names, so characters that the text field would read as markup are
    // escaped.
    this.sheet.txt_playerName.text = escapeMarkup(ModelManager.PlayerModel.username);
  }

  update_myHead() {
    BindManager.bindPlayerCell(this.sheet.heroCell).showOwn();
    this.player_updateName();
  }

  private showIdentity() {
    const { sheet } = this;
    const { PlayerModel, PlayerRoleModel, LoginModel } = ModelManager;
    const { Desc, t_provinces } = DynamicConfigData;
    // Either lookup may find nothing. The area line is then left empty.
    const cityRow = t_provinces[PlayerModel.province]?.[PlayerModel.cityId];
    this.update_myHead();
    sheet.txt_playerId.text = `UID:${PlayerModel.userid}`;
    sheet.txt_server.text = LoginModel.getServerName();
    // City and province may have the same name.
    const area = cityRow && [...new Set([cityRow.provinces, cityRow.city])].join("");
    // If province and city are both "X", the set keeps one of them and the text contains "X"
    // instead of "XX".
    sheet.txt_area.text = area ? StringUtil.format(Desc.setting_area, area) : "";
    sheet.txt_fightPoint.text = MathUtil.toShortBigStr(PlayerRoleModel.combat);
  }

  private bindButtons() {
    const { sheet } = this;
    // Agents on this list get neither the service button nor the club button. The club also needs
    // WeChat as the host.
    const hasSupport = !settings.agentsWithoutService.includes(globals.__AGENT_CODE__);
    const hasClub = hasSupport && host.kind === "wechat";
    sheet.btn_edit.addClickListener(() => ViewManager.open("NameEditView"));
    sheet.btn_copy.addClickListener(copyPlayerId);
    bindHeadRefresh(sheet.btn_refresh);
    bindRoundButtons(this.ui.sheet, [
      [sheet.btn_server, true, openServerList],
      [sheet.btn_code, isOffered("activationCodeSwitch"), () => ViewManager.open("ActivationCodeView")],
      [sheet.btn_service, hasSupport && isOffered("customerQuestion"), openService],
      [sheet.btn_gameClub, hasClub],
    ]);
    // The row for this button in the table above has no action, because the platform's button lies
    // over it and receives the tap.
    if (hasClub) this.gameClub = clubButtonOver(sheet.btn_gameClub);
  }
}

function copyPlayerId() {
  const { PlayerController_desc6: copied, gameSetting_playerId: label } = DynamicConfigData.Desc;
  const text = StringUtil.format(label, ModelManager.PlayerModel.userid);
  // The tip appears from the callback and not right after the call, as copying may finish later.
  void GlobalUtil.copyTextToClipboard(text, () => RollTips.show(copied));
}

function openService() {
  // The game's own window is the fallback when the SDK doesn't open its service page.
  if (!SDKUtil.openService()) ViewManager.open("ServiceCommitTipsView");
}
