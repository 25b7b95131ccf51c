/** The weeks of the wishing tree. Each has a tree, tasks, packs and a shop of its own. */
import { amountOf, things } from "../../../catalogue";
import { sold } from "../../ActPrayLottery/shop";
import { DEVOTION } from "../../ActPrayLottery/trees";
import { shownPacks, shownWares } from "../../EventParts/shown";
import { TOKEN } from "../../EventParts/tokens";
import type { TimedEvent } from "../event";

const tab = (activityType: number, tabSrc: string, tabName: string) => ({ activityType, tabSrc, tabName });

/**
 * `packs`, `tasks` and `shop` are the activity types that the tabs open. They should belong to the
 * other members of the same event, which is why each tree passes its own.
 */
const lottery = (moduleId: number, packs: number, tasks: number, shop: number) => ({
  moduleId,
  activitymark: 1,
  cost: [things(TOKEN.wish)],
  reward: [amountOf("devotion", DEVOTION)],
  tabList: [tab(packs, "gift", "礼包"), tab(tasks, "task", "任务"), tab(shop, "shop", "愿力铺")],
});

/**
 * The tree's number occurs both as the lottery's `moduleId` and as the key in `sold`, so change
 * them together. The tasks have a numbering of their own.
 */
export const buddingTree: TimedEvent = {
  name: "许愿树·新芽",
  module: 129,
  members: {
    PrayLottery1: lottery(1, 75, 71, 81),
    ActivityGift3: shownPacks(sold[1].packs),
    ActivityTask3: { moduleId: 3 },
    PrayShop1: shownWares(sold[1].wares),
  },
};

export const ladenTree: TimedEvent = {
  name: "许愿树·满枝",
  module: 130,
  members: {
    PrayLottery2: lottery(2, 76, 72, 82),
    ActivityGift4: shownPacks(sold[2].packs),
    ActivityTask4: { moduleId: 4 },
    PrayShop2: shownWares(sold[2].wares),
  },
};
