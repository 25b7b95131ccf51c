/*
 * Groups the platform rewards as members of a single event.
 */
import type { TimedEvent } from "../../Activity/event";

export default [
  {
    name: "社区好礼",
    module: "Douyin",
    members: { Douyin: {}, Douyin1: {}, Facebook: {}, GoogleScore: {}, Douyin2: {} },
  },
] satisfies TimedEvent[];
