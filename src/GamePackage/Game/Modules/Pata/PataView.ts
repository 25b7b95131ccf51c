/*
 * Shows the tower's main window: the next floor with its guard and rewards, the daily reward, the
 * ranking and special offers. PataView_update redraws it from PataModel when it opens, when the
 * server pushes new data and after a won floor. A level without a row in t_Pata means that the
 * tower is finished, and background, title, pages and figure all follow from that one test. The
 * side buttons have their own update, so that taking a reward doesn't redraw the floor.
 */
import { type SpineObj, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ItemCell,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PlayerFigure,
  playEffect,
  RankType,
  RedManager,
  RollTips,
  serverTime,
  showFigure,
  TimeLib,
  windowOf,
} from "#game";
import { TOWER_GIFT } from "../Gift/GiftModel";

type Floor = Tables["t_Pata"];

/** A boss's figure is larger anyway. */
const GUARD_SCALE = { usual: 0.56, chief: 0.4 };
const OWN_SCALE = 0.54;
/** Seconds after a won floor until clouds hide the tower. */
const CLOUDS_CLOSED = 0.45;

const nextFloor = (): Floor | undefined => DynamicConfigData.t_Pata[ModelManager.PataModel.level];
const background = () => (nextFloor() ? "Bg/pata_bg.jpg" : "Bg/pata_summit.jpg");

export class PataView extends windowOf("Pata/PataView") {
  protected override backgroundPath = background();
  /**
   * Created on the first draw of the roof and then kept. PataView_updateWin takes it as the sign
   * that there is no further floor to travel to.
   */
  private own?: SpineObj;

  override _initUI() {
    const { btn_daily, btn_go, btn_hint, firstRewards, more } = this.ui;
    firstRewards.ui.list.setArrow({ rightArrow: more });
    RedManager.register("M_PATA_level0", btn_go.ui.img_red);
    btn_go.addClickListener(() => ViewManager.open("PataTeamView"));
    btn_daily.addClickListener(() => ModelManager.PataModel.reqDailyReward());
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.help_PataDesc, btn_hint));
    // The time left on an offer is plain text, so it has to be written again each second.
    this.schedule(() => this.showGifts(), 1);
    this.PataView_update();
  }

  PataView_update() {
    const { level } = ModelManager.PataModel;
    const { t_Pata, Desc } = DynamicConfigData;
    const floor = nextFloor();
    this.ui.bg.url = background();
    // On the roof, level is one past the last floor: if that were 300, level 301 would still show
    // 300.
    this.ui.txt_level.text = StringUtil.format(Desc.pata_desc1, floor ? level : level - 1);
    this.setPages({ c2: floor ? "climbing" : "top" });
    this.PataView_updateBtnList();
    this.showNextPrize(level);
    // Without a floor there is no monster to strengthen, so the roof shows no factors however high
    // the level is.
    this.showOverDepth(floor && ModelManager.PataModel.overDepth);
    // After the last floor, show its daily reward.
    ItemCell.fill(this.ui.list_reward, (floor ?? t_Pata[level - 1])?.reward ?? []);
    BindManager.bindRewardRow(this.ui.firstRewards).setData(floor?.firstReward ?? []);
    if (floor) this.showGuard(floor);
    else this.showOwnFigure();
  }

  /**
   * Called when the window with the floor's reward has closed: plays the way to the next floor. On the roof, only the
   * daily reward leads here.
   */
  PataView_updateWin() {
    const { GiftModel } = ModelManager;
    if (this.own) return GiftModel.checkOpenPataGiftView();
    // Hides the guard until "win" has finished, because the update below exchanges it for the next
    // floor's guard in the meantime.
    this.ui.model.alpha = 0;
    this.scheduleOnce(() => this.PataView_update(), CLOUDS_CLOSED);
    this.play("win", () => {
      this.ui.model.alpha = 1;
      this.play("arrived");
      GiftModel.checkOpenPataGiftView();
    });
  }

  /** On the tower's roof. */
  private showOwnFigure() {
    // The roof can be drawn many times while the window is open, but the figure is added only
    // once.
    this.own ??= PlayerFigure.addOwnBody(this.ui.own);
    this.own.setScale(OWN_SCALE, OWN_SCALE);
  }

  private showGuard({ fightId }: Floor) {
    const { t_fight, t_monster } = DynamicConfigData;
    // The first entry of mosterId1 stands for the whole floor, whatever other monsters the fight
    // has.
    const { model, isBoss } = t_monster[t_fight[fightId].mosterId1[0]];
    showFigure(this.ui.model, `Spine/${model}`, -GUARD_SCALE[isBoss ? "chief" : "usual"]);
  }

  private showNextPrize(level: number) {
    const { itemCell, txt_next } = this.ui;
    const { t_Pata, Desc } = DynamicConfigData;
    let at = level;
    // Skips floors with nothing on display. Past the last row the comparison is undefined === 0,
    // which is false, so the loop ends there too and prize stays undefined.
    while (t_Pata[at]?.display.length === 0) at++;
    const prize = t_Pata[at]?.display[0];
    itemCell.visible = txt_next.visible = !!prize;
    if (!prize) return;
    BindManager.bindItemCell(itemCell).setEntry(prize);
    // At level 1 with the next prize on floor 10, the text gets 10 - 1 = 9.
    txt_next.text = at === level ? Desc.pata_desc9 : StringUtil.format(Desc.pata_desc8, at - level);
  }

  private showOverDepth(depth?: { floors: number; attack: number; hp: number }) {
    this.setPages({ c1: depth ? "tooDeep" : "usual" });
    if (!depth) return;
    const { Desc } = DynamicConfigData;
    // Shows only what exceeds the usual strength: a factor of 1.4641 gives 46.41, rounded to 46.
    const percent = (factor: number) => MathUtil.toShortBigStr(Math.round(100 * (factor - 1)));
    this.ui.txt_upLevel.text = StringUtil.format(Desc.pata_desc4, depth.floors);
    this.ui.txt_effect1.text = StringUtil.format(Desc.pata_desc2, percent(depth.attack));
    this.ui.txt_effect2.text = StringUtil.format(Desc.pata_desc3, percent(depth.hp));
  }

  // Buttons at the sides

  PataView_updateBtnList() {
    const { PataModel } = ModelManager;
    const { Desc } = DynamicConfigData;
    const rank = {
      name: "rank",
      title: Desc.pata_rank,
      isRed: false,
      open: () => ViewManager.open("PublcRankView", { type: RankType.Tower }),
    };
    const daily = {
      name: "dailyReward",
      title: Desc.pata_daily,
      isRed: true,
      open: () => PataModel.reqDailyReward(),
    };
    this.setPages({ daily: PataModel.hasDailyReward ? "ready" : "taken" });
    this.ui.txt_daily.text = Desc.pata_dailyTaken;
    // The daily reward comes last, so the ranking keeps its index when that button disappears.
    this.ui.btnList.fill(
      PataModel.hasDailyReward ? [rank, daily] : [rank],
      (button, { name, title, isRed, open }) => {
        button.icon = `UI/Pata/${name}.png`;
        button.text = title;
        button.ui.img_red.visible = isRed;
        button.addClickListener(open);
      },
    );
    this.showGifts();
  }

  /**
   * The same function under a second event's name, so that changed offers redraw the buttons as
   * well. It is not bound, so whoever calls it has to supply the window as `this`.
   */
  readonly gift_mainGiftBtnChange = this.PataView_updateBtnList;

  /** One button for all of the tower's special offers. */
  private showGifts() {
    const { GiftModel } = ModelManager;
    // An offer without a row in t_SurpriseGift has no type and drops out.
    const giftData = GiftModel.getSurpriseGiftData().filter(
      ({ id }) => DynamicConfigData.t_SurpriseGift[id]?.giftType === TOWER_GIFT,
    );
    // Gives one button or none. It counts down the first offer's time, but a tap passes on the
    // whole list.
    this.ui.btnList2.fill(giftData.slice(0, 1), (button, { endStamp }) => {
      const left = endStamp - serverTime();
      // This runs every second, and a button that already has an icon has its effect too. The test
      // must therefore come before the icon is set, or the effect would never start.
      if (!button.icon) playEffect(button.ui.effectLoader, "Spine/UI/gongxihuode_texiao", "animation2", true);
      button.icon = `ui://MainUI/MainUIBtnIcon_${ModuleId.SurpriseGift.id}`;
      button.text = left > 0 ? TimeLib.GetTimeFormatDay1(left) : "";
      button.addClickListener(() => ModuleUtil.openModule(ModuleId.SurpriseGift, false, { giftData }));
    });
  }
}
