/*
 * Registers the payment model and its three dialogs with the game, and adds the home screen's
 * buttons for recharging and for the coupon shop.
 */
import { canShowOffers, homeButtonOf, homeButtons, MoneyUtil, registerFeature } from "#game";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { InnerPayView, OnSaleAlertView, OnSaleBuyItemView } from "./paymentDialogs";
import { RechargeModel } from "./RechargeModel";

const views = {
  InnerPayView,
  OnSaleAlertView,
  OnSaleBuyItemView,
};

/**
 * Derived from `views`, so a dialog added there is typed as well.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { RechargeModel }, views });

homeButtons.push(
  homeButtonOf("Recharge", "MainUI_Recharge", { checkShowFunc: canShowOffers }),
  homeButtonOf("OnSaleRecharge", "MainUI_OnSaleRecharge", {
    checkShowFunc: () => MoneyUtil.isBt() || LoadingConfig.isOverseasGame(),
  }),
);
