/*
 * Describes how to bring the windows of the two task events on screen, with tasks open, a reward
 * claimed, or the second tab chosen. Every entry first starts its event by command and moves the
 * clock on by two days.
 */
import { ActivityType, DAY } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const { SevenDayTask, SecondWeekTask } = ActivityType;

const startEvent = (activityType: ActivityType) => async (client: ClientDriver) => {
  await client.command("Activity", activityType, 2);
  await client.skip(2 * DAY);
};

export default {
  SevenDayTaskView: { before: startEvent(SevenDayTask) },
  "SevenDayTaskView:claimed": {
    // The event must be running before the reward of task 0 can be requested.
    before: async (client) => {
      await startEvent(SevenDayTask)(client);
      await client.request("Activity_SevenDayTask_GetTaskReward", { activityType: SevenDayTask, taskId: 0 });
      await client.takeReward();
    },
  },
  "SevenDayTaskView:packs": {
    before: startEvent(SevenDayTask),
    after: (client) => client.tap("SevenDayTaskView", "tabList.1"),
  },
  SecondWeekTaskView: { player: "everything", before: startEvent(SecondWeekTask) },
} satisfies Examples;
