/*
 * Registers the model and windows of magic equipment with the game when this module is loaded, and
 * decides what opens for the tips of a magic equipment item.
 */
import { ViewManager } from "#core";
import { ItemTips, ItemType, magicPieceOf, registerFeature } from "#game";
import { MagicEquipDisposeAdvancedView } from "./Dispose/MagicEquipDisposeAdvancedView";
import { MagicEquipDisposeBreakDownView } from "./Dispose/MagicEquipDisposeBreakDownView";
import { MagicEquipDisposeMainView } from "./Dispose/MagicEquipDisposeMainView";
import { MagicEquipDisposeStrengthenView } from "./Dispose/MagicEquipDisposeStrengthenView";
import { MagicEquipAdornView } from "./MagicEquipAdornView";
import { MagicEquipComparisonView } from "./MagicEquipComparisonView";
import { MagicEquipHasView } from "./MagicEquipHasView";
import { MagicEquipModel } from "./MagicEquipModel";
import { MagicEquipNewTipsView } from "./MagicEquipNewTipsView";

const views = {
  MagicEquipAdornView,
  MagicEquipComparisonView,
  MagicEquipHasView,
  MagicEquipNewTipsView,
  MagicEquipDisposeMainView,
  MagicEquipDisposeBreakDownView,
  MagicEquipDisposeStrengthenView,
  MagicEquipDisposeAdvancedView,
};

declare global {
  // Derived from `views`, so a window added to that object gets its type here without a second
  // list.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { MagicEquipModel }, views });

// Such an item is treated as a preview: the window shows minimum values, and `isMe: false` hides
// its buttons.
ItemTips.register(ItemType.GodEquip, (item) =>
  ViewManager.open("MagicEquipNewTipsView", { isMe: false, isItemPreview: true, data: magicPieceOf(item) }),
);
