import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { incomeBetween, opensAt, roundToSignificant, TASK_DEMAND } from "../../../balance";
import type { TaskTemplate } from "../../MainTask/taskTemplates";

export default [
  {
    recordType: RecordType.WarriorSpiritCount,
    desc: "祈愿战魂%s次",
    module: "WarriorSpiritLottery",
    from: opensAt.spirits,
    // Half as much as other main tasks ask for: each wish costs a lantern, and lanterns come day by day, so players who
    // advance fast have received fewer of them by this chapter.
    target: (won) =>
      Math.max(1, roundToSignificant((TASK_DEMAND * incomeBetween("wishItems", opensAt.spirits, won)) / 2)),
    firstTry: 1,
  },
] satisfies TaskTemplate[];
