import { type BigNumLike, BigNumUtil, DynamicConfigData, MathUtil } from "#game";
import { difference } from "../Battle/Tools/bigNumberText";

/** The stage of the trial to which so much damage leads; beyond them all, the last. */
export function trialStageAt(damage: BigNumLike) {
  const stages = Object.values(DynamicConfigData.t_LampTrials);
  return (
    stages.find(({ healthValue }) => MathUtil.isBigger(healthValue, damage)) ?? stages[stages.length - 1]
  );
}

/** In percent, as the bar shows it. */
export function stagePercentLeft({ id, healthValue }: Tables["t_LampTrials"], damage: string) {
  const below = DynamicConfigData.t_LampTrials[id - 1]?.healthValue;
  return BigNumUtil.getPercent(difference(healthValue, difference(damage, below)), healthValue);
}
