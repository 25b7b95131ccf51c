/** The races of the server: their tasks, and the shop for what they pay. */
import { ActivityType, dayOf } from "#rules";
import { withTasks } from "../../sandbox/features/RankActivity/races";
import type { Steward } from "./Steward";

/** Spends the twigs on each thing in turn, and begins with another one each day. */
export function race(me: Steward) {
  for (const { type } of withTasks) {
    const activityType = ActivityType[type];
    me.tries("Activity_BuyGift", { activityType, id: 1, num: 1 });
    me.tries("Activity_ServerRank_GetTaskReward", { taskId: 0, activityType });
    me.repeats("Activity_ServerRank_GetRoundReward", { activityType });
  }
  const activityType = ActivityType.ExchangeShop;
  const all = Object.values(me.player.row("t_ActivityShop", activityType));
  const first = dayOf(me.player.now()) % all.length;
  const wares = [...all.slice(first), ...all.slice(0, first)];
  for (let bought = true; bought; )
    bought =
      wares.filter(({ id }) => me.tries("Activity_ShopExchange", { activityType, id, amount: 1 })).length > 0;
}
