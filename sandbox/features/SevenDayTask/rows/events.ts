import type { TimedEvent } from "../../Activity/event";

/** The first week's tasks stay open for a second week. */
export default [
  {
    name: "七日目标",
    module: "SevenDayTask",
    members: { SevenDayTask: { activitymark: 1, sort: 1 } },
    when: { first: 1, days: 14, since: "SevenDayTask" },
  },
  {
    name: "次周目标",
    module: "SecondWeekTask",
    members: { SecondWeekTask: { activitymark: 1, sort: 2 } },
    when: { first: 8, days: 7, since: "SevenDayTask" },
  },
] satisfies TimedEvent[];
