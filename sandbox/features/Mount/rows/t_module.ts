import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { ModuleId } from "../../../../src/GamePackage/Game/Consts/ModuleId";
import { FIRST_MOUNT_FLOOR, opensAt } from "../../../balance";
import { opensAfter } from "../../Shared/opensAfter";
import type { Module } from "../../Shared/tables/t_module";

/** One condition is enough, so that nobody has to climb the tower for mounts. */
export default [
  {
    id: ModuleId.Mount.id,
    name: "坐骑",
    openType: 2,
    condition: [{ type: Condition.Tower, val: FIRST_MOUNT_FLOOR + 1 }, ...opensAfter(opensAt.mount)],
  },
] satisfies Module[];
