/*
 * Draws a row of up to seven resource amounts, with a countdown on the one that refills over time.
 * setData keeps the entries, and events for money or bag changes redraw them from the spendable
 * amounts. A schedule repeats just the countdown part every second, as time passes without an
 * event. Single slots elsewhere can be drawn through drawAmount without the board.
 */
import {
  type BagChangeRecord,
  binderOf,
  DynamicConfigData,
  GameResType,
  ItemConfiger,
  ItemsUtil,
  MathUtil,
  ModelManager,
  type ResEntry,
  RollTips,
  serverTime,
  showPicture,
  TimeLib,
} from "#game";
import type { Part } from "#uikit";
import { BuildingEffect } from "./ManorModel";

export interface ManorAmount extends Pick<ResEntry, "type" | "code"> {
  showAdd?: boolean;
}

/**
 * The default reads the player's own spendable amount at each call; to show somebody else's stock,
 * pass `amount`.
 */
export function drawAmount(
  { ui }: Part<"Manor/ManorMoneySlot">,
  { type, code, showAdd }: ManorAmount,
  amount = ItemsUtil.spendableAmount({ type, code }),
) {
  const { title, icon, btn_add } = ui.moneyItem.ui;
  title.text = MathUtil.toMoneyStr(amount);
  showPicture(icon, ItemConfiger.getItemIconByCode(code, type, type === GameResType.Money));
  // A code absent from t_item, or one with an empty source list, hides the button even when
  // showAdd is set.
  btn_add.visible = Boolean(showAdd && DynamicConfigData.t_item[code]?.source?.length);
  const explain = () => RollTips.showItemTips({ type, code });
  for (const target of [btn_add, icon]) target.addClickListener(explain);
}

/** Seeds, manure, herbs and timber. */
export class ManorMoneyBoard extends binderOf("Manor/ManorMoneyBoard") {
  private entries: ManorAmount[] = [];

  override _initOnce() {
    this.schedule(() => this.drawRefill(), 1);
  }

  setData(entries: ManorAmount[]) {
    this.entries = entries;
    this.draw();
  }

  money_change() {
    this.draw();
  }

  pack_item_change(_event: string, _changes: BagChangeRecord[]) {
    this.draw();
  }

  private get slots() {
    const { ui } = this;
    return [
      ui.moneyItem_1,
      ui.moneyItem_2,
      ui.moneyItem_3,
      ui.moneyItem_4,
      ui.moneyItem_5,
      ui.moneyItem_6,
      ui.moneyItem_7,
    ];
  }

  private draw() {
    // Entries go to slots by position, so setData must get at most seven.
    for (const [index, entry] of this.entries.entries()) drawAmount(this.slots[index], entry);
    this.drawRefill();
  }

  /** Only common manure arrives one by one. */
  private drawRefill() {
    const { ManorModel } = ModelManager;
    // Without an itemSec the result is 0, which hides the countdown. With itemSec 1000 at server
    // time 940, 60 seconds are left.
    const left = ManorModel.itemSec ? ManorModel.itemSec - serverTime() : 0;
    const [refilled] = DynamicConfigData.t_ManorConst[0].manure;
    // With a building effect of 20, the countdown shows at 19 held and disappears at 20.
    const isLacking = ({ type, code }: ManorAmount) =>
      Number(ItemsUtil.spendableAmount({ type, code })) <
      ManorModel.getBuildEffectValue(BuildingEffect.Number);
    for (const [index, entry] of this.entries.entries()) {
      const isComing = entry.code === refilled && left > 0 && isLacking(entry);
      this.slots[index].setPages({ timeCtrl: isComing ? "yes" : "no" });
      if (isComing) this.slots[index].ui.txt_refreshTime.text = TimeLib.getTimeFormatOneDay3(left);
    }
  }
}
