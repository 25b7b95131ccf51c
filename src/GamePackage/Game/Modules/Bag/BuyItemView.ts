import {
  ActivityType,
  BindManager,
  BuySeveralWindow,
  ItemConfiger,
  ItemsUtil,
  ModelManager,
  type ResEntry,
  showItemName,
} from "#game";

/** Doesn't apply if the player can afford all that the shop still allows. */
const MAX_AT_ONCE = 1000;

/** The shop that opens this window sends the request. */
export class BuyItemView extends BuySeveralWindow {
  declare _args: {
    itemCell: ResEntry;
    /** Price of one. */
    costItem: ResEntry;
    /** 0, -1 or missing: no limit. */
    maxConfigBuyNum?: number;
    buyItemTimes?: number;
    /**
     * The activity that sells the article, and the article's id there. The window closes when the activity ends. In the
     * herb shop, purchases raise the price.
     */
    type?: ActivityType;
    id?: number;
    /** Called only if the player can pay. */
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

  /** On a new day, the herb shop's prices start again. */
  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    if (type === this._args.type) this.money_change();
  }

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
