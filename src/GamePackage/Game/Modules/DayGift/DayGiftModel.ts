/*
 * Keeps the purchase counts of the daily packs: a server push replaces them, then the red dot is
 * recomputed and the view is told to redraw.
 */
import { BaseModel, Dispatcher } from "#core";
import { ActivityType, ModelManager, RedManager } from "#game";
import { freeAndPaid } from "../Gift/GiftOffers";

declare global {
  interface Models {
    DayGiftModel: DayGiftModel;
  }
}

const DAY_GIFT_RED = `V_ACTIVITY_${ActivityType.DayGift}` as const;

/** Packs that can be bought once a day. One of them is free. */
export class DayGiftModel extends BaseModel {
  accRechargeData: Partial<Record<number, Records["GiftCount"]>> = {};

  getGiftData() {
    return freeAndPaid(ModelManager.GiftModel.giftsOf(ActivityType.DayGift));
  }

  isSoldOut(id: number) {
    // A pack without a record counts as not bought.
    return (this.accRechargeData[id]?.times ?? 0) >= 1;
  }

  Activity_UpdateData(_event: string, { type, dailyGift = {} }: Pushes["Activity_UpdateData"]) {
    if (type !== ActivityType.DayGift) return;
    // Replaced, not merged: a push without dailyGift empties the record, which makes the packs
    // available again.
    this.accRechargeData = dailyGift;
    this.onCheckRedPoint();
    Dispatcher.dispatchEvent("DayGift_Update");
  }

  onCheckRedPoint() {
    const free = this.getGiftData()[0].at(0);
    // Lit only while a free pack exists and hasn't been taken.
    RedManager.updateValue(DAY_GIFT_RED, !!free && !this.isSoldOut(free.config.id));
  }
}
