import { registerFeature } from "#game";
import { ActivityShopModel } from "./ActivityShopModel";
import { ActivityLimitShopView, ActivityShopView } from "./shopViews";

const views = { ActivityShopView, ActivityLimitShopView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ActivityShopModel }, views });
