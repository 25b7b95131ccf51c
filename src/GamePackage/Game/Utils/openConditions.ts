import { StringUtil } from "#core";
import { textOf } from "../../Configs/DynamicConfigData";
import { ModuleOpenConditionType as Type } from "../../Configs/GameDefType/ModuleOpenConditionType";
import type { OpenCondition } from "../ConfigReaders/ModuleConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ServerTimeModel } from "./ServerTimeModel";

/** A number, such as the player's level, must reach a threshold. */
interface ConditionKind {
  reached(): number;
  /** What is still missing. Without `reached`, everything that the condition requires. */
  describe: keyof Texts | ((threshold: number, reached?: number) => string);
  mustExceed?: boolean;
}

const kinds = new Map<Type, ConditionKind>([
  [
    Type.ServerOpenDays,
    { reached: () => ServerTimeModel.current.getOpenDay() + 1, describe: "moduleOpen_tips6" },
  ],
  [Type.RoleLevel, { reached: () => ModelManager.PlayerModel.level, describe: "moduleOpen_tips8" }],
  [Type.SexChange, { reached: () => ModelManager.PlayerModel.sex, describe: "moduleOpen_tips12" }],
]);

/** Called by the feature's `index.ts`. Conditions of unknown kinds lock nothing. */
export const addOpenCondition = (type: Type, kind: ConditionKind) => void kinds.set(type, kind);

const textFor = ({ describe }: ConditionKind, threshold: number, reached?: number) =>
  typeof describe === "function"
    ? describe(threshold, reached)
    : StringUtil.format(textOf(describe), threshold);

const thresholdOf = ({ val, value }: OpenCondition) => val || value || 0;

/** Null if the condition is met, undefined if its kind is unknown. */
export function missingFor(condition: OpenCondition): string | null | undefined {
  if (condition.type === -1) return textOf("moduleOpen_NoOpen");
  const kind = kinds.get(condition.type);
  if (!kind) return undefined;
  const threshold = thresholdOf(condition);
  const reached = kind.reached();
  const holds = reached >= threshold && !(kind.mustExceed && threshold !== 0 && reached === threshold);
  return holds ? null : textFor(kind, threshold, reached);
}

/** Regardless of the player's progress. */
export function neededFor(condition: OpenCondition): string | undefined {
  if (condition.type === -1) return textOf("moduleOpen_NoOpen");
  const kind = kinds.get(condition.type);
  return kind && textFor(kind, thresholdOf(condition));
}

export function conditionShare(condition: OpenCondition): number {
  const reached = kinds.get(condition.type as Type)?.reached() ?? 0;
  return Math.min(1, reached / Math.max(1, thresholdOf(condition)));
}

export const conditionProgress = (type: Type) => kinds.get(type)?.reached() ?? 0;
