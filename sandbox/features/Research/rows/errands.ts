/*
 * Defines one errand, which counts researches when they begin, not when they end.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { once } from "../../MainTask/errands";

export default [
  once("research", "开始修炼%s次", { recordType: RecordType.BeginResearchCount, module: "Research" }),
];
