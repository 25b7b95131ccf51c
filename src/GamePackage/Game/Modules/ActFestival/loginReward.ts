// A reward for each day of a festival.
import { LayerDepth, StringUtil } from "#core";
import {
  ActTaskModel,
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  ModelManager,
  RedManager,
  type ResEntry,
  TaskState,
  TimeLib,
} from "#game";
import { RPCReq } from "#net";

interface Day {
  /** From 1. */
  days: number;
  reward: readonly ResEntry[];
  /** 1: who has paid on the day may claim once more. */
  rechargeGet?: number;
}

const TAP = 99;

export class ActLoginRewardModel extends ActTaskModel {
  private dayDatas: Record<number, Records["LoginDay"]> = {};

  /**
   * Replaces the whole state; a record without `dayDatas` means that nothing has been claimed or
   * allowed yet.
   */
  override setReward({ dayDatas }: Records["LoginRewardRecord"]) {
    this.dayDatas = dayDatas ?? {};
  }

  /**
   * Integer keys are listed in ascending order, so the rows follow the keys of the server's table.
   * Without content the list is empty.
   */
  getGiftList() {
    return Object.values((this.getShowContent()?.datas ?? {}) as Record<number, Day>);
  }

  /** Claims of a day, made and allowed so far. */
  claimsOf({ days }: Day) {
    // A day without a record counts as 0 of 0 and isn't ready. With 1 claim made and 2 allowed, as
    // after a payment, the day is ready again.
    const { gotTimes: got = 0, canGetTimes: allowed = 0 } = this.dayDatas[days] ?? {};
    return { got, isReady: allowed > got };
  }

  override updateRed() {
    const red = this.getRedName();
    // Without a name there is no red dot to update.
    if (red)
      RedManager.updateValue(
        red,
        this.getGiftList().some((day) => this.claimsOf(day).isReady),
      );
  }

  reqGetReward({ days: day }: Day) {
    RPCReq.send("Activity_LoginReward_GetRewards", { activityType: this.activityType ?? 0, day });
  }
}

export class ActLoginRewardView extends eventWindowOf("ActThreeFestival/ActLoginRewardView") {
  declare model: ActLoginRewardModel;
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { head } = this.ui.win.ui;
    head.ui.loader_title.url = "UI/ActFestival/banner3.png";
    this.showTimeLeft(head.ui.lbl_time);
    this.refreshDays();
  }

  /**
   * Claims aren't reflected by the request itself; the rows change when this event arrives for the
   * activity shown.
   */
  activity_update(_event: string, type?: number) {
    if (type === this.shownType) this.refreshDays();
  }

  private refreshDays() {
    const { model } = this;
    this.ui.win.ui.list_gift.fill(model.getGiftList(), (row, day) => {
      const { got, isReady } = model.claimsOf(day);
      // Readiness is checked first, so a day claimed once but allowed a second time shows as
      // ready, not as claimed.
      const state = isReady ? TaskState.Ready : got > 0 ? TaskState.Claimed : TaskState.Open;
      const claim = () => model.reqGetReward(day);
      row.turn({ state });
      row.text = String(day.days);
      row.ui.txt_desc.text = this.wordsFor(day);
      row.ui.list_item.fill(day.reward, (cell, line) =>
        BindManager.bindClaimCell(cell).setData(line, state, claim),
      );
      // The row itself claims too, but only if the day was ready when the row was filled.
      row.addClickListener(() => isReady && claim(), TAP);
    });
  }

  /**
   * The order of the checks matters: a claim that is due outranks the hint about paying, which
   * outranks the plain note that the day is claimed. Only days with no claim made or due reach the
   * date at the end.
   */
  private wordsFor(day: Day) {
    const { Login_Reward_Tip1, Login_Reward_Tip2, Login_Reward_Tip3, Roll_Tip4 } = DynamicConfigData.Desc;
    const { ActivityModel } = ModelManager;
    const { got, isReady } = this.model.claimsOf(day);
    const isToday = ActivityModel.getActOpenDay(this.shownType) === day.days;
    if (isReady) return Login_Reward_Tip3;
    // Only today one can still pay for it.
    if (got === 1 && day.rechargeGet === 1 && isToday) return Login_Reward_Tip1;
    if (got > 0) return Roll_Tip4;
    const start = TimeLib.GetDateStamp(ActivityModel.getRealStartMs(this.shownType));
    // Day 1 falls on the start date itself, so day 3 adds two days' worth of milliseconds.
    const date = ModelManager.ServerTimeModel.dateOf(start + (day.days - 1) * TimeLib.msperday);
    return StringUtil.format(Login_Reward_Tip2, date);
  }
}
