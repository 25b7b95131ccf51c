import {
  ActivityType,
  BindManager,
  CountChooser,
  ItemConfiger,
  ItemsUtil,
  ModelManager,
  type ResEntry,
  showItemName,
} from "#game";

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
    /** The activity that sells them, and their number there: the herb shop's prices rise. */
    type?: ActivityType;
    id?: number;
    /** Called when the player can pay. */
    buyFun(count: number): void;
  };

  override get eventType() {
    return this._args.type;
  }

  override _initUI() {
    const { ui } = this;
    const { itemCell: goods, maxConfigBuyNum: limit = 0, buyItemTimes: bought = 0 } = this._args;
    const row = ItemConfiger.getInfoByCode(goods.code);
    BindManager.bindItemCell(ui.itemCell).setEntry(goods);
    showItemName(ui.txt_name, row);
    ui.txt_desc.text = row?.descStr ?? "";
    const remaining = limit - bought;
    this.offer(() => {
      const { affordable } = this;
      return limit > 0 && remaining <= affordable ? remaining : Math.min(affordable, MOST_AT_ONCE);
    });
  }

  protected get price() {
    return this._args.costItem;
  }

  /** The goods of the herb shop. */
  private get staged() {
    const { type, id } = this._args;
    return type === ActivityType.DrugManorShop ? id : undefined;
  }

  protected override get affordable() {
    const { staged } = this;
    if (staged === undefined) return super.affordable;
    return ModelManager.ManorModel.getCanBuyMax(Number(ItemsUtil.spendableAmount(this.price)), staged);
  }

  protected override get total() {
    const { staged } = this;
    if (staged === undefined) return super.total;
    const { ManorModel } = ModelManager;
    const bought = ManorModel.exchangeShop[staged]?.times ?? 0;
    return { ...this.price, amount: `${ManorModel.getShopStagePrice(staged, bought, this.count)}` };
  }

  protected buy() {
    if (!ModelManager.PlayerModel.isCostEnough([this.total], true)) return;
    this._args.buyFun(this.count);
    this.closeView();
  }
}
