/*
 * Registers the pedlar's model and windows, and adds a home button among the passing ones. It is
 * shown only while offers are allowed and the event runs, and counts as urgent while the event's
 * red dot is lit.
 */
import {
  ActivityType,
  canShowOffers,
  homeButtonOf,
  homeButtons,
  ModelManager,
  RedManager,
  registerFeature,
} from "#game";
import { DayBuyModel } from "./DayBuyModel";
import { DayBuyChoseGiftView, DayBuyView } from "./pedlarViews";

const views = { DayBuyView, DayBuyChoseGiftView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { DayBuyModel }, views });

homeButtons.push(
  homeButtonOf("DayBuyView", "MainUI_DayBuyView", {
    place: "passing",
    isUrgent: () => RedManager.getTips(`V_ACTIVITY_${ActivityType.SelectBuy}`),
    redType: `V_ACTIVITY_${ActivityType.SelectBuy}`,
    actType: ActivityType.SelectBuy,
    checkShowFunc: () => canShowOffers() && ModelManager.ActivityModel.hasActivity(ActivityType.SelectBuy),
  }),
);
