/*
 * Registers the model and both views as one feature and adds the views' types to `Views`.
 */
import { registerFeature } from "#game";
import { FlyBoxModel } from "./FlyBoxModel";
import { FlyBoxView } from "./FlyBoxView";
import { FlyView } from "./FlyView";

const views = { FlyBoxView, FlyView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { FlyBoxModel }, views });
