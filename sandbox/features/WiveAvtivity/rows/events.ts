/*
 * Declares the birthday event, which lasts `DAYS` days and whose `WiveTask` part has its own
 * rules.
 */
import type { TimedEvent } from "../../Activity/event";
import { DAYS } from "../birthdayEventStages";

export default [
  {
    name: "师门庆典",
    module: "WiveActivityTaskView",
    members: { WiveTask: {} },
    when: { first: 1, days: DAYS, since: "WiveActivityTaskView" },
  },
] satisfies TimedEvent[];
