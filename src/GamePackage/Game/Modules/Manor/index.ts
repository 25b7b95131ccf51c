/*
 * Registers the garden's model and windows with the game and adds the windows to the global Views
 * type.
 */
import { registerFeature } from "#game";
import { BuildingInfoView } from "./BuildingInfoView";
import { ManorModel } from "./ManorModel";
import { ManorRecordView } from "./ManorRecordView";
import { ManorOtherView, ManorView } from "./ManorView";
import { ManorBuyView, PlantInfoView, SeedChooseView } from "./seedPlantAndManureViews";
import { ManorFightView, ManorFriendView, PlantStealingView, StealListView } from "./thiefViews";

/**
 * The keys are the names passed to ViewManager.open, so a renamed class needs its callers changed
 * too.
 */
const views = {
  ManorView,
  ManorOtherView,
  SeedChooseView,
  PlantInfoView,
  ManorBuyView,
  BuildingInfoView,
  StealListView,
  ManorFriendView,
  PlantStealingView,
  ManorFightView,
  ManorRecordView,
};

declare global {
  // Derived from `views`, so an addition there is typed as well.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ManorModel }, views });
