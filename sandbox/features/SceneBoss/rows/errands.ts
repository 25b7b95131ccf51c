/*
 * Defines the errand to defeat field bosses, counted by the record `SceneBossCount`.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [
  once("sceneBoss", "击败野外首领%s次", { recordType: RecordType.SceneBossCount, module: "SceneBoss" }),
];
