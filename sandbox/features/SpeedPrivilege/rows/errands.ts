/*
 * Offers speeding up battles as an errand, counted by its record type.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [
  once("battleSpeed", "加速战斗%s次", { recordType: RecordType.BattleSpeedUp, module: "SpeedPrivilege" }),
];
