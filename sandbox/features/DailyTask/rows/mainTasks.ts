/*
 * Lists the one-time main task for finishing daily tasks, counted by `RecordType.DailyTask`.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("dailyTasks", "完成%s个每日任务", { recordType: RecordType.DailyTask, module: "DailyTask" }),
];
