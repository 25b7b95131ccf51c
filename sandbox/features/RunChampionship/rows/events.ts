import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** As an event, the run championship never ends: its seasons have their own schedule in `season.ts`. */
export default [
  {
    name: "极速狂飙",
    module: "RunChampionship",
    members: { RunChampionship: { activitymark: 1 } },
    when: ALWAYS,
  },
] satisfies TimedEvent[];
