/*
 * Registers the profile's three windows with the game and adds their types to the global `Views`.
 */
import { registerFeature } from "#game";
import { AttributeReview, AttsCompareView } from "./attributeViews";
import { PlayerInfoView } from "./PlayerInfoView";

const views = { AttributeReview, AttsCompareView, PlayerInfoView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
