/*
 * Opens the three payment dialogs by buying the same gift with different currencies and limits.
 */
import { ActivityType, ItemConfiger, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const MOUNT_GIFT = 512;

/**
 * `currency` is a function because the voucher's code is looked up only when the example opens,
 * not on import.
 */
const buyWith = (currency: () => "Coupon" | number, maxBuy: number) => async (client: ClientDriver) => {
  const { GiftModel, RechargeModel } = ModelManager;
  const [gift] = GiftModel.getGiftConfigs([MOUNT_GIFT], [ActivityType.WeekGift]);
  await client.give(currency(), 50);
  RechargeModel.buy(gift, maxBuy, gift.reward);
};

export default {
  InnerPayView: { open: buyWith(() => ItemConfiger.getTicketItemInfo().code, 1) },
  OnSaleAlertView: { open: buyWith(() => "Coupon", 1) },
  OnSaleBuyItemView: { open: buyWith(() => "Coupon", 2) },
} satisfies Examples;
