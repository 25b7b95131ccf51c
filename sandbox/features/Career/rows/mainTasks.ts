import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { opensAt } from "../../../balance";
import { oneTimeTask } from "../../MainTask/taskTemplates";

const advancing = oneTimeTask("career", "职业进阶%s次", {
  recordType: RecordType.CareerStage,
  module: "PlayerMain",
});

/** Given some chapters after the feature `Career` unlocks, when players are above the required level. */
export default [{ ...advancing, from: opensAt.talents + 1 }];
