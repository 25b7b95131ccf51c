import { BaseModel } from "#core";
import { monotonicNow } from "#engine";
import { DynamicConfigData, ModelManager, MoneyUtil } from "#game";
import { SDKUtil } from "#login";
import { PHPUtil } from "#net";

/** A product of the platform's store. */
export interface ChargeEntry {
  productId: string;
  type: number | string;
  /** Its price in the currency of the purchase. */
  money: number | string;
  /** The diamonds of a plain recharge. */
  gold: number;
}

/** Milliseconds for which the list isn't asked for again. */
const FRESH_FOR = 60_000;
const NEVER = -1;

/** The part of the recharge model that knows the store: its products, and what it takes for them. */
export class ChargeList extends BaseModel {
  chargeList: ChargeEntry[] | null = null;
  lastGetTime = NEVER;
  currencySymbol = "$";
  /** The store's own words for a product's `money`. */
  productPriceDict: Record<string, string> = {};
  /** What waits for the backend's answer, while one is due. */
  private waiting?: (() => void)[];

  /** Calls back when the backend has answered or failed; at once if it was asked within the last minute. */
  getChargeList(callback?: (() => void) | null) {
    if (this.lastGetTime !== NEVER && monotonicNow() - this.lastGetTime <= FRESH_FOR) return callback?.();
    this.lastGetTime = monotonicNow();
    const waiting = (this.waiting = callback ? [callback] : []);
    const answered = () => {
      this.waiting = undefined;
      for (const next of waiting) next();
    };
    PHPUtil.getRechargeInfo({
      onSuccess: ({ data }) => {
        this.chargeList = Object.values(data ?? []);
        const products = this.chargeList.map(({ productId }) => productId);
        if (MoneyUtil.needChangeMoney() && products.length > 0) SDKUtil.getProductsInformation(products);
        answered();
      },
      onFailed: answered,
    });
  }

  /** Calls back with the list, or without if it can't be had. */
  protected whenListed(callback: () => void) {
    if (this.chargeList) callback();
    else if (this.waiting) this.waiting.push(this.ifStillHere(callback));
    else this.getChargeList(this.ifStillHere(callback));
  }

  /** Who has left the game before an answer came is asked for no money. */
  protected ifStillHere(callback: () => void) {
    return () => {
      if (ModelManager.RechargeModel === (this as ChargeList)) callback();
    };
  }

  /** The prices at which the shop sells diamonds. */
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
