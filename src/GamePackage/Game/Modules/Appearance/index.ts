/*
 * Registers the appearance windows and makes the details of an item of type `Skin` open
 * `SkinInfoView` with the item's code.
 */
import { ViewManager } from "#core";
import { ItemTips, ItemType, registerFeature } from "#game";
import { EquipAdornView } from "./EquipAdornView";
import { PlayerAppearanceView } from "./PlayerAppearanceView";
import { SkinInfoView } from "./SkinInfoView";

const views = { PlayerAppearanceView, EquipAdornView, SkinInfoView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });

ItemTips.register(ItemType.Skin, ({ code }) => ViewManager.open("SkinInfoView", { code }));
