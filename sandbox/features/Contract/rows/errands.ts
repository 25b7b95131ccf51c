import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { opensAt } from "../../../balance";
import { once } from "../../MainTask/errands";

const praying = once("contract", "祭旗%s次", { recordType: RecordType.ContractPray, module: "Contract" });

/** After the task of its copy, which pays the points. */
export default [{ ...praying, from: opensAt.contract + 1 }];
