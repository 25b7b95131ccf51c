import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { incomeBetween, opensAt, roundToSignificant, TASK_DEMAND } from "../../../balance";
import type { TaskTemplate } from "../../MainTask/taskTemplates";

export default [
  {
    recordType: RecordType.WarriorSpiritCount,
    desc: "祈愿战魂%s次",
    module: "WarriorSpiritLottery",
    from: opensAt.spirits,
    // Half of them: the lanterns come with the days, and a quick player has had fewer of those.
    target: (won) =>
      Math.max(1, roundToSignificant((TASK_DEMAND * incomeBetween("wishItems", opensAt.spirits, won)) / 2)),
    firstTry: 1,
  },
] satisfies TaskTemplate[];
