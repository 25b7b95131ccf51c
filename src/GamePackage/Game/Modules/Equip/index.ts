import { ViewManager } from "#core";
import { ItemTips, ItemType, registerFeature } from "#game";
import { EquipBatchSuccessView } from "./EquipBatchSuccessView";
import { EquipComparisonView } from "./EquipComparisonView";
import { EquipHasView } from "./EquipHasView";
import { EquipModel } from "./EquipModel";
import { EquipGemModel } from "./Gems/EquipGemModel";
import { EquipNewTipsView } from "./Tips/EquipNewTipsView";
import { pieceOfItem } from "./Tips/pieceOfItem";

const views = { EquipBatchSuccessView, EquipComparisonView, EquipHasView, EquipNewTipsView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { EquipModel, EquipGemModel }, views });

ItemTips.register(ItemType.Equip, (_item, row) =>
  ViewManager.open("EquipNewTipsView", { data: pieceOfItem(row) }),
);
