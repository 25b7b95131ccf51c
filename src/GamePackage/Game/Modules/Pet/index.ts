/*
 * Registers the pets' model and windows, and decides what a tap on a pet item opens: the pet's
 * card if its code belongs to a pet, otherwise the general item window.
 */
import { ViewManager } from "#core";
import { ItemConfiger, ItemTips, ItemType, registerFeature } from "#game";
import { PetMainPageView } from "./PetMainPageView";
import { PetBatchSuccessView, PetMainView } from "./PetMainView";
import { PetModel } from "./PetModel";
import { PetTipsView, PetUpgradeView } from "./PetUpgradeView";

const views = { PetMainPageView, PetMainView, PetUpgradeView, PetTipsView, PetBatchSuccessView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PetModel }, views });

ItemTips.register(ItemType.Pet, (item) =>
  ViewManager.open(ItemConfiger.getPetInfoByItemCode(item.code) ? "PetTipsView" : "ItemTipsView", item),
);
