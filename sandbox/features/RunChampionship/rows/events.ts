import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** The seasons have their own schedule in `season.ts`. */
export default [
  {
    name: "极速狂飙",
    module: "RunChampionship",
    members: { RunChampionship: { activitymark: 1 } },
    when: ALWAYS,
  },
] satisfies TimedEvent[];
