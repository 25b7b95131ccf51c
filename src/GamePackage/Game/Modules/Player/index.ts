import { registerFeature } from "#game";
import { AttributeReview, AttsCompareView } from "./attributeViews";
import { PlatformRelay } from "./PlatformRelay";
import { PlayerController } from "./PlayerController";
import { PlayerModel } from "./PlayerModel";
import { SexEditView } from "./SexEditView";

const views = { SexEditView, AttributeReview, AttsCompareView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PlayerModel }, controllers: { PlayerController, PlatformRelay }, views });
