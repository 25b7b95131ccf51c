import { ModuleOpenConditionType as Condition } from "../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { LAST_OPENED_BY_TASK, OPENS_ANYWAY_AFTER, taskAfter } from "../../balance";

/**
 * The conditions of what a chapter's win opens; one is enough. In the first hour it waits for the chapter's last task, so that
 * things come singly. Nobody has to do the tasks: without that one it opens some chapters later.
 */
export function opensAfter(chapter: number): { type: Condition; val: number }[] {
  if (chapter === 0) return [];
  if (chapter > LAST_OPENED_BY_TASK) return [{ type: Condition.Chapter, val: chapter }];
  return [
    { type: Condition.MainTask, val: taskAfter(chapter) },
    { type: Condition.Chapter, val: chapter + OPENS_ANYWAY_AFTER },
  ];
}
