import { BindManager, CountChooser, ItemConfiger, ModelManager, type ResEntry, showName } from "#game";

/** Unless a shop's own limit says more. */
const MOST_AT_ONCE = 1000;

/** Lets the player choose how many of a shop's goods to buy. The shop sends the request. */
export class BuyItemView extends CountChooser {
  declare _args: {
    /** The goods. */
    itemCell: ResEntry;
    /** The price of one purchase. */
    costItem: ResEntry;
    /** There is no limit unless this is above 0. */
    maxConfigBuyNum?: number;
    buyItemTimes?: number;
    /** Called when the player can pay. */
    buyFun(count: number): void;
  };

  override _initUI() {
    const { ui, affordable } = this;
    const { itemCell: goods, maxConfigBuyNum: limit = 0, buyItemTimes: bought = 0 } = this._args;
    const row = ItemConfiger.getInfoByCode(goods.code);
    BindManager.bindItemCell(ui.itemCell).setLine(goods);
    showName(ui.txt_name, row);
    ui.txt_desc.text = row?.descStr ?? "";
    const remaining = limit - bought;
    this.offer(limit > 0 && remaining <= affordable ? remaining : Math.min(affordable, MOST_AT_ONCE));
  }

  protected get price() {
    return this._args.costItem;
  }

  protected buy() {
    if (!ModelManager.PlayerModel.isCostEnough([this.total], true)) return;
    this._args.buyFun(this.count);
    this.closeView();
  }
}
