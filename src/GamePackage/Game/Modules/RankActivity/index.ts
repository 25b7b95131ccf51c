/*
 * Registers the races' model and views with the game and adds their button to the home screen. The
 * `views` object supplies both the classes at run time and the types of the global `Views`, so a
 * new page needs one entry there.
 */
import {
  ActivityType,
  canShowOffers,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleId,
  registerFeature,
} from "#game";
import { RankActivityMainView } from "./RankActivityMainView";
import { RankActivityModel } from "./RankActivityModel";
import { RankActivityView } from "./RankActivityView";
import { RankActivityRankView, RankGuildRewardView, RankRewardView } from "./rankingPages";
import { RankGiftView, RankTaskView } from "./taskAndPackPages";

const views = {
  RankActivityView,
  RankActivityMainView,
  RankActivityRankView,
  RankRewardView,
  RankGuildRewardView,
  RankTaskView,
  RankGiftView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { RankActivityModel },
  views,
  activities: { [ModuleId.RankActivityMain.id]: { view: "RankActivityMainView", actType: -1 } },
});

homeButtons.push(
  homeButtonOf("RankActivity", "MainUI_RankActivity", {
    redType: "M_ACTIVITY_RANK",
    // Whether races are running doesn't decide if the button shows; the exchange shop's event
    // does. The list is requested for its side effect, and before the return, so it happens even
    // if the button stays hidden.
    checkShowFunc() {
      const { ActivityModel } = ModelManager;
      // Updates the races' red dot.
      ActivityModel.getRankActivityInfoList();
      return canShowOffers() && ActivityModel.hasActivity(ActivityType.ExchangeShop);
    },
  }),
);
