import { DynamicConfigData } from "#game";
import type { SkillTrigger } from "./skillEnums";
import { parseNumbers, type SkillRow, type TriggerRow } from "./skillRows";

/** Finds what is special about a skill. */
export class BattleConfigUtil {
  /** The skill's first trigger of a type. */
  static isHasTriggerTypeInSkill(skill: SkillRow | undefined, type: SkillTrigger): TriggerRow | undefined {
    for (const id of parseNumbers(skill?.triggerId)) {
      const trigger: TriggerRow | undefined = DynamicConfigData.t_SkillTrigger[id];
      if (trigger?.trigger2 === type) return trigger;
    }
  }

  /** The numbers of that trigger; none if the skill lacks it. */
  static triggerNumbers(skill: SkillRow | undefined, type: SkillTrigger): readonly number[] {
    return BattleConfigUtil.isHasTriggerTypeInSkill(skill, type)?.triggerPara2.map(Number) ?? [];
  }
}
