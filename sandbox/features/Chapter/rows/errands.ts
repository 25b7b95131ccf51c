/*
 * Supplies one errand, created by `once`, that counts claims of idle income.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [once("idle", "领取%s次挂机收益", { recordType: RecordType.GetHangReward, module: "HangUp" })];
