import { registerFeature } from "#game";
import { AttributeReview, AttsCompareView } from "./attributeViews";
import { PlayerInfoView } from "./Info/PlayerInfoView";
import { PlatformRelay } from "./PlatformRelay";
import { PlayerController } from "./PlayerController";
import { PlayerModel } from "./PlayerModel";
import { SexEditView } from "./SexEditView";

const views = { SexEditView, AttributeReview, AttsCompareView, PlayerInfoView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PlayerModel }, controllers: { PlayerController, PlatformRelay }, views });
