/*
 * Supplies the errand for raising one's grade, whose starting chapter and targets both follow
 * `gradeChapter`, so a change in balance moves them together.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { GRADES, gradeChapter } from "../../../balance";
import { behind, type Errand, largeSteps } from "../../MainTask/errands";

export default [
  {
    recordType: RecordType.MainTaskLevel,
    desc: "境界升到第%s重",
    from: gradeChapter(2),
    target: behind(gradeChapter, GRADES, gradeChapter(2), largeSteps),
    firstTry: 2,
    isLargeStep: true,
  },
] satisfies Errand[];
