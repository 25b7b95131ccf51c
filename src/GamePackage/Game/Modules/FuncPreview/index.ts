import { registerFeature } from "#game";
import { FuncPreviewModel } from "./FuncPreviewModel";
import { FuncPreviewView } from "./FuncPreviewView";

const views = { FuncPreviewView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { FuncPreviewModel }, views });
