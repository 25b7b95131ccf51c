import { ActivityType } from "#game";

const activityType = ActivityType.ExchangeShop;

export default {
  ActivityShopView: { player: "everything", args: { activityType } },
  "ActivityShopView:manor": {
    player: "everything",
    args: { activityType: ActivityType.DrugManorShop, type: 2 },
  },
  ActivityLimitShopView: { player: "everything", args: { activityType: ActivityType.CrossQualifyingShop } },
  GuildShopView: { player: "everything", args: { activityType: ActivityType.GuildShop } },
} satisfies Examples;
