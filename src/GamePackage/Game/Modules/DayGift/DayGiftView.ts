/*
 * Shows the daily packs, the free one apart from the paid ones, with a countdown to the activity's
 * end. Opening the window draws both at once; afterwards a model event redraws the packs and a
 * timer refreshes the countdown. Purchases go through GiftModel, while the sold-out state comes
 * from DayGiftModel.
 */
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  ItemCell,
  ModelManager,
  MoneyUtil,
  PathConfiger,
  RollTips,
  TimeLib,
  windowOf,
} from "#game";
import type { Gift } from "../Gift/GiftOffers";

export class DayGiftView extends windowOf("DayGift/DayGiftView") {
  override showMoneyType = this._commonMoneyType;

  override _initUI() {
    this.ui.loader_bg.url = PathConfiger.getBg("DayGift.jpg");
    this.schedule(() => this.showTime(), 1);
    // Fills in the text at once, without relying on the timer's first tick.
    this.showTime();
    this.DayGift_Update();
  }

  /**
   * Named after the event that DayGiftModel dispatches, and also called directly for the first
   * drawing.
   */
  DayGift_Update() {
    const { DayGiftModel, GiftModel } = ModelManager;
    const [[free], paid] = DayGiftModel.getGiftData();
    if (free) this.showFree(free.config);
    this.ui.list_gift.fill(paid, (row, { config }) => {
      const { ui } = row;
      const isSoldOut = DayGiftModel.isSoldOut(config.id);
      row.setPages({
        buyCtrl: isSoldOut ? "soldOut" : "open",
        typeCtrl: config.price > 0 ? "paid" : "free",
      });
      ItemCell.fill(ui.list_reward, config.reward);
      ui.txt_desc.text = config.name;
      ui.txt_discount.text = `${config.discount}%`;
      ui.btn_buy.text = MoneyUtil.labelOf(config);
      // A sold-out pack is passed on with the amount 0 rather than blocked here.
      ui.btn_buy.addClickListener(() => GiftModel.buy(config, isSoldOut ? 0 : 1));
    });
  }

  private showFree(gift: Gift) {
    const { com_free } = this.ui;
    const isTaken = ModelManager.DayGiftModel.isSoldOut(gift.id);
    const cell = BindManager.bindItemCell(com_free.ui.itemCell);
    cell.setEntry(gift.reward[0]);
    cell.setClickable(false);
    com_free.setPages({ c1: isTaken ? "taken" : "waiting" });
    com_free.addClickListener(() => {
      if (isTaken) RollTips.show(DynamicConfigData.Desc.AccRecharge_desc1);
      else ModelManager.GiftModel.buy(gift, 1);
    });
  }

  private showTime() {
    const left = ModelManager.ActivityModel.getLeftTimeSec(ActivityType.DayGift);
    // Clamped, so that a negative rest such as -5 is shown as 0.
    this.ui.lbl_time.text = TimeLib.GetTimeFormatDay1(Math.max(0, left));
  }
}
