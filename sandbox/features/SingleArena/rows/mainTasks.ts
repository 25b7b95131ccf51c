/*
 * Defines the main task for arena challenges, with the same counter as the errand.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("arena", "在本服擂台挑战%s次", {
    recordType: RecordType.SingleArenaCount,
    module: "SingleArena",
  }),
];
