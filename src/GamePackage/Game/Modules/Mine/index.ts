import { registerFeature } from "#game";
import { MineModel } from "./MineModel";
import { MineView } from "./MineView";
import { MineAutoSucessView, MineAutoView, MineClickView, MineHelpView } from "./popups";

const views = { MineView, MineAutoView, MineAutoSucessView, MineHelpView, MineClickView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { MineModel }, views });
