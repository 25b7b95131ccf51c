import { doorOf, ModelManager, mainDoors, registerFeature } from "#game";
import { FuncPreviewModel } from "./FuncPreviewModel";
import { FuncPreviewView } from "./FuncPreviewView";

const views = { FuncPreviewView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { FuncPreviewModel }, views });

mainDoors.push(
  doorOf("FuncPreview", "MainUI_FuncPreview", {
    redType: "V_FUNC_PREVIEW",
    checkShowFunc: () => !ModelManager.FuncPreviewModel.isAllCollected(),
  }),
);
