/*
 * Two windows of the pedlar event: one sells the packs, the other lets the player choose an item
 * for each empty slot. Tapping a slot opens the second window with the current picks; confirming
 * there hands the new ones to `DayBuyModel`, whose event redraws the first window. A purchase goes
 * one of three ways, depending on whether the pack costs money, costs items or is free.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  type EventPopupArgs,
  ItemCell,
  ItemConfiger,
  ModelManager,
  MoneyUtil,
  purchaseLimitText,
  type ResEntry,
  RollTips,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import type { DayBuyPack } from "./DayBuyModel";

export class DayBuyView extends windowOf("ActTreasure/DayBuyView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.DayBuyModel;

  override _initUI() {
    const { ui } = this.ui.win;
    ui.loader_bg.url = "UI/ActTreasure/bg1.png";
    ui.loader_title.url = "UI/ActTreasure/banner_4.png";
    ui.txt_time2.visible = !LoadingConfig.isOverseasGame();
    ui.btn_close.addClickListener(() => this.closeView());
    const showTime = () => {
      const left = ModelManager.ActivityModel.getLeftTimeSec(this.model.getActType());
      // The time stays at 0 if the event ends while the window is open.
      ui.lbl_time.text = TimeLib.GetTimeFormatDay1(Math.max(0, left));
    };
    this.schedule(showTime, 1);
    showTime();
    this.ui.win.ui.list_task.setArrow({ bottomArrowp: this.ui.win.ui.more });
    this.DayBuyView_update();
  }

  override get eventType() {
    return this.model.getActType();
  }

  DayBuyView_update() {
    const { model } = this;
    const packs: DayBuyPack[] = Object.values(model.getTaskDic());
    // As a number, sold out is 1 and sorts behind 0. If the first of three packs is sold out, the
    // order becomes 2, 3, 1. `Object.values` gives a new array, so the table itself isn't
    // reordered.
    const isSoldOut = (pack: DayBuyPack) => Number(model.leftOf(pack) === 0);
    packs.sort((a, b) => isSoldOut(a) - isSoldOut(b) || a.sort - b.sort);
    this.ui.win.ui.list_task.fill(packs, (row, pack) => this.drawPack(row, pack));
  }

  private drawPack(row: Part<"ActTreasure/DayBuyPack">, pack: DayBuyPack) {
    const { model } = this;
    const { ui } = row;
    const left = model.leftOf(pack);
    const [price] = pack.cost;
    row.setPages({
      buyCtrl: left > 0 ? "left" : "soldOut",
      typeCtrl: pack.price > 0 || price ? "paid" : "free",
    });
    ui.txt_name.text = pack.name;
    ui.txt_times.text = purchaseLimitText(left, pack.limit);
    ItemCell.fill(ui.list_item, pack.reward);
    ui.list_item.visible = pack.reward.length > 0;
    // The slots follow the fixed items with a gap of 8, or take their place if the pack has none.
    ui.list_chose.x = pack.reward.length > 0 ? ui.list_item.x + ui.list_item.width + 8 : ui.list_item.x;
    ui.list_chose.fill(pack.libIds, (slot, _library, slotIndex) => this.drawSlot(slot, pack, slotIndex));
    ui.btn_buy.text = price
      ? `${price.amount}${ItemConfiger.getItemNameByCode(price.code, price.type)}`
      : MoneyUtil.labelOf(pack);
    ui.btn_free.ui.img_red.visible = left > 0;
    // The listeners keep the `left` of this drawing, so the rows have to be redrawn after each
    // purchase. `DayBuyView_update` does that.
    ui.btn_buy.addClickListener(() => this.buy(pack, left));
    ui.btn_free.addClickListener(() => this.take(pack, left));
    ui.btn_buyed.addClickListener(() => RollTips.show(DynamicConfigData.Desc.RankActivity_Tips1));
  }

  private drawSlot(slot: Part<"ActTreasure/DayBuySlot">, pack: DayBuyPack, slotIndex: number) {
    const entry = this.model.chosenEntryAt(pack, slotIndex);
    const cell = BindManager.bindItemCell(slot.ui.itemCell);
    if (entry) cell.setEntry(entry);
    else cell.setNull();
    // Sold out goes before chosen, so a pack that is used up looks the same with or without items
    // in its slots.
    slot.setPages({ rewardTime: this.model.leftOf(pack) === 0 ? "soldOut" : entry ? "chosen" : "empty" });
    slot.ui.btn_touch.addClickListener(() => this.choose(pack, slotIndex));
  }

  private choose(pack: DayBuyPack, curtabIndex: number) {
    const { model } = this;
    const { dayBuy_txt2, dayBuy_txt3 } = DynamicConfigData.Desc;
    ViewManager.open("DayBuyChoseGiftView", {
      eventType: this.eventType,
      curtabIndex,
      title: dayBuy_txt2,
      choseIndexList: model.picksOf(pack.giftId),
      rewards: pack.libIds.flatMap((id) => {
        const { reward } = DynamicConfigData.t_SelectBuyItem[id] ?? {};
        return reward ? [reward] : [];
      }),
      okFun: (picks) => model.reqChoseIndexList(pack.giftId, picks),
      // Runs before `okFun` with a hint of its own, so the window can stay open while a slot is
      // empty.
      checkFun: (count, picks) => model.checkChoseIndexList(count, picks, dayBuy_txt3),
    });
  }

  private buy(pack: DayBuyPack, left: number) {
    const { model } = this;
    const { dayBuy_txt1, dayBuy_txt2 } = DynamicConfigData.Desc;
    const { giftId, limit, cost } = pack;
    // Without this check, a pack could be bought with empty slots, as `rewardOf` simply leaves
    // them out.
    if (!model.isChosen(pack)) return RollTips.show(dayBuy_txt1);
    const itemCells = model.rewardOf(pack);
    // No cost in items means that the pack is paid with money, so `RechargeModel` takes over. It
    // gets the pack's `giftId` as `id`.
    if (cost.length === 0) {
      const offer = { ...pack, id: giftId, activityType: model.getActType() };
      return ModelManager.RechargeModel.buy(offer, left, itemCells);
    }
    ViewManager.open("OnSaleBuyItemView", {
      eventType: this.eventType,
      title: dayBuy_txt2,
      itemCells,
      costItem: cost[0],
      maxConfigBuyNum: limit,
      buyItemTimes: model.getGiftBuyTimes(giftId),
      showMax: true,
      isNormalMax: true,
      notLimit: false,
      checkEnought: true,
      // Here the player also chooses how many to buy, unlike in `take`, which asks for one.
      buyFun: (count) => model.reqGetRewards(giftId, count),
    });
  }

  private take({ giftId }: DayBuyPack, left: number) {
    if (left > 0) this.model.reqGetRewards(giftId, 1);
    else RollTips.show(DynamicConfigData.Desc.gift_buyOut);
  }
}

/**
 * Works on its own copy of the picks and reports them only when confirmed, so closing the window
 * changes nothing. It knows nothing of packs: the caller passes the lists and decides in `okFun`
 * what happens.
 */
export class DayBuyChoseGiftView extends windowOf("UIPublic_Window/BoxChoseGiftView") {
  declare _args: EventPopupArgs & {
    title?: string;
    /** Number of the chosen item for each slot, from 1. */
    choseIndexList?: readonly number[];
    /** Index of the slot that is selected at first. */
    curtabIndex?: number;
    /** To choose from, for each slot. */
    rewards: readonly (readonly ResEntry[])[];
    okFun(picks: readonly number[]): void;
    /**
     * Returning false keeps the window open; without this function, any picks are accepted.
     */
    checkFun?(count: number, picks: readonly number[]): boolean;
  };
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * May have holes: choosing for the second slot first leaves index 0 unset.
   */
  private picks: number[] = [];
  private slotIndex = 0;

  override _initUI() {
    const { title, choseIndexList = [], curtabIndex = 0 } = this._args;
    const { frame, btn_ok, btn_close } = this.ui.win.ui;
    if (title) frame.text = title;
    // Copied because `pick` writes into the array, while the one passed in can belong to the
    // model's data.
    this.picks = [...choseIndexList];
    this.slotIndex = curtabIndex;
    btn_close.addClickListener(() => this.closeView());
    btn_ok.addClickListener(() => this.confirm());
    this.draw();
  }

  /**
   * Redraws both lists from `picks` and `slotIndex`, so it has to follow each change of either.
   */
  private draw() {
    const { rewards } = this._args;
    const { list_chose, list_icon } = this.ui.win.ui;
    list_chose.fill(rewards, (slot, entries, slotIndex) => {
      const entry = entries[(this.picks[slotIndex] ?? 0) - 1];
      const isCurrent = slotIndex === this.slotIndex;
      const cell = BindManager.bindItemCell(slot.ui.itemCell);
      if (entry) cell.setEntry(entry);
      else cell.setNull();
      // Only the selected slot describes its item when tapped. On another slot, a tap just selects
      // it.
      cell.setClickable(isCurrent && !!entry);
      slot.setPages({
        nameType: "named",
        choseType: isCurrent ? "current" : "other",
        rewardType: entry ? "filled" : "empty",
      });
      slot.ui.txt_name.text = entry
        ? ItemConfiger.getItemNameByCode(entry.code, entry.type)
        : DynamicConfigData.Desc.dayBuy_empty;
      slot.addSingleTapListener(() => {
        if (isCurrent) return;
        this.slotIndex = slotIndex;
        this.draw();
      });
    });
    list_icon.fill(rewards[this.slotIndex], (option, entry, t) => {
      const cell = BindManager.bindItemCell(option.ui.itemCell);
      cell.setEntry(entry);
      cell.setClickable(false);
      // The list counts from 0 and the picks from 1, so pick 3 marks the option at index 2.
      option.setPages({ showCtrl: t + 1 === this.picks[this.slotIndex] ? "chosen" : "open" });
      option.addClickListener(() => this.pick(t + 1));
    });
  }

  private pick(choice: number) {
    this.picks[this.slotIndex] = choice;
    this.draw();
  }

  private confirm() {
    const { rewards, okFun, checkFun } = this._args;
    // Unlike `map`, `Array.from` visits holes too, so an unset first slot with pick 2 behind it
    // becomes [0, 2]. Slots missing at the end aren't added, which is why `checkFun` also gets the
    // number of slots.
    const picks = Array.from(this.picks, (pick) => pick ?? 0);
    if (checkFun && !checkFun(rewards.length, picks)) return;
    okFun(picks);
    this.closeView();
  }
}
