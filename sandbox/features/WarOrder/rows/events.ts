/*
 * Lists the passes as timed events: a family of progress passes is one event with its editions as
 * members, while the task passes and the tower pass are events of their own that repeat.
 */
import { PASS_PERIOD_DAYS } from "../../../../src/GamePackage/Game/Modules/WarOrder/sharedWithServer";
import type { ActivityTypeName, TimedEvent } from "../../Activity/event";
import { progressPasses, taskPasses, towerPass } from "../passes";

/**
 * `days` and `every` are equal, so the next period starts as soon as the last one ends.
 */
const periodical = (
  type: ActivityTypeName,
  module: "WarOrder" | "WarOrder2" | "WarOrderPata",
  name: string,
) => ({
  name,
  module,
  members: { [type]: {} },
  when: { first: 1, days: PASS_PERIOD_DAYS, every: PASS_PERIOD_DAYS, since: module },
});

export default [
  ...Object.values(progressPasses).map(({ name, module, editions }) => ({
    name,
    module,
    members: Object.fromEntries(editions.map(({ type }) => [type, {}])),
  })),
  ...taskPasses.map(({ type, title }) => periodical(type, type, title)),
  periodical(towerPass.type, "WarOrderPata", towerPass.title),
] satisfies TimedEvent[];
