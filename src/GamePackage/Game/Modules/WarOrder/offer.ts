/*
 * Draws the price bar of a pass and opens the window that sells its premium side. The window gets
 * the activity type as its argument, looks up the pass and its round, and hands the purchase to
 * RechargeModel.
 */
import { LayerDepth, ViewManager } from "#core";
import { type ActivityType, ModelManager, MoneyUtil, windowOf } from "#game";
import type { Part } from "#uikit";

interface Sold {
  name: string;
  price: number;
  newPrice: number;
}

/** The bar at the foot of a pass that leads to its offer. */
export function showPrice({ ui }: Part<"WarOrder/PassBuy">, round?: Sold) {
  // Without a round both texts are emptied, so that nothing stays from an earlier drawing.
  ui.txt_name.text = round?.name ?? "";
  ui.txt_money.text = round ? MoneyUtil.labelOf(round) : "";
}

export const showOffer = (atype: ActivityType) => ViewManager.open("WarOrderAdvancedView", { atype });

/** Sells the premium side of a pass for tasks, or of the tower's. */
export class WarOrderAdvancedView extends windowOf("WarOrder/WarOrderAdvancedView") {
  declare _args: { atype: ActivityType };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { bg, lab_1, lab_2, btn_buy, frame } = this.ui;
    const { atype } = this._args;
    const model = ModelManager.ActivityEnterModel.getSoldPass(atype);
    const round = model?.getRoundConfig();
    // Leaves before anything is drawn when the pass or its round is not found.
    if (!model || !round) return this.closeView();
    bg.url = `${model.getPath()}WarOrder_bg1.png`;
    frame.text = round.name;
    lab_1.text = round.desc || "desc";
    lab_2.text = round.desc1 || "desc2";
    btn_buy.text = MoneyUtil.labelOf(round);
    btn_buy.addClickListener(() => {
      // The type and the id stand after the spread, so they win over fields of the same name in
      // the round's config.
      ModelManager.RechargeModel.buy({ ...round, activityType: atype, id: model.getRound() });
      this.closeView();
    });
  }
}
