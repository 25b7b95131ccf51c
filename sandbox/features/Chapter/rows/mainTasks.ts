/*
 * Supplies one main task, created by `oneTimeTask`, that counts claims of idle income.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("idle", "领取%s次挂机收益", { recordType: RecordType.GetHangReward, module: "HangUp" }),
];
