/*
 * Lists the errand for finishing daily tasks, counted by `RecordType.DailyTask`.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [
  once("dailyTasks", "完成%s个每日任务", { recordType: RecordType.DailyTask, module: "DailyTask" }),
];
