/*
 * Supplies the main task for raising one's grade. Through `nameOf` its text can show a grade's
 * name instead of a number; `firstTry` is 2 because players start at grade 1.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { GRADES, gradeChapter } from "../../../balance";
import { delayedStep, largeStepDemand, type TaskTemplate } from "../../MainTask/taskTemplates";
import { gradeName } from "../gradeName";

export default [
  {
    recordType: RecordType.MainTaskLevel,
    desc: "境界升到%s",
    nameOf: gradeName,
    from: gradeChapter(2),
    target: delayedStep(gradeChapter, GRADES, gradeChapter(2), largeStepDemand),
    firstTry: 2,
    isLargeStep: true,
  },
] satisfies TaskTemplate[];
