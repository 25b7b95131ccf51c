import { registerFeature } from "#game";
import { MainTaskModel } from "./MainTaskModel";
import { MainTaskUpgradeView } from "./MainTaskUpgradeView";
import { MainTaskView } from "./MainTaskView";

const views = { MainTaskUpgradeView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { MainTaskModel }, views, binders: { MainTaskView } });
