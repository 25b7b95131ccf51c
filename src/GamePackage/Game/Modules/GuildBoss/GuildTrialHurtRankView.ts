import { DynamicConfigData } from "#game";
import { PublcRankView } from "../Rank/PublcRankView";

/** Ranking of the guild's members by their highest damage in the guild's trial. */
export class GuildTrialHurtRankView extends PublcRankView {
  override _initUI() {
    this.ui.txt_counted.text = DynamicConfigData.Desc.guild_trialCounted;
    super._initUI();
  }

  /** Closes the ranking when the player no longer belongs to the guild. */
  Guild_close() {
    this.closeView();
  }
}
