import { ActivityType, ModelManager, MoneyType } from "#game";
import { acquire } from "../Recharge/testing";

export default {
  "GiftView:early": { player: "tenMinutes" },
  "GiftView:bought": {
    player: "oneHourGifts",
    before: (client) => acquire(client, ActivityType.ResidentGift, 1000, 11, 12),
    after: async (client) => (await client.screen("GiftView")).ui.giftList.scrollPane?.scrollBottom(),
  },
  "LimitGiftView:week": {
    player: "everything",
    after: async (client) => (await client.screen("LimitGiftView")).ui.shopList.scrollToView(1, false, true),
  },
  GiftPanelView: { args: { giftType: 2 } },
  SurpriseGiftView: {
    player: "oneHourSurprise",
    open: async (client) => {
      await client.command("Chapters", 36);
      await client.until(() => ModelManager.GiftModel.getSurpriseGiftData().length > 0);
    },
  },
  "ItemNotEnoughView:gifts": { args: { code: MoneyType.Talent } },
} satisfies Examples;
