/*
 * Turns the spending tiers into tables keyed by `id`, which the rules read for claims, and adds
 * small constant tables for the daily version.
 */
import { table } from "../../../table";
import { ALL_AT_ONCE, byAmount, byDays, DAILY_SUM } from "../spendingRewards";

export const AccRecharge = table({ key: "id", rows: byAmount });
export const AccRechargeDay = table({ key: "id", rows: byDays });

const VARIANT = 1;
export const t_AccRechargeGiftConst = { 0: { amount: DAILY_SUM, newPrice: 0 } };
export const t_AccRechargeGiftBuy = { [VARIANT]: { giftBuy: ALL_AT_ONCE } };
export const t_AccRechargeRechargeReward = { [VARIANT]: [1, 3, 7].map((progress) => ({ progress })) };
