/*
 * Registers the guild boss model and windows with the game. The same object of views feeds the
 * global Views type, so a window added there is both typed and registered.
 */
import { registerFeature } from "#game";
import { GuildBossFightView, GuildTrialSucessView } from "./fightViews";
import { GuildBossModel } from "./GuildBossModel";
import { GuildTrialBoxView } from "./GuildTrialBoxView";
import { GuildTrialHurtRankView } from "./GuildTrialHurtRankView";
import { GuildTrialView } from "./GuildTrialView";

const views = {
  GuildBossFightView,
  GuildTrialBoxView,
  GuildTrialHurtRankView,
  GuildTrialSucessView,
  GuildTrialView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GuildBossModel }, views });
