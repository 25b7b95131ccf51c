/*
 * Registers the career model, windows and binders with the game on import. The `Views` type is
 * derived from the same `views` object that is registered, so a window added there is known to
 * both, while each binder declares its own type.
 */
import { registerFeature } from "#game";
import { CareerInfoView } from "./CareerInfoView";
import { CareerModel } from "./CareerModel";
import { CareerUpView } from "./CareerUpView";
import { CareerInfo } from "./Component/CareerInfo";
import { CareerItem } from "./Component/CareerItem";
import { CareerSkillPanel } from "./Component/CareerSkillPanel";
import { CareerSelectView, CareerUpgrade1View, CareerUpgradeView } from "./choiceViews";
import { CareerDetailView, CareerPreView } from "./treeViews";

const views = {
  CareerInfoView,
  CareerSelectView,
  CareerUpgradeView,
  CareerUpgrade1View,
  CareerUpView,
  CareerPreView,
  CareerDetailView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { CareerModel }, views, binders: { CareerInfo, CareerItem, CareerSkillPanel } });
