/*
 * Plays the events in an order that lets earlier gains pay for later steps. Free packs and task
 * rewards come before the recruiting that they may feed, and the shops come last, when the events
 * have given what they can. Events that aren't running need no check here, as their requests are
 * merely tried.
 */
import { ActivityType, GamePlayType } from "#rules";
import { lightLamps, turnCards } from "./cardFlipAndLampPond";
import type { HeadlessPlayer } from "./HeadlessPlayer";
import { playFestivals } from "./playFestivals";

const { ActivityGift1, ActivityGift2, ActivityTask1, ActivityTask2, FestivalShop1, FestivalShop2 } =
  ActivityType;
const { Dunhuang, Dunhuang2, PrayLottery1, PrayLottery2 } = ActivityType;
const { ActivityGift3, ActivityGift4, ActivityTask3, ActivityTask4, PrayShop1, PrayShop2 } = ActivityType;

/**
 * Activity, recruit type, tasks and packs that belong together.
 */
const trees = [
  [PrayLottery1, GamePlayType.PrayLottery1, ActivityTask3, ActivityGift3],
  [PrayLottery2, GamePlayType.PrayLottery2, ActivityTask4, ActivityGift4],
] as const;

/**
 * Tasks and packs, in the same order as the end of a `trees` entry.
 */
const festivals = [
  [ActivityTask1, ActivityGift1],
  [ActivityTask2, ActivityGift2],
] as const;

export function playEvents(me: HeadlessPlayer) {
  for (const activityType of [Dunhuang, Dunhuang2]) {
    for (const id of freePacks(me, activityType))
      me.tryRequest("Activity_BuyGift", { activityType, id, num: 1 });
    me.tryRequest("Activity_Dunhuang_GetAllTaskReward", { activityType });
    // Draws until refused, and only then asks for the rewards that depend on the number of draws.
    me.repeatUntilRefused("Activity_Dunhuang_ChooseReward", { activityType });
    me.tryRequest("Activity_Dunhuang_GetTimesReward", { activityType });
  }
  // Leaves out the first two parts of a tree, so trees and festivals share one loop.
  for (const [tasks, packs] of [...trees.map(([, , ...beside]) => beside), ...festivals]) {
    for (const id of freePacks(me, packs))
      me.tryRequest("Activity_ActivityGift_GetReward", { activityType: packs, id, num: 1 });
    me.tryRequest("Activity_PrayLottery_GetTaskReward", { activityType: tasks, id: 0 });
  }
  for (const [tree, recruitType] of trees) {
    me.repeatUntilRefused("Recruit_Recruit", { recruitType, recruitNum: 1 });
    me.tryRequest("Activity_PrayLottery_GetTaskReward", { activityType: tree, id: 0 });
  }
  playFestivals(me);
  turnCards(me);
  lightLamps(me);
  // Buys out one row before trying the next, so earlier rows have first call on the currency.
  for (const shop of [PrayShop1, PrayShop2, FestivalShop1, FestivalShop2])
    for (const { id } of rowsOf(me, shop))
      me.repeatUntilRefused("Activity_BuyGift", { activityType: shop, id, num: 1 });
}

const rowsOf = ({ player }: HeadlessPlayer, type: ActivityType) =>
  Object.values(player.row("t_ActivityGift", type)).flatMap((variant) => Object.values(variant));

/**
 * An empty list drops a row from the result. Both conditions matter, as a pack with price 0 can
 * still cost goods.
 */
const freePacks = (me: HeadlessPlayer, type: ActivityType) =>
  rowsOf(me, type).flatMap(({ id, price, cost }) => (price === 0 && cost.length === 0 ? id : []));
