/*
 * Registers the guide's model, controller and views with the game. The same `views` object also
 * extends the global `Views` type, so both stay in step.
 */
import { registerFeature } from "#game";
import { GuideController } from "./GuideController";
import { GuideModel } from "./GuideModel";
import { GuideNameView } from "./GuideNameView";
import { GuideType1View } from "./GuideType1View";
import { GuideView } from "./GuideView";
import { GuideType2View } from "./Pointer/GuideType2View";

const views = { GuideView, GuideType1View, GuideType2View, GuideNameView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GuideModel }, controllers: { GuideController }, views });
