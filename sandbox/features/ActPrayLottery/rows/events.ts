/*
 * Describes the two wishing-tree events, each with four members: the lottery, its packs, its tasks
 * and its shop. The lottery's tabs point to the other three by their activity numbers. Packs and
 * wares come from `sold`, under the same variant number as the lottery.
 */
import { amountOf, goods, itemAmount } from "../../../currenciesAndMaterials";
import type { TimedEvent } from "../../Activity/event";
import { EVENT_MONEY, TOKEN } from "../../EventParts/drawTokens";
import { packsForClient, shopGoodsForClient } from "../../EventParts/packsForClient";
import { sold } from "../shop";

const tab = (activityType: number, tabSrc: string, tabName: string) => ({ activityType, tabSrc, tabName });

/** Animations that represent grand prizes. */
const figures = {
  [goods.mountFragments.code]: { model: "mount/tiger", scale: 0.52 },
  [goods.weaponFragments.code]: { model: "weapon/lotus", animation: "animation", scale: 0.9, pos: { y: 60 } },
  [goods.backFragments.code]: { model: "back/phoenixwings", scale: 0.42, pos: { y: 60 } },
};

/** `activeBg` is behind the tree's screen, `loginBg` in the popup at login. */
const backgrounds = {
  1: { moduleId: 1, activeBg: "ActFestival_bg4", loginBg: "ActFestival_bg5" },
  2: { moduleId: 2, activeBg: "ActFestival_bg6", loginBg: "ActFestival_bg7" },
};

/**
 * `packs`, `tasks` and `shop` are activity numbers. `cost` and `reward` are for a single draw, and
 * they are more than display: the rules charge, grant and refund by them, multiplied by the number
 * of draws.
 */
const lottery = (variant: keyof typeof backgrounds, packs: number, tasks: number, shop: number) => ({
  ...backgrounds[variant],
  figures,
  activitymark: 1,
  cost: [itemAmount(TOKEN.wish)],
  reward: [amountOf("devotion", EVENT_MONEY.each)],
  tabList: [tab(packs, "gift", "礼包"), tab(tasks, "task", "任务"), tab(shop, "shop", "愿力铺")],
});

/**
 * Within an event, the variant given to `lottery` and the key of `sold` have to agree, or the tree
 * would offer the other season's goods.
 */
export default [
  {
    name: "许愿树·新芽",
    module: 129,
    week: 3,
    members: {
      PrayLottery1: lottery(1, 75, 71, 81),
      ActivityGift3: { bannerSrc: "bannerSpring", ...packsForClient(sold[1].packs) },
      ActivityTask3: { moduleId: 3, bannerSrc: "boardSpring" },
      PrayShop1: { shopName: "愿力铺", ...shopGoodsForClient(sold[1].wares) },
    },
  },
  {
    name: "许愿树·满枝",
    module: 130,
    week: 7,
    members: {
      PrayLottery2: lottery(2, 76, 72, 82),
      ActivityGift4: { bannerSrc: "bannerAutumn", ...packsForClient(sold[2].packs) },
      ActivityTask4: { moduleId: 4, bannerSrc: "boardAutumn" },
      PrayShop2: {
        shopName: "愿力铺",
        activeBg: "ActFestivalshop_harvest",
        ...shopGoodsForClient(sold[2].wares),
      },
    },
  },
] satisfies TimedEvent[];
