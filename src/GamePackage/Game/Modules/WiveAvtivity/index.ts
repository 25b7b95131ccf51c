/*
 * Plugs the birthday event into the game: its model and window, a button on the home screen and an
 * open condition that goes by the stage. Nothing is stored here; the functions ask the model anew
 * at each call.
 */
import {
  addOpenCondition,
  homeButtonOf,
  homeButtons,
  ModelManager,
  ModuleOpenConditionType,
  PathConfiger,
  registerFeature,
} from "#game";
import { WiveActivityTaskView } from "./WiveActivityTaskView";
import { WiveAvtivityModel } from "./WiveAvtivityModel";

const views = { WiveActivityTaskView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { WiveAvtivityModel }, views });

homeButtons.push(
  homeButtonOf("WiveActivityTaskView", "Wive_Name", {
    place: "event",
    redType: "V_Wive",
    checkShowFunc: () => ModelManager.WiveAvtivityModel.isOpen(),
    isUrgent: () => ModelManager.WiveAvtivityModel.hasReward(),
    leftTime: () => ModelManager.WiveAvtivityModel.getPopCountTime(),
    style() {
      const { mainName, mainIcon } = ModelManager.WiveAvtivityModel.row;
      return { title: mainName, icon: PathConfiger.GetWiveIcon(mainIcon) };
    },
  }),
);

addOpenCondition(ModuleOpenConditionType.WiveStage, {
  // Until the model exists, stage 1 counts as reached.
  reached: () => ModelManager.WiveAvtivityModel?.getStage() ?? 1,
  describe: "moduleOpen_tips1",
});
