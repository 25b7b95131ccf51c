/*
 * Draws the price bar of a pass and opens the window that sells its premium side. The window finds
 * the pass by activity type, lists the premium rewards in full and those already within reach, and
 * hands the purchase to RechargeModel. It remembers when the period began and closes once that
 * changes.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  type ActivityType,
  BindManager,
  ModelManager,
  MoneyUtil,
  mergeEntries,
  resizeToFitPart,
  shrinkListToFit,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { battlePassOf } from "./battlePasses";
import type { WarOrderModel } from "./WarOrderModel";

interface Offer {
  name: string;
  price: number;
  newPrice: number;
}

/**
 * Derived from the model, so that the steps and the reached level keep the same shape on both
 * sides.
 */
type Premium = ReturnType<WarOrderModel["getPremium"]>;

/** In the bar at the bottom of the pass's window. */
export function showPremiumPrice({ ui }: Part<"WarOrder/PassBuy">, round?: Offer) {
  ui.txt_name.text = round?.name ?? "";
  ui.txt_money.text = round ? MoneyUtil.labelOf(round) : "";
}

export const openPremiumOffer = (atype: ActivityType) => ViewManager.open("WarOrderAdvancedView", { atype });

/** For the passes with daily tasks, and the tower's. */
export class WarOrderAdvancedView extends windowOf("WarOrder/WarOrderAdvancedView") {
  declare _args: { atype: ActivityType };
  override _rootDepth = LayerDepth.PopWindow;
  private periodStart = 0;

  override _initUI() {
    const { win } = this.ui;
    const { bg, lab_1, lab_2, btn_buy, frame } = win.ui;
    const { atype } = this._args;
    // Remembered at the start, for activity_update to compare with.
    this.periodStart = ModelManager.ActivityModel.getRealStartMs(atype);
    const model = battlePassOf(atype);
    // Not every battle pass can list its premium rewards. The check turns those away and narrows
    // the type for the lines below.
    if (!model || !("getPremium" in model)) return this.closeView();
    const round = model.getRoundConfig();
    bg.url = `${model.getPath()}WarOrder_bg1.png`;
    frame.text = round.name;
    lab_1.text = round.desc || "desc";
    lab_2.text = round.desc1 || "desc2";
    this.showRewards(model.getPremium());
    btn_buy.text = MoneyUtil.labelOf(round);
    btn_buy.addClickListener(() => {
      // The id is the number of the round, and it replaces any id that came with the config.
      ModelManager.RechargeModel.buy({ ...round, activityType: atype, id: model.getRound() });
      this.closeView();
    });
  }

  /** When the pass starts over, a purchase no longer brings the rewards that are shown here. */
  activity_update() {
    if (ModelManager.ActivityModel.getRealStartMs(this._args.atype) !== this.periodStart) this.closeView();
  }

  /** `now`: the rewards that a buyer can claim at once. */
  private showRewards({ steps, reached }: Premium) {
    const { win } = this.ui;
    const { all, now } = win.ui;
    const rewardsOf = (some: Premium["steps"]) => mergeEntries(some.flatMap(({ reward }) => reward));
    // A step counts from its own threshold on. With steps at 10, 20 and 30 and 20 reached, two of
    // the three can be claimed at once.
    const reachedSteps = steps.filter(({ at }) => at <= reached);
    for (const [{ ui }, some] of [
      [all, steps],
      [now, reachedSteps],
    ] as const) {
      BindManager.bindRewardRow(ui.rewards).setData(rewardsOf(some));
      shrinkListToFit(ui.rewards.ui.list);
    }
    // True only when some steps are reached and some are not. Otherwise the second list would be
    // empty or equal to the first.
    const isPart = reachedSteps.length > 0 && reachedSteps.length < steps.length;
    win.setPages({ atOnce: isPart ? "some" : reachedSteps.length > 0 ? "all" : "none" });
    if (!isPart) resizeToFitPart(win, now, 0);
  }
}
