import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { GRADES, gradeChapter } from "../../../balance";
import { delayedStep, largeSteps, type TaskTemplate } from "../../MainTask/taskTemplates";
import { gradeName } from "../gradeName";

export default [
  {
    recordType: RecordType.MainTaskLevel,
    desc: "境界升到%s",
    nameOf: gradeName,
    from: gradeChapter(2),
    target: delayedStep(gradeChapter, GRADES, gradeChapter(2), largeSteps),
    firstTry: 2,
    isLargeStep: true,
  },
] satisfies TaskTemplate[];
