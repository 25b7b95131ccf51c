import type { TimedEvent } from "../../Activity/event";
import { ROAD } from "../chapterRewards";

export default [
  {
    name: "闯关有礼",
    module: "ChapterActivity",
    members: { ChapterTask: {} },
    when: { ...ROAD, since: "SevenDayTask" },
  },
] satisfies TimedEvent[];
