/*
 * Finds the first of a skill's triggers whose `trigger2` is the wanted type, and can return its
 * parameters as numbers.
 */
import { DynamicConfigData } from "#game";
import type { SkillTrigger } from "./skillEnums";
import { parseNumbers, type SkillRow, type TriggerRow } from "./skillRows";

/** Reads special properties of skills ("triggers") from the tables. */
export class BattleConfigUtil {
  static isHasTriggerTypeInSkill(skill: SkillRow | undefined, type: SkillTrigger): TriggerRow | undefined {
    for (const id of parseNumbers(skill?.triggerId)) {
      // An id without a table row is skipped.
      const trigger: TriggerRow | undefined = DynamicConfigData.t_SkillTrigger[id];
      if (trigger?.trigger2 === type) return trigger;
    }
  }

  static triggerNumbers(skill: SkillRow | undefined, type: SkillTrigger): readonly number[] {
    // Without a matching trigger the result is an empty list.
    return BattleConfigUtil.isHasTriggerTypeInSkill(skill, type)?.triggerPara2.map(Number) ?? [];
  }
}
