import { LoginUtil, SDKUtil } from "#login";
import { LoadingConfig } from "../../../LoadingPackage/LoadingConfig";
import { globals } from "../../../main/globals";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ConstConfiger } from "../ConfigReaders/ConstConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** The tables have prices in yuan. */
export class MoneyUtil {
  static needChangeMoney() {
    return LoadingConfig.isOverseasGame();
  }

  /**
   * In this special edition of the game, offers have their sale prices, but packs with coupons cost a hundred times as
   * much money.
   */
  static isBt() {
    return !SDKUtil.isIosReview() && LoginUtil.getBTVersion() === 1;
  }

  /** Offers then have sale prices and are paid with coupons, which are sold for money. */
  static isOnSale() {
    if (SDKUtil.isIosReview()) return false;
    const server = ModelManager.LoginModel.getLoginServerInfo();
    if (globals.__IS_ONSCALE__ || !server) return globals.__IS_ONSCALE__;
    const exceptions = MoneyUtil.needChangeMoney() ? "P7wdseaNot0.1Servers" : "Not0.1Servers";
    const isExcepted = ConstConfiger.getValueArrayByKey(exceptions).includes(server.unit_server ?? -1);
    return ConstConfiger.getValueByKey("Is0.1Discount") !== 0 && !isExcepted;
  }

  static getPrice(price: number, salePrice?: number) {
    return salePrice && (MoneyUtil.isOnSale() || MoneyUtil.isBt()) ? salePrice : price;
  }

  /** For the button that buys an offer. */
  static labelOf({ price, newPrice }: { price: number; newPrice?: number }) {
    return String(MoneyUtil.getMoneyNumByBlue(MoneyUtil.getPrice(price, newPrice)));
  }

  /** As shown to the player. With `withUnit` and `useStorePrice` off, the amount to pay. */
  static getMoneyNumByBlue(given: number | null, withUnit = true, useStorePrice = true, ignoreSale = false) {
    const price = given ?? 1;
    const { recharge_yuan1: yuan, recharge_yuan2: coupons } = DynamicConfigData.Desc;
    if (!ignoreSale && MoneyUtil.isOnSale() && !MoneyUtil.isBt()) {
      const rate = LoginUtil.getScaleRate();
      if (!withUnit) return price;
      return rate ? price / rate + yuan : price + coupons;
    }
    if (!MoneyUtil.needChangeMoney() || (!ignoreSale && MoneyUtil.isBt()))
      return withUnit ? price + yuan : price;
    const { RechargeModel } = ModelManager;
    const cents = DynamicConfigData.t_cnusd[price]?.USD;
    // In the Korean edition the table is in won.
    const value = cents ? cents / (globals.__LANGUAGE__ === "kr" ? 1 : 100) : price;
    const shown = useStorePrice ? RechargeModel.getSDKPriceByPrice(value) : value;
    return withUnit ? RechargeModel.currencySymbol + shown : shown;
  }

  /** From yuan to US cents, or to won in the Korean edition. The result is also the price in silver notes, an item. */
  static getUSDMoney(price: number | null) {
    return DynamicConfigData.t_cnusd[price ?? 1]?.USD || (price ?? 1);
  }
}
