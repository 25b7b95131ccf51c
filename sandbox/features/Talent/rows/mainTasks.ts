/*
 * Declares a one-time main task on the same record as the errand, so a talent level counts for
 * both.
 */
import { GamePlayType } from "../../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("talents", "打通经脉%s次", {
    recordType: RecordType.GamePlayJoin,
    p1: GamePlayType.Talent,
    module: "Talent",
  }),
];
