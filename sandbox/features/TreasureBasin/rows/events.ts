import type { TimedEvent } from "../../Activity/event";

/** The side events, which also last three days, come later in the week. */
export default [
  {
    name: "超级聚宝盆",
    module: "TreasureBasinView",
    members: { TreasureBasin: {} },
    when: { first: 8, days: 3, every: 14 },
  },
] satisfies TimedEvent[];
