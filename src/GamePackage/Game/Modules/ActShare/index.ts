import { ModuleId, registerFeature } from "#game";
import { ActShareModel } from "./ActShareModel";
import { ActShareView } from "./ActShareView";

const views = { ActShareView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { ActShareModel },
  views,
  activities: { [ModuleId.ActShare.id]: { view: "ActShareView", actType: -1 } },
});
