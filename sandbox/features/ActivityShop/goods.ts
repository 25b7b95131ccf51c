/** How the goods of exchange shops are written down. */
import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import type { ResourceAmount } from "../../catalogue";

/** A row of `t_ActivityShop`. */
export interface Ware {
  id: number;
  activityType: ActivityType;
  /** The world's days on which it is offered; the last one 0: for good. */
  time: [first: number, last: number];
  price: ResourceAmount[];
  reward: ResourceAmount[];
  /** The most that one purchase may ask for; 0: as many as the player can pay. */
  limit: number;
  /** Smaller ones stand first. */
  sort: number;
}

/** The goods of a shop, in the order in which they stand there. */
export const waresOf = (
  activityType: ActivityType,
  all: [thing: ResourceAmount, price: ResourceAmount, more?: Partial<Ware>][],
) =>
  all.map(([thing, price, more], i): Ware => {
    return {
      id: i + 1,
      activityType,
      time: [1, 0],
      price: [price],
      reward: [thing],
      limit: 0,
      sort: i + 1,
      ...more,
    };
  });
