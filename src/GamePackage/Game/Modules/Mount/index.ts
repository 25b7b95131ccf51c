/*
 * Registers the mount model and views with the game and adds the views to the global types.
 */
import { AppearanceType, companionModels, ModelManager, registerFeature } from "#game";
import { MountInfusionView } from "./MountInfusionView";
import { MountModel } from "./MountModel";
import { MountModifyView } from "./MountModifyView";
import * as mountViews from "./mountViews";

const views = { ...mountViews, MountInfusionView, MountModifyView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { MountModel }, views });

// A function, so the model is looked up when needed, not during loading.
companionModels[AppearanceType.Mount] = () => ModelManager.MountModel;
