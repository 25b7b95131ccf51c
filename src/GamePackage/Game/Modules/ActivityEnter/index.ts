/*
 * Registers the model and the views for offers, battle passes and rebates, and adds a home screen
 * button. The button depends on `canShowOffers` alone, as the window has a tab even without offers
 * or passes.
 */
import { canShowOffers, homeButtonOf, homeButtons, registerFeature } from "#game";
import { ActivityEnterModel } from "./ActivityEnterModel";
import { ActivityEnterView, RechargeActMainView, WarOrderMainView } from "./offerAndPassViews";
import { MainLineRebateView, MainLineServerView } from "./rebateViews";

const views = {
  ActivityEnterView,
  RechargeActMainView,
  WarOrderMainView,
  MainLineRebateView,
  MainLineServerView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ActivityEnterModel }, views });

homeButtons.push(
  homeButtonOf("ActivityEnter", "MainUI_ActivityEnter", {
    redType: "V_ACTIVITY_ENTER",
    checkShowFunc: canShowOffers,
  }),
);
