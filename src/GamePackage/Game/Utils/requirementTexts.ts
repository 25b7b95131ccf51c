/*
 * Builds texts for opening conditions on top of the tips of ModuleUtil. One function tells what is
 * still unmet, one describes a condition either way, and the last joins several and colours those
 * that are met.
 */
import type { OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { ColorUtil } from "./ColorUtil";
import { ModuleUtil } from "./ModuleUtil";

const ALL_REQUIRED = 1;
const MET_COLOR = "#63D558";

/** Null if all conditions are met. */
export const unmetRequirementText = (condition: readonly OpenCondition[] = []) =>
  ModuleUtil.getConditionTip({ condition, openType: ALL_REQUIRED })[0];

/** Whether or not the condition is met. */
export const requirementText = (one: OpenCondition) =>
  ModuleUtil.getConditionTip2({ condition: [one], openType: ALL_REQUIRED })[0] ?? "";

/**
 * With two or more conditions each text ends in "；", the last one too; a single one stays bare. No
 * conditions give an empty string.
 */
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
