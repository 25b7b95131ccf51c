/*
 * Declares one timed event, whose `ChapterTask` member runs on the shared event days.
 */
import type { TimedEvent } from "../../Activity/event";
import { EVENT_DAYS } from "../chapterRewards";

export default [
  {
    name: "闯关有礼",
    module: "ChapterActivity",
    members: { ChapterTask: {} },
    when: { ...EVENT_DAYS, since: "SevenDayTask" },
  },
] satisfies TimedEvent[];
