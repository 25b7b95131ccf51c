import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** Seasons follow each other directly. */
export default [
  {
    name: "跨服排位赛",
    module: "ArenaView",
    members: { Arena: { activitymark: 1 } },
    when: ALWAYS,
  },
] satisfies TimedEvent[];
