import { registerFeature } from "#game";
import { PullThroughAnimationView, PullThroughSuccessView } from "./breakthroughViews";
import { PullThroughModel } from "./PullThroughModel";
import { PullThroughView } from "./PullThroughView";

const views = { PullThroughView, PullThroughAnimationView, PullThroughSuccessView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PullThroughModel }, views });
