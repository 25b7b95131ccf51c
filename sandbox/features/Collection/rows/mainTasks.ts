import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { chapterAtMinute, MINUTES_A_DAY, opensAt, TASK_DEMAND } from "../../../balance";
import { type TaskTemplate, taskIncomeChapter } from "../../MainTask/taskTemplates";
import { plannedTreasures } from "../treasures";

export default [
  {
    recordType: RecordType.ColletionLevelCount,
    desc: "宝物总等级达到%s级",
    module: "Collection",
    from: opensAt.treasures,
    target(won) {
      const paid = taskIncomeChapter(won, opensAt.treasures);
      const { found, level } = plannedTreasures(opensAt.treasures + TASK_DEMAND * (paid - opensAt.treasures));
      // In the first three days, ask only for as many levels as the player has treasures: players have few coins then,
      // and may have used all of them to find treasures, which are at level 1.
      return paid < chapterAtMinute(MINUTES_A_DAY) ? found : Math.ceil(TASK_DEMAND ** 2 * found * level);
    },
    firstTry: 1,
  },
] satisfies TaskTemplate[];
