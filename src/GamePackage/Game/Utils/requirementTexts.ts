import type { OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { ColorUtil } from "./ColorUtil";
import { ModuleUtil } from "./ModuleUtil";

// Conditions in a feature's own table, of which all must hold.

const ALL = 1;
const MET_COLOR = "#63D558";

/** What is still missing, in words; null when nothing is. */
export const unmetRequirementText = (condition: readonly OpenCondition[] = []) =>
  ModuleUtil.getConditionTip({ condition, openType: ALL })[0];

/** What one asks for, whatever the player has reached. */
export const requirementText = (one: OpenCondition) =>
  ModuleUtil.getConditionTip2({ condition: [one], openType: ALL })[0] ?? "";

/** All that they ask for, in green where the player has it. */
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
