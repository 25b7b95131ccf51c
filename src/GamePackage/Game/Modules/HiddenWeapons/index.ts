/*
 * Registers the models and windows of hidden weapons and back decorations, and connects them to
 * item tips and to the lookup of companions by appearance. All of it happens on import.
 */
import { ViewManager } from "#core";
import { AppearanceType, companionModels, ItemTips, ItemType, ModelManager, registerFeature } from "#game";
import { BackDecorationModel } from "./BackDecorationModel";
import * as backDecorationViews from "./backDecorationViews";
import { companionModelOf, HiddenInfoView } from "./HiddenInfoView";
import { HiddenWeaponsModel } from "./HiddenWeaponsModel";
import * as hiddenWeaponViews from "./hiddenWeaponViews";

const views = { ...hiddenWeaponViews, ...backDecorationViews, HiddenInfoView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { HiddenWeaponsModel, BackDecorationModel }, views });

// An item can have one of these types without belonging to a companion; it then gets the common
// window.
ItemTips.register([ItemType.Mount, ItemType.HiddenWeapons, ItemType.Back], (item) => {
  if (companionModelOf(item.code)) ViewManager.open("HiddenInfoView", { code: item.code });
  else ViewManager.open("ItemTipsView", item);
});

// Functions delay the access to `ModelManager` until a companion is needed, instead of reading it
// while modules load.
companionModels[AppearanceType.Artifact] = () => ModelManager.HiddenWeaponsModel;
companionModels[AppearanceType.Back] = () => ModelManager.BackDecorationModel;
