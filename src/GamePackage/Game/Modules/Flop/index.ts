/*
 * Registers the event's model, windows and activity entry with the game and adds the windows to
 * the global `Views` type. The activity counts as on while the model reports seconds left.
 */
import { ActivityType, activityListStates, ModelManager, ModuleId, registerFeature } from "#game";
import { FlopModel } from "./FlopModel";
import { FlopRewardView } from "./FlopRewardView";
import { FlopShopView } from "./FlopShopView";
import { FlopView } from "./FlopView";

const views = { FlopView, FlopRewardView, FlopShopView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { FlopModel },
  views,
  activities: { [ModuleId.Flop.id]: { view: "FlopView", actType: -1 } },
});

activityListStates[ActivityType.Flop] = () => {
  const left = ModelManager.FlopModel.getLeftTimeSec();
  return { left, isOn: left > 0 };
};
