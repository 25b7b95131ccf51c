import { type BigNumLike, BigNumUtil, DynamicConfigData, MathUtil } from "#game";
import { difference } from "../Battle/Tools/bigNumberArithmetic";

export function trialStageAt(damage: BigNumLike) {
  const stages = Object.values(DynamicConfigData.t_LampTrials);
  return (
    stages.find(({ healthValue }) => MathUtil.isBigger(healthValue, damage)) ?? stages[stages.length - 1]
  );
}

/**
 * Value of the trial's progress bar. Each stage starts at 100. Its damage is then subtracted as a share of
 * `healthValue`, which also includes the damage of earlier stages. So of the stages that lead to another one, only the
 * first ends at 0.
 */
export function stagePercentLeft({ id, healthValue }: Tables["t_LampTrials"], damage: string) {
  const below = DynamicConfigData.t_LampTrials[id - 1]?.healthValue;
  return BigNumUtil.getPercent(difference(healthValue, difference(damage, below)), healthValue);
}
