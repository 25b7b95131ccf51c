/*
 * Lists the lucky wheel as a timed event with its `activitymark`.
 */
import type { TimedEvent } from "../../Activity/event";

export default [
  { name: "幸运转盘", module: "OnlineTurntable", members: { OnlineTurntable: { activitymark: 1 } } },
] satisfies TimedEvent[];
