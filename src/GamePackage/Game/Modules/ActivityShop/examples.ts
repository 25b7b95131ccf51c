import { ActivityType } from "#game";

const activityType = ActivityType.ExchangeShop;

export default {
  ActivityShopView: { player: "everything", args: { activityType } },
  "ActivityShopView:manor": { player: "everything", args: { activityType, type: 2 } },
  // Its goods come with the first shop that limits them.
  ActivityLimitShopView: { player: "everything", args: { activityType: ActivityType.CrossQualifyingShop } },
} satisfies Examples;
