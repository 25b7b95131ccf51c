/*
 * Registers the tower's model and its three windows, and makes the model's level the figure that
 * open conditions of the kind `Tower` are compared with.
 */
import { addOpenCondition, ModelManager, ModuleOpenConditionType, registerFeature } from "#game";
import { PataFightView } from "./PataFightView";
import { PataModel } from "./PataModel";
import { PataTeamView } from "./PataTeamView";
import { PataView } from "./PataView";

const views = { PataView, PataTeamView, PataFightView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PataModel }, views });

addOpenCondition(ModuleOpenConditionType.Tower, {
  reached: () => ModelManager.PataModel.level,
  describe: "moduleOpen_tips7",
});
