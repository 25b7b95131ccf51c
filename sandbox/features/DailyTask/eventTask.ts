/*
 * Builds a row for a daily task that belongs to an event, with ids derived from the event's type.
 */
import type { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import type { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { ModuleId, type ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import type { ResourceAmount } from "../../currenciesAndMaterials";

export const FIRST_RECORD = 20_000;
const POINTS = 5;

/** `id` must be below 10. The event's feature lists the task in `rows/t_TaskDaily.ts`. */
export function eventTask(
  activeType: ActivityType,
  id: number,
  recordType: RecordType,
  count: number,
  name: string,
  where: ModuleName,
  reward: ResourceAmount[],
) {
  // Type 7 with id 3 gives 73, and so record 20073. An id of 10 would collide with id 0 of the
  // next type.
  const number = 10 * activeType + id;
  return {
    id: number,
    recordId: FIRST_RECORD + number,
    recordType,
    count,
    name,
    activeValue: POINTS,
    activeType: activeType as number,
    ad: 0,
    reward,
    windowId: ModuleId[where].id,
    sort: number,
  };
}
