/*
 * Registers the model and window of the previews and adds a button to the home screen. The button
 * always presents the model's first preview; its style function also updates the red dot, so the
 * dot follows each time the style is computed.
 */
import {
  DynamicConfigData,
  homeButtonOf,
  homeButtons,
  ModelManager,
  RedManager,
  registerFeature,
} from "#game";
import { FuncPreviewModel } from "./FuncPreviewModel";
import { FuncPreviewView } from "./FuncPreviewView";

const views = { FuncPreviewView };

declare global {
  interface Views extends Instances<typeof views> {}
  interface RedDots {
    V_FUNC_PREVIEW: true;
  }
}

registerFeature({ models: { FuncPreviewModel }, views });

function showNext() {
  const { FuncPreviewModel } = ModelManager;
  const next = FuncPreviewModel.getFirst();
  if (!next) return {};
  // Due previews are sorted first, so if this one cannot be collected, none can. One check is
  // therefore enough for the red dot.
  const isReady = FuncPreviewModel.canCollect(next);
  RedManager.updateValue("V_FUNC_PREVIEW", isReady);
  const tip = isReady
    ? DynamicConfigData.Desc.funcPreview_ready
    : FuncPreviewModel.fillIn(next.mainDesc, next);
  return { icon: `Icon/module/${next.icon}.png`, title: next.name, tip };
}

homeButtons.push(
  homeButtonOf("FuncPreview", "MainUI_FuncPreview", {
    redType: "V_FUNC_PREVIEW",
    // The button goes away once every reward is collected. With an empty table it stays, and
    // `showNext` returns an empty style.
    checkShowFunc: () => !ModelManager.FuncPreviewModel.isAllCollected(),
    style: showNext,
  }),
);
