import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import type { ResourceAmount } from "../../currenciesAndMaterials";

/** Features list theirs in `rows/t_ActivityShop.ts`. */
export interface Ware {
  id: number;
  activityType: ActivityType;
  /** Days on which the item is sold, counted from the server's opening; last day 0: no end. */
  time: [first: number, last: number];
  price: ResourceAmount[];
  reward: ResourceAmount[];
  /** Per purchase; 0: no limit. */
  limit: number;
  /** Lowest first. */
  sort: number;
}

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
