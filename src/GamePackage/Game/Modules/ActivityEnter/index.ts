import { doorOf, mainDoors, maySell, registerFeature } from "#game";
import { ActivityEnterModel } from "./ActivityEnterModel";
import { ActivityEnterView, RechargeActMainView, WarOrderMainView } from "./hubViews";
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

mainDoors.push(
  doorOf("ActivityEnter", "MainUI_ActivityEnter", { redType: "V_ACTIVITY_ENTER", checkShowFunc: maySell }),
);
