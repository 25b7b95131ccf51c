/*
 * Fills the summon tab, where the player picks a kind of summon, buys a batch, gets one for a
 * video or looks up the chances. The rest depends on `curType`: `onChangeType` sets it and then
 * redraws level, video and prices from `SummonModel`. Game events lead to the same drawing
 * methods, so levels and prices aren't stored here. The wait for the next video is refreshed by a
 * timer, through `showCooldown`.
 */
import { Dispatcher, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  GameResType,
  ModelManager,
  ModuleId,
  ModuleOpenConditionType,
  ModuleUtil,
  MoneyType,
  type OpenCondition,
  RedManager,
  RollTips,
  requirementsText,
  requirementText,
  SummonType,
  showComplete,
  showProgress,
  type TabArgs,
  TimeLib,
  tabPageOf,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import type { LevelRise } from "./SummonModel";
import { MODULES, SUMMON_KINDS, type SummonKind, SummonTimesNeed, videoKey } from "./summonKindsAndBatches";
import { showSummonScene } from "./summonScene";

/**
 * A function, because the model is asked at the moment of the call. `SummonRewardView` fills its
 * money bar from it too.
 */
export const summonMoneys = () => [
  { type: GameResType.Money, code: MoneyType.Diamond },
  ...ModelManager.SummonModel.getListRate(),
];

/** A tab of `SummonMainView`. */
export class SummonView extends tabPageOf("Summon/SummonView") {
  declare _args: TabArgs & { type?: SummonType };
  override _closeViewType = 1 as const;
  override showMoneyType = summonMoneys();
  curType: SummonKind = SummonType.Skill;

  override _initUI() {
    const { ui } = this;
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    ui.bottomBg.url = "UI/Summon/bottomBg.png";
    for (const type of SUMMON_KINDS) this.buildKind(type);
    const { SummonModel } = ModelManager;
    ui.btn_summon1.addClickListener(() => SummonModel.buy(this.curType, SummonTimesNeed.One));
    ui.btn_summon2.addClickListener(() => SummonModel.buy(this.curType, SummonTimesNeed.Two));
    ui.btn_video.addClickListener(() => this.videoClick());
    ui.btn_noTimes.addClickListener(() => {
      const { summon_str2, summon_str22 } = DynamicConfigData.Desc;
      RollTips.show(ModelManager.PrivilegeModel.isRewardAd() ? summon_str22 : summon_str2);
    });
    ui.btn_cd.addClickListener(() => RollTips.show(DynamicConfigData.Desc.summon_cooling));
    ui.btn_help.addClickListener(() => {
      const { level } = ModelManager.SummonModel.getSummonData(this.curType);
      ViewManager.open("SummonRateView", { type: this.curType, level });
    });
    this._onUIShowAgain(this._args);
  }

  /**
   * The parts are found by the number of the kind, so each entry of `SUMMON_KINDS` needs a `bg`, a
   * `btn_type` and an entry in `MODULES`.
   */
  private buildKind(type: SummonKind) {
    showSummonScene(this.ui[`bg${type}`], type);
    const button = this.ui[`btn_type${type}`];
    BindManager.bindDoubleRed(button.ui.img_red).setData("", videoKey(type), MODULES[type]);
    button.addClickListener(() => this.changeToType(type));
  }

  override _onUIShowAgain({ page, type }: this["_args"]) {
    // With another page, the arguments are for that one.
    if (page === undefined || page === "SummonView")
      this.curType = SUMMON_KINDS.find((kind) => kind === type) ?? SummonType.Skill;
    // Draws for `curType`, which must be settled by now. A missing or unknown type has become
    // `Skill` above.
    this.summon_change();
    this.updateBtns();
    this.showDayBuy();
  }

  summon_change() {
    this.updateData();
    this.onChangeType(this.curType);
  }

  /**
   * The kind in front decides, since `rise` isn't asked for its own. Magic equipment gets no
   * window.
   */
  Summon_LevelUp(_event: string, rise: LevelRise) {
    if (this.curType !== SummonType.GodEquip) BindManager.bindSummonLevelUp(this.ui.levelUpWin).show(rise);
  }

  money_change() {
    this.updateCost();
  }

  pack_item_change() {
    this.updateCost();
  }

  module_open() {
    this.updateBtns();
  }

  /**
   * A locked kind is turned away here alone; `onChangeType` selects whatever it is given.
   */
  changeToType(type: SummonKind) {
    const tip = ModuleUtil.getModuleOpenTips(MODULES[type]);
    if (tip) RollTips.show(tip + DynamicConfigData.Desc.moduleOpen_tips5);
    else this.onChangeType(type);
  }

  onChangeType(type: SummonKind) {
    this.curType = type;
    // Kinds count from 1 and pages from 0, so kind 1 is on page 0.
    this.setPages({ viewCtrl: type - 1 });
    for (const kind of SUMMON_KINDS)
      this.ui[`btn_type${kind}`].setPages({ chooseCtrl: kind === type ? "yes" : "no" });
    this.showLevel();
    this.showVideo();
    this.updateCost();
  }

  /** While the summon for the last video is pending, another video would give nothing. */
  private videoClick() {
    const { SummonModel, GiftModel, PrivilegeModel } = ModelManager;
    const type = this.curType;
    // A click is ignored while a request for the same kind is running. After that the order
    // matters: with no videos left just the tip appears, before the gift can start a summon at
    // once or another window can open.
    if (RPCReq.isPending("Summon_AdvertSummon", { type })) return;
    if (SummonModel.videoOf(type).left === 0) RollTips.show(DynamicConfigData.Desc.summon_noTimes);
    else if (GiftModel.hasBuyIngoreAdGift()) SummonModel.videoSummon(type);
    else if (!PrivilegeModel.tryOpenBuyView()) ViewManager.open("SummonVideoView", { type });
  }

  private updateData() {
    for (const type of SUMMON_KINDS) {
      const { level } = ModelManager.SummonModel.getSummonData(type);
      this.ui[`btn_type${type}`].ui.txt_level.text = StringUtil.format(
        DynamicConfigData.Desc.summon_level2,
        level,
      );
    }
  }

  private updateBtns() {
    for (const type of SUMMON_KINDS)
      this.ui[`btn_type${type}`].setPages({
        lockCtrl: ModuleUtil.isOpen(MODULES[type]) ? "open" : "locked",
      });
  }

  private updateCost() {
    const { SummonModel } = ModelManager;
    SummonModel.updateBtnCost(this.ui.btn_summon1, this.curType, SummonTimesNeed.One);
    SummonModel.updateBtnCost(this.ui.btn_summon2, this.curType, SummonTimesNeed.Two);
  }

  private showLevel() {
    const { Desc, t_Summon } = DynamicConfigData;
    const { level, exp } = ModelManager.SummonModel.getSummonData(this.curType);
    const levels = t_Summon[this.curType];
    const { exp: needed, condition } = levels[level];

    const { txt_level, pg_exp, upgradeTips } = this.ui;
    txt_level.text = StringUtil.format(Desc.summon_level, level);
    // The row of the current level tells what the next one needs. If there is no next row, this is
    // the highest level and the bar is shown as complete.
    if (levels[level + 1]) showProgress(pg_exp, exp, needed);
    else showComplete(pg_exp, Desc.common_maxlevel);
    upgradeTips.text =
      condition.length > 0 ? Desc.summon_conditions + requirementsText(condition, { describe }) : "";
    this.setPages({ conditions: condition.length > 0 ? "some" : "none" });
  }

  private showVideo() {
    const { SummonModel, PrivilegeModel } = ModelManager;
    const { draws, left, perDay } = SummonModel.videoOf(this.curType);
    for (const button of [this.ui.btn_video, this.ui.btn_noTimes]) {
      button.text = SummonModel.drawsTitle(draws);
      button.ui.txt_num.text = `${left}/${perDay}`;
      PrivilegeModel.setIconAd(button.ui.icon_video);
    }
    RedManager.register(videoKey(this.curType), this.ui.btn_video.ui.img_red);
    // Scheduled before the direct call, which can then cancel the timer at once if there is
    // nothing to count down. In the other order the timer would run for one needless tick.
    this.schedule(this.showCooldown, 1);
    this.showCooldown();
  }

  /**
   * An arrow function in a field, so that `schedule` and `unschedule` get the same function, with
   * `this` bound. Having none left goes before the wait: 0 left and 30 seconds give "none", 2 left
   * and 30 seconds "cooling", 2 left and 0 seconds "ready".
   */
  private readonly showCooldown = () => {
    const { left, secondsLeft } = ModelManager.SummonModel.videoOf(this.curType);
    const videoCtrl = left === 0 ? "none" : secondsLeft > 0 ? "cooling" : "ready";
    this.setPages({ videoCtrl });
    if (videoCtrl === "cooling") this.ui.btn_cd.text = TimeLib.GetTimeFormatDay2(secondsLeft);
    else this.unschedule(this.showCooldown);
  };

  private showDayBuy() {
    const { activityBtn } = this.ui;
    activityBtn.visible =
      ModelManager.ActivityModel.hasActivity(ActivityType.SelectBuy) && !SDKUtil.isIosReview();
    if (activityBtn.visible)
      BindManager.bindMainActivityBtn(activityBtn).setData({
        id: ModuleId.DayBuyView.id,
        title: "MainUI_DayBuyView",
        redType: "V_ACTIVITY_117",
      });
  }
}

/**
 * Conditions of this one type have their own wording; the others use the general one.
 */
const describe = (condition: OpenCondition) =>
  condition.type === ModuleOpenConditionType.PullThroughCycle
    ? StringUtil.format(DynamicConfigData.Desc.summon_condition1, condition.val)
    : requirementText(condition);
