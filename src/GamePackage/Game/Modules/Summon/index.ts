/*
 * Registers the summon model, windows and level-up binder with the game. The `views` object also
 * supplies the types for the global `Views`, so a window added to it is known in both places.
 */
import { registerFeature } from "#game";
import { SummonRateView, SummonScreenView, SummonVideoView } from "./freeSummonAndOddsViews";
import { SummonLevelUp } from "./SummonLevelUp";
import { SummonMainView } from "./SummonMainView";
import { SummonModel } from "./SummonModel";
import { SummonRewardView } from "./SummonRewardView";
import { SummonView } from "./SummonView";

const views = {
  SummonMainView,
  SummonView,
  SummonRewardView,
  SummonVideoView,
  SummonRateView,
  SummonScreenView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { SummonModel }, views, binders: { SummonLevelUp } });
