import type { TimedEvent } from "../../Activity/event";

/** Ends before the week's side event begins. */
export default [
  {
    name: "超级聚宝盆",
    module: "TreasureBasinView",
    members: { TreasureBasin: {} },
    when: { first: 8, days: 3, every: 14 },
  },
] satisfies TimedEvent[];
