import { BaseModel } from "#core";
import { monotonicNow } from "#engine";
import { DynamicConfigData, ModelManager, MoneyUtil } from "#game";
import { SDKUtil } from "#login";
import { PHPUtil } from "#net";

/** A product of the platform's store. */
export interface ChargeEntry {
  productId: string;
  type: number | string;
  /** The price of the store's product in the player's currency. */
  money: number | string;
  /** The number of diamonds in a diamond pack. */
  gold: number;
}

/** Milliseconds until the list of the store's products may be requested again. */
const FRESH_MS = 60_000;
const NEVER = -1;

/** The part of the recharge model that loads the platform's products and their prices. */
export class StoreProducts extends BaseModel {
  chargeList: ChargeEntry[] | null = null;
  lastGetTime = NEVER;
  currencySymbol = "$";
  /** The store's prices as texts without a currency symbol, by the product's `money`. */
  productPriceDict: Record<string, string> = {};
  /** Callbacks that wait for the pending request for the list of the store's products. */
  private waiting?: (() => void)[];

  /**
   * Loads the list of the store's products, and calls back after success or failure; at once if it was requested within
   * the last minute.
   */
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
      onFailed: onDone,
    });
  }

  /** Calls back when the list of the store's products is loaded, or when loading has failed. */
  protected whenListed(callback: () => void) {
    if (this.chargeList) callback();
    else if (this.waiting) this.waiting.push(this.ifStillLoggedIn(callback));
    else this.getChargeList(this.ifStillLoggedIn(callback));
  }

  /** Wraps a callback so that it does nothing after the player has logged out: no payment may start then. */
  protected ifStillLoggedIn(callback: () => void) {
    return () => {
      if (ModelManager.RechargeModel === (this as StoreProducts)) callback();
    };
  }

  /** The ids of the diamond packs in the shop (`t_Recharge`). */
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
