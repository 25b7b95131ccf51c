import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** Its seasons follow each other without a pause. */
export default [
  {
    name: "跨服排位赛",
    module: "ArenaView",
    members: { Arena: { activitymark: 1 } },
    when: ALWAYS,
  },
] satisfies TimedEvent[];
