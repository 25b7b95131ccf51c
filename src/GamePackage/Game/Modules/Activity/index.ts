/*
 * Registers the model, the controller and the three windows of the activities, makes the windows
 * known to the global `Views` type, and adds the home screen's button for the list.
 */
import { canShowOffers, homeButtonOf, homeButtons, ModelManager, registerFeature } from "#game";
import { ActivityController } from "./ActivityController";
import { ActivityFrame1View } from "./ActivityFrame1View";
import { ActivityInfoView } from "./ActivityInfoView";
import { ActivityModel } from "./ActivityModel";
import { ActivityPreviewView } from "./ActivityPreviewView";

const views = { ActivityInfoView, ActivityPreviewView, ActivityFrame1View };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ActivityModel }, controllers: { ActivityController }, views });

homeButtons.push(
  homeButtonOf("ActivityInfo", "ActivityInfo_door", {
    place: "weeks",
    redType: "M_ACTIVITY",
    // Evaluated at each call, so the button can follow the list as activities come and go.
    checkShowFunc: () => canShowOffers() && ModelManager.ActivityModel.getActivityInfoList().length > 0,
  }),
);
