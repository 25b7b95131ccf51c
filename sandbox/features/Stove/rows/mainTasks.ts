/*
 * One template for main tasks that demand a furnace level; it starts at the chapter where level 2
 * is due, so its first demand can be 2.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { FURNACE_LEVELS, furnaceChapter } from "../../../balance";
import { delayedStep, largeStepDemand, type TaskTemplate } from "../../MainTask/taskTemplates";

export default [
  {
    recordType: RecordType.FurnaceLevel,
    desc: "熔炉升到%s级",
    module: "StoveUpgradeView",
    from: furnaceChapter(2),
    target: delayedStep(furnaceChapter, FURNACE_LEVELS, furnaceChapter(2), largeStepDemand),
    firstTry: 2,
    isLargeStep: true,
  },
] satisfies TaskTemplate[];
