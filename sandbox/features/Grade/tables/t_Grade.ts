import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { pointAttributes } from "../../../attributesFromBalance";
import {
  CHAPTERS,
  DIAMONDS,
  GRADES,
  gradeChapter,
  levelAt,
  oneTo,
  piecesUntil,
  pointsOf,
  qiPerTraining,
  roundToSignificant,
  TASK_DEMAND,
  trainingLevelAt,
} from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { gradeGroupOf, gradeName } from "../gradeName";

const grades = oneTo(GRADES);

const nextGradeChapter = (grade: number) => Math.min(CHAPTERS, Math.round(gradeChapter(grade + 1)));

/** The first grade is a tutorial. */
const targetFactor = (grade: number) => (grade === 1 ? 0.5 : 1);

/**
 * Price of the next grade: part of the qi that training attack, HP and recovery gives in the chapters of this grade.
 */
function qiFor(grade: number) {
  const [from, to] = [gradeChapter(grade), gradeChapter(grade + 1)];
  const levels = 3 * (trainingLevelAt("long", to) - trainingLevelAt("long", from));
  return roundToSignificant(targetFactor(grade) * TASK_DEMAND * levels * qiPerTraining((from + to) / 2 - 1));
}

const tasks: [RecordType, name: string, amount: (chapter: number, factor: number) => number][] = [
  [RecordType.ChapterPass, "通关%s", (chapter) => chapter],
  [
    RecordType.PlayerLevel,
    "等级达到%s级",
    (chapter, factor) => Math.round(factor * TASK_DEMAND * levelAt(chapter)),
  ],
  [
    RecordType.FurnaceEquipTimes,
    "炼制%s件装备",
    (chapter, factor) => roundToSignificant(factor * TASK_DEMAND ** 2 * piecesUntil(chapter)),
  ],
];
const taskId = (grade: number, task: number) => 10 * grade + task + 1;

export const t_Grade = table({
  key: "grade",
  refers: { taskId: "t_GradeTask" },
  rows: grades.map((grade) => {
    const group = gradeGroupOf(grade);
    return {
      grade,
      name: gradeName(grade),
      icon: Math.ceil(group / 2),
      cost: String(qiFor(grade)),
      taskId: tasks.map((_, task) => taskId(grade, task)),
      // In total, not in addition to the lower grades.
      att: pointAttributes(pointsOf("grade", (gradeChapter(grade) + nextGradeChapter(grade)) / 2)),
      // If the next grade belongs to another group, `GradeUpView` plays a long animation, otherwise a short one.
      time: group,
    };
  }),
});

export const t_GradeTask = table({
  key: "id",
  check: ({ name }) => !name.includes("%s") && 'name has no "%s" for the target',
  rows: grades.flatMap((grade) =>
    tasks.map(([recordType, name, amount], task) => ({
      id: taskId(grade, task),
      recordId: 31_000 + taskId(grade, task),
      recordType,
      count: amount(nextGradeChapter(grade), targetFactor(grade)),
      name,
      reward: [amountOf("diamonds", DIAMONDS.gradeTask(grade))],
    })),
  ),
});
