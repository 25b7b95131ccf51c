/*
 * Claims what the events for new players give: sign-in, task and progress rewards first, then the
 * gifts that cost nothing.
 */
import { ActivityType } from "#rules";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const { SevenDayTask, SecondWeekTask, ChapterTask, WiveTask } = ActivityType;

export function claimFirstWeekRewards(me: HeadlessPlayer) {
  me.tryRequest("Activity_SevenDaySign_Reward", {});
  for (const activityType of [SevenDayTask, SecondWeekTask]) {
    me.tryRequest("Activity_SevenDayTask_GetTaskReward", { activityType, taskId: 0 });
    me.tryRequest("Activity_SevenDayTask_GetProcessReward", { activityType, id: 0 });
  }
  me.tryRequest("Activity_ChapterTask_GetTaskReward", { taskId: 0 });
  me.repeatUntilRefused("Activity_WiveTask_GetTaskReward", { activityType: WiveTask });
  // `ChapterTask` joins only here, because its task reward is requested without an activity type.
  // The price check keeps the player from spending on gifts.
  for (const activityType of [SevenDayTask, SecondWeekTask, ChapterTask])
    for (const { id, price } of Object.values(me.player.row("t_ActivityGift", activityType)[1]))
      if (price === 0) me.tryRequest("Activity_BuyGift", { activityType, id, num: 1 });
}
