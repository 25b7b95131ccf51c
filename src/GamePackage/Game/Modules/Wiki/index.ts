/*
 * Registers the handbook's model and views, and derives the global `Views` type from the same
 * `views` object.
 */
import { registerFeature } from "#game";
import { WikiModel } from "./WikiModel";
import { WikiResonanceView } from "./WikiResonanceView";
import { WikiView } from "./WikiView";

const views = { WikiView, WikiResonanceView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { WikiModel }, views });
