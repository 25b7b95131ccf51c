/*
 * Registers the treasure model and windows with the game and links an item type's tips to
 * `CollectionView`.
 */
import { ViewManager } from "#core";
import { ItemTips, ItemType, ModuleId, ModuleUtil, registerFeature } from "#game";
import {
  CollectionGetView,
  CollectionLookView,
  CollectionNameEditView,
} from "./allTreasuresNewTreasureAndRenameViews";
import { CollectionMainView } from "./CollectionMainView";
import { CollectionModel } from "./CollectionModel";
import { CollectionUpgradeView } from "./CollectionUpgradeView";
import { CollectionView } from "./CollectionView";

/**
 * The keys are the names passed to `ViewManager.open`, so renaming a class affects those calls,
 * too.
 */
const views = {
  CollectionMainView,
  CollectionView,
  CollectionUpgradeView,
  CollectionLookView,
  CollectionGetView,
  CollectionNameEditView,
};

/**
 * Derived from the registered object, so the types can't drift from it.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { CollectionModel }, views });

ItemTips.register(ItemType.Colletion, () => {
  if (ModuleUtil.moduleOpen(ModuleId.Collection.id)) ViewManager.open("CollectionView");
});
