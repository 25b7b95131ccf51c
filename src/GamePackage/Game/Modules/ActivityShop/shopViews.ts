import { LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  BindManager,
  binderOf,
  DynamicConfigData,
  GOODS_PER_ROW,
  type Goods,
  GoodsCell,
  heightOfRows,
  ItemConfiger,
  ModelManager,
  ModuleUtil,
  type ResEntry,
  resizeToFitPart,
  windowOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";

type Gift = Tables["t_ActivityGift"][number][number];
type Ware = Tables["t_ActivityShop"][number];

const VISIBLE_ROWS = 3;

/** The numbers are the pages of the design's controller `titleCtrl`. */
export enum Shop {
  Races,
  Guild,
  Manor,
  Arena,
  Parking,
}
const FRONTS = ["races", "guild", "manor", "arena", "parking"] as const;
export const SHOP_WALL = "Bg/activityShop_bg.png";

/** `price`: any price in the shop's currency. */
export function showShopFront(
  front: Part<"ActivityShop/ShopFront">,
  money: Part<"UIPublic/MoneyItemPill">,
  shop: Shop,
  price?: ResEntry,
) {
  front.ui.bgLoader.url = SHOP_WALL;
  front.ui.keeper.url = `UI/ActivityShop/${FRONTS[shop]}.png`;
  front.setPages({ titleCtrl: shop });
  if (price) BindManager.bindMoneyItem(money).setData(price.code, price.type);
}

/** Players can buy the same item any number of times. */
export class ActivityShopView extends windowOf("ActivityShop/ActivityShopView") {
  declare _args: { activityType: ActivityType; type?: Shop };
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = SHOP_WALL;

  override get eventType() {
    return this._args.activityType;
  }

  override _initUI() {
    const { shop, moneyItem, btn_close } = this.ui.win.ui;
    btn_close.addClickListener(() => this.closeView());
    const prices = this.wares().map(({ price }) => price[0]);
    showShopFront(
      shop,
      moneyItem,
      this._args.type ?? Shop.Races,
      prices.findLast((price) => price?.amount > 0),
    );
    this.updateChargeList();
  }

  /** For example, prices that purchases have raised are reset at midnight. */
  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    if (type === this._args.activityType) this.updateChargeList();
  }

  updateChargeList() {
    this.ui.win.ui.list_shop.fill(this.wares(), (cell, ware, place) =>
      BindManager.addBind(GoodsCell, cell).setData(this.goodsOf(ware), place),
    );
  }

  private wares() {
    const today = ModelManager.ServerTimeModel.getOpenDay() + 1;
    const all: Ware[] = Object.values(DynamicConfigData.t_ActivityShop[this._args.activityType] ?? {});
    return all
      .filter(({ time: [first, last] }) => first <= today && (today <= last || last === 0))
      .sort((a, b) => a.sort - b.sort);
  }

  private goodsOf({ id, reward: [item], price: [price], limit }: Ware): Goods {
    const name = ItemConfiger.getItemNameByCode(item.code, item.type);
    const { activityType: type } = this._args;
    const buy = (count: number) => ModelManager.ActivityShopModel.exchange(type, id, count);
    const goods = { name, item, price, limit, offer: { type, id }, buy };
    if (type !== ActivityType.DrugManorShop) return goods;
    const amount = ModelManager.ManorModel.getCurStagePrice(id);
    return { ...goods, price: { ...price, amount } };
  }
}

/** Goods under a heading, for example those with a purchase limit per week. */
export class AvtivityLimitGiftPanel extends binderOf("ActivityShop/ShopShelves") {
  private gifts: Gift[] = [];

  setData(gifts: Gift[]) {
    this.gifts = gifts;
    this.setPages({ buyType: gifts[0]?.buyType ?? 0 });
  }

  setTitle(title: string) {
    this.setPages({ buyType: "named" });
    this.ui.text_title.text = title;
  }

  updateList() {
    const { list_gift } = this.ui;
    withSyncInit(list_gift).fill(this.gifts, (cell, gift, place) =>
      BindManager.addBind(GoodsCell, cell).setData(goodsOfGift(gift, this.lockOf(gift)), place),
    );
    resizeToFitPart(this.view, list_gift, heightOfRows(list_gift, GOODS_PER_ROW, this.gifts.length));
  }

  /** `lock`: shown on the article if the player may not buy it. */
  getItemIsOpen(_gift: Gift): [isOpen: boolean, lock: string] {
    return [true, ""];
  }

  private lockOf(gift: Gift) {
    const [isOpen, lock] = this.getItemIsOpen(gift);
    return isOpen ? undefined : lock;
  }
}

function goodsOfGift(gift: Gift, locked?: string): Goods {
  const { activityType, id, name, limit, reward, cost } = gift;
  const bought = () => ModelManager.GiftModel.timesBought(activityType, id);
  return {
    name: limit ? StringUtil.format("%s(%s/%s)", name, Math.max(0, limit - bought()), limit) : name,
    item: reward[0],
    price: cost[0],
    limit,
    bought,
    locked,
    offer: { type: activityType, id },
    buy: (num) => ModelManager.GiftModel.order({ activityType, id, num }),
  };
}

/** The requirements that the player doesn't meet yet, or null. */
const lockOf = ({ lock }: Gift) => ModuleUtil.getConditionTip({ condition: lock, openType: 1 })[0];

class GatedShelves extends AvtivityLimitGiftPanel {
  override getItemIsOpen(gift: Gift): [isOpen: boolean, lock: string] {
    const missing = lockOf(gift);
    return [missing === null, missing ?? ""];
  }
}

/** Values of `buyType`: a limit per week, and per season. */
const GROUPS = [2, 3];

export class ActivityLimitShopView extends windowOf("ActivityShop/ActivityLimitShopView") {
  declare _args: { activityType: ActivityType };
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = SHOP_WALL;

  override get eventType() {
    return this._args.activityType;
  }

  override _initUI() {
    const { shop, shopList, more, moneyItem, btn_close } = this.ui.win.ui;
    btn_close.addClickListener(() => this.closeView());
    shopList.setArrow({ bottomArrowp: more });
    showShopFront(shop, moneyItem, Shop.Arena, this.gifts()[0]?.cost[0]);
    this._refresh();
  }

  Activity_UpdateData(_event: string, { type }: Pushes["Activity_UpdateData"]) {
    if (type === this._args.activityType) this._refresh();
  }

  chapter_up() {
    this._refresh();
  }

  _refresh() {
    const { shopList } = this.ui.win.ui;
    const groups = GROUPS.map((kind) => this.gifts().filter(({ buyType }) => buyType === kind));
    withSyncInit(shopList).fill(
      groups.filter((gifts) => gifts.length > 0),
      (row, gifts) => {
        const panel = BindManager.addBind(GatedShelves, row);
        panel.setData(gifts);
        panel.updateList();
      },
    );
  }

  private gifts(): Gift[] {
    return Object.values(DynamicConfigData.t_ActivityGift[this._args.activityType]?.[1] ?? {});
  }
}

export class GuildShopView extends windowOf("ActivityShop/ActivityShopView") {
  declare _args: { activityType: ActivityType.GuildShop };
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = SHOP_WALL;

  override _initUI() {
    const { shop, moneyItem, btn_close } = this.ui.win.ui;
    btn_close.addClickListener(() => this.closeView());
    showShopFront(shop, moneyItem, Shop.Guild, this.gifts[0]?.cost[0]);
    this.gift_guild_shop_change();
    // Some goods require a guild level.
    if (!ModelManager.GuildModel.getGuildInfo()) ModelManager.GuildModel.reqGuildInfo();
  }

  GuildInfo_update() {
    this.gift_guild_shop_change();
  }

  private get gifts() {
    return Object.values(ModelManager.GiftModel.getGiftConfigByType(ActivityType.GuildShop) ?? {});
  }

  gift_guild_shop_change() {
    const { win } = this.ui;
    const { list_shop } = win.ui;
    withSyncInit(list_shop).fill(this.gifts, (cell, gift, place) =>
      BindManager.addBind(GoodsCell, cell).setData(goodsOfGift(gift, lockOf(gift) ?? undefined), place),
    );
    resizeToFitPart(win, list_shop, heightOfRows(list_shop, GOODS_PER_ROW, VISIBLE_ROWS));
  }

  Guild_close() {
    this.closeView();
  }
}
