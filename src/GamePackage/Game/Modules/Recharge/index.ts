import { registerFeature } from "#game";
import { OnSaleRechargeMallView, OnSaleRechargeView } from "./couponShops";
import { InnerPayView, OnSaleAlertView, OnSaleBuyItemView } from "./questions";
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
