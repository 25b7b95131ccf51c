/*
 * Defines one main task, which counts researches begun rather than levels finished.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("research", "开始修炼%s次", { recordType: RecordType.BeginResearchCount, module: "Research" }),
];
