/*
 * Lets the player buy several of the day's remaining tickets at once, each at its own price. The
 * subclass supplies the price list and the number already bought; from these come the limit for
 * the count, the sum to pay and the check before the order is sent.
 */
import {
  BindManager,
  BuySeveralWindow,
  DynamicConfigData,
  GameResType,
  ItemsUtil,
  ModelManager,
  type ResEntry,
  RollTips,
  showItemName,
} from "#game";

export abstract class BuyTicketsWindow extends BuySeveralWindow {
  /** Item code. */
  protected abstract readonly ticket: number;
  /** Today. */
  protected abstract readonly bought: number;
  /** Of the day's first, second, third … ticket. */
  protected abstract readonly purchases: readonly { cost: readonly ResEntry[] }[];

  /** `onDone` closes the window. */
  protected abstract order(count: number, onDone: () => void): void;

  override _initUI() {
    const { itemCell, txt_name, txt_desc } = this.ui;
    const row = DynamicConfigData.t_item[this.ticket];
    BindManager.bindItemCell(itemCell).setData(this.ticket, GameResType.Item, "");
    showItemName(txt_name, row);
    txt_desc.text = row.descStr;
    this.setUpControls(() => this.affordable);
  }

  private get prices() {
    return this.purchases.slice(this.bought).map(({ cost }) => cost[0]);
  }

  /**
   * Falls back to the first ticket's price once all are sold, so the currency stays known. The
   * price list must therefore not be empty.
   */
  protected get price() {
    return this.prices[0] ?? this.purchases[0].cost[0];
  }

  private priceOf(count: number) {
    return this.prices.slice(0, count).reduce((sum, { amount }) => sum + Number(amount), 0);
  }

  /**
   * Counts the running sums that the player can pay. With prices of 20, 30 and 40 left and 60
   * held, the sums are 20, 50 and 90, so 2 tickets.
   */
  protected override get affordable() {
    const held = Number(ItemsUtil.spendableAmount(this.price));
    return this.prices.filter((_, i) => this.priceOf(i + 1) <= held).length;
  }

  protected override get total() {
    return { ...this.price, amount: `${this.priceOf(this.count)}` };
  }

  protected buy() {
    const { arena_desc14, research_buySuccess } = DynamicConfigData.Desc;
    if (this.prices.length === 0) {
      RollTips.show(arena_desc14);
      return this.closeView();
    }
    if (!ModelManager.PlayerModel.isCostEnough([this.total])) return;
    const close = this.whileOpen(() => this.closeView());
    this.order(this.count, () => {
      close();
      RollTips.show(research_buySuccess);
    });
  }
}
