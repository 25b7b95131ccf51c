import { type BigNumLike, DynamicConfigData, MathUtil } from "#game";

/** The stage of the trial to which so much damage leads; beyond them all, the last. */
export function stageAt(damage: BigNumLike) {
  const stages = Object.values(DynamicConfigData.t_LampTrials);
  return (
    stages.find(({ healthValue }) => MathUtil.isBigger(healthValue, damage)) ?? stages[stages.length - 1]
  );
}
