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

/** Maximum number of articles per purchase, if the shop sets no other limit. */
const MAX_AT_ONCE = 1000;

/** Lets the player choose how many of an article to buy. The shop that opens this window sends the request. */
export class BuyItemView extends CountChooser {
  declare _args: {
    itemCell: ResEntry;
    /** Price of the article if it is bought once. */
    costItem: ResEntry;
    /** How often the article can be bought at most; 0, -1 or missing: no limit. */
    maxConfigBuyNum?: number;
    buyItemTimes?: number;
    /**
     * `type` is the activity that sells the article; when it ends, the window closes. `id` is the article's id
     * there. The herb shop needs both, because its prices rise with each purchase.
     */
    type?: ActivityType;
    id?: number;
    /** Called with the number of articles that the player has chosen, if the player can pay. */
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
    this.setUpControls(() => {
      const { affordable } = this;
      return limit > 0 && remaining <= affordable ? remaining : Math.min(affordable, MAX_AT_ONCE);
    });
  }

  protected get price() {
    return this._args.costItem;
  }

  /** Returns the article's id if the herb shop sells it, otherwise undefined. */
  private get herbShopId() {
    const { type, id } = this._args;
    return type === ActivityType.DrugManorShop ? id : undefined;
  }

  protected override get affordable() {
    const { herbShopId } = this;
    if (herbShopId === undefined) return super.affordable;
    return ModelManager.ManorModel.getCanBuyMax(Number(ItemsUtil.spendableAmount(this.price)), herbShopId);
  }

  protected override get total() {
    const { herbShopId } = this;
    if (herbShopId === undefined) return super.total;
    const { ManorModel } = ModelManager;
    const bought = ManorModel.exchangeShop[herbShopId]?.times ?? 0;
    return { ...this.price, amount: `${ManorModel.getShopStagePrice(herbShopId, bought, this.count)}` };
  }

  protected buy() {
    if (!ModelManager.PlayerModel.isCostEnough([this.total])) return;
    this._args.buyFun(this.count);
    this.closeView();
  }
}
