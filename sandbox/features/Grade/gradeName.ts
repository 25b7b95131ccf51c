/**
 * Names a grade by its group and one of four steps: 6 gives `炼气中期`.
 */
const groups = ["淬体", "炼气", "筑基", "凝神", "金丹", "元婴", "化神", "洞虚", "合道", "归真"];
const steps = ["初期", "中期", "后期", "圆满"];

/** From 1. */
export const gradeGroupOf = (grade: number) => Math.ceil(grade / steps.length);

export const gradeName = (grade: number) =>
  groups[gradeGroupOf(grade) - 1] + steps[(grade - 1) % steps.length];
