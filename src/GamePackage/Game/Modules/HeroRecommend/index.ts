/*
 * Registers the model and window for hero recommendations with the game, and adds the window's
 * type to the global `Views`.
 */
import { registerFeature } from "#game";
import { HeroConfigRecommendationView } from "./HeroConfigRecommendationView";
import { HeroRecommendModel } from "./HeroRecommendModel";

const views = { HeroConfigRecommendationView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { HeroRecommendModel }, views });
