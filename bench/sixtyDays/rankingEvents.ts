/*
 * Collects gifts and rewards from the races that have tasks, then spends in the exchange shop
 * until a whole pass buys nothing.
 */
import { ActivityType, dayNumber } from "#rules";
import { racesWithTasks } from "../../sandbox/features/RankActivity/races";
import type { HeadlessPlayer } from "./HeadlessPlayer";

/** Also buys from the races' shop, beginning with another item each day. */
export function playRankingEvents(me: HeadlessPlayer) {
  for (const { type } of racesWithTasks) {
    const activityType = ActivityType[type];
    me.tryRequest("Activity_BuyGift", { activityType, id: 1, num: 1 });
    me.tryRequest("Activity_ServerRank_GetTaskReward", { taskId: 0, activityType });
    me.repeatUntilRefused("Activity_ServerRank_GetRoundReward", { activityType });
  }
  const activityType = ActivityType.ExchangeShop;
  const all = Object.values(me.player.row("t_ActivityShop", activityType));
  // With 4 wares on day 10, `first` is 2, so the order is third, fourth, first, second.
  const first = dayNumber(me.player.now()) % all.length;
  const wares = [...all.slice(first), ...all.slice(0, first)];
  // `filter` tries each ware once per pass, whereas `some` would stop at the first purchase.
  for (let bought = true; bought; )
    bought =
      wares.filter(({ id }) => me.tryRequest("Activity_ShopExchange", { activityType, id, amount: 1 }))
        .length > 0;
}
