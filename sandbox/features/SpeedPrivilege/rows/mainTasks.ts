/*
 * Offers speeding up battles as a one-time main task, counted by its record type.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("battleSpeed", "加速战斗%s次", {
    recordType: RecordType.BattleSpeedUp,
    module: "SpeedPrivilege",
  }),
];
