import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { SummonType } from "../../../../src/GamePackage/Configs/GameDefType/SummonType";
import { incomeBetween, opensAt, TASK_DEMAND } from "../../../balance";
import type { TaskTemplate } from "../../MainTask/taskTemplates";

/** The large batch of a summon. The tickets granted when the feature is unlocked are enough for it. */
const FIRST_BATCH = 10;

export default [
  {
    recordType: RecordType.SummonCount,
    p1: SummonType.GodEquip,
    desc: "召唤仙器%s次",
    module: "Summon_GodEquip",
    from: opensAt.magicEquipment,
    target: (won) => Math.max(FIRST_BATCH, Math.floor(TASK_DEMAND * incomeBetween("magicTickets", 0, won))),
    firstTry: FIRST_BATCH,
  },
] satisfies TaskTemplate[];
