/*
 * Adds a one-time main task that counts ContractPray, starting one chapter after the contract
 * feature opens.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { opensAt } from "../../../balance";
import { oneTimeTask } from "../../MainTask/taskTemplates";

const praying = oneTimeTask("contract", "祭旗%s次", {
  recordType: RecordType.ContractPray,
  module: "Contract",
});

export default [{ ...praying, from: opensAt.contract + 1 }];
