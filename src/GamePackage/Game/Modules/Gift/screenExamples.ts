/*
 * Describes example states of the gift windows, keyed by window name with an optional variant
 * after a colon. An entry can name a player, pass arguments and run steps before, after or instead
 * of the normal opening. Most steps act through the client, by buying or winning chapters, while
 * two entries call GiftModel directly.
 */
import { ActivityType, ModelManager, MoneyType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { buyWithCoupons, reportChapterWin } from "../Recharge/testing";

/**
 * Both gift pages are tabs, so the examples open SummonMainView and select the tab by these
 * arguments.
 */
const [gifts, limited] = [{ page: "GiftView" }, { page: "LimitGiftView" }];

/**
 * Common start of the four FirstRechargeNewGiftView examples. It has to finish before anything is
 * bought, so the callers await it first.
 */
async function reachFirstOffer(client: ClientDriver) {
  await client.command("Chapters", 36);
  await client.comeBack();
}

export default {
  "SummonMainView:gifts": { args: gifts },
  "SummonMainView:noGifts": { player: "tenMinutes", args: gifts },
  "SummonMainView:soldOut": {
    args: gifts,
    before: (client) => buyWithCoupons(client, ActivityType.ResidentGift, 1000, 11),
    after: async (client) => (await client.screen("GiftView")).ui.giftList.scrollPane?.scrollBottom(),
  },
  "SummonMainView:daily": {
    args: limited,
    before: (client) => buyWithCoupons(client, ActivityType.DailyGift, 703, 703),
  },
  "SummonMainView:weekly": {
    player: "everything",
    args: limited,
    after: async (client) => (await client.screen("LimitGiftView")).ui.shopList.scrollToView(1, false, true),
  },
  GiftPanelView: { args: { giftType: 2 } },
  SurpriseGiftView: { open: (client) => reportChapterWin(client, 36) },
  "SurpriseGiftView:two": {
    player: "everything",
    before: async (client) => {
      // The wins are reported one after the other, since each call is awaited before the next
      // chapter starts.
      for (const chapter of [102, 152]) await reportChapterWin(client, chapter);
      // Runs after both wins, so the gifts they started are included in what is marked as shown.
      ModelManager.GiftModel.markSurprisesShown(ModelManager.GiftModel.getSurpriseGiftData());
    },
  },
  FirstRechargeNewGiftView: { before: reachFirstOffer, after: (client) => client.wait(1.5) },
  "FirstRechargeNewGiftView:blade": {
    before: async (client) => {
      await reachFirstOffer(client);
      // This example and the next two differ only in the purchases made beforehand: 1, then 1 and
      // 2, then 1 to 3.
      await buyWithCoupons(client, ActivityType.NewFirstRecharge, 1);
    },
    after: (client) => client.wait(1.5),
  },
  "FirstRechargeNewGiftView:mount": {
    before: async (client) => {
      await reachFirstOffer(client);
      await buyWithCoupons(client, ActivityType.NewFirstRecharge, 1, 2);
    },
    after: (client) => client.wait(1.5),
  },
  "FirstRechargeNewGiftView:fire": {
    before: async (client) => {
      await reachFirstOffer(client);
      await buyWithCoupons(client, ActivityType.NewFirstRecharge, 1, 2, 3);
    },
    after: (client) => client.wait(1.5),
  },
  FirstRechargeNewGiftView2: { args: { giftType: 1, activityType: ActivityType.ResidentGift } },
  FirstRechargeView: {},
  NewFirstRechargeView: {},
  "NewFirstRechargeView:bought": {
    // Hands the model an activity update directly instead of making a purchase, which fixes the
    // exact state: bought, on day 2, with `dayReward` 1.
    before: async () =>
      ModelManager.GiftModel.Activity_UpdateData("", {
        type: ActivityType.NewFirstRecharge,
        newFirstRecharge: { buyIds: [], isBuy: true, day: 2, dayReward: 1 },
      }),
  },
  "ItemNotEnoughView:gifts": { args: { code: MoneyType.Talent } },
} satisfies Examples;
