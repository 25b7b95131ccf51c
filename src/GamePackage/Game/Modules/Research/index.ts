/*
 * Registers the research model and its windows with the game, and adds the research bonus for axes
 * to the shovel bonuses.
 */
import { ModelManager, ResearchEffectType, registerFeature, shovelBonuses } from "#game";
import { ResearchModel } from "./ResearchModel";
import { ResearchView } from "./ResearchView";
import { ResearchAutoView, ResearchBuyView, ResearchEndView, ResearchSpeedView } from "./researchPopups";

const views = { ResearchView, ResearchSpeedView, ResearchBuyView, ResearchAutoView, ResearchEndView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ResearchModel }, views });

// A function, so each call reads the current research.
shovelBonuses.push(() => ModelManager.ResearchModel.getAttrByType(ResearchEffectType.IronAxeLimit));
