/*
 * Declares one errand on the `GamePlayJoin` record for talents, which each successful
 * `Talent_LevelUp` increases by 1.
 */
import { GamePlayType } from "../../../../src/GamePackage/Configs/GameDefType/GamePlayType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [
  once("talents", "打通经脉%s次", {
    recordType: RecordType.GamePlayJoin,
    p1: GamePlayType.Talent,
    module: "Talent",
  }),
];
