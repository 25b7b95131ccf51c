/*
 * Shows the festival's login rewards as one row for each day and lets the player claim those that
 * are ready. The rows are prepared in steps first; _initUI then sets the fixed parts and calls
 * refreshDays, which draws the rows from the model's claim counts. An update of the shown activity
 * runs refreshDays again, and each run ends by placing the player's figure beside today's row.
 */
import { LayerDepth, type Steps, StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  localClock,
  ModelManager,
  PlayerFigure,
  TaskState,
  TimeLib,
} from "#game";
import type { StepwiseScreenBuilder } from "#uikit";
import type { ActLoginRewardModel, LoginDay } from "./ActLoginRewardModel";

const TAP_KEY = 99;

/** Position in today's row: x by the side of the reward's ledge, y of the feet. */
const FIGURE = { left: 536, right: 78, feet: 88 };

/**
 * Index 0 is left, 1 is right, 2 is left again. Both the row's page and the figure's x use this,
 * so the figure stands on the side where the ledge is drawn.
 */
const sideOf = (index: number) => (index % 2 ? "right" : "left");

/** The days are ledges along a path. */
export class ActLoginRewardView extends eventWindowOf("ActThreeFestival/ActLoginRewardView") {
  declare model: ActLoginRewardModel;
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;
  protected override backgroundPath = "Bg/ActFestivalshop_bg5.jpg";

  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    yield* parts.prepareRows("ActThreeFestival/WelcomeDay", this.model.getGiftList().length);
  }

  override _initUI() {
    const { loader_bg, lbl_time, figure } = this.ui.win.ui;
    loader_bg.url = this.backgroundPath;
    this.showTimeLeft(lbl_time);
    PlayerFigure.addOwnBody(figure);
    this.refreshDays();
  }

  activity_update(_event: string, type?: number) {
    // Updates of other activities don't touch the rows.
    if (type === this.shownType) this.refreshDays();
  }

  private refreshDays() {
    const { model } = this;
    this.ui.win.ui.list_gift.fill(model.getGiftList(), (row, day, index) => {
      const { got, isReady } = model.claimsOf(day);
      // Ready is tested first because a day can be claimed more than once: 1 claimed of 2 allowed
      // is Ready, 1 of 1 is Claimed, and 0 of 0 is Open.
      const state = isReady ? TaskState.Ready : got > 0 ? TaskState.Claimed : TaskState.Open;
      const claim = () => model.reqGetReward(day);
      const { ledge } = row.ui;
      const { list_item, txt_desc } = ledge.ui;
      row.setPages({ side: sideOf(index) });
      ledge.setPages({ state });
      row.text = String(day.days);
      txt_desc.text = this.textFor(day);
      list_item.fill(day.reward, (cell, entry) =>
        BindManager.bindClaimCell(cell.ui.cell).setData(entry, state, claim),
      );
      // A tap on the row claims as well, but only if the day was ready when this fill drew it.
      row.addClickListener(() => isReady && claim(), TAP_KEY);
    });
    this.standBesideToday();
  }

  private standBesideToday() {
    const { figure, list_gift } = this.ui.win.ui;
    const today = ModelManager.ActivityModel.getActOpenDay(this.shownType);
    const index = this.model.getGiftList().findIndex(({ days }) => days === today);
    // The row's y is read below, so the list must have finished its layout.
    list_gift.ensureBoundsCorrect();
    const row = list_gift.getItem(index);
    // findIndex gives -1 if no entry is for today. The figure is shown only if the list returns a
    // row.
    figure.visible = row !== undefined;
    if (row) figure.setPosition(list_gift.x + FIGURE[sideOf(index)], list_gift.y + row.y + FIGURE.feet);
  }

  private textFor(day: LoginDay) {
    const { Login_Reward_Tip1, Login_Reward_Tip2, Login_Reward_Tip3, Roll_Tip4 } = DynamicConfigData.Desc;
    const { ActivityModel } = ModelManager;
    const { got, isReady } = this.model.claimsOf(day);
    const isToday = ActivityModel.getActOpenDay(this.shownType) === day.days;
    // The order of these tests matters. A ready day gets its tip even if it was claimed once
    // before, and the tip for a second claim goes only to today's row after exactly one claim.
    // Unclaimed days fall through to the date below.
    if (isReady) return Login_Reward_Tip3;
    if (got === 1 && day.rechargeGet === 1 && isToday) return Login_Reward_Tip1;
    if (got > 0) return Roll_Tip4;
    const { ServerTimeModel: time } = ModelManager;
    const firstDay = TimeLib.GetDateStamp(ActivityModel.getRealStartMs(this.shownType));
    // Day 1 is the start date itself, since nothing is added; day 3 adds two days.
    const date = time.dateOf(firstDay + (day.days - 1) * TimeLib.msperday);
    // The next reward comes when the server's day begins, which isn't midnight in every time zone.
    const hour = time.localMinutesAhead === 0 ? "" : `\n${localClock("0:00")}`;
    return StringUtil.format(Login_Reward_Tip2, date + hour);
  }
}
