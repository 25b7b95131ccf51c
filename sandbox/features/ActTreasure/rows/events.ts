import type { TimedEvent } from "../../Activity/event";

/** Each board has a week of its own; `moduleId` names it. The event greets the player once a day. */
const shown = (moduleId: number) => ({ moduleId, activitymark: 1, remindType: 1 });

export default [
  { name: "寻宝会·入山", module: 75, week: 1, members: { Dunhuang: shown(1) } },
  { name: "寻宝会·出海", module: 110, week: 5, members: { Dunhuang2: shown(2) } },
] satisfies TimedEvent[];
