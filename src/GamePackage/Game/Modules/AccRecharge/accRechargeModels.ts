/*
 * Keeps the latest server data of two spending events and derives from it what is sold out, what
 * can be claimed and which red dots are lit. Each update replaces the stored record as a whole,
 * then refreshes the red dots and tells the views by an event. Requests for rewards don't change
 * the record themselves.
 */
import { BaseModel, Dispatcher } from "#core";
import { ActivityType, BaseActModel, DynamicConfigData, ModelManager, RedManager, TimeLib } from "#game";
import { RPCReq } from "#net";
import { freeAndPaid } from "../Gift/GiftOffers";

declare global {
  interface Models {
    AccRechargeModel: AccRechargeModel;
  }
  interface EventNames {
    AccRecharge_Update: [];
    NewAccRechargeTaskView_update: [];
  }
}

const DAILY = ActivityType.AccRecharge;

/** Daily spending event: money spent today, days with a purchase, and packs that are sold one by one or in a bundle. */
export class AccRechargeModel extends BaseModel {
  private data: Records["DailyRecharge"] = {};

  Activity_UpdateData(_event: string, { type, accRecharge = {} }: Pushes["Activity_UpdateData"]) {
    // Updates of other activities must be ignored: without `accRecharge` they would replace the
    // data with an empty record.
    if (type !== DAILY) return;
    this.data = accRecharge;
    this.onCheckRedPoint();
    Dispatcher.dispatchEvent("AccRecharge_Update");
  }

  private get variant() {
    return ModelManager.ActivityModel.getModuleIdByActivityType(DAILY);
  }

  /**
   * Undefined if the table has no row for the variant. `isSoldOut` and `getOneBuyData` then look
   * up id 0.
   */
  private get bundle() {
    return DynamicConfigData.t_AccRechargeGiftBuy[this.variant]?.giftBuy;
  }

  getGiftData() {
    // The bundle is left out here, so that it doesn't appear among the single packs.
    return freeAndPaid(ModelManager.GiftModel.giftsOf(DAILY).filter(({ id }) => id !== this.bundle));
  }

  isSoldOut(id = 0) {
    // One purchase is enough, and a pack without a record counts as not bought.
    return (this.data.giftData?.[id]?.times ?? 0) >= 1;
  }

  /** @published */
  getTodayRmb() {
    return this.data.rmb ?? 0;
  }

  getAccumulateDay() {
    return this.data.day ?? 0;
  }

  getReceiveDay() {
    return this.data.reward ?? 0;
  }

  /** @published */
  getOneBuyData() {
    return ModelManager.GiftModel.getGiftConfigByType(DAILY)?.[this.bundle ?? 0];
  }

  /** 2: the bundle was bought, 1: some of its packs, 0: none. @published */
  getOneBuyState() {
    if (this.isSoldOut(this.bundle)) return 2;
    return Number(this.getGiftData()[1].some(({ config }) => this.isSoldOut(config.id)));
  }

  onCheckRedPoint() {
    const [[free]] = this.getGiftData();
    const tiers = DynamicConfigData.t_AccRechargeRechargeReward[this.variant] ?? [];
    // Claimed days are stored as one number, not as a list. With 5 days reached and 3 received,
    // the tiers for 4 and 5 days light the dot, but those for 3 and 6 don't.
    const isReached = ({ progress }: { progress: number }) =>
      progress <= this.getAccumulateDay() && progress > this.getReceiveDay();
    const hasFree = !!free && !this.isSoldOut(free.config.id);
    RedManager.updateValue("V_ACTIVITY_21", hasFree || tiers.some(isReached));
  }
}

/** Spending event: rewards for the money spent, and for the days with a purchase. */
export class NewAccRechargeModel extends BaseActModel {
  rechargeData: Records["TotalRecharge"] = {};

  override upateActData({ newAccRecharge = {} }: Pushes["Activity_UpdateData"]) {
    this.rechargeData = newAccRecharge;
    // Sent after the new data is stored, because the views read `rechargeData` when they redraw.
    Dispatcher.dispatchEvent("NewAccRechargeTaskView_update");
    this.redCheck();
  }

  getLeftTime(type: ActivityType = ActivityType.NewAccRecharge) {
    // A negative remaining time is shown as zero.
    return TimeLib.GetTimeFormatDay3(Math.max(0, ModelManager.ActivityModel.getLeftTimeSec(type)));
  }

  reqGetAccRewards(id: number) {
    RPCReq.sendConcurrently("Activity_NewAccRecharge_GetAccRewards", { id });
  }

  reqGetDayRewards(id: number) {
    RPCReq.sendConcurrently("Activity_NewAccRecharge_GetDayRewards", { id });
  }

  /**
   * Here claimed rewards are listed by id, so a lower tier that was skipped keeps its dot lit
   * after a higher one was claimed. Each of the two tables has its own key, which lets the window
   * mark its tabs separately.
   */
  redCheck() {
    const { accRecharge = 0, accRewardIds = [], rechargeDays = 0, dayRewardIds = [] } = this.rechargeData;
    RedManager.updateValue(
      "V_NewAccRecharge2",
      Object.values(DynamicConfigData.t_AccRechargeDay).some(
        ({ id, days }) => days <= rechargeDays && !dayRewardIds.includes(id),
      ),
    );
    RedManager.updateValue(
      "V_NewAccRecharge1",
      Object.values(DynamicConfigData.t_AccRecharge).some(
        ({ id, num }) => num <= accRecharge && !accRewardIds.includes(id),
      ),
    );
  }
}
