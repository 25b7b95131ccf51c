/*
 * A base for windows that buy several pieces of one item at once. Buttons, slider and changes of
 * currencies or items all end in `setCount`, which clamps the number and has `priceGuard` show it;
 * the OK button reaches the subclass's `buy` through the same guard. A subclass must call
 * `setUpControls` to connect the controls, and until then the limit is 1.
 */
import { LayerDepth, StringUtil } from "#core";
import { KitEvent } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { BindManager } from "../FMVC/Core/BindManager";
import { windowOf } from "../FMVC/Core/viewBaseClasses";
import type { ResEntry } from "../Types/ResEntry";
import { BigNumUtil } from "../Utils/BigNumUtil";
import { ItemsUtil } from "../Utils/ItemsUtil";
import { clamp, MathUtil } from "../Utils/MathUtil";
import { bindPlusMinus } from "./countControls";
import { ShownPriceGuard } from "./ShownPriceGuard";

export abstract class BuySeveralWindow extends windowOf("Research/ResearchBuyView") {
  override _rootDepth = LayerDepth.PopWindow;
  /** Picture of where the item is sold or used. */
  protected readonly place: string = "UI/Shop/stall.png";
  protected count = 1;
  private max = 1;
  private getMax = () => 1;
  private readonly priceGuard = new ShownPriceGuard(this, () => this.draw());

  /** Of one piece. */
  protected abstract get price(): ResEntry;
  protected abstract buy(): void;

  /** `getMax` is called again whenever the player's currencies or items change. */
  protected setUpControls(getMax: () => number) {
    const { ui } = this;
    this.getMax = getMax;
    ui.frame.icon = this.place;
    this.money_change();
    bindPlusMinus(ui, (by) => this.setCount(this.count + by));
    ui.pgBar.addEventListener(KitEvent.StatusChanged, () => this.setCount(Math.round(ui.pgBar.value)));
    ui.btn_ok.addClickListener(() => this.priceGuard.pay(() => this.buy()));
  }

  money_change() {
    const { pgBar } = this.ui;
    this.max = Math.max(1, this.getMax());
    // With a limit of 1 the slider runs from 0 to 1, because 1 to 1 would leave it no range.
    // Dragging it to 0 still gives a count of 1, by the clamp in `setCount`.
    pgBar.min = this.max > 1 ? 1 : 0;
    pgBar.max = this.max;
    this.setCount(this.count);
  }

  pack_item_change() {
    this.money_change();
  }

  /**
   * Both amounts become whole big integers and the division rounds down: 250 held at 100 each
   * gives 2. A price of 0 gives infinity instead of a division by zero, so a limit taken from this
   * needs another bound.
   */
  protected get affordable() {
    const { price } = this;
    const [held, each] = [ItemsUtil.spendableAmount(price), price.amount].map(
      (amount) => BigNumUtil.strToBig(amount).whole,
    );
    return each > 0n ? Number(held / each) : Number.POSITIVE_INFINITY;
  }

  protected get total() {
    const { price } = this;
    return { ...price, amount: BigNumUtil.BigNumMul(price.amount, this.count).toString() };
  }

  protected setCount(count: number) {
    this.count = clamp(count, 1, this.max);
    this.priceGuard.show();
  }

  private draw() {
    this.ui.txt_num.text = StringUtil.format(DynamicConfigData.Desc.research_buyNum, this.count);
    this.ui.pgBar.value = this.count;
    const { total } = this;
    const { type, code, amount } = total;
    BindManager.bindCostItem(this.ui.costItem).setData(type, code, amount, true);
    this.ui.txt_held.text = StringUtil.format(
      DynamicConfigData.Desc.bag_owned,
      MathUtil.toMoneyStr(ItemsUtil.spendableAmount(this.price)),
    );
    // `priceGuard` gets the price as drawn, for all pieces together.
    return [total];
  }
}
