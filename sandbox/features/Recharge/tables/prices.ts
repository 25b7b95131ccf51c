/*
 * Turns the recharge tiers and the price list into two tables, pairing tiers with names and icon
 * numbers by position.
 */
import { table } from "../../../table";
import { CENTS, DIAMONDS_PER_YUAN, PRICES, TIERS } from "../prices";

const NAMES = ["一把元宝", "一捧元宝", "一袋元宝", "一匣元宝", "一箱元宝", "满堂元宝"];

export const t_Recharge = table({
  key: "recharge",
  rows: TIERS.map((recharge, i) => ({
    recharge,
    newPrice: 0,
    goldNum: recharge * DIAMONDS_PER_YUAN,
    icon: i + 1,
    name: NAMES[i],
  })),
});

export const t_cnusd = table({ key: "price", rows: PRICES.map((price) => ({ price, USD: CENTS[price] })) });
