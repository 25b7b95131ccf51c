import { LayerDepth, ViewManager } from "#core";
import { ModelManager, windowOf } from "#game";
import { traitText } from "./bountyBossTexts";
import { drawDamageBoard } from "./damageRanking";

/** Today's ranking by damage to the bounty boss: the first three on a podium, the others in a list. */
export class OfferRankView extends windowOf("OfferRewardBoss/OfferRankView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { btnreward, podium } = this.ui;
    podium.ui.scene.url = "UI/OfferRewardBoss/stage.png";
    btnreward.addClickListener(() => ViewManager.open("OfferRankRewardView"));
    this.offerReward_rankUpdate();
  }

  /**
   * Redraws the bounty boss's description and ranking. The ranking may arrive after the window has opened; both
   * may change at midnight.
   */
  offerReward_rankUpdate() {
    this.ui.txtdesc.text = traitText();
    const { hasRanks, rankData, myRankData } = ModelManager.OfferRewardBossModel;
    if (hasRanks) drawDamageBoard(this.ui, rankData, myRankData);
  }
}
