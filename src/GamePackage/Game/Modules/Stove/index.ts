/*
 * Registers the model, the controller and the views of the furnace with the game.
 */
import { registerFeature } from "#game";
import { EquipComparisonView } from "./NewPieces/EquipComparisonView";
import { EquipHasView } from "./NewPieces/EquipHasView";
import { StoveAutoEquipView } from "./StoveAutoEquipView";
import { StoveChangeView } from "./StoveChangeView";
import { StoveController } from "./StoveController";
import { StoveModel } from "./StoveModel";
import { StoveUpgradeView } from "./StoveUpgradeView";

const views = {
  EquipComparisonView,
  EquipHasView,
  StoveAutoEquipView,
  StoveChangeView,
  StoveUpgradeView,
};

/**
 * Derives the view types from the object above, so a view added there is known to the global Views
 * without a second list.
 */
declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { StoveModel }, controllers: { StoveController }, views });
