import { ViewManager } from "#core";
import type { ActivityType } from "../../Configs/GameDefType";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { KEEP_OPENER_VISIBLE } from "../FMVC/Core/Window";
import type { ResEntry } from "../Types/ResEntry";
import { afterPendingOrders } from "../UI/ShownPriceGuard";

export interface Goods {
  name: string;
  item: ResEntry;
  /** Of one piece. */
  price: ResEntry;
  /** The activity that sells the article, and the article's id there. */
  offer?: { type: ActivityType; id: number };
  /** In pieces; 0 means no limit. */
  limit?: number;
  bought?(): number;
  /** Below the price, such as how many are left. */
  note?: string;
  /** Says why the article can't be bought yet. */
  locked?: string;
  buy(count: number): void;
}

const TAP_KEY = 33;
export const GOODS_PER_ROW = 3;

/** A tap lets the player choose how many to buy. */
export class GoodsCell extends binderOf("UIPublic/GoodsCell") {
  /** The first cell of a row also draws the whole shelf, so that the shelf is complete even with fewer articles. */
  setData(goods: Goods, place: number) {
    const { item, price, limit = 0, bought = () => 0, locked } = goods;
    const isSoldOut = () => limit > 0 && bought() >= limit;
    const { shelf } = this.ui;
    shelf.width = this.view.width * (place % GOODS_PER_ROW === 0 ? GOODS_PER_ROW : 1);
    this.ui.txt_name.text = goods.name;
    BindManager.bindItemCell(this.ui.itemCell).setEntry(item);
    this.ui.icon.url = ItemConfiger.getItemIconByCode(price.code, price.type, true);
    this.ui.txt_price.text = String(price.amount);
    this.ui.txt_limit.text = goods.note ?? "";
    this.ui.txt_lock.text = locked ?? "";
    this.setPages({ lockCtrl: isSoldOut() ? "soldOut" : locked ? "locked" : "open" });
    const chooseIfLeft = this.whileOpen(() => {
      if (!isSoldOut() && !locked) choose(goods);
    });
    this.addClickListener(() => afterPendingOrders(chooseIfLeft), TAP_KEY);
  }
}

function choose({ item: itemCell, price: costItem, limit, bought, offer, buy: buyFun }: Goods) {
  if (ModelManager.PlayerModel.isCostEnough([costItem]))
    ViewManager.open("BuyItemView", {
      maxConfigBuyNum: limit,
      buyItemTimes: bought?.(),
      itemCell,
      costItem,
      buyFun,
      ...offer,
      ...KEEP_OPENER_VISIBLE,
    });
}
