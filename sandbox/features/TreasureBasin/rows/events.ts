import type { TimedEvent } from "../../Activity/event";

/** In the first days of every other week, when nothing else stands beside the main event. */
export default [
  {
    name: "超级聚宝盆",
    module: "TreasureBasinView",
    members: { TreasureBasin: {} },
    when: { first: 8, days: 3, every: 14 },
  },
] satisfies TimedEvent[];
