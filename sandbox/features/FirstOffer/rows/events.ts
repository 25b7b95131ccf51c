import type { TimedEvent } from "../../Activity/event";

/** Ends early once all packs are bought. */
export default [
  {
    name: "首礼",
    module: "FirstRecharge",
    members: { NewFirstRecharge: {} },
    when: { first: 1, days: 7, since: "FirstRecharge" },
  },
] satisfies TimedEvent[];
