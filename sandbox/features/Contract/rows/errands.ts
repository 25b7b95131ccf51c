import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { opensAt } from "../../../balance";
import { oneTimeTask } from "../../MainTask/taskTemplates";

const praying = oneTimeTask("contract", "祭旗%s次", {
  recordType: RecordType.ContractPray,
  module: "Contract",
});

/** The task appears after the one for the dungeon that gives the required points. */
export default [{ ...praying, from: opensAt.contract + 1 }];
