import { BaseModel } from "#core";
import { monotonicNow } from "#engine";
import { DynamicConfigData, ModelManager, MoneyUtil } from "#game";
import { SDKUtil } from "#login";
import { PHPUtil } from "#net";

export interface ChargeEntry {
  productId: string;
  type: number | string;
  /** In yuan or, abroad, in dollars or won. */
  money: number | string;
  /** Diamonds. */
  gold: number;
}

/** A loaded list isn't requested again within this time. */
const FRESH_MS = 60_000;
const NEVER = -1;

/** The part of `RechargeModel` that loads the platform's products and their prices. */
export class StoreProducts extends BaseModel {
  chargeList: ChargeEntry[] | null = null;
  lastGetTime = NEVER;
  currencySymbol = "$";
  /** Without a currency symbol, by the product's `money`. */
  productPriceDict: Record<string, string> = {};
  /** Missing while no request is pending. */
  private waiting?: (() => void)[];

  Login_PlayerDataFinished() {
    this.getChargeList();
  }

  getChargeList(callback?: (() => void) | null) {
    if (this.lastGetTime !== NEVER && monotonicNow() - this.lastGetTime <= FRESH_MS) return callback?.();
    this.lastGetTime = monotonicNow();
    const waiting = (this.waiting = callback ? [callback] : []);
    const onDone = () => {
      this.waiting = undefined;
      for (const next of waiting) next();
    };
    PHPUtil.getRechargeInfo({
      onSuccess: ({ data }) => {
        this.chargeList = Object.values(data ?? []);
        const products = this.chargeList.map(({ productId }) => productId);
        if (MoneyUtil.needChangeMoney() && products.length > 0) SDKUtil.getProductsInformation(products);
        onDone();
      },
      onFailed: () => {
        this.lastGetTime = NEVER;
        onDone();
      },
    });
  }

  /** Also calls back when loading has failed. */
  protected whenListed(callback: () => void) {
    if (this.chargeList) callback();
    else if (this.waiting) this.waiting.push(this.ifStillLoggedIn(callback));
    else this.getChargeList(this.ifStillLoggedIn(callback));
  }

  /** No payment may start after the player has logged out. */
  protected ifStillLoggedIn(callback: () => void) {
    return () => {
      if (ModelManager.RechargeModel === (this as StoreProducts)) callback();
    };
  }

  /** Diamond packs in the shop. */
  getChargeConfigIds() {
    return Object.keys(DynamicConfigData.t_Recharge ?? {}).map(Number);
  }

  setProductPriceDict(dict: string | Record<string, string>) {
    const prices: Record<string, string | undefined> = typeof dict === "string" ? JSON.parse(dict) : dict;
    for (const { productId, money } of this.chargeList ?? []) {
      const price = prices[productId];
      if (price) this.productPriceDict[Number(money)] = price;
    }
  }

  getSDKPriceByPrice(price: number): string | number {
    return this.productPriceDict[price] ?? price;
  }
}
