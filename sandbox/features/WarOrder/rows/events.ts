import { PERIOD } from "../../../../src/GamePackage/Game/Modules/WarOrder/agreed";
import type { TimedEvent, TypeName } from "../../Activity/event";
import { progressPasses, taskPasses, towerPass } from "../passes";

const periodical = (type: TypeName, module: "WarOrder" | "WarOrder2" | "WarOrderPata", name: string) => ({
  name,
  module,
  members: { [type]: {} },
  when: { first: 1, days: PERIOD, every: PERIOD, since: module },
});

export default [
  ...Object.values(progressPasses).map(({ name, module, tracks }) => ({
    name,
    module,
    members: Object.fromEntries(tracks.map(({ type }) => [type, {}])),
  })),
  ...taskPasses.map(({ type, title }) => periodical(type, type, title)),
  periodical(towerPass.type, "WarOrderPata", towerPass.title),
] satisfies TimedEvent[];
