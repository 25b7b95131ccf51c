/*
 * Registers the equipment views and models with the game and adds the view names to the global
 * Views interface, so that they are known to the type checker. It also settles what opens when the
 * tips of an equipment item are asked for.
 */
import { ViewManager } from "#core";
import { ItemTips, ItemType, registerFeature } from "#game";
import { EquipView } from "./ByKind/EquipView";
import { EquipInfoView, EquipTipsView } from "./ByKind/equipmentDetailsViews";
import { EquipBatchSuccessView } from "./EquipBatchSuccessView";
import { EquipModel } from "./EquipModel";
import { EquipGemModel } from "./Gems/EquipGemModel";
import { EquipGemSelectView } from "./Gems/EquipGemSelectView";
import { EquipGemUpView } from "./Gems/EquipGemUpView";
import { EquipGemView } from "./Gems/EquipGemView";
import { EquipRefreshView } from "./Gems/EquipRefreshView";
import { EquipPlanMainView, EquipPlanView } from "./Plans/planViews";
import { EquipNewTipsView } from "./Tips/EquipNewTipsView";
import { pieceOfItem } from "./Tips/pieceOfItem";

const views = {
  EquipBatchSuccessView,
  EquipNewTipsView,
  EquipGemView,
  EquipGemSelectView,
  EquipGemUpView,
  EquipRefreshView,
  EquipPlanMainView,
  EquipPlanView,
  EquipView,
  EquipInfoView,
  EquipTipsView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { EquipModel, EquipGemModel }, views });

// The item argument is ignored: the view gets only the piece that pieceOfItem makes from the row.
ItemTips.register(ItemType.Equip, (_item, row) =>
  ViewManager.open("EquipNewTipsView", { data: pieceOfItem(row) }),
);
