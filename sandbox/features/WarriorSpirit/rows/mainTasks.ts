import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { incomeBetween, opensAt, roundToSignificant, TASK_DEMAND } from "../../../balance";
import type { TaskTemplate } from "../../MainTask/taskTemplates";

export default [
  {
    recordType: RecordType.WarriorSpiritCount,
    desc: "祈愿战魂%s次",
    module: "WarriorSpiritLottery",
    from: opensAt.spirits,
    // This task asks for only half of the usual number of wishes for spirits: players get the lanterns for them by the
    // day, and fast players have had fewer days.
    target: (won) =>
      Math.max(1, roundToSignificant((TASK_DEMAND * incomeBetween("wishItems", opensAt.spirits, won)) / 2)),
    firstTry: 1,
  },
] satisfies TaskTemplate[];
