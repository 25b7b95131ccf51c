/*
 * Registers the mine's model and windows with the game, adds the windows to the global types and
 * offers the depth as a condition for opening other modules.
 */
import { addOpenCondition, ModelManager, ModuleOpenConditionType, registerFeature } from "#game";
import { MineAutoSucessView, MineAutoView, MineClickView, MineHelpView } from "./autoDigAndHelpTextViews";
import { MineModel } from "./MineModel";
import { MineView } from "./MineView";

const views = { MineView, MineAutoView, MineAutoSucessView, MineHelpView, MineClickView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { MineModel }, views });

addOpenCondition(ModuleOpenConditionType.MineLevel, {
  // Counts as depth 0 as long as the model doesn't exist.
  reached: () => ModelManager.MineModel?.depth ?? 0,
  describe: "moduleOpen_tips4",
});
