/*
 * Registers the gift windows, their model and two panel binders with the game, then adds two home
 * buttons. The buttons hold no state: they ask GiftModel through ModelManager inside callbacks, so
 * the model is looked up when a button needs it and not while this module loads.
 */
import { ActivityType, homeButtonOf, homeButtons, ModelManager, registerFeature } from "#game";
import { OnSaleRechargeMallView, OnSaleRechargeView } from "./couponSaleViews";
import { LimitGiftPanel, LimitGiftView } from "./dailyAndWeeklyGiftViews";
import {
  FirstRechargeNewGiftView,
  FirstRechargeNewGiftView2,
  FirstRechargeView,
  NewFirstRechargeView,
} from "./firstRechargeViews";
import { GiftModel } from "./GiftModel";
import { GiftPanel } from "./GiftPanel";
import { GiftPanelView, GiftView } from "./permanentAndChapterGiftViews";
import { SurpriseGiftView } from "./surpriseGiftView";

const views = {
  GiftView,
  GiftPanelView,
  LimitGiftView,
  SurpriseGiftView,
  FirstRechargeNewGiftView,
  FirstRechargeNewGiftView2,
  FirstRechargeView,
  NewFirstRechargeView,
  OnSaleRechargeView,
  OnSaleRechargeMallView,
};

declare global {
  // Derives the global window types from `views`, so a class added to that object is typed without
  // a second entry here.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GiftModel }, views, binders: { GiftPanel, LimitGiftPanel } });

homeButtons.push(
  homeButtonOf("SurpriseGift", "MainUI_SurpriseGift", {
    place: "passing",
    checkShowFunc: () => ModelManager.GiftModel.getSurpriseGiftData().length > 0,
    leftTime: () => ModelManager.GiftModel.getSurpriseGiftLeftTime(),
  }),
  homeButtonOf("FirstRecharge", "MainUI_FirstRecharge", {
    place: "event",
    redType: `V_ACTIVITY_${ActivityType.NewFirstRecharge}`,
    actType: ActivityType.NewFirstRecharge,
    // Only an exact false hides the button; undefined or an empty result would still show it.
    checkShowFunc: () => ModelManager.GiftModel.getFirstRechargeData() !== false,
  }),
);
