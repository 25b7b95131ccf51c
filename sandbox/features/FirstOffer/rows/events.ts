import type { TimedEvent } from "../../Activity/event";

/** For a week, or until all packs are bought. */
export default [
  {
    name: "首礼",
    module: "FirstRecharge",
    members: { NewFirstRecharge: {} },
    when: { first: 1, days: 7, since: "FirstRecharge" },
  },
] satisfies TimedEvent[];
