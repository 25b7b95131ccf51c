/*
 * Draws the coupon packs for two windows that differ in background and extras but share one list.
 * Both hand their controls to a common function, which reads the packs from the gift model, sorts
 * them and lays them out in rows of three with a buy button on each. When a gift change for the
 * coupon shop arrives, the window runs that function again, so nothing about the packs is kept
 * here between draws.
 */
import { LayerDepth } from "#core";
import {
  ActivityType,
  BindManager,
  chunksOf,
  DynamicConfigData,
  GameResType,
  ModelManager,
  MoneyType,
  MoneyUtil,
  RollTips,
  windowOf,
  withSyncInit,
} from "#game";
import type { ListOf, UIObject } from "#uikit";
import { RechargeModel } from "../Recharge/RechargeModel";

/** They are always sold for real money. */
function showPacks({ list_gift, txt_time }: { list_gift: ListOf<"Shop/CouponLine">; txt_time: UIObject }) {
  // Object.values builds a new array, so the sort below doesn't reorder the model's own config. A
  // missing config gives an empty list.
  const packs = Object.values(
    ModelManager.GiftModel.getOnScaleGiftConfigByType(ActivityType.CouponShop) ?? {},
  );
  // The rate scales only the price shown. With a rate of 10, a pack priced 6 is labelled from 60,
  // while directBuy still receives 6.
  const rate = RechargeModel.isBt() ? RechargeModel.getBtRate() : 1;
  packs.sort((a, b) => a.sort - b.sort);
  txt_time.visible = !MoneyUtil.needChangeMoney();
  list_gift.fill(chunksOf(3, packs), (line, three) =>
    withSyncInit(line.ui.list_giftRow).fill(
      three,
      ({ ui }, { price, activityType, id, name, showName1, bgIcon, reward }) => {
        ui.txt_price.text = String(MoneyUtil.getMoneyNumByBlue(price * rate, true, true, true));
        ui.icon.url = `UI/Shop/OnSale/${bgIcon}.png`;
        // Only the first reward is counted, so a pack needs at least one.
        ui.txt_num.text = `x${reward[0].amount}`;
        ui.txt_desc.text = name;
        ui.btn_rmb.addClickListener(() =>
          ModelManager.RechargeModel.directBuy(
            price,
            activityType,
            id,
            name,
            null,
            showName1,
            null,
            1,
            null,
            true,
          ),
        );
      },
    ),
  );
}

export class OnSaleRechargeView extends windowOf("Shop/OnSaleRechargeView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.bgLoader.url = "Bg/shop_OnSale_bg.png";
    BindManager.bindMoneyItem(this.ui.moneyItem).setData(MoneyType.Coupon, GameResType.Money);
    showPacks(this.ui);
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.CouponShop) showPacks(this.ui);
  }
}

/** Only patch scripts open this window. */
export class OnSaleRechargeMallView extends windowOf("Shop/OnSaleRechargeMallView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { bgLoader, btn_hint } = this.ui;
    bgLoader.url = "Bg/shop_bg.png";
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.Shop_onSaleHelp, btn_hint));
    showPacks(this.ui);
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.CouponShop) showPacks(this.ui);
  }
}
