/*
 * Draws the sections of the shop, each a title above cells in rows of three. One panel sells
 * diamonds for money, the other sells an activity's goods for diamonds. Both hand a title, their
 * wares and a function that fills one cell to the layout they share, and when purchases change
 * something, they go through `setData` again.
 */
import { ViewManager } from "#core";
import {
  ActivityType,
  binderOf,
  chunksOf,
  DynamicConfigData,
  heightOfRows,
  ItemConfiger,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  MoneyUtil,
  PathConfiger,
  RollTips,
  resizeToFitPart,
  unmetRequirementText,
  withSyncInit,
} from "#game";
import { LoginDesc } from "#login";
import type { Part } from "#uikit";
import type { Gift } from "../Gift/GiftOffers";
import { giftPicture } from "../Gift/giftDisplay";
import { PLAIN_RECHARGE } from "../Recharge/RechargeModel";

type Cell = Part<"Shop/ShopCell">;

/** The player's first purchase at each price gives this many times as many diamonds. */
const FIRST_TIME = 2;
const NO_LIMIT = -1;

abstract class ShopPanel extends binderOf("Shop/ShopPanel") {
  protected show<Ware>(title: string, wares: Ware[], showWare: (cell: Cell, ware: Ware) => void) {
    const { txt_title, rechargeList } = this.ui;
    txt_title.text = title;
    // Seven wares make rows of 3, 3 and 1. Each row holds a list of its own.
    withSyncInit(rechargeList).fill(chunksOf(3, wares), (row, three) =>
      withSyncInit(row.ui.rechargeList).fill(three, showWare),
    );
    // This comes after the filling because the height is worked out from the number of rows now in
    // the list.
    if (this.view)
      resizeToFitPart(this.view, rechargeList, heightOfRows(rechargeList, 1, rechargeList.numItems));
  }
}

/** Diamonds for money. */
export class ShopViewPanel extends ShopPanel {
  setData() {
    const { Desc, t_Recharge } = DynamicConfigData;
    const tiers = ModelManager.RechargeModel.getChargeConfigIds().map((id) => t_Recharge[id]);
    this.show(Desc.shop_moneyName, tiers, showTier);
  }

  /**
   * Asks for the charge list again and redraws only with the answer, so that the tiers and the
   * first-purchase marks are both up to date.
   */
  charge_change() {
    ModelManager.RechargeModel.getChargeList(this.whileOpen(() => this.setData()));
  }
}

function showTier(cell: Cell, { recharge, newPrice, goldNum, icon, name }: Tables["t_Recharge"]) {
  const { PlayerModel, RechargeModel } = ModelManager;
  const price = MoneyUtil.getPrice(recharge, newPrice);
  // Purchases are counted by the tier's `recharge` value, so buying one tier doesn't use up the
  // doubling of another.
  const isFirst = PlayerModel.getRechargeTimes(recharge) === 0;
  cell.grayed = false;
  cell.setPages({ costCtrl: "money", firstCtrl: isFirst ? "yes" : "no" });
  cell.ui.txt_price.text = String(MoneyUtil.getMoneyNumByBlue(price));
  cell.ui.icon.url = PathConfiger.getRechargeIcon(icon);
  // A tier with a `goldNum` of 60 reads +120 before its first purchase and +60 after it.
  cell.ui.txt_num.text = `+${goldNum * (isFirst ? FIRST_TIME : 1)}`;
  cell.ui.txt_desc.text = name;
  cell.addSingleTapListener(() => {
    const diamonds = LoginDesc.recharge_name;
    // The way to pay is chosen at the tap, not when the cell is drawn.
    if (MoneyUtil.isOnSale() || MoneyUtil.isBt())
      RechargeModel.directBuy(price, PLAIN_RECHARGE, recharge, diamonds, null, diamonds);
    else RechargeModel.doPay(RechargeModel.getRealPrice(false, price), diamonds, [], 0);
  });
}

/** Other goods for diamonds. */
export class ShopViewPanelGift extends ShopPanel {
  /**
   * The activity type drawn last. It is undefined until the first `setData`.
   */
  private type?: ActivityType;

  setData(type: ActivityType) {
    // If there is no such activity, the title stays empty, but the goods are drawn all the same.
    const activity = ModelManager.ActivityModel.getActityByType(type);
    this.type = type;
    this.show(activity ? (activity.name ?? "") : "", ModelManager.GiftModel.giftsOf(type), showMaterial);
  }

  gift_speed_up_tickets_change() {
    this.redraw(ActivityType.SpeedUpTickets);
  }

  gift_mount_material_change() {
    this.redraw(ActivityType.MountMaterial);
  }

  gift_fairy_stone_change() {
    this.redraw(ActivityType.FairyStone);
  }

  /**
   * A change event names one activity type, and a panel that shows another type ignores it. A
   * panel that hasn't been drawn yet matches none.
   */
  private redraw(type: ActivityType) {
    if (type === this.type) this.setData(type);
  }
}

function showMaterial(cell: Cell, { activityType, id, name, bgIcon, reward, cost, lock }: Gift) {
  // The cell has room for one reward and one price, so only the first of each is shown, and both
  // lists need at least one entry. The check at the tap still covers the whole cost.
  const [[itemCell], [costItem]] = [reward, cost];
  cell.setPages({ costCtrl: "things", firstCtrl: "no" });
  cell.ui.txt_price2.text = String(costItem.amount);
  cell.ui.costIcon2.url = ItemConfiger.getItemIconByCode(costItem.code, costItem.type, true);
  cell.ui.icon.url = giftPicture(bgIcon);
  cell.ui.txt_num.text = `+${itemCell.amount}`;
  cell.ui.txt_desc.text = name;
  cell.grayed = unmetRequirementText(lock) !== null;
  cell.addClickListener(() => {
    // The player may have met the requirement while the shop was open.
    const missing = unmetRequirementText(lock);
    // This also clears the gray: if the requirement has been met since the cell was drawn, the
    // same tap goes on to the purchase.
    cell.grayed = missing !== null;
    if (missing !== null) return RollTips.show(missing + DynamicConfigData.Desc.moduleOpen_tips0 + name);
    if (!ModelManager.PlayerModel.isCostEnough(cost)) return;
    // The tap itself orders nothing. The window gets the order as a function of the number to buy.
    const buyFun = (num: number) => ModelManager.GiftModel.order({ activityType, id, num });
    ViewManager.open("BuyItemView", {
      maxConfigBuyNum: NO_LIMIT,
      buyItemTimes: 0,
      itemCell,
      costItem,
      buyFun,
      ...KEEP_OPENER_VISIBLE,
    });
  });
}
