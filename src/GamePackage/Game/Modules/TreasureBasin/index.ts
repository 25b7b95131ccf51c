/*
 * Registers the treasure basin with the game: its model, its view, its activity entry and a button
 * on the home screen. The entry and the button both rely on the model's `checkVisibleShow`.
 */
import {
  ActivityType,
  DynamicConfigData,
  GamePlayType,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleId,
  registerFeature,
} from "#game";
import { SDKUtil } from "#login";
import { TreasureBasinModel } from "./TreasureBasinModel";
import { TreasureBasinView } from "./TreasureBasinView";

const views = { TreasureBasinView };

declare global {
  interface Views extends Instances<typeof views> {}
}

const actType = ActivityType.TreasureBasin;

registerFeature({
  models: { TreasureBasinModel },
  views,
  activities: {
    [ModuleId.TreasureBasinView.id]: {
      view: "TreasureBasinView",
      actType,
      gamePlayType: GamePlayType.TreasureBasin,
      model: TreasureBasinModel,
      dataName: "treasureBasin",
      viewEx: "",
      // Gives undefined if the activity may open, otherwise the text that says why not.
      obstacle() {
        const isShown = SDKUtil.isIosReview() || ModelManager.TreasureBasinModel.checkVisibleShow(actType);
        return isShown ? undefined : DynamicConfigData.Desc.TreasureBasin_txt5;
      },
    },
  },
});

// The red dot key is the one that `_initData` of the model links to its `_all` dot.
homeButtons.push(
  homeButtonOf("TreasureBasinView", "TreasureBasin_txt4", {
    redType: `V_ACTIVITY_${actType}`,
    actType,
    checkShowFunc: () => ModelManager.TreasureBasinModel.checkVisibleShow(actType),
  }),
);
