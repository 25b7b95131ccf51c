import { ModuleOpenConditionType as Condition } from "../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { LAST_OPENED_BY_TASK, OPENS_ANYWAY_AFTER, taskAfter } from "../../balance";

/**
 * One of the conditions is enough. In the first hour it is normally the chapter's last main task, so that features
 * unlock one at a time.
 */
export function opensAfter(chapter: number): { type: Condition; val: number }[] {
  if (chapter === 0) return [];
  if (chapter > LAST_OPENED_BY_TASK) return [{ type: Condition.Chapter, val: chapter }];
  return [
    { type: Condition.MainTask, val: taskAfter(chapter) },
    { type: Condition.Chapter, val: chapter + OPENS_ANYWAY_AFTER },
  ];
}
