/*
 * Defines the errand for challenges in the arena, counted by `SingleArenaCount`.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [
  once("arena", "在本服擂台挑战%s次", { recordType: RecordType.SingleArenaCount, module: "SingleArena" }),
];
