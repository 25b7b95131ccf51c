import { registerFeature } from "#game";
import { ResearchAutoView, ResearchBuyView, ResearchEndView, ResearchSpeedView } from "./popups";
import { ResearchModel } from "./ResearchModel";
import { ResearchView } from "./ResearchView";

const views = { ResearchView, ResearchSpeedView, ResearchBuyView, ResearchAutoView, ResearchEndView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ResearchModel }, views });
