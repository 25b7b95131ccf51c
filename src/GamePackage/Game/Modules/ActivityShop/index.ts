import { registerFeature } from "#game";
import { ActivityShopModel } from "./ActivityShopModel";
import { ActivityLimitShopView, ActivityShopView, GuildShopView } from "./shopViews";

const views = { ActivityShopView, ActivityLimitShopView, GuildShopView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ActivityShopModel }, views });
