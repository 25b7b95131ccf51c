import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import type { TimedEvent } from "../../Activity/event";
import { RACE_DAYS, races } from "../races";

/** Where the client lists the races. */
const RACES = { activitymark: 1, row: 999 };

/** One after the other, the same for the whole server. */
export default races.map(({ type, name, module, verb, summon }, i): TimedEvent => {
  const shown = { ...RACES, sort: i + 1, windowId: ModuleId[module].id, verb, summon };
  return {
    name,
    module: "RankActivityMain",
    members: { [type]: shown },
    when: { first: 1 + RACE_DAYS * i, days: RACE_DAYS, every: RACE_DAYS * races.length },
  };
});
