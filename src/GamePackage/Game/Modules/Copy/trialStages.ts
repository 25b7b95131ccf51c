import { type BigNumLike, BigNumUtil, DynamicConfigData, MathUtil } from "#game";
import { difference } from "../Battle/Tools/bigNumberArithmetic";

export function trialStageAt(damage: BigNumLike) {
  const stages = Object.values(DynamicConfigData.t_LampTrials);
  return (
    stages.find(({ healthValue }) => MathUtil.isBigger(healthValue, damage)) ?? stages[stages.length - 1]
  );
}

/**
 * Value of the trial's progress bar. Each stage starts at 100, but from the second on the next one begins before 0 is
 * reached: `healthValue` includes the damage of earlier stages.
 */
export function stagePercentLeft({ id, healthValue }: Tables["t_LampTrials"], damage: string) {
  const below = DynamicConfigData.t_LampTrials[id - 1]?.healthValue;
  return BigNumUtil.getPercent(difference(healthValue, difference(damage, below)), healthValue);
}
