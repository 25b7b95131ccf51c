/*
 * Registers the ranking model with its three windows, and adds the windows' types to the global
 * `Views` interface.
 */
import { registerFeature } from "#game";
import { PublcRankView } from "./PublcRankView";
import { RankMainView } from "./RankMainView";
import { RankModel } from "./RankModel";
import { RankServerView } from "./RankServerView";

const views = { RankMainView, RankServerView, PublcRankView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { RankModel }, views });
