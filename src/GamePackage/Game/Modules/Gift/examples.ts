/*
 * Sets up gift screens in chosen states: an entry can name a player, the arguments to open with,
 * steps to run before, and steps such as scrolling for after. The steps before change the player's
 * purchases or chapters.
 */
import { ActivityType, ModelManager, MoneyType } from "#game";
import { acquire, winChapter } from "../Recharge/testing";

const [gifts, limited] = [{ page: "GiftView" }, { page: "LimitGiftView" }];

export default {
  "SummonMainView:gifts": { args: gifts },
  "SummonMainView:noGifts": { player: "tenMinutes", args: gifts },
  "SummonMainView:soldOut": {
    args: gifts,
    before: (client) => acquire(client, ActivityType.ResidentGift, 1000, 11),
    after: async (client) => (await client.screen("GiftView")).ui.giftList.scrollPane?.scrollBottom(),
  },
  "SummonMainView:daily": {
    args: limited,
    before: (client) => acquire(client, ActivityType.DailyGift, 703, 703),
  },
  "SummonMainView:weekly": {
    player: "everything",
    args: limited,
    after: async (client) => (await client.screen("LimitGiftView")).ui.shopList.scrollToView(1, false, true),
  },
  GiftPanelView: { args: { giftType: 2 } },
  SurpriseGiftView: { open: (client) => winChapter(client, 36) },
  "SurpriseGiftView:two": {
    player: "everything",
    // The chapters are won one after the other, each awaited, because the surprise gifts are read
    // from the model afterwards. Marking them as shown must come last, when both wins have had
    // their effect.
    before: async (client) => {
      for (const chapter of [102, 152]) await winChapter(client, chapter);
      ModelManager.GiftModel.markSurprisesShown(ModelManager.GiftModel.getSurpriseGiftData());
    },
  },
  "ItemNotEnoughView:gifts": { args: { code: MoneyType.Talent } },
} satisfies Examples;
