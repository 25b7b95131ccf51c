import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { opensAt } from "../../../balance";
import { oneTimeTask } from "../../MainTask/taskTemplates";

const praying = oneTimeTask("contract", "祭旗%s次", {
  recordType: RecordType.ContractPray,
  module: "Contract",
});

/**
 * One chapter after the war banner is unlocked. So the player has time to win the points for it in the banner's
 * dungeon.
 */
export default [{ ...praying, from: opensAt.contract + 1 }];
