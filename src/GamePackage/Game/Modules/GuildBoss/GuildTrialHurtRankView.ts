import { PublcRankView } from "../Rank/PublcRankView";

/** Who of the guild has struck the bell hardest. */
export class GuildTrialHurtRankView extends PublcRankView {
  /** Who belongs to no guild any more sees none of its boards. */
  Guild_close() {
    this.closeView();
  }
}
