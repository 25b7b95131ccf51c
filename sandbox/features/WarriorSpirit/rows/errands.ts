import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { earned, opensAt, rounded, TASK_DEMAND } from "../../../balance";
import type { Errand } from "../../MainTask/errands";

export default [
  {
    recordType: RecordType.WarriorSpiritCount,
    desc: "祈愿战魂%s次",
    module: "WarriorSpiritLottery",
    from: opensAt.spirits,
    // Half of them: the lanterns come with the days, and a quick player has had fewer of those.
    target: (won) => Math.max(1, rounded((TASK_DEMAND * earned("wishItems", opensAt.spirits, won)) / 2)),
    firstTry: 1,
  },
] satisfies Errand[];
