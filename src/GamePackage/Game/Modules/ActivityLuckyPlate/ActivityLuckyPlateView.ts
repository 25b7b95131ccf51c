import { LayerDepth, SoundManager, StringUtil, ViewManager } from "#core";
import {
  ActivityLuckyPlateAngle,
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  flashQuality,
  ItemConfiger,
  ModelManager,
  PlayerFigure,
  type ResEntry,
  RollTips,
  type RotationCallbacks,
  TimeLib,
  WXSubscribeType,
} from "#game";
import { type ActivityLuckyPlateModel, pauseBoxOpening } from "./ActivityLuckyPlateModel";

const PLACES = 12;
const intervalAngle = 360 / PLACES;
/** Approximate average, in degrees per second. */
const rotationSpeed = 480;
const TURNS = 5;
/** Seconds between the needle's stop and the prize. */
const REST = 0.6;
/** The colours of lower qualities are barely visible. */
const MIN_FLASH_QUALITY = 4;

/** The needle stops at the prize that the server has drawn. */
export class ActivityLuckyPlateView
  extends eventWindowOf("ActivityLuckyPlate/ActivityLuckyPlateView")
  implements RotationCallbacks
{
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/ActivityLuckyPlate/bg.jpg";
  declare model: ActivityLuckyPlateModel;
  private readonly needle = new ActivityLuckyPlateAngle(this);
  private litPlace = 0;
  /** Shown when the needle has stopped. */
  private prize?: readonly ResEntry[];

  override _initUI() {
    const { blackbg, btn_close, btn_hint, btn_lottery, figure, loader_wheel } = this.ui;
    PlayerFigure.addOwnBody(figure);
    loader_wheel.url = "UI/ActivityLuckyPlate/wheel.png";
    ModelManager.PrivilegeModel.setIconAd(btn_lottery.ui.icon_ad);
    for (const button of [blackbg, btn_close]) button.addClickListener(() => this.closeView());
    btn_hint.addClickListener(() => ViewManager.open("ActivityLuckyPlateOddsView"));
    btn_lottery.addSingleTapListener(() => {
      ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.OnlineTurntableTimesRestore);
      this.model.luckyWheelDraw();
    });
    this.schedule(() => this.refreshBtn(), 0.5);
    this.serverTime_crossDay();
  }

  serverTime_crossDay() {
    for (const [i, { reward }] of this.model.getConfigs().entries())
      BindManager.bindItemCell(this.part("itemCell", i)).setEntry(reward[0]);
    this.activity_update();
  }

  activity_update() {
    this.refreshBtn();
    this.updateLeftTimes();
  }

  private part<Name extends "itemCell" | "img_sel" | "img_sel_light">(name: Name, place: number) {
    return this.ui[`${name}${place}` as `${Name}0`];
  }

  private refreshBtn() {
    const { btn_lottery } = this.ui;
    const { remainTimes, remainAdTimes, cdEndTime } = this.model;
    const pause = cdEndTime - ModelManager.ServerTimeModel.getServerTimeMS();
    const state =
      remainTimes + remainAdTimes === 0 ? "done" : pause > 0 ? "pausing" : remainTimes > 0 ? "free" : "video";
    btn_lottery.setPages({ btnStateCtrl: state });
    btn_lottery.ui.img_red.visible = state === "free" || state === "video";
    btn_lottery.ui.txt_num.text = `${remainAdTimes}/${this.model.getConst().advTimes}`;
    btn_lottery.ui.txt_cd.text = TimeLib.GetMinSecTime(pause / 1000);
  }

  private updateLeftTimes() {
    const { LuckyPlate_Desc2, LuckyPlate_Desc3, LuckyPlate_Desc32 } = DynamicConfigData.Desc;
    const { remainTimes, remainAdTimes } = this.model;
    const forVideo = ModelManager.PrivilegeModel.isRewardAd() ? LuckyPlate_Desc32 : LuckyPlate_Desc3;
    const { txt_times, img_times } = this.ui;
    txt_times.visible = img_times.visible = remainTimes + remainAdTimes > 0;
    txt_times.text = StringUtil.format(
      remainTimes > 0 ? LuckyPlate_Desc2 : forVideo,
      remainTimes || remainAdTimes,
    );
  }

  LuckyWheel_DrawResp(
    _event: string,
    { reward, contents = reward }: Requests["Activity_OnlineTurntable_ChooseReward"]["reply"],
  ) {
    const place = reward?.[0] && this.model.getSortByReward(reward[0]);
    this.prize = contents;
    // The prizes may have changed at midnight.
    if (!place) return this.showPrize();
    const { img_pointer } = this.ui;
    const from = ((img_pointer.rotation % 360) + 360) % 360;
    const to = (place - 1) * intervalAngle + TURNS * 360;
    this.needle.init(to / rotationSpeed, from, to);
    this.unschedule(this.showPrize);
    this.needle.start();
    this.ui.blackbg.touchable = false;
  }

  onAngleChange(angle: number) {
    this.ui.img_pointer.rotation = angle;
    const place = Math.round(angle / intervalAngle) % PLACES;
    if (place !== this.litPlace) SoundManager.playSound("Sound/ui/tick.wav", 50);
    this.light(this.litPlace, false);
    this.light(place, true);
    this.litPlace = place;
  }

  private light(place: number, isLit: boolean) {
    this.part("img_sel", place).visible = this.part("img_sel_light", place).visible = isLit;
  }

  onRotationEnd() {
    this.ui.blackbg.touchable = true;
    if (!this.prize?.length) return this.showPrize();
    const cell = this.part("itemCell", this.litPlace);
    this.ui.flash.setPosition(cell.x + cell.width / 2, cell.y + cell.height / 2);
    flashQuality(
      this.ui.flash,
      Math.max(MIN_FLASH_QUALITY, ItemConfiger.getQualityByCode(this.prize[0].code)),
    );
    this.scheduleOnce(this.showPrize, REST);
  }

  private readonly showPrize = () => {
    if (this.prize?.length) RollTips.showReward(this.prize);
    this.prize = undefined;
    pauseBoxOpening(false);
  };

  override _exit() {
    this.needle.exit();
    this.showPrize();
  }
}
