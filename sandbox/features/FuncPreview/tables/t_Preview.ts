import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { DIAMONDS, LAST_OPENED_BY_TASK, taskAfter } from "../../../balance";
import { amountOf } from "../../../catalogue";
import { table } from "../../../table";
import { previews } from "../previews";

/**
 * Such things open by a task, and some chapters later also without it: no chapter is sure to hold. Nobody knows the
 * number of a task, so the client writes how many are left.
 */
const byTask = (task: number) => ({
  conditionDesc: "再完成%s个主线任务开启",
  mainDesc: "%s个任务后",
  condition: [{ type: Condition.MainTask, value: task }],
});

/** A preview counts the chapter that is being fought, a module the one that is won. */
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
