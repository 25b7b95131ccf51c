import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** Its seasons have a clock of their own. */
export default [
  {
    name: "极速狂飙",
    module: "RunChampionship",
    members: { RunChampionship: { activitymark: 1 } },
    when: ALWAYS,
  },
] satisfies TimedEvent[];
