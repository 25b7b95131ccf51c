/*
 * Defines the one-time main task to defeat field bosses, counted by `SceneBossCount`.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("sceneBoss", "击败野外首领%s次", {
    recordType: RecordType.SceneBossCount,
    module: "SceneBoss",
  }),
];
