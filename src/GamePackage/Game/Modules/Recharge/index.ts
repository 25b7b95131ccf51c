import { doorOf, MoneyUtil, mainDoors, maySell, registerFeature } from "#game";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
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

mainDoors.push(
  doorOf("Recharge", "MainUI_Recharge", { checkShowFunc: maySell }),
  doorOf("OnSaleRecharge", "MainUI_OnSaleRecharge", {
    checkShowFunc: () => MoneyUtil.isBt() || LoadingConfig.isOverseasGame(),
  }),
);
