/*
 * Asks for furnace levels from the chapter planned for level 2 on. The target is derived from the
 * same plan, `furnaceChapter`, so changing the balance moves both.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { FURNACE_LEVELS, furnaceChapter } from "../../../balance";
import { behind, type Errand, largeSteps } from "../../MainTask/errands";

export default [
  {
    recordType: RecordType.FurnaceLevel,
    desc: "熔炉升到%s级",
    module: "StoveUpgradeView",
    from: furnaceChapter(2),
    target: behind(furnaceChapter, FURNACE_LEVELS, furnaceChapter(2), largeSteps),
    firstTry: 2,
    isLargeStep: true,
  },
] satisfies Errand[];
