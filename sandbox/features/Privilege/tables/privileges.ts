/*
 * Converts the grades into the tables that the rules read and the texts that the client shows.
 * Effects become rows of their own, to which a grade refers by id.
 */
import { PrivilegeAddType } from "../../../../src/GamePackage/Configs/GameDefType/PrivilegeAddType";
import { byPosition, table } from "../../../table";
import { diamonds } from "../../Gift/giftFormat";
import { DIAMONDS_PER_YUAN } from "../../Recharge/prices";
import { benefitsOf, type Grade, gradeBefore, grades, gradesOf } from "../cards";

const DAY_SECONDS = 24 * 3600;
const FOR_EVER = -1;

/**
 * Grade 302's second effect gets the id 30201. This stays unique while a grade has fewer than 100
 * effects. Both tables call this function, so their ids agree.
 */
const effectsOf = ({ id, effects }: Grade) =>
  Object.entries(effects).map(([name, effect], i) => ({
    id: 100 * id + i,
    type: PrivilegeAddType[name as keyof typeof PrivilegeAddType],
    effect,
  }));

export const t_PrivilegeType = table({ key: "id", rows: grades.flatMap(effectsOf) });

export const t_Privilege = table({
  key: "privilege",
  refers: { vipType: "t_PrivilegeType" },
  rows: grades.map((grade) => ({
    privilege: grade.id,
    type: gradesOf(grade.card).length > 1 ? grade.card : 0,
    level: gradesOf(grade.card).indexOf(grade) + 1,
    vipType: effectsOf(grade).map(({ id }) => id),
    dailyReward: grade.daily ? [diamonds(grade.daily)] : [],
    time: grade.days ? grade.days * DAY_SECONDS : FOR_EVER,
    icon: String(grade.card),
  })),
});

const textTable = <Row>(rowsOf: (grade: Grade) => Row[]) =>
  Object.fromEntries(grades.map((grade) => [grade.id, byPosition(rowsOf(grade))]));

/**
 * An empty amount stays empty, without colour tags.
 */
const highlight = (amount: string) => amount && ` [color=#119717]${amount}[/color]`;

export const t_PrivilegeText = textTable((grade) =>
  [...benefitsOf(grade)].map(([name, amount]) => ({ desc: name + highlight(amount) })),
);

export const t_PrivilegeText2 = textTable(({ days, price }) => [
  { desc: days ? `有效期${days}天` : "永久有效" },
  { desc: `立得${price * DIAMONDS_PER_YUAN}元宝` },
]);

/** What an upgrade changes. */
export const t_PrivilegeText3 = textTable((grade) => {
  // The first grade is compared with a copy of itself that has no benefits, so everything in it
  // counts as new. From grade 3 to 302 `QuickFight` changes from "+1" to "+2" and is listed, while
  // the unchanged `CopySweep` is dropped.
  const before = benefitsOf(gradeBefore(grade) ?? { ...grade, daily: 0, effects: {} });
  return [...benefitsOf(grade)]
    .filter(([name, amount]) => before.get(name) !== amount)
    .map(([name, amount]) => ({
      desc1: `${name} ${before.get(name) ?? ""}`.trim(),
      desc2: amount || "解锁",
      desc3: "",
    }));
});
