import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import { curve, heroAttack, heroHp, LEVELS, rounded, shares } from "../../../balance";
import { table } from "../../../table";

const realms = ["炼气", "筑基", "金丹", "元婴", "化神"];
const steps = ["初期", "中期", "后期", "圆满"];
const GRADES = realms.length * steps.length;
const spiritFor = curve(100, 200_000, GRADES);

/** What a grade asks for: the record that counts it, and how much more of it each time. */
const tasks: [RecordType, name: string, amount: (grade: number) => number][] = [
  [RecordType.ChapterPass, "通关%s", (grade) => 2 * grade],
  [RecordType.PlayerLevel, "等级达到%s级", (grade) => 3 * grade],
  [RecordType.FurnaceEquipTimes, "炼制%s件装备", (grade) => 20 * grade],
];
const taskId = (grade: number, task: number) => 10 * grade + task + 1;
const grades = Array.from({ length: GRADES }, (_, i) => i + 1);

export const t_Grade = table({
  key: "grade",
  refers: { taskId: "t_GradeTask" },
  rows: grades.map((grade) => {
    const realm = Math.floor((grade - 1) / steps.length);
    const playerLevel = (LEVELS * grade) / GRADES;
    return {
      grade,
      name: realms[realm] + steps[(grade - 1) % steps.length],
      icon: realm + 1,
      cost: String(spiritFor(grade)),
      taskId: tasks.map((_, task) => taskId(grade, task)),
      att: [
        { id: FightAttrType.attack, value: rounded(shares.grade * heroAttack(playerLevel)) },
        { id: FightAttrType.hp, value: rounded(shares.grade * heroHp(playerLevel)) },
      ],
      // A step within a realm is celebrated briefly.
      time: realm + 1,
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
      count: amount(grade),
      name,
      reward: [{ type: GameResType.Money, code: MoneyType.Diamond, amount: 10 + 5 * grade }],
    })),
  ),
});
