import { canShowOffers, homeButtonOf, homeButtons, MoneyUtil, registerFeature } from "#game";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { OnSaleRechargeMallView, OnSaleRechargeView } from "./couponSaleViews";
import { InnerPayView, OnSaleAlertView, OnSaleBuyItemView } from "./paymentDialogs";
import { RechargeModel } from "./RechargeModel";

const views = {
  InnerPayView,
  OnSaleAlertView,
  OnSaleBuyItemView,
  OnSaleRechargeView,
  OnSaleRechargeMallView,
};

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
