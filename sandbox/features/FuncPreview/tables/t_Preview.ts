import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { DIAMONDS, LAST_OPENED_BY_TASK, taskAfter } from "../../../balance";
import { amountOf } from "../../../catalogue";
import { table } from "../../../table";
import { previews } from "../previews";

export default table({
  key: "id",
  rows: previews.map(({ id, chapter, name, icon, promise }) => ({
    id,
    name,
    icon,
    promise,
    conditionDesc: `通关第${chapter}关开启`,
    mainDesc: `过${chapter}关开启`,
    // A preview counts the chapter that is being fought, a module the one that is won.
    condition: [
      chapter <= LAST_OPENED_BY_TASK
        ? { type: Condition.MainTask, value: taskAfter(chapter) }
        : { type: Condition.Chapter, value: chapter + 1 },
    ],
    reward: [amountOf("diamonds", DIAMONDS.preview)],
  })),
});
