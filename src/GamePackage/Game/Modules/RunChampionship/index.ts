/*
 * Registers the model, windows and activity of the run and adds its entries to the dungeon page
 * and the activity list. The `views` object serves both the registration and the global `Views`
 * type, so a window added there is known to both. The entries' functions read the model when they
 * are called, not when the module loads.
 */
import { ActivityType, activityListStates, CopyType, ModelManager, ModuleId, registerFeature } from "#game";
import { copyEntries, entryOfModule } from "../Copy/Page/copyEntries";
import { RunChampionshipFightView } from "./RunChampionshipFightView";
import { RunChampionshipModel } from "./RunChampionshipModel";
import { RunChampionshipResultView } from "./RunChampionshipResultView";
import { RunChampionshipTeamView } from "./RunChampionshipTeamView";
import { RunChampionshipView } from "./RunChampionshipView";
import { RunChampionshipRewardView, RunChampionshipTipsView } from "./seasonRankAndRewardBoxViews";

const views = {
  RunChampionshipView,
  RunChampionshipTipsView,
  RunChampionshipRewardView,
  RunChampionshipTeamView,
  RunChampionshipFightView,
  RunChampionshipResultView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { RunChampionshipModel },
  views,
  activities: { [ModuleId.RunChampionship.id]: { view: "RunChampionshipView", actType: -1 } },
});

// Before `playerInfo` has arrived the entry reads "0M".
copyEntries[CopyType.RunChampionship] = entryOfModule(
  () => `${ModelManager.RunChampionshipModel.playerInfo?.maxValue ?? 0}M`,
);

activityListStates[ActivityType.RunChampionship] = () => {
  const { RunChampionshipModel: model } = ModelManager;
  return { left: model.getLeftTimeSec(), isOn: model.isRunning, isEntryRefused: () => model.showTips() };
};
