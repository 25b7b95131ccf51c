/*
 * Registers the breakthroughs' model and windows, and a condition with which features can require
 * a number of completed cycles.
 */
import { StringUtil } from "#core";
import { addOpenCondition, ModelManager, ModuleOpenConditionType, registerFeature, textOf } from "#game";
import { PullThroughAnimationView, PullThroughSuccessView } from "./breakthroughViews";
import { PullThroughModel } from "./PullThroughModel";
import { PullThroughView } from "./PullThroughView";

const views = { PullThroughView, PullThroughAnimationView, PullThroughSuccessView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PullThroughModel }, views });

/** Stages: eight ordinary ones, and the breakthrough. */
const CYCLE = 9;

addOpenCondition(ModuleOpenConditionType.PullThroughCycle, {
  // Only whole cycles count: stages 8, 9, 17 and 18 give 0, 1, 1 and 2. This needs stage ids that
  // run from 1 without gaps. Unknown progress counts as 0.
  reached: () => Math.floor((ModelManager.PullThroughModel.info?.id ?? 0) / CYCLE),
  describe: (cycle, reached) =>
    reached === undefined
      ? StringUtil.format(textOf("moduleOpen_tips13"), StringUtil.transNumToChnNum(cycle))
      : StringUtil.format(textOf("PullThrough_Desc6"), cycle),
});
