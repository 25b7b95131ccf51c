import { BaseModel, Dispatcher } from "#core";
import type { ActivityType } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    ActivityShopModel: ActivityShopModel;
  }
  interface EventNames {
    shopexchange_buycomplete: [type: ActivityType];
  }
}

type ShopData = Record<number, unknown>;

/** Shops that sell for a currency earned in an activity. */
export class ActivityShopModel extends BaseModel {
  _shopDataMap: { [Type in ActivityType]?: ShopData } = {};

  setShopData(type: ActivityType, data: ShopData) {
    this._shopDataMap[type] = data;
  }

  /** @published */
  getShopData(type: ActivityType, id: number) {
    return this._shopDataMap[type]?.[id];
  }

  exchange(activityType: ActivityType, id: number, amount = 1) {
    RPCReq.purchase("Activity_ShopExchange", { activityType, id, amount }, () =>
      Dispatcher.dispatchEvent("shopexchange_buycomplete", activityType),
    );
  }
}
