/*
 * Shows the guild trial's damage ranking by filling in one explanatory text and leaving the list
 * to PublcRankView.
 */
import { DynamicConfigData } from "#game";
import { PublcRankView } from "../Rank/PublcRankView";

/** Members by their highest damage. */
export class GuildTrialHurtRankView extends PublcRankView {
  override _initUI() {
    this.ui.txt_counted.text = DynamicConfigData.Desc.guild_trialCounted;
    super._initUI();
  }

  Guild_close() {
    this.closeView();
  }
}
