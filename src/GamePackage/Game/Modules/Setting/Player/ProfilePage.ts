/*
 * Fills the profile page with name, sex, level, server, figure and a set of buttons. The first
 * drawing calls the same methods that handle later changes, so both take one path. Drawing the
 * name also places the sex mark behind it and draws that again. Clearing the cache asks first,
 * then deletes the cached files and sends the game back to its loading stage.
 */
import { ViewManager } from "#core";
import { getFileCache, later } from "#engine";
import {
  Alert,
  BindManager,
  binderOf,
  DynamicConfigData,
  ModelManager,
  PlayerFigure,
  RedManager,
  RollTips,
} from "#game";
import { FlowManager, SDKUtil } from "#login";
import { escapeMarkup } from "#uikit";
import { LoadingConfig } from "../../../../../LoadingPackage/LoadingConfig";
import { settings } from "../../../../../settings";
import { bindHeadRefresh, bindRoundButtons, isOffered, openServerList } from "../settingButtons";

/** Of body, mount, hidden weapon and back decoration. */
const SCALES = [1, 1, 1, 0.6837];
/** Smaller on a mount, so that the figure fits onto the stage. */
const [WALKING_SCALE, MOUNTED_SCALE] = [0.54, 0.38];
/** Seconds in which the host app can delete the cached files. */
const RESTART_AFTER = 0.5;
const GAP = 10;

export class ProfilePage extends binderOf("Player/RolePage") {
  override _initUI() {
    const { ui } = this;
    const { PlayerModel, LoginModel } = ModelManager;
    const server = LoginModel.getLoginServerInfo();
    // The two flags act differently on the buttons below. The news button is left out only if both
    // are set, whereas the button for gift codes is left out as soon as the second one is.
    const [isAbroad, isReview] = [LoadingConfig.isOverseasGame(), SDKUtil.isVerifyApp()];
    ui.txtid.text = `UID:${PlayerModel.userid}`;
    // Without a known server, the label stands alone.
    ui.txt_serInfo.text =
      DynamicConfigData.Desc.Player_tip1 + (server ? ` ${server.server_id}-${server.name}` : "");
    ui.btn_editname.addClickListener(() => ViewManager.open("NameEditView"));
    ui.btn_editsex.addClickListener(() => ViewManager.open("SexEditView"));
    ui.btnchange.addClickListener(() => ViewManager.open("PlayerAppearanceView"));
    RedManager.register("V_Fashion_ACTIVE", ui.btnchange.ui.img_red);
    bindHeadRefresh(ui.btn_refresh);
    // biome-ignore format: a table
    bindRoundButtons(this.view, [
      [ui.btnselectserver, true, openServerList],
      [ui.btnnotice, !(isAbroad && isReview), showNews],
      [ui.btngm, isAbroad || LoginModel.getIsShowCustomerservic(), () => LoginModel.openCustomerservic()],
      [ui.btncode, isOffered("activationCodeSwitch") && !isReview, () => ViewManager.open("ActivationCodeView")],
      [ui.btnclear, true, askToClearCache],
    ]);
    this.player_updateRoleInfo();
    this.player_updateName();
    this.Appearance_UpdateView();
  }

  player_updateRoleInfo() {
    this.ui.txtlv.text = String(ModelManager.PlayerModel.level);
  }

  player_updateName() {
    const { txtname, SexStatus } = this.ui;
    txtname.text = escapeMarkup(ModelManager.PlayerModel.username);
    // The width is that of the text just set, so this has to come after it. A name at x 100 that
    // is 80 wide puts the mark at 190.
    SexStatus.x = txtname.x + txtname.textWidth + GAP;
    this.PlayerSetting_SexUpdate();
  }

  PlayerSetting_SexUpdate() {
    const { sex } = ModelManager.PlayerModel;
    this.ui.SexStatus.visible = sex > 0;
    // Sex 1 is page 0 and sex 2 is page 1. With 0 there is no page to choose, and the mark is
    // hidden above.
    if (sex) this.ui.SexStatus.setPages({ c1: sex - 1 });
    BindManager.bindPlayerCell(this.ui.heroCell).showOwn();
  }

  Appearance_UpdateView() {
    BindManager.bindPlayerCell(this.ui.heroCell).showOwn();
    this.showFigure();
  }

  private showFigure() {
    const { roleModel } = this.ui;
    const { PlayerModel } = ModelManager;
    const parts = PlayerFigure.addSpines(roleModel, PlayerModel.figure);
    // The parts come in the order of `SCALES`, with the mount second. It is missing when the
    // player walks, which decides the scale of the whole stage below.
    const [body, mount] = parts;
    PlayerFigure.setScales(parts, SCALES, PlayerModel.useAppearance);
    roleModel.setScale(mount ? MOUNTED_SCALE : WALKING_SCALE);
    PlayerFigure.showWhenSettled(roleModel, body, this);
  }
}

function showNews() {
  // Abroad, the news is a web page. Elsewhere it is a window of the game.
  if (LoadingConfig.isOverseasGame()) SDKUtil.openURL(settings.overseasSocialPage);
  else ViewManager.open("GameNoticeView");
}

function askToClearCache() {
  // Nothing is deleted until the player has agreed, because the game restarts afterwards.
  Alert.show({ text: DynamicConfigData.Desc.playerSetting_txt1, type: "yes_no", onYes: clearCache });
}

function clearCache() {
  const files = getFileCache();
  // Where the host offers no file cache, there is nothing to delete, so the player gets a tip and
  // the game isn't restarted.
  if (!files) return RollTips.show(DynamicConfigData.Desc.playerSetting_noCache);
  for (const address of files.addresses()) files.remove(address);
  // Starts counting after every address has been handed over for removal. Returning to the loading
  // stage at once could get ahead of the deletions.
  later(RESTART_AFTER, () => FlowManager.backToLoading());
}
