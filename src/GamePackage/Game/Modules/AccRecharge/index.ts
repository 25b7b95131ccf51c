/*
 * Registers the recharge event at load time, tying its module id to a window, an activity type and
 * a model, and adds its button to the home screen.
 */
import {
  ActivityType,
  canShowOffers,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleId,
  RedManager,
  registerFeature,
} from "#game";
import { AccRechargeModel, NewAccRechargeModel } from "./accRechargeModels";
import { NewAccRechargeDayView, NewAccRechargeTaskView, NewAccRechargeView } from "./accRechargeViews";

const views = { NewAccRechargeView, NewAccRechargeTaskView, NewAccRechargeDayView };

/**
 * Lets the windows be named in typed calls, with their instance types taken from views.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

const actType = ActivityType.NewAccRecharge;

registerFeature({
  models: { AccRechargeModel },
  views,
  activities: {
    [ModuleId.NewAccRecharge.id]: { view: "NewAccRechargeView", actType, model: NewAccRechargeModel },
  },
});

homeButtons.push(
  homeButtonOf("NewAccRecharge", "New_Acc_Recharge_Tab2", {
    place: "passing",
    isUrgent: () => RedManager.getTips("V_NewAccRecharge"),
    redType: "V_NewAccRecharge",
    actType,
    // Checked apart from the red dot, so the button can show without being urgent.
    checkShowFunc: () =>
      canShowOffers() && ModelManager.ActivityModel.getActityByModuleId(ModuleId.NewAccRecharge.id) !== null,
  }),
);
