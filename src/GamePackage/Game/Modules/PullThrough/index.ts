import { registerFeature } from "#game";
import { PullThroughModel } from "./PullThroughModel";
import { PullThroughView } from "./PullThroughView";
import { PullThroughAnimationView, PullThroughSuccessView } from "./breakthroughViews";

const views = { PullThroughView, PullThroughAnimationView, PullThroughSuccessView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PullThroughModel }, views });
