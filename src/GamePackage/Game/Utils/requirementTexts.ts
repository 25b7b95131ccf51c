import type { OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { ColorUtil } from "./ColorUtil";
import { ModuleUtil } from "./ModuleUtil";

// Value of `openType` for which all unlock conditions must be met, not only one.
const ALL = 1;
const MET_COLOR = "#63D558";

/** Returns a text with the unlock conditions that aren't met; null if all are. */
export const unmetRequirementText = (condition: readonly OpenCondition[] = []) =>
  ModuleUtil.getConditionTip({ condition, openType: ALL })[0];

/** Returns a text with what an unlock condition requires, whether or not it is met. */
export const requirementText = (one: OpenCondition) =>
  ModuleUtil.getConditionTip2({ condition: [one], openType: ALL })[0] ?? "";

/** Returns a text with all unlock conditions. Those that are met are green. */
export function requirementsText(
  conditions: readonly OpenCondition[] = [],
  { describe = requirementText, color = MET_COLOR } = {},
) {
  return conditions
    .map((one) =>
      unmetRequirementText([one]) ? describe(one) : ColorUtil.formatColorString1(describe(one), color),
    )
    .map((words) => (conditions.length > 1 ? `${words}；` : words))
    .join("");
}
