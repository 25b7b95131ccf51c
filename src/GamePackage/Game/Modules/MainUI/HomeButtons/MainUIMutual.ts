import { SpineObj } from "#core";
import {
  BindManager,
  binderOf,
  DynamicConfigData,
  homeButtons,
  ModuleId,
  ModuleUtil,
  RedManager,
  RollTips,
} from "#game";
import { BattleConfigure } from "../../Battle/Const/BattleConfigure";
import { arrangeHomeButtons, COLUMNS } from "./arrangeHomeButtons";
import { bindHomeButton, drawHomeButton, MainActivityBtn } from "./MainActivityBtn";
import { ScreenRecordingButton } from "./ScreenRecordingButton";

declare global {
  interface Binders {
    MainUIMutual: MainUIMutual;
  }
  interface EventNames {
    mainui_updateMutualActBtns: [isFolded: boolean];
  }
  interface RedDots {
    /** Red dots of the home buttons that are folded away or on another page. */
    MainUI_Buttons_red: true;
    MainUI_Buttons_ad: true;
  }
}

/** The grid moves down by this if the screen has room. */
const SINK = 50;
/** The grid is only as high as its rows, because the battle's health bars and numbers stay below it. */
const ROW_HEIGHT = 88;
/** Seconds. Several events in a row cause only one refresh, and it isn't in the long frame in which a fight starts. */
const REFRESH_DELAY = 0.1;
const TURN_BACK = Symbol("turn back");
/** Seconds until the opened window covers the grid. */
const COVER_DELAY = 0.5;
/** From this battle speed on, fewer effects are shown. */
const FAST = 5;

/** The buttons around the battle, and the switch for fewer effects. */
export class MainUIMutual extends binderOf("MainUI/MainUIMutual") {
  private _isShrink = false;
  private page = 0;
  private isLastPage = true;
  private readonly refreshAsItIs = () => this.refresh();

  override _initOnce() {
    const { btn_shrink, btn_extend, list_btns, list_showMutual, list_fixed, list_center, simplifyComp } =
      this.ui;
    for (const { ui } of [btn_shrink, btn_extend])
      BindManager.bindDoubleRed(ui.img_red).setData("MainUI_Buttons_red", "MainUI_Buttons_ad");
    btn_shrink.addSingleTapListener(() =>
      this.isLastPage ? this.refresh(true) : this.refresh(false, this.page + 1),
    );
    btn_extend.addSingleTapListener(() => this.refresh(false));
    simplifyComp.ui.btn_cut.addClickListener(() => this.simplify(!SpineObj.startCutEffect));
    simplifyComp.ui.btn_cut.selected = SpineObj.startCutEffect = false;
    for (const list of [list_btns, list_showMutual, list_fixed, list_center]) {
      list.isAsyncInit = false;
      list.opaque = false;
    }
    if (list_btns.y + list_btns.height + SINK < list_fixed.y)
      for (const part of [btn_shrink, btn_extend, list_btns]) part.y += SINK;
    this.schedule(() => this.countDown(), 1);
  }

  override _initUI() {
    this.refresh();
    this.Login_PlayerDataFinished();
    this.Battle_Speed_Change();
  }

  private refreshSoon() {
    this.scheduleOnce(this.refreshAsItIs, REFRESH_DELAY);
  }

  private refresh(isFolded = this._isShrink, page = isFolded === this._isShrink ? this.page : 0) {
    this._isShrink = isFolded;
    this.page = page;
    const shown = homeButtons.filter(
      (homeButton) => ModuleUtil.isOpen(homeButton.id) && (homeButton.checkShowFunc?.() ?? true),
    );
    const { side, grid, fixed, center, hidden, isLastPage } = arrangeHomeButtons(shown, isFolded, page);
    this.isLastPage = isLastPage;
    RedManager.addMap(
      "MainUI_Buttons_red",
      hidden.flatMap(({ redType }) => redType || []),
    );
    RedManager.addMap(
      "MainUI_Buttons_ad",
      hidden.flatMap(({ adType }) => adType || []),
    );

    const { list_btns, list_showMutual, list_fixed, list_center } = this.ui;
    // The red dots of removed buttons would still count towards the home screen's limit.
    for (const list of [list_btns, list_showMutual, list_fixed, list_center])
      for (const { ui } of list.getRows()) BindManager.bindDoubleRed(ui.img_red).setData();
    list_btns.height = ROW_HEIGHT * Math.ceil(grid.length / COLUMNS);
    list_btns.fill(grid, (button, homeButton) => {
      BindManager.bindMainActivityBtn(button).setData(homeButton);
      button.addClickListener(() => this.turnBack(), TURN_BACK);
    });
    list_showMutual.fill(side, (button, homeButton) =>
      BindManager.bindMainActivityBtn(button).setData(homeButton),
    );
    list_fixed.fill(fixed, (button, homeButton) => {
      drawHomeButton(button, homeButton);
      bindHomeButton(button, button.ui.img_red, homeButton);
    });
    list_center.fill(center, (button, homeButton) => {
      button.ui.txt_tip.text = drawHomeButton(button, homeButton);
      bindHomeButton(button, button.ui.img_red, homeButton);
    });
    BindManager.addBind(ScreenRecordingButton, this.ui.btn_record).showOffer();
    const canFold = grid.length + hidden.length > 0;
    this.setPages({ btnStatusCtrl: !canFold ? "none" : isFolded ? "folded" : "extended" });
  }

  /** So that the player finds the first page when coming back. */
  private turnBack() {
    if (this.page > 0) this.scheduleOnce(() => this.refresh(this._isShrink, 0), COVER_DELAY);
  }

  private countDown() {
    for (const list of [this.ui.list_btns, this.ui.list_showMutual])
      for (const button of list.getRows())
        if (button.bindObj instanceof MainActivityBtn) button.bindObj.countDown();
  }

  // Fewer battle effects

  private simplify(isOn: boolean) {
    this.ui.simplifyComp.ui.btn_cut.selected = SpineObj.startCutEffect = isOn;
    RollTips.show(DynamicConfigData.Desc[isOn ? "Preinstall_tips2" : "Preinstall_tips3"]);
  }

  Battle_Speed_Change() {
    const isFast = BattleConfigure.BattleSpeed >= FAST;
    if (ModuleUtil.hasModuleOpen(ModuleId.Simplify.id) && isFast !== SpineObj.startCutEffect)
      this.simplify(isFast);
  }

  Login_PlayerDataFinished() {
    this.ui.simplifyComp.visible = ModuleUtil.hasModuleOpen(ModuleId.Simplify.id);
  }

  view_show_action() {
    this.play("t0");
  }

  // Events that may add or remove buttons

  mainui_updateMutualActBtns(_event: string, isFolded: boolean) {
    this.refresh(isFolded);
  }

  module_open() {
    this.refresh();
    this.Login_PlayerDataFinished();
  }

  ModuleOpen_CheckFinish() {
    this.refreshSoon();
  }

  /** The operators have closed or reopened modules. */
  Player_CloseClientModule() {
    this.refreshSoon();
  }

  chaper_hangUpStateChange() {
    this.refreshSoon();
  }

  gift_mainGiftBtnChange() {
    this.refreshSoon();
  }

  guild_scheduleChange() {
    this.refreshSoon();
  }

  activity_open() {
    this.refreshSoon();
  }

  /** Buttons that depend on one activity's data follow other events. */
  activity_update(_event: string, type?: number) {
    if (type === undefined) this.refreshSoon();
  }

  close_ActivityView() {
    this.refresh();
  }

  player_updateLevel() {
    this.refresh();
  }

  gameclub_change() {
    this.refresh();
  }
}
