/*
 * Builds the table of stages from the balance. Each step of upgradeSteps becomes one row with its
 * price and bonus, and nine rows in a row form a cycle.
 */
import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { bonusAttributes } from "../../../attributesFromBalance";
import {
  BREAKTHROUGH,
  BREAKTHROUGH_SHARE,
  GRADES,
  gradeChapter,
  stepAt,
  upgradeSteps,
} from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";

/** One cycle: eight meridian points, then the breakthrough. */
const stages = ["涌泉", "三阴交", "足三里", "气海", "神阙", "膻中", "大椎", "百会", "渡劫"];
const steps = upgradeSteps("breakthrough", BREAKTHROUGH.cycles * stages.length, "essence", {
  spends: BREAKTHROUGH_SHARE,
});

export default table({
  key: "id",
  rows: steps.map(({ step, price, bonus, chapter }, i) => {
    // For i = 10 this is 1, so the row belongs to cycle 2 and gets the second name.
    const cycle = Math.floor(i / stages.length);
    // The whole cycle uses the chapter of its first step, so the required grade can change only
    // from one cycle to the next.
    const firstChapter = steps[cycle * stages.length].chapter;
    return {
      id: step,
      cycle: cycle + 1,
      name: stages[i % stages.length],
      // Chapter in which a typical player buys this step.
      onTime: Math.ceil(chapter),
      attr: bonusAttributes(bonus),
      condition: [
        { type: ModuleOpenConditionType.Grade, val: stepAt(gradeChapter, GRADES, firstChapter) - 1 },
      ],
      expend: [amountOf("essence", price)],
    };
  }),
});
