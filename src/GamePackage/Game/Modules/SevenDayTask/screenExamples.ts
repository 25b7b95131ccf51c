import { ActivityType, DAY } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const { SevenDayTask, SecondWeekTask } = ActivityType;

/** Starts the seven-day tasks, and skips to their third day. */
const during = (activityType: ActivityType) => async (client: ClientDriver) => {
  await client.command("Activity", activityType, 2);
  await client.skip(2 * DAY);
};

export default {
  SevenDayTaskView: { before: during(SevenDayTask) },
  "SevenDayTaskView:claimed": {
    before: async (client) => {
      await during(SevenDayTask)(client);
      await client.request("Activity_SevenDayTask_GetTaskReward", { activityType: SevenDayTask, taskId: 0 });
      await client.takeReward();
    },
  },
  "SevenDayTaskView:packs": {
    before: during(SevenDayTask),
    after: (client) => client.tap("SevenDayTaskView", "tabList.1"),
  },
  SecondWeekTaskView: { player: "everything", before: during(SecondWeekTask) },
} satisfies Examples;
