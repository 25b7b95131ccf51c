import { LayerDepth, StringUtil } from "#core";
import { BindManager, DynamicConfigData, eventWindowOf, ModelManager, TaskState, TimeLib } from "#game";
import type { ActLoginRewardModel, LoginDay } from "./ActLoginRewardModel";

const TAP = 99;

/** The days of a festival, with what each brings. */
export class ActLoginRewardView extends eventWindowOf("ActThreeFestival/ActLoginRewardView") {
  declare model: ActLoginRewardModel;
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { frame, lbl_time } = this.ui.win.ui;
    frame.icon = "UI/ActFestival/banner3.png";
    this.showTimeLeft(lbl_time);
    this.refreshDays();
  }

  activity_update(_event: string, type?: number) {
    if (type === this.shownType) this.refreshDays();
  }

  private refreshDays() {
    const { model } = this;
    this.ui.win.ui.list_gift.fill(model.getGiftList(), (row, day) => {
      const { got, isReady } = model.claimsOf(day);
      const state = isReady ? TaskState.Ready : got > 0 ? TaskState.Claimed : TaskState.Open;
      const claim = () => model.reqGetReward(day);
      row.turn({ state });
      row.text = String(day.days);
      row.ui.txt_desc.text = this.wordsFor(day);
      row.ui.list_item.fill(day.reward, (cell, line) =>
        BindManager.bindClaimCell(cell.ui.cell).setData(line, state, claim),
      );
      row.addClickListener(() => isReady && claim(), TAP);
    });
  }

  private wordsFor(day: LoginDay) {
    const { Login_Reward_Tip1, Login_Reward_Tip2, Login_Reward_Tip3, Roll_Tip4 } = DynamicConfigData.Desc;
    const { ActivityModel } = ModelManager;
    const { got, isReady } = this.model.claimsOf(day);
    const isToday = ActivityModel.getActOpenDay(this.shownType) === day.days;
    if (isReady) return Login_Reward_Tip3;
    // Only today one can still pay for it.
    if (got === 1 && day.rechargeGet === 1 && isToday) return Login_Reward_Tip1;
    if (got > 0) return Roll_Tip4;
    const start = TimeLib.GetDateStamp(ActivityModel.getRealStartMs(this.shownType));
    const date = ModelManager.ServerTimeModel.dateOf(start + (day.days - 1) * TimeLib.msperday);
    return StringUtil.format(Login_Reward_Tip2, date);
  }
}
