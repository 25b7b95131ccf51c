import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { opensAt } from "../../../balance";
import { oneTimeTask } from "../../MainTask/taskTemplates";

const praying = oneTimeTask("contract", "祭旗%s次", {
  recordType: RecordType.ContractPray,
  module: "Contract",
});

/**
 * The war banner's task appears one chapter after the banner is unlocked. So the player has time to win the points
 * for it in the banner's dungeon.
 */
export default [{ ...praying, from: opensAt.contract + 1 }];
