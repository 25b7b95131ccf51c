/** The herb shop. Purchases raise the price of the same item until the next day. */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { dailyIncomeFrom, type Material, oneTo, roundToSignificant } from "../../balance";
import { amountOf, itemAmount } from "../../currenciesAndMaterials";
import type { Ware } from "../ActivityShop/wareRows";
import { HERBS, MANURE, PLANTS, TEA } from "./gardenBalance";

/** Materials are sold in the amounts that fit this chapter. */
const CHAPTER = 120;
/**
 * Number of price steps for each ware; every ware gets the same count.
 */
const STAGES = 6;

const herbs = (amount: number) => itemAmount(HERBS, amount);

/**
 * Builds a geometric price list in herbs. With a first price of 40 and growth 2, `buyTimes` 1
 * costs 40 and `buyTimes` 3 costs 40 * 2 ** 2 = 160, before rounding.
 */
const risingPrices = (first: number, growth: number) =>
  oneTo(STAGES).map((buyTimes) => ({
    buyTimes,
    price: [herbs(roundToSignificant(first * growth ** (buyTimes - 1)))],
  }));

/**
 * The position here fixes the ware's id, and stored purchases are keyed by that id, so append new
 * wares at the end instead of inserting them.
 */
const shelves = [
  ...dailyIncomeFrom("manor", CHAPTER).map(({ material, amount }) => ({
    reward: amountOf(material as Exclude<Material, "gems" | "elixirs">, amount),
    stages: risingPrices(40, 2),
  })),
  { reward: itemAmount(PLANTS[1].seed), stages: risingPrices(7, 1.2) },
  { reward: itemAmount(PLANTS[2].seed), stages: risingPrices(16, 1.2) },
  { reward: itemAmount(MANURE.fine), stages: risingPrices(8, 1.2) },
  { reward: itemAmount(TEA), stages: risingPrices(6, 1.2) },
];

export const wares = shelves.map(
  ({ reward, stages }, i): Ware => ({
    id: i + 1,
    activityType: ActivityType.DrugManorShop,
    time: [1, 0],
    price: stages[0].price,
    reward: [reward],
    limit: 0,
    sort: i + 1,
  }),
);

/**
 * Uses the same `i + 1` as `wares`, because `shopOffer` looks up both tables with one id.
 */
export const stagedPrices = Object.fromEntries(shelves.map(({ stages }, i) => [i + 1, stages]));
