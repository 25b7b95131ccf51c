import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { chapterAtMinute, MINUTES_A_DAY, opensAt, TASK_DEMAND } from "../../../balance";
import type { TaskTemplate } from "../../MainTask/taskTemplates";
import { onTimeAt } from "../treasures";

export default [
  {
    recordType: RecordType.ColletionLevelCount,
    desc: "宝物总等级达到%s级",
    module: "Collection",
    from: opensAt.treasures,
    target(won) {
      const { found, level } = onTimeAt(opensAt.treasures + TASK_DEMAND * (won - opensAt.treasures));
      // Who spends the first day's few coins on finds alone has no more than those.
      return won < chapterAtMinute(MINUTES_A_DAY) ? found : Math.ceil(TASK_DEMAND ** 2 * found * level);
    },
    firstTry: 1,
  },
] satisfies TaskTemplate[];
