import { DynamicConfigData } from "#game";
import { PublcRankView } from "../Rank/PublcRankView";

/** Who of the guild has struck the bell hardest. */
export class GuildTrialHurtRankView extends PublcRankView {
  override _initUI() {
    this.ui.txt_counted.text = DynamicConfigData.Desc.guild_trialCounted;
    super._initUI();
  }

  /** Who belongs to no guild any more sees none of its boards. */
  Guild_close() {
    this.closeView();
  }
}
