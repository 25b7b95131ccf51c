import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { DIAMONDS, LAST_OPENED_BY_TASK, taskAfter } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { previews } from "../previews";

/**
 * The client replaces `%s` by the number of tasks left, because players don't see task numbers. The texts don't mention
 * that winning a later chapter also unlocks the feature.
 */
const byTask = (task: number) => ({
  conditionDesc: "再完成%s个主线任务开启",
  mainDesc: "%s个任务后",
  condition: [{ type: Condition.MainTask, value: task }],
});

/** The condition is compared with the current chapter, which is one higher than the last won one. */
const byChapter = (chapter: number) => ({
  conditionDesc: `通关第${chapter}关开启`,
  mainDesc: `过${chapter}关开启`,
  condition: [{ type: Condition.Chapter, value: chapter + 1 }],
});

export default table({
  key: "id",
  rows: previews.map(({ id, chapter, name, icon, promise }) => ({
    id,
    name,
    icon,
    promise,
    ...(chapter <= LAST_OPENED_BY_TASK ? byTask(taskAfter(chapter)) : byChapter(chapter)),
    reward: [amountOf("diamonds", DIAMONDS.preview)],
  })),
});
