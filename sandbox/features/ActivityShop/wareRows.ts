/** The format of the goods in exchange shops. */
import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import type { ResourceAmount } from "../../currenciesAndMaterials";

/** An item that an exchange shop sells: a row of `t_ActivityShop`. */
export interface Ware {
  id: number;
  activityType: ActivityType;
  /** First and last day on which the shop sells the item, counted from the server's opening; last day 0: no end. */
  time: [first: number, last: number];
  price: ResourceAmount[];
  reward: ResourceAmount[];
  /** Maximum amount of the shop's item per purchase; 0: no limit. */
  limit: number;
  /** The item's position in the shop, lowest first. */
  sort: number;
}

/** Returns a shop's goods in the given order. */
export const waresOf = (
  activityType: ActivityType,
  all: [thing: ResourceAmount, price: ResourceAmount, more?: Partial<Ware>][],
) =>
  all.map(([reward, price, more], i): Ware => {
    return {
      id: i + 1,
      activityType,
      time: [1, 0],
      price: [price],
      reward: [reward],
      limit: 0,
      sort: i + 1,
      ...more,
    };
  });
