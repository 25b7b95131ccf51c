import { StringUtil } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";

type Skill = Tables["t_skill"];

/** With the total damage at this level filled in, or the value of the first buff if the skill deals no damage. */
export function describeSkill(skill: Skill, level = 1): string {
  const hundredths = valueInHundredths(skill, Math.max(0, level - 1));
  if (hundredths === undefined) return skill.skillDesc;
  return StringUtil.format(skill.skillDesc, Number((hundredths / 100).toFixed(1)));
}

function valueInHundredths({ initialDamage, upgradeDamage, hitNum, addBuff }: Skill, steps: number) {
  if (initialDamage > 0) return (hitNum || 1) * (initialDamage + upgradeDamage * steps);
  const [buff] = numbersIn(addBuff);
  if (buff === undefined) return undefined;
  const [, first = 0, perStep = 0] = numbersIn(DynamicConfigData.t_buff?.[buff]?.buffEffect1);
  return first + perStep * steps;
}

const numbersIn = (json?: string): number[] => (json ? JSON.parse(json) : []);
