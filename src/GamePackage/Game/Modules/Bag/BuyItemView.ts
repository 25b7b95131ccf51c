import { LayerDepth, StringUtil } from "#core";
import {
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ItemsUtil,
  ModelManager,
  type ResEntry,
  windowOf,
} from "#game";
import { KitEvent } from "#uikit";
import { showName } from "./bagItems";
import { stepWith } from "./steps";

/** Unless a shop's own limit says more. */
const MOST_AT_ONCE = 1000;

/** Lets the player choose how many of a shop's goods to buy. The shop sends the request. */
export class BuyItemView extends windowOf("Research/ResearchBuyView") {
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
  override _rootDepth = LayerDepth.PopWindow;
  private count = 1;
  private most = 1;

  override _initUI() {
    const { ui } = this;
    const goods = this._args.itemCell;
    const row = ItemConfiger.getInfoByCode(goods.code);
    BindManager.bindItemCell(ui.itemCell).setLine(goods);
    showName(ui.txt_name, row);
    ui.txt_desc.text = row?.descStr ?? "";
    this.most = Math.max(1, this.mostToBuy());
    ui.pgBar.max = this.most;
    this.setCount(1);

    stepWith(ui, (by) => this.setCount(this.count + by));
    ui.pgBar.addEventListener(KitEvent.StatusChanged, () => this.setCount(Math.round(ui.pgBar.value)));
    ui.btn_ok.addClickListener(() => this.buy());
  }

  private mostToBuy() {
    const { costItem: price, maxConfigBuyNum: limit = 0, buyItemTimes: bought = 0 } = this._args;
    const [held, each] = [ItemsUtil.held(price), price.amount].map(
      (amount) => BigNumUtil.strToBig(amount).whole,
    );
    const affordable = each > 0n ? Number(held / each) : Number.POSITIVE_INFINITY;
    const remaining = limit - bought;
    return limit > 0 && remaining <= affordable ? remaining : Math.min(affordable, MOST_AT_ONCE);
  }

  private get total() {
    const price = this._args.costItem;
    return { ...price, amount: BigNumUtil.BigNumMul(price.amount, this.count).toString() };
  }

  private setCount(count: number) {
    this.count = Math.max(1, Math.min(count, this.most));
    this.ui.txt_num.text = StringUtil.format(DynamicConfigData.Desc.research_buyNum, this.count);
    this.ui.pgBar.value = this.count;
    const { type, code, amount } = this.total;
    BindManager.bindCostItem(this.ui.costItem).setData(type, code, amount);
  }

  private buy() {
    if (!ModelManager.PlayerModel.isCostEnough([this.total], true)) return;
    this._args.buyFun(this.count);
    this.closeView();
  }
}
