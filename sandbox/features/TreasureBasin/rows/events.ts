import type { TimedEvent } from "../../Activity/event";

/**
 * The treasure basin runs in the first days of every other week. The short events that run beside a main event come
 * later in the week.
 */
export default [
  {
    name: "超级聚宝盆",
    module: "TreasureBasinView",
    members: { TreasureBasin: {} },
    when: { first: 8, days: 3, every: 14 },
  },
] satisfies TimedEvent[];
